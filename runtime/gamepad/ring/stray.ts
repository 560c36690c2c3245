/** Finds the ring's target again after the page has scrolled or was rebuilt. */
import { scrollBox, viewOf } from '../scroll.ts'
import { type Target, targetAt } from './targets.ts'

/**
 * What was only scrolled out of sight keeps the ring, or else the way through a long text would end in its middle.
 * The point then lies at the edge behind which it is.
 */
export function strayed(element: Element): Target | null {
  if (!element.isConnected) return null
  const box = element.getBoundingClientRect()
  if (!box.width || !box.height) return null
  const seen = viewOf(scrollBox(element))
  const target = targetAt(element, box)
  const x = Math.min(seen.right, Math.max(seen.left, box.left + box.width / 2))
  const y = Math.min(seen.bottom, Math.max(seen.top, box.top + box.height / 2))
  const isIn = x === box.left + box.width / 2 && y === box.top + box.height / 2
  return isIn ? null : { ...target, x, y }
}

/** Pages that redraw a list replace the button that was just pressed by one like it, in the same place. */
export function rebuilt({ element, x, y }: Target): Element | null {
  if (element.isConnected) return null
  const now = document.elementFromPoint(x, y)?.closest(element.tagName)
  return now && now.textContent === element.textContent ? now : null
}
