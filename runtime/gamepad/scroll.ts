/** Scrolling, one step for the ring or continuously with the right stick. */
import type { Layer } from './layer.ts'
import { type Direction, DOWN, UP } from './names.ts'

/** CSS pixels by which something has to be too long before it counts as scrollable. */
const OVERHANG = 4
const PAGE_OVERHANG = 40

/** A step of the ring, as a part of what is in sight and in CSS pixels. */
const STEP = 0.6
const LEAST_STEP = 80

/** Of the right stick. */
const DEAD_ZONE = 0.2
/** CSS pixels per second at full deflection. */
const SPEED = 1500
const CURVE = 1.6

export const page = (): Element => document.scrollingElement ?? document.documentElement

export const middle = (): Element | null => document.elementFromPoint(innerWidth / 2, innerHeight / 2)

const isPage = (element: Element) => element === document.body || element === document.documentElement

const scrolls = (overflow: string) => overflow === 'auto' || overflow === 'scroll'

function isLong(box: Element): boolean {
  return box.scrollHeight > box.clientHeight + OVERHANG && scrolls(getComputedStyle(box).overflowY)
}

function isWide(box: Element): boolean {
  return box.scrollWidth > box.clientWidth + OVERHANG && scrolls(getComputedStyle(box).overflowX)
}

function boxAround(element: Element | null, fits: (box: Element) => boolean): Element | null {
  for (let box = element; box && !isPage(box); box = box.parentElement) if (fits(box)) return box
  return null
}

/** The nearest box around the element that scrolls, or else the page. */
export const scrollBox = (element: Element | null): Element =>
  boxAround(element, box => isLong(box) || isWide(box)) ?? page()

export const pageScrolls = (): boolean => page().scrollHeight > innerHeight + PAGE_OVERHANG && !isPageFixed()

/** Games that fill the screen often hide what hangs over, but a script could still scroll there. */
function isPageFixed(): boolean {
  const [root, body] = [document.documentElement, document.body].map(
    element => element && getComputedStyle(element).overflowY,
  )
  return /hidden|clip/.test((root === 'visible' ? body : root) ?? '')
}

const WINDOW = 'dialog[open], [role="dialog"], [role="alertdialog"], [aria-modal="true"]'

/** One step on behalf of the ring; false if nothing moved. */
export function scrollOn({ ring, scope }: Layer, direction: Direction): boolean {
  if (direction !== UP && direction !== DOWN) return false
  const from = ring?.isConnected ? ring : middle()
  const box = boxAround(from, isLong) ?? (scope?.isConnected ? boxAround(scope, isLong) : null)
  // what lies behind a window brings nothing new into it
  if (!box && from?.closest(WINDOW)) return false
  const height = box ? box.clientHeight : innerHeight
  const step = Math.max(LEAST_STEP, STEP * height)
  return moved(box ?? page(), 0, direction === UP ? -step : step)
}

/** Pages may scroll smoothly: what comes into view has to be there at once. */
function moved(box: Element, left: number, top: number): boolean {
  if (box === page() && isPageFixed()) return false
  const before = [box.scrollLeft, box.scrollTop]
  box.scrollBy({ left, top, behavior: 'instant' })
  return box.scrollLeft !== before[0] || box.scrollTop !== before[1]
}

/** What stays in its place while the box scrolls. */
export function barAround(element: Element, box: Element): Element | null {
  for (let at: Element | null = element; at && at !== box; at = at.parentElement) {
    if (/fixed|sticky/.test(getComputedStyle(at).position)) return at
  }
  return null
}

/** What can be seen of a box, or of the page. */
export const viewOf = (box: Element): DOMRect =>
  box === page() ? new DOMRect(0, 0, innerWidth, innerHeight) : box.getBoundingClientRect()

/** CSS pixels that stay free around the ring, so that one sees whether the list goes on. */
const ROOM = 24

/** Scrolls no further than it has to. */
export function reveal(element: Element): void {
  let box: Element | null = null
  while (box !== page()) {
    box = scrollBox(box ? box.parentElement : element)
    if (barAround(element, box)) return
    const [place, view] = [element.getBoundingClientRect(), viewOf(box)]
    const left = shift(place.left, place.right, view.left, view.right)
    const top = shift(place.top, place.bottom, view.top, view.bottom)
    if (left || top) moved(box, left, top)
  }
}

/** How far something has to move along one axis to lie in view with some room around it. */
export function shift(start: number, end: number, from: number, to: number): number {
  const room = Math.min(ROOM, Math.max(0, (to - from - (end - start)) / 2))
  const [before, after] = [start - room - from, end + room - to]
  if (before < 0 && after < 0) return Math.max(before, after)
  return before > 0 && after > 0 ? Math.min(before, after) : 0
}

/** Boxes may scroll by whole pixels only; the rest waits for the next frame. */
const rest = { x: 0, y: 0 }

/** By `now.right` and `step` of the layer; false while the stick rests. */
export function stickScroll({ now, step, ring, scope }: Layer): boolean {
  const { x, y } = now.right
  const push = Math.hypot(x, y)
  if (push < DEAD_ZONE) {
    Object.assign(rest, { x: 0, y: 0 })
    return false
  }
  const way = (scrollSpeed(push) * step) / push
  const [left, top] = [carry('x', x * way), carry('y', y * way)]
  if (!left && !top) return true
  const anchor = ring ?? (scope?.isConnected ? scope : middle())
  if (!moved(scrollBox(anchor), left, top) && anchor) turnWheel(anchor, left, top)
  return true
}

/** CSS pixels per second. */
export const scrollSpeed = (push: number): number =>
  push < DEAD_ZONE ? 0 : SPEED * Math.min(1, (push - DEAD_ZONE) / (1 - DEAD_ZONE)) ** CURVE

function carry(axis: 'x' | 'y', way: number): number {
  const whole = Math.trunc(rest[axis] + way)
  rest[axis] += way - whole
  return whole
}

/** Lists that games draw and scroll themselves know the wheel. */
function turnWheel(anchor: Element, deltaX: number, deltaY: number): void {
  const { left, top, width, height } = anchor.getBoundingClientRect()
  const [clientX, clientY] = width ? [left + width / 2, top + height / 2] : [innerWidth / 2, innerHeight / 2]
  const event = { deltaX, deltaY, deltaMode: 0, clientX, clientY, view: window }
  anchor.dispatchEvent(new WheelEvent('wheel', { ...event, bubbles: true, cancelable: true, composed: true }))
}
