/**
 * Taps that were meant for what lay under the thumb before. Whoever taps on impatiently at one place hits what has
 * come there meanwhile: the next row of a list, a question's answer, a button of the screen behind.
 *
 * A button that is drawn anew stays the same one by its `data-key`. So keys name what a press does and to whom, never
 * the place in a list, and a button that comes to mean something else gets another key.
 */

/** Milliseconds from lifting the finger to the next tap of somebody in a hurry, and pixels by which it misses. */
export const HASTE = 350
const SPREAD = 40
/** Milliseconds after which even those who never stop tapping have seen what came, and mean it. */
export const INSISTENCE = 2000

const PRESSABLE = 'button, a, input, select, label, summary, .focusable, .hint'
/** Pixels: hardly anything to press is smaller. */
const GRID = 20

interface Sight {
  readonly thing: HTMLElement
  readonly key: string | undefined
  readonly box: DOMRect
  /** Of a switch that was tapped: how it stood. The next tap in a hurry would only turn it back. */
  readonly stood: string | null
}

/** Parts of the page that match `spared` see to it themselves. */
export function guardHaste(spared = ':not(*)'): void {
  /** The last tap that counted, and what could be pressed around it. */
  let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY }
  let seen: readonly Sight[] = []
  let finger = 0
  let lifted = Number.NEGATIVE_INFINITY
  let dropped = false

  const press = (event: PointerEvent) => {
    dropped = false
    if (event.pointerType !== 'touch') return
    const { clientX: x, clientY: y, timeStamp: at, target } = event
    const thing = pressable(target)
    const hurried = at - lifted < HASTE && Math.hypot(x - last.x, y - last.y) < SPREAD
    dropped =
      hurried &&
      at - last.at < INSISTENCE &&
      thing !== null &&
      !thing.closest(spared) &&
      !seen.some(before => holds(before.box, x, y) && isSame(before, thing))
    finger = event.pointerId
    lifted = at
    if (dropped) {
      drop(event)
      return
    }
    last = { x, y, at }
    const near = around(x, y, thing)
    // a thumb that hurries on and hits nothing has not seen what came beside it
    seen = hurried && !thing ? seen.filter(before => near.some(now => isSame(before, now.thing))) : near
  }
  const lift = ({ pointerId, timeStamp }: PointerEvent) => {
    if (pointerId === finger) lifted = timeStamp
  }
  const click = (event: MouseEvent) => {
    // keyboards and screen readers click without a finger, and count no clicks
    if (dropped && event.isTrusted && event.detail > 0) drop(event)
  }
  document.addEventListener('pointerdown', press, { capture: true })
  document.addEventListener('pointerup', lift, { capture: true })
  document.addEventListener('click', click, { capture: true })
}

function drop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

const pressable = (target: EventTarget | null): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>(PRESSABLE) : null

/** What a finger that misses by as much could hit. */
function around(x: number, y: number, tapped: HTMLElement | null): Sight[] {
  const things = new Set<HTMLElement>()
  for (let left = -SPREAD; left <= SPREAD; left += GRID) {
    for (let top = -SPREAD; top <= SPREAD; top += GRID) {
      const thing = pressable(document.elementFromPoint(x + left, y + top))
      if (thing) things.add(thing)
    }
  }
  return Array.from(things, thing => ({
    thing,
    key: thing.dataset['key'],
    box: thing.getBoundingClientRect(),
    stood: thing === tapped ? thing.getAttribute('aria-pressed') : null,
  }))
}

const holds = ({ left, right, top, bottom }: DOMRect, x: number, y: number): boolean =>
  x >= left && x <= right && y >= top && y <= bottom

function isSame({ thing, key, stood }: Sight, now: HTMLElement): boolean {
  if (key !== now.dataset['key'] || (stood !== null && stood !== now.getAttribute('aria-pressed')))
    return false
  return thing === now || (key !== undefined && !thing.isConnected)
}
