/**
 * Up and down lead through the entries of a list, on whichever side their buttons are: in a chat, one's own messages
 * stand on the right, and the way up on the left would pass them by.
 */
import { type Direction, DOWN, UP } from '../names.ts'
import { isVisible, SEL, type Target } from './targets.ts'

const ENTRY = 'li, tr'
const GROUP = 'fieldset, [role="group"], [role="radiogroup"], [role="tablist"], [role="toolbar"]'

/** For whoever comes from outside, a button is as wide as the list or the row of buttons that it is in. */
export function asWideAsList(target: Target, from: Element): Target {
  const list = target.element.closest(ENTRY)?.parentElement ?? target.element.closest(GROUP)
  if (!list || list.contains(from)) return target
  const { left, width } = list.getBoundingClientRect()
  const { top, height } = target.box
  return { ...target, box: new DOMRect(left, top, width, height) }
}

/** Where entries stand one under the other: the next in that direction that has anything to press. */
export function nextEntry(from: Element, direction: Direction): Element | null {
  if (direction !== UP && direction !== DOWN) return null
  const entry = from.closest(ENTRY)
  let last = entry
  let next = entry && after(entry, direction)
  for (; last && next; next = after(next, direction)) {
    if (!isVisible(next)) continue
    if (!isUnder(last, next, direction)) return null
    if (hasControls(next)) return next
    last = next
  }
  return null
}

const after = (entry: Element, direction: Direction): Element | null =>
  direction === UP ? entry.previousElementSibling : entry.nextElementSibling

const hasControls = (entry: Element): boolean =>
  [...entry.querySelectorAll(SEL)].some(control => !control.matches(':disabled') && isVisible(control))

function isUnder(from: Element, to: Element, direction: Direction): boolean {
  const [upper, lower] = direction === UP ? [to, from] : [from, to]
  return upper.getBoundingClientRect().bottom <= lower.getBoundingClientRect().top + 1
}
