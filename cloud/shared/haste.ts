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
/** At most so many taps wait for an answer while a phone is busy. */
const BACKLOG = 12
/** What can't be taken back waits until the thumb has rested, however long it taps. */
const GRAVE = '.danger, .grave'

const PRESSABLE = 'button, a, input, select, label, summary, .focusable, .hint'
/** Pixels: hardly anything to press is smaller. */
const GRID = 20

interface Sight {
  readonly thing: HTMLElement
  readonly key: string | undefined
  /** Where it lay. */
  readonly box: DOMRect
  /** Not only near the finger: whoever taps it again means it, wherever it has come to lie. */
  readonly tapped: boolean
  /** Of a switch that was tapped: how it stood. The next tap in a hurry would only turn it back. */
  readonly stood: string | null
}

/** A thumb that has tapped somewhere. */
interface Tap {
  readonly x: number
  readonly y: number
  /** When it last hit something that counted. */
  readonly at: number
  /** What could be pressed around it then. */
  readonly seen: readonly Sight[]
  /** Whether it came down on something that counted, not on the picture or in vain. */
  readonly hit: boolean
  pointer: number
  lifted: number
}

/** Parts of the page that match `spared` see to it themselves. */
export function guardHaste(spared = ':not(*)'): void {
  /** The latest first. Who drums with both thumbs has two. */
  let taps: readonly Tap[] = []
  let dropped = false
  /** What lay under the last fingers, the latest first: a busy page hears several taps before it answers one. */
  let heard: readonly (readonly Sight[])[] = []
  /** Whether a tap has taken effect since a finger last came down. */
  let answered = false

  const press = (event: PointerEvent) => {
    dropped = false
    answered = false
    if (event.pointerType !== 'touch') {
      taps = []
      return
    }
    const { clientX: x, clientY: y, timeStamp: at, target, pointerId: pointer } = event
    const thing = pressable(target)
    // thumbs that drum in turns have twice the time; one that has hit something elsewhere is on its way
    const turn = taps.findIndex(
      (tap, i) => Math.hypot(x - tap.x, y - tap.y) < SPREAD && (i === 0 || !taps[0]?.hit),
    )
    const last = taps[turn]
    const hurried = last !== undefined && at - last.lifted < HASTE * (turn + 1)
    dropped =
      hurried &&
      thing !== null &&
      (at - last.at < INSISTENCE || thing.matches(GRAVE)) &&
      !thing.closest(spared) &&
      !wasThere(last.seen, thing, event)
    const others = taps.filter(tap => tap !== last).slice(0, 1)
    if (dropped) {
      taps = [{ ...last!, hit: false, pointer, lifted: at }, ...others]
      drop(event)
      return
    }
    const near = around(x, y, thing)
    // a thumb that hurries on and hits nothing has not seen what came beside it
    const seen =
      hurried && !thing ? last.seen.filter(before => near.some(now => isSame(before, now.thing))) : near
    taps = [{ x, y, at, seen, hit: thing !== null, pointer, lifted: at }, ...others]
    heard = [seen, ...heard].slice(0, BACKLOG)
  }
  const lift = ({ pointerId, timeStamp }: PointerEvent) => {
    const tap = taps.find(({ pointer }) => pointer === pointerId)
    if (tap) tap.lifted = timeStamp
  }
  const click = (event: MouseEvent) => {
    // keyboards and screen readers click without a finger, and count no clicks
    if (!event.isTrusted || event.detail === 0) return
    if (dropped || cameMeanwhile(event)) drop(event)
    else answered = true
  }
  document.addEventListener('pointerdown', press, { capture: true })
  document.addEventListener('pointerup', lift, { capture: true })
  document.addEventListener('click', click, { capture: true })

  /** Whether it has come under a finger that was already down on the picture, or with the answer to an earlier tap. */
  function cameMeanwhile(event: MouseEvent): boolean {
    const [tap] = taps
    const thing = pressable(event.target)
    if (!tap || !thing || thing.closest(spared)) return false
    if (answered) return !heard.some(seen => wasThere(seen, thing, event))
    return !tap.hit && !tap.seen.some(before => isSame(before, thing))
  }
}

function drop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

const pressable = (target: EventTarget | null): HTMLElement | null =>
  target instanceof Element ? target.closest<HTMLElement>(PRESSABLE) : null

/** What a finger that misses by as much could hit. */
function around(x: number, y: number, tapped: HTMLElement | null): Sight[] {
  // a finger may also hit what lies a little beside it
  const things = new Set(tapped ? [tapped] : [])
  // what a label stands for is clicked together with it
  const field = tapped instanceof HTMLLabelElement ? tapped.control : null
  if (field) things.add(field)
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
    tapped: thing === tapped || thing === field,
    stood: thing === tapped ? thing.getAttribute('aria-pressed') : null,
  }))
}

function wasThere(seen: readonly Sight[], thing: HTMLElement, { clientX, clientY }: MouseEvent): boolean {
  return seen.some(before => isSame(before, thing) && (before.tapped || lay(before, thing, clientX, clientY)))
}

/** Whether what the finger hits of it now was there before. Browsers let a finger miss by some pixels. */
function lay({ box }: Sight, now: HTMLElement, x: number, y: number): boolean {
  const { left, right, top, bottom } = now.getBoundingClientRect()
  const hit = { x: Math.min(right, Math.max(left, x)), y: Math.min(bottom, Math.max(top, y)) }
  return hit.x >= box.left && hit.x <= box.right && hit.y >= box.top && hit.y <= box.bottom
}

function isSame({ thing, key, stood }: Sight, now: HTMLElement): boolean {
  if (key !== now.dataset['key'] || (stood !== null && stood !== now.getAttribute('aria-pressed')))
    return false
  return thing === now || (key !== undefined && !thing.isConnected)
}
