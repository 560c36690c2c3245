/** Moves the ring, and with it the page's own focus. */
import { hideCursor } from '../cursor.ts'
import type { Layer } from '../layer.ts'
import { type Direction, DOWN, LEFT, RIGHT, UP } from '../names.ts'
import { barAround, page, reveal, scrollBox, scrollOn } from '../scroll.ts'
import { firstIn, pick } from './choice.ts'
import { drawRing } from './draw.ts'
import { asWideAsList, nextEntry } from './entries.ts'
import { baseOf, below, controlsIn, SEL, type Target, usable } from './targets.ts'
import { winBox } from './win.ts'

/** How often a window is scrolled until a button of it comes into view. */
const SEARCHES = 8

/** A slider without a step of its own has so many. */
const SLIDER_STEPS = 20

export function navigate(layer: Layer, direction: Direction): void {
  const current = layer.ring && usable(layer.ring)
  if (current && slide(current.element, direction)) {
    drawRing(layer)
    return
  }
  const focused = focusedControl(layer)
  // the first press only shows where one is
  const next = layer.ring ? advance(layer, layer.ring, direction) : (focused ?? enter(layer, direction))
  if (next) moveRing(layer, next)
}

function slide(element: HTMLElement, direction: Direction): boolean {
  if (direction !== LEFT && direction !== RIGHT) return false
  if (!(element instanceof HTMLInputElement) || element.type !== 'range') return false
  const before = element.value
  // steps of any width have no next one
  if (element.step !== 'any') element[direction === LEFT ? 'stepDown' : 'stepUp']()
  if (element.value === before) {
    const step =
      Number(element.step) || (Number(element.max || 100) - Number(element.min || 0)) / SLIDER_STEPS
    element.value = String(Number(before) + (direction === LEFT ? -step : step))
  }
  if (element.value !== before) announceInput(element)
  return true
}

export function announceInput(field: Element): void {
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
}

export function focusedControl({ scope }: Layer): Target | null {
  const { activeElement: focused } = document
  if (!focused?.matches('button, a, input, select, textarea')) return null
  return !scope?.isConnected || scope.contains(focused) ? usable(focused) : null
}

/** Without a ring: the first button of the window in the middle, or else of the page. */
function enter(layer: Layer, direction: Direction): Target | null {
  const win = layer.scope ? null : winBox()
  if (win && bringIntoView(layer, win, direction)) {
    const first = firstIn(win)
    if (first) return first
  }
  return pick(layer, direction) ?? (scrollOn(layer, direction) ? pick(layer, direction) : null)
}

/** A window may be so tall that its buttons lie below the screen. */
function bringIntoView(layer: Layer, win: Element, direction: Direction): boolean {
  const controls = [...win.querySelectorAll(SEL)]
  for (let search = 0; search <= SEARCHES; search++) {
    if (controls.some(usable)) return true
    if (!controls.some(control => !control.matches(':disabled') && below(control))) return false
    if (!scrollOn(layer, direction === UP ? UP : DOWN)) return false
  }
  return false
}

/** Up and down go through all of a box that scrolls before they leave it. */
function advance(layer: Layer, from: Element, direction: Direction): Target | null {
  if (direction === LEFT || direction === RIGHT) return pick(layer, direction)
  const controls = controlsIn(baseOf(layer))
  const inside = movesWith(from)
  const next = pick(layer, direction, inside, controls)
  const moves = next !== null && next.element !== from
  // a ring that was out of sight only has to appear again
  const jumpsAside = moves && isBeside(from, next) && !nextEntry(from, direction)?.contains(next.element)
  if (moves && !(jumpsAside && usable(from))) return next
  if (scrollOn(layer, direction)) {
    const now = pick(layer, direction, inside, controls)
    return now?.element === from ? null : now
  }
  return moves ? next : pick(layer, direction, undefined, controls)
}

/** Whether something scrolls together with the element. */
function movesWith(element: Element): (other: Element) => boolean {
  const box = scrollBox(element)
  const bar = barAround(element, box)
  return other => {
    if (box !== page() && !box.contains(other)) return false
    const otherBar = barAround(other, box)
    return otherBar === null || otherBar === bar
  }
}

/** In another column. */
function isBeside(from: Element, target: Target): boolean {
  const { box } = asWideAsList(target, from)
  const { left, right } = from.getBoundingClientRect()
  return box.right <= left || box.left >= right
}

export function moveRing(layer: Layer, { element }: Target): void {
  const focused = focusedControl(layer)?.element
  if (focused && focused !== element) {
    element.focus({ preventScroll: true })
    // there are never two markings
    if (document.activeElement === focused) focused.blur()
  }
  placeRing(layer, element)
}

export function placeRing(layer: Layer, element: Element): void {
  layer.ring = element
  hideCursor(layer)
  reveal(element)
  // a bar may lie over the edge
  if (!usable(element)) element.scrollIntoView({ block: 'center', inline: 'nearest', behavior: 'instant' })
  drawRing(layer)
}
