/** Presses on the page as a mouse and a finger make them, and the cursor that the right stick moves. */
import type { Layer } from './layer.ts'
import { createOverlay, hideOverlay, type Overlay, placeOverlay, showOverlay } from './overlay.ts'

type Phase = 'down' | 'move' | 'up'

const TOUCH = { down: 'touchstart', move: 'touchmove', up: 'touchend' } as const

/** Every button of a controller presses with the same finger. */
const FINGER = 1
const FINGER_RADIUS = 8

/**
 * Sends the pointer, touch and mouse events of one phase to what lies at the point, and returns that.
 * Without `touch` no finger is shown: it would make games bring out their touch controls.
 */
export function pointer(layer: Layer, phase: Phase, x: number, y: number, touch = true): Element | null {
  const { pointer: state } = layer
  const target = document.elementFromPoint(x, y)
  state.eaten = false
  state.x = x
  state.y = y
  if (!target) return null
  const common = {
    bubbles: true,
    cancelable: true,
    composed: true,
    view: window,
    clientX: x,
    clientY: y,
    screenX: x,
    screenY: y,
    button: 0,
    buttons: phase === 'down' || (phase === 'move' && state.down) ? 1 : 0,
  }
  if (globalThis.PointerEvent) {
    const pointer = { pointerId: 1, pointerType: 'mouse', isPrimary: true }
    target.dispatchEvent(new PointerEvent(`pointer${phase}`, { ...common, ...pointer }))
  }
  if (touch) touchPhase(layer, phase, target, x, y)
  else state.finger = null
  if (!state.eaten) target.dispatchEvent(new MouseEvent(`mouse${phase}`, common))
  return target
}

function touchPhase({ pointer: state }: Layer, phase: Phase, target: Element, x: number, y: number): void {
  if (phase === 'down') {
    state.finger = target
    state.refused = sendTouch(phase, target, x, y)
    state.eaten = state.refused
  } else if (state.finger && phase === 'up') {
    const endCancelled = sendTouch(phase, state.finger, x, y)
    state.eaten = state.refused || endCancelled
    state.finger = null
  } else if (state.finger && state.down) {
    sendTouch(phase, state.finger, x, y)
    state.eaten = state.refused
  }
}

/** Says whether the page cancelled it. */
function sendTouch(phase: Phase, target: Element, x: number, y: number): boolean {
  try {
    const point = new Touch({
      identifier: FINGER,
      target,
      clientX: x,
      clientY: y,
      screenX: x,
      screenY: y,
      pageX: x + scrollX,
      pageY: y + scrollY,
      radiusX: FINGER_RADIUS,
      radiusY: FINGER_RADIUS,
      force: 1,
    })
    const touches = phase === 'up' ? [] : [point]
    return !target.dispatchEvent(
      new TouchEvent(TOUCH[phase], {
        bubbles: true,
        cancelable: true,
        composed: true,
        touches,
        targetTouches: touches,
        changedTouches: [point],
      }),
    )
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

/** One whole press with the mouse. */
export function tap(layer: Layer, x: number, y: number): void {
  const { pointer: state } = layer
  state.down = true
  const down = pointer(layer, 'down', x, y, false)
  const up = pointer(layer, 'up', x, y, false)
  state.down = false
  const target = clicked(down, up)
  if (target?.isConnected) click(target, x, y)
}

/** Ends a press that is under way, without a click. */
export function releasePointer(layer: Layer): void {
  const { pointer: state } = layer
  if (!state.down) return
  pointer(layer, 'up', state.x, state.y, state.finger !== null)
  state.down = false
}

const CURSOR_MS = 4000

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
  dot ??= createOverlay('cursor')
  placeOverlay(dot, cursor.x, cursor.y)
  showOverlay(dot)
  pointer(layer, 'move', cursor.x, cursor.y)
}
