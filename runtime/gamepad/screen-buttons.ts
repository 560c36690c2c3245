/** Controller buttons that press buttons on the screen, and hold them like a finger. */
import type { Layer } from './layer.ts'
import { newPress, release, sendPointer } from './pointer.ts'
import { type Target, usable } from './ring.ts'

/** The selectors come from the page's tag, and may be wrong. */
export function boundTarget(selector: string): Target | null {
  try {
    const element = document.querySelector(selector)
    return element && usable(element)
  } catch {
    return null
  }
}

export function pressEl({ screenPresses }: Layer, button: number, selector: string, down: boolean): void {
  if (!down) {
    const held = screenPresses.get(button)
    screenPresses.delete(button)
    if (held) release(held.press, held.element)
    return
  }
  const target = boundTarget(selector)
  if (!target) return
  // the cursor presses with the first pointer
  const press = newPress(button + 2)
  press.down = true
  screenPresses.set(button, { press, element: sendPointer(press, 'down', target.x, target.y) })
}
