/** Presses on the page as a mouse and a finger make them. */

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
export function tap(press: Press, x: number, y: number): void {
  press.down = true
  release(press, sendPointer(press, 'down', x, y, false), false)
}

/** Ends a press that is under way, without a click. */
export function dropPress(press: Press): void {
  if (!press.down) return
  sendPointer(press, 'up', press.x, press.y, press.finger !== null)
  press.down = false
}
