/** The cursor that the right stick moves over the page. */
import type { Layer } from './layer.ts'
import { createOverlay, hideOverlay, type Overlay, placeOverlay, showOverlay, YELLOW } from './overlay.ts'
import { release, sendPointer } from './pointer.ts'

/**
 * How long the cursor stays after its last move or release, on the same clock as `layer.time`.
 */
const CURSOR_MS = 4000

/**
 * The margin of minus half, 11 pixels, puts the dot's centre on the point that gets pressed.
 */
const DOT = 22

const rules = `
  .lx-pad-cursor {
    box-sizing: border-box; width: ${DOT}px; height: ${DOT}px; margin: -${DOT / 2}px 0 0 -${DOT / 2}px;
    border: 3px solid #fff; border-radius: 50%; background: ${YELLOW}80;
    box-shadow: 0 0 0 2px #111827, 0 0 14px 4px ${YELLOW};
  }
`

let dot: Overlay | undefined

/**
 * A held press keeps the cursor on even after its time has run out, so a long drag isn't cut off.
 */
export const cursorOn = ({ cursor, pointer, time }: Layer): boolean => time < cursor.until || pointer.down

/**
 * The position is kept, so the next move goes on from there.
 */
export function hideCursor({ cursor }: Layer): void {
  cursor.until = 0
  if (dot) hideOverlay(dot)
}

/** By so many CSS pixels. */
export function moveCursor(layer: Layer, dx: number, dy: number): void {
  const { cursor, options, time } = layer
  const { innerWidth: width, innerHeight: height } = window
  // The first move starts from the middle. In a window 800 wide, 400 + 500 is cut to 799, the last
  // pixel still inside.
  const from = cursor.x === null ? { x: width / 2, y: height / 2 } : { x: cursor.x, y: cursor.y }
  cursor.x = Math.min(width - 1, Math.max(0, from.x + dx))
  cursor.y = Math.min(height - 1, Math.max(0, from.y + dy))
  cursor.until = options.rs === 'stay' ? Number.POSITIVE_INFINITY : time + CURSOR_MS
  dot ??= createOverlay('cursor', rules)
  placeOverlay(dot, cursor.x, cursor.y)
  showOverlay(dot)
  sendPointer(layer.pointer, 'move', cursor.x, cursor.y)
}

/** False while no cursor is in sight. */
export function pressAtCursor(layer: Layer): boolean {
  const { cursor, pointer: press } = layer
  if (cursor.x === null || !cursorOn(layer)) return false
  press.down = true
  // The pressed element is remembered because the release has to be given the same one, wherever
  // the cursor has moved since.
  cursor.target = sendPointer(press, 'down', cursor.x, cursor.y)
  return true
}

/**
 * Does nothing unless a press is down, so it may be called without checking first.
 */
export function releaseAtCursor(layer: Layer): void {
  const { cursor, pointer: press, options, time } = layer
  if (!press.down) return
  release(press, cursor.target)
  // The time starts afresh, as a long hold may have outlasted it.
  if (options.rs !== 'stay') cursor.until = time + CURSOR_MS
}
