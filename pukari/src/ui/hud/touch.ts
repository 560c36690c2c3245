/** Joystick and buttons for those who play with their fingers. */
import type { Action } from '../../core/input.ts'
import { coarsePointer } from '../../core/pointer.ts'
import type { Game } from '../game.ts'
import { h } from '../ui.ts'

/** After it a word may go on in the next line: the longest don't fit across the round button. */
const PREFIX = /^(Unter|Heraus|Hinaus|Zurück)(?=\w)/

export interface TouchControls {
  readonly el: HTMLElement
  readonly shown: boolean
  /** `inWorld`: whether there is anything to control. */
  show(inWorld: boolean): void
  /** What the large button does now, and whether to another thing than when it was last pressed. */
  setAction(verb: string, elsewhere: boolean): void
}

export function createTouchControls(game: Pick<Game, 'audio' | 'input'>): TouchControls {
  const { input } = game
  const fingers = coarsePointer()
  const surface = h('div#touchLayer')
  const nub = h('div#nub')
  const ring = h('div#joy', null, nub)
  const act = button(game, 'Aktion', 'confirm', 'a')
  const el = h('div#touch.layer.hidden', null, [
    surface,
    ring,
    h('div.cluster', null, [
      h('div.stack', null, [
        button(game, '🐾', 'ride', 'b', 'Reiten'),
        button(game, '🏃', 'run', 'b', 'Rennen'),
      ]),
      act,
    ]),
    h('div.menucol', null, [
      button(game, '☰', 'menu', 'c', 'Menü'),
      button(game, '◉', 'team', 'c', 'Team'),
      button(game, '🗺', 'map', 'c', 'Karte'),
    ]),
  ])
  input.bindTouch(surface, ring, nub)
  let shown = false
  let action = ''
  return {
    el,
    get shown() {
      return shown
    },
    show(inWorld) {
      const wanted = fingers || input.lastDevice === 'touch'
      const now = inWorld && wanted && input.lastDevice !== 'gamepad'
      if (now === shown) return
      shown = now
      el.classList.toggle('hidden', !now)
    },
    setAction(verb, elsewhere) {
      act.classList.toggle('elsewhere', elsewhere)
      if (verb === action) return
      action = verb
      act.textContent = verb.replace(PREFIX, '$&\u00ad')
    },
  }
}

function button(
  { audio, input }: Pick<Game, 'audio' | 'input'>,
  label: string,
  action: Action,
  size: string,
  name?: string,
): HTMLElement {
  const press = (event: PointerEvent) => {
    event.preventDefault()
    event.stopPropagation()
    audio.unlock()
    input.lastDevice = 'touch'
    input.press(action)
    element.classList.add('down')
  }
  const release = (event: PointerEvent) => {
    event.preventDefault()
    input.release(action)
    element.classList.remove('down')
  }
  const element = h(
    'button.tbtn',
    {
      type: 'button',
      tabindex: -1,
      class: size,
      'aria-label': name,
      // else the same finger also taps what opens under it
      ontouchend: (event: TouchEvent) => event.cancelable && event.preventDefault(),
      onpointerdown: press,
      onpointerup: release,
      onpointercancel: release,
      onpointerleave: release,
    },
    label,
  )
  return element
}
