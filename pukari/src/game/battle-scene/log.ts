/** The line that tells what happens, the buttons beside it, and how the player hurries both. */
import type { Screen } from '../../ui/screen.ts'
import { h } from '../../ui/ui.ts'
import { wait } from '../common.ts'
import type { BattleScene } from './base.ts'

/** Milliseconds between steps, and characters that each of them adds. */
const TYPING = 12
const STEP = 2
/** Milliseconds. */
const WAITING = 40

/** Types the text, then leaves it for `hold` ms. One press completes the line, another one ends the wait. */
export async function log(scene: BattleScene, text: string, hold = 900): Promise<void> {
  const { logEl } = scene
  if (!text || !logEl) return
  for (let shown = 0; shown < text.length && !hurried(scene); shown += STEP) {
    // what is still to come holds its room, so that neither words nor plates jump
    logEl.replaceChildren(text.slice(0, shown), h('span.untyped', null, text.slice(shown)))
    await wait(TYPING)
  }
  logEl.textContent = text
  await linger(scene, hold)
}

/** Leaves the picture as it is for `ms`, or until the player wants to go on. */
export async function linger(scene: BattleScene, ms: number): Promise<void> {
  const end = performance.now() + ms
  while (performance.now() < end && !hurried(scene)) await wait(WAITING)
}

/** All of it at once; it stays until something else is told. */
export function showLine({ logEl }: BattleScene, text: string): void {
  if (logEl) logEl.textContent = text
}

function hurried(scene: BattleScene): boolean {
  const { skip } = scene
  scene.skip = false
  return skip
}

/** Milliseconds. */
const GLIDE = 180

/** Puts the buttons beside the line; none clears them. */
export function menuArea(scene: BattleScene, buttons: readonly HTMLElement[]): void {
  if (!scene.menuEl) {
    scene.logEl = h('div.blog', { role: 'status' })
    scene.actEl = h('div.bacts.scroll')
    scene.actEl.addEventListener('click', hasteGuard(scene), { capture: true })
    scene.menuEl = h('div.bmenu', null, [scene.logEl, scene.actEl])
    scene.hudEl?.append(scene.menuEl)
  }
  const { hudEl, actEl } = scene
  const plates = hudEl?.querySelector('.bside.me')
  const before = plates?.getBoundingClientRect().top ?? 0
  actEl?.replaceChildren(...buttons)
  // older phones can't tell by what it holds
  actEl?.classList.toggle('listed', actEl.querySelector('.blist') !== null)
  // they stand on the menu where there is no room beside it
  const moved = before - (plates?.getBoundingClientRect().top ?? 0)
  if (moved) plates?.animate({ translate: [`0 ${moved}px`, '0 0'] }, { duration: GLIDE, easing: 'ease-out' })
}

/** Fingers that hurry the battle must not choose what appears below them: such taps are as many milliseconds apart. */
const HASTE = 350
/** Whoever keeps tapping on for as many milliseconds means the button. */
const INSISTENCE = 1000

function hasteGuard(scene: BattleScene): (event: MouseEvent) => void {
  let dropped = 0
  let since = 0
  return event => {
    const { isTrusted, timeStamp } = event
    // a second thumb's tap is passed on by the interface, as the presses of keys and controllers are
    const finger = isTrusted || scene.ui.input.lastDevice === 'touch'
    if (!finger || timeStamp - scene.tapped > HASTE) return
    if (scene.tapped !== dropped) since = timeStamp
    if (timeStamp - since > INSISTENCE) return
    dropped = scene.tapped = timeStamp
    event.stopPropagation()
  }
}

/** Lies over the picture while the battle plays by itself: all that the player can do is hurry it. */
export function skipScreen(scene: BattleScene): Screen {
  const tap = ({ timeStamp }: MouseEvent) => {
    scene.skip = true
    scene.tapped = timeStamp
  }
  const screen: Screen = {
    el: h('div.bskip', { onclick: tap }),
    onInput: input => {
      const confirmed = input.pressed('confirm')
      if (input.pressed('back') || confirmed) scene.skip = true
      input.nav()
      return true
    },
  }
  scene.ui.push(screen)
  return screen
}
