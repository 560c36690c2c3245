/**
 * Taps that were meant for what lay under the thumb before. Whoever taps on impatiently at one place hits what has
 * come there meanwhile: the next row of a list, a question's answer, a button of the screen behind.
 */

/** Milliseconds between the taps of somebody in a hurry, and pixels by which they miss their place. */
const HASTE = 400
const SPREAD = 40
const PRESSABLE = 'button, a, input, select, label, summary, .focusable, .hint'

/** Parts of the page that match `spared` see to it themselves. */
export function guardHaste(spared = ':not(*)'): void {
  let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY, thing: null as HTMLElement | null }
  let dropped = false

  const drop = (event: Event) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  const press = (event: PointerEvent) => {
    const { clientX: x, clientY: y, timeStamp: at, target, pointerType } = event
    const thing = pressable(target)
    const soon = at - last.at < HASTE && Math.hypot(x - last.x, y - last.y) < SPREAD
    dropped =
      pointerType === 'touch' &&
      soon &&
      thing !== null &&
      !thing.closest(spared) &&
      !isSame(last.thing, pressable(document.elementFromPoint(last.x, last.y)))
    if (dropped) {
      last.at = at
      drop(event)
    } else last = { x, y, at, thing }
  }
  document.addEventListener('pointerdown', press, { capture: true })
  document.addEventListener('click', event => dropped && event.isTrusted && drop(event), { capture: true })
}

const pressable = (target: EventTarget | null): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>(PRESSABLE) : null

/** Screens that are drawn anew name their parts by keys. */
function isSame(before: HTMLElement | null, now: HTMLElement | null): boolean {
  if (before === now) return true
  const key = before?.dataset['key']
  return key !== undefined && !before!.isConnected && key === now?.dataset['key']
}
