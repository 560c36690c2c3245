/** Presses on the page as a mouse and a finger make them, and the cursor that the right stick moves. */
import type { Layer } from './layer.ts'
import { createOverlay, hideOverlay, type Overlay, placeOverlay, showOverlay, YELLOW } from './overlay.ts'

type Phase = 'down' | 'move' | 'up'

/** From the moment when something goes down on the page until it is let go. */
export interface Press {
  /** Several buttons of a controller can press at the same time. */
  readonly id: number
  down: boolean
  x: number
  y: number
  /** Where an emulated finger went down. */
  finger: Element | null
  /** The page has cancelled the start of that touch. */
  refused: boolean
  /** The page has cancelled the touch of the last phase, so that neither mouse events nor a click follow. */
  eaten: boolean
}

export const newPress = (id: number): Press => ({
  id,
  down: false,
  x: 0,
  y: 0,
  finger: null,
  refused: false,
  eaten: false,
})

/**
 * Sends the pointer, touch and mouse events of one phase to what lies at the point, and returns that.
 * Without `touch` no finger is shown: it would make games bring out their touch controls.
 */
export function sendPointer(press: Press, phase: Phase, x: number, y: number, touch = true): Element | null {
  const target = document.elementFromPoint(x, y)
  Object.assign(press, { x, y, eaten: false })
  if (!target) return null
  const event = {
    bubbles: true,
    cancelable: true,
    composed: true,
    view: window,
    clientX: x,
    clientY: y,
    screenX: x,
    screenY: y,
    button: 0,
    buttons: phase === 'down' || (phase === 'move' && press.down) ? 1 : 0,
  }
  if (globalThis.PointerEvent) {
    const pointer = { pointerId: press.id, pointerType: 'mouse', isPrimary: press.id === 1 }
    target.dispatchEvent(new PointerEvent(`pointer${phase}`, { ...event, ...pointer }))
  }
  if (touch) press.eaten = touchPhase(press, phase, target)
  else press.finger = null
  if (!press.eaten) target.dispatchEvent(new MouseEvent(`mouse${phase}`, event))
  return target
}

/** Says whether the page wants no mouse events of this press. */
function touchPhase(press: Press, phase: Phase, target: Element): boolean {
  if (phase === 'down') {
    press.finger = target
    press.refused = sendTouch(press, 'touchstart', target)
  } else if (phase === 'up' && press.finger) {
    // fingers belong to the element on which they went down
    const refused = sendTouch(press, 'touchend', press.finger)
    press.finger = null
    return refused || press.refused
  } else if (press.down && press.finger) {
    sendTouch(press, 'touchmove', press.finger)
  }
  return press.finger !== null && press.refused
}

/** All emulated fingers on the page. */
const fingers = new Map<number, Touch>()

/** Says whether the page cancelled it. */
function sendTouch({ id, x, y }: Press, type: string, target: Element): boolean {
  try {
    const point = new Touch({
      identifier: id,
      target,
      clientX: x,
      clientY: y,
      screenX: x,
      screenY: y,
      pageX: x + scrollX,
      pageY: y + scrollY,
      radiusX: 8,
      radiusY: 8,
      force: 1,
    })
    if (type === 'touchend') fingers.delete(id)
    else fingers.set(id, point)
    const touches = [...fingers.values()]
    const event = new TouchEvent(type, {
      bubbles: true,
      cancelable: true,
      composed: true,
      touches,
      targetTouches: touches.filter(touch => touch.target === target),
      changedTouches: [point],
    })
    return !target.dispatchEvent(event)
  } catch {
    // desktop browsers may have no touches
    return false
  }
}

export function click(target: Element, x: number, y: number): void {
  if (target.matches('input, textarea, select')) (target as HTMLElement).focus()
  const point = { clientX: x, clientY: y, view: window, button: 0 }
  target.dispatchEvent(
    new MouseEvent('click', { ...point, bubbles: true, cancelable: true, composed: true, detail: 1 }),
  )
}

/** What a press and its release have in common: only that is clicked, as in a browser. */
export function clicked(down: Element | null, up: Element | null): Element | null {
  if (!down || !up) return null
  if (down.contains(up)) return down
  return up.contains(down) ? up : null
}

/** Lets go, and clicks what took the press. */
export function release(press: Press, down: Element | null, touch = true): void {
  const { x, y } = press
  const up = sendPointer(press, 'up', x, y, touch)
  press.down = false
  const target = press.eaten ? null : clicked(down, up)
  if (target?.isConnected) click(target, x, y)
}

/** One whole press with the mouse. */
export function tap({ pointer: press }: Layer, x: number, y: number): void {
  press.down = true
  release(press, sendPointer(press, 'down', x, y, false), false)
}

/** Ends a press that is under way, without a click. */
export function dropPress(press: Press): void {
  if (!press.down) return
  sendPointer(press, 'up', press.x, press.y, press.finger !== null)
  press.down = false
}

const CURSOR_MS = 4000

const DOT = 22

const rules = `
  .lx-pad-cursor {
    box-sizing: border-box; width: ${DOT}px; height: ${DOT}px; margin: -${DOT / 2}px 0 0 -${DOT / 2}px;
    border: 3px solid #fff; border-radius: 50%; background: ${YELLOW}80;
    box-shadow: 0 0 0 2px #111827, 0 0 14px 4px ${YELLOW};
  }
`

let dot: Overlay | undefined

export const cursorOn = ({ cursor, pointer, time }: Layer): boolean => time < cursor.until || pointer.down

export function hideCursor({ cursor }: Layer): void {
  cursor.until = 0
  if (dot) hideOverlay(dot)
}

/** By so many CSS pixels. */
export function moveCursor(layer: Layer, dx: number, dy: number): void {
  const { cursor, options, time } = layer
  const { innerWidth: width, innerHeight: height } = window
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
  cursor.target = sendPointer(press, 'down', cursor.x, cursor.y)
  return true
}

export function releaseAtCursor(layer: Layer): void {
  const { cursor, pointer: press, options, time } = layer
  if (!press.down) return
  release(press, cursor.target)
  if (options.rs !== 'stay') cursor.until = time + CURSOR_MS
}
