/** The stack of screens over the game's picture, and who of them gets the player's input. */
import { guardHaste } from '../../../cloud/shared/haste.ts'
import type { Action } from '../core/input.ts'
import { Voice } from '../core/voice.ts'
import type { DialogueLine } from '../data/story.ts'
import { openDialogue, type SayOptions } from './dialogue.ts'
import { h } from './element.ts'
import { FocusNav } from './focus-nav.ts'
import { freePart } from './free-part.ts'
import type { Screen, ScreenStack, UIInput, UIServices } from './screen.ts'
import { openTextEntry, type TextEntryOptions } from './text-entry.ts'

export { type Attributes, type Children, h, hpBar, typeBadge } from './element.ts'
export { FocusNav } from './focus-nav.ts'
export type { Screen, UIInput, UIServices } from './screen.ts'
export type { SayOptions, TextEntryOptions }

/** Milliseconds that a notice stays: a child reads some fifteen characters a second. */
const SHORT_TOAST = 2900
const READING_TIME = 65
/** Milliseconds, as long as the animations. */
const FADE_TIME = 380

const TOUCH_LABELS: { readonly [Name in Action]?: string } = {
  confirm: 'Tippen',
  back: '✕',
  menu: '☰',
  team: 'Team',
  tabPrev: '◀',
  tabNext: '▶',
}

export class UI implements ScreenStack {
  readonly root: HTMLElement
  readonly audio: UIServices['audio']
  readonly input: UIInput
  readonly settings: UIServices['settings']
  readonly voice: Voice
  /** Open screens, the topmost last. */
  readonly stack: Screen[] = []
  readonly toastBox = h('div.toasts', { role: 'status' })
  /** Applied to every line that is shown and spoken. */
  textFilter: ((text: string) => string) | null = null

  readonly #cover = h('div#fade')

  constructor(root: HTMLElement, services: UIServices)
  constructor(root: HTMLElement, audio: UIServices['audio'], input: UIInput, settings: UIServices['settings'])
  constructor(
    root: HTMLElement,
    first: UIServices | UIServices['audio'],
    input?: UIInput,
    settings?: UIServices['settings'],
  ) {
    const services = input && settings ? { audio: first as UIServices['audio'], input, settings } : first
    const { audio, input: devices, settings: options } = services as UIServices
    this.root = root
    this.audio = audio
    this.input = devices
    this.settings = options
    this.voice = new Voice(options, audio)
    root.append(this.toastBox, this.#cover)
    // In battles a second tap may well be for the move that has come there, but never for a way back or to flee. A tap
    // too many doesn't begin the same talk again, but whoever has gone on to somebody else means them.
    guardHaste('.bact.fight, .bact.move, .elsewhere')
    this.#followPointer()
    this.#heedSecondThumb()
  }

  /** What no words cover. */
  readonly free = freePart

  get top(): Screen | undefined {
    return this.stack.at(-1)
  }

  /** Whether the world gets no input. */
  get blocking(): boolean {
    return this.stack.length > 0
  }

  push<S extends Screen>(screen: S): S & { nav: FocusNav } {
    screen.nav ??= new FocusNav(screen.el)
    this.root.append(screen.el)
    this.stack.push(screen)
    this.#markTalk()
    // positions are known once the element has been laid out
    requestAnimationFrame(() => screen.nav?.ensure())
    return screen as S & { nav: FocusNav }
  }

  pop(screen = this.top): void {
    const at = screen ? this.stack.indexOf(screen) : -1
    if (!screen || at < 0) return
    this.stack.splice(at, 1)
    screen.el.remove()
    this.#markTalk()
    screen.onClose?.()
    const { top } = this
    if (top) requestAnimationFrame(() => top.nav?.ensure())
  }

  clear(): void {
    while (this.blocking) this.pop()
  }

  /** Hands this frame's input to the topmost screen; false when there is none. */
  handleInput(input: UIInput): boolean {
    const { top, audio } = this
    if (!top) return false
    if (top.onInput?.(input)) return true
    const direction = input.nav()
    if (direction && top.nav?.move(direction)) audio.sfx('move')
    const { asked } = audio
    // a button with a sound of its own needs no other
    if (input.pressed('confirm') && top.nav?.activate() && audio.asked === asked) audio.sfx('confirm')
    // whoever knows only Esc gets out of every screen too
    const leaving = input.pressed('back') || (!top.onMenu && input.pressed('menu'))
    if (top.onBack && leaving) {
      audio.sfx('back')
      top.onBack()
    }
    if (top.onMenu && input.pressed('menu')) top.onMenu()
    if (top.onTab && input.pressed('tabPrev')) {
      top.onTab(-1)
      audio.sfx('move')
    }
    if (top.onTab && input.pressed('tabNext')) {
      top.onTab(1)
      audio.sfx('move')
    }
    return true
  }

  /** The answer takes it away before its time. */
  toast(text: string, icon = ''): () => void {
    const stay = Math.max(SHORT_TOAST, READING_TIME * text.length)
    const line = h('div.toast', { style: { '--stay': `${stay}ms` } }, icon ? `${icon} ${text}` : text)
    // whoever taps on would cover the screen with one sentence
    for (const shown of [...this.toastBox.children])
      if (shown.textContent === line.textContent) shown.remove()
    this.toastBox.append(line)
    const remove = () => line.remove()
    setTimeout(remove, stay + FADE_TIME)
    return remove
  }

  /** Settles once the picture is covered, or free again. */
  fade(on: boolean, white = false): Promise<void> {
    this.#cover.classList.toggle('white', white)
    this.#cover.classList.toggle('on', on)
    return new Promise(resolve => setTimeout(resolve, FADE_TIME))
  }

  /** Name of an action's key or button on the device that the player uses now. */
  hint(action: Action): string {
    const { input } = this
    if (input.lastDevice === 'gamepad') return input.padLabel(action)
    if (input.lastDevice === 'touch') return TOUCH_LABELS[action] ?? ''
    const keys = input.keyLabel(action).split(' / ')
    // German keyboards have brackets on a third level only
    return keys.find(key => key !== '[' && key !== ']') ?? keys[0]!
  }

  hintsBar(hints: readonly (readonly [action: Action, label: string])[]): HTMLElement {
    const hint = ([action, label]: readonly [Action, string]) => {
      // fingers take them for buttons, so that is what they are; a choice is pressed where it stands
      const press = (event: Event) => {
        event.stopPropagation()
        this.input.tap(action)
      }
      const onclick = action === 'confirm' ? null : press
      // by its key, whoever turns one page after the other in a hurry is understood
      const key = `${action}-${label}`
      return h('span.hint', { onclick, dataset: { key } }, [h('kbd.key', null, this.hint(action)), label])
    }
    return h('footer.panel-foot', null, hints.map(hint))
  }

  /** Resolves with the index of the chosen answer; 0 when there was nothing to choose. */
  say(lines: Lines, options: SayOptions = {}): Promise<number> {
    const list = typeof lines === 'string' || 'text' in lines ? [lines] : lines
    return openDialogue(
      this,
      list.map(line => (typeof line === 'string' ? { text: line } : line)),
      options,
    )
  }

  ask(lines: Lines, choices: readonly string[], options: Omit<SayOptions, 'choices'> = {}): Promise<number> {
    return this.say(lines, { ...options, choices })
  }

  /** Resolves with null when the player thinks better of it. */
  textEntry(options: TextEntryOptions = {}): Promise<string | null> {
    return openTextEntry(this, options)
  }

  /** For the styles: older browsers can't ask what an element holds. */
  #markTalk(): void {
    this.root.classList.toggle(
      'talking',
      this.stack.some(({ el }) => el.id === 'dialog'),
    )
  }

  #followPointer(): void {
    const seen = { x: Number.NaN, y: Number.NaN }
    document.addEventListener('pointerdown', ({ target }) => this.#focusUnder(target), { capture: true })
    document.addEventListener('pointermove', ({ target, pointerType, clientX: x, clientY: y }) => {
      // a list that scrolls below a resting mouse is no wish of the player
      if (pointerType !== 'mouse' || (x === seen.x && y === seen.y)) return
      Object.assign(seen, { x, y })
      if (this.#focusUnder(target, false)) this.input.lastDevice = 'keyboard'
    })
    document.addEventListener('click', event => this.#guardCovered(event), { capture: true })
    document.addEventListener('contextmenu', event => {
      if (!this.blocking || isTextField(event.target)) return
      event.preventDefault()
      this.input.tap('back')
    })
  }

  /** Returns whether the focus went to another element. */
  #focusUnder(target: EventTarget | null, scroll = true): boolean {
    const { top } = this
    const element = focusableAt(target)
    if (!element || !top?.nav || !holds(top, element) || top.nav.current === element) return false
    top.nav.focus(element, scroll)
    return true
  }

  /** Browsers make no click of a tap while another finger is on the screen: it rests on the joystick, or types too. */
  #heedSecondThumb(): void {
    const fingers = new Map<number, { down: PointerEvent; alone: boolean }>()
    let heard = 0
    const press = (down: PointerEvent) => {
      if (down.pointerType !== 'touch') return
      // the first finger on the screen: whichever else is remembered left unseen
      if (down.isPrimary) fingers.clear()
      for (const finger of fingers.values()) finger.alone = false
      fingers.set(down.pointerId, { down, alone: fingers.size === 0 })
    }
    // on its way down, since buttons keep their presses to themselves
    addEventListener('pointerdown', press, { capture: true })
    document.addEventListener('pointerup', ({ pointerId, clientX, clientY, timeStamp }) => {
      const finger = fingers.get(pointerId)
      fingers.delete(pointerId)
      // a button that acts at once, or a tap that came too soon, has said so
      if (!finger || finger.alone || finger.down.defaultPrevented || !this.blocking) return
      const { target, clientX: x, clientY: y, timeStamp: since } = finger.down
      const tapped = Math.hypot(clientX - x, clientY - y) < TAP && timeStamp - since < REST
      if (!tapped || Math.abs(since - heard) < TOGETHER) return
      // the other finger may have closed its screen meanwhile
      if (!(target instanceof HTMLElement) || !target.isConnected) return
      heard = since
      target.click()
    })
  }

  /** A screen that another one covers waits, even where it can still be seen. */
  #guardCovered(event: MouseEvent): void {
    const element = focusableAt(event.target)
    if (!element || !this.top || holds(this.top, element)) return
    if (this.stack.some(screen => holds(screen, element))) event.stopImmediatePropagation()
  }
}

/** Pixels that a finger moves at most while it taps. */
const TAP = 12
/** Milliseconds after which a finger rests. */
const REST = 500
/** Milliseconds within which two fingers come down as one: a hand that taps with both means one tap. */
const TOGETHER = 60

type Lines = string | DialogueLine | readonly (string | DialogueLine)[]

const focusableAt = (target: EventTarget | null): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>('.focusable') : null

const holds = ({ el, nav }: Screen, element: HTMLElement): boolean =>
  el.contains(element) || nav?.root.contains(element) === true

const isTextField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('input, textarea') !== null
