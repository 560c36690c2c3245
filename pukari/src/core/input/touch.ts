/** One finger drives the joystick on the moving hand's half of the window, another one turns the camera. */
import { type Controls, turnCamera, type Vector } from './controls.ts'

interface Finger extends Vector {
  pointer: number
}

export interface TouchParts {
  /** Takes every touch that misses a button. */
  layer: HTMLElement
  ring: HTMLElement
  nub: HTMLElement
}

export interface Touch {
  readonly stick: Vector
  /** Stands at the joystick's origin. */
  driver: Finger | null
  /** Stands where the finger was last. */
  turner: Finger | null
  parts: TouchParts | null
}

/** Radians per CSS pixel. */
const TURN: Vector = { x: 0.008, y: 0.005 }

/** Shares of the ring's diameter. */
const TRAVEL = 0.42
const NUB = 0.42

export const createTouch = (): Touch => ({ stick: { x: 0, y: 0 }, driver: null, turner: null, parts: null })

export function bindTouch(page: Window, controls: Controls, touch: Touch, parts: TouchParts): void {
  touch.parts = parts
  const { layer } = parts
  // else the browser takes the finger over to scroll or zoom
  layer.style.touchAction = 'none'
  // iPhones would take a walk that begins at the screen's edge for the way back to the last page
  layer.addEventListener('touchstart', event => event.preventDefault(), { passive: false })
  layer.addEventListener('pointerdown', event => {
    if (event.pointerType === 'mouse') return
    controls.lastDevice = 'touch'
    // the first finger on the screen: whichever else is remembered left unseen
    if (event.isPrimary) {
      touch.turner = null
      if (touch.driver) endJoystick(controls, touch, parts)
    }
    if (!touch.driver && onMoveSide(page, controls, event)) startJoystick(controls, touch, parts, event)
    else touch.turner ??= { pointer: event.pointerId, x: event.clientX, y: event.clientY }
    capture(layer, event.pointerId)
  })
  layer.addEventListener('pointermove', event => {
    const { driver, turner } = touch
    if (event.pointerId === driver?.pointer) {
      steer(controls, touch, parts, driver, event)
    } else if (event.pointerId === turner?.pointer) {
      turnCamera(controls, event.clientX - turner.x, event.clientY - turner.y, TURN)
      turner.x = event.clientX
      turner.y = event.clientY
    }
  })
  const end = ({ pointerId }: PointerEvent) => {
    if (pointerId === touch.driver?.pointer) endJoystick(controls, touch, parts)
    if (pointerId === touch.turner?.pointer) touch.turner = null
  }
  layer.addEventListener('pointerup', end)
  layer.addEventListener('pointercancel', end)
  placeJoystick(controls, touch)
}

/** At rest in the corner of the moving hand. */
export function placeJoystick({ settings }: Controls, { parts }: Touch): void {
  if (!parts) return
  const size = settings.get('joySize')
  const side = settings.get('hand') === 'left' ? 'left' : 'right'
  const nub = `${Math.round(size * NUB)}px`
  Object.assign(parts.nub.style, { width: nub, height: nub })
  Object.assign(parts.ring.style, {
    width: `${size}px`,
    height: `${size}px`,
    opacity: String(settings.get('joyOpacity') / 100),
    left: 'auto',
    right: 'auto',
    top: 'auto',
    bottom: 'calc(28px + env(safe-area-inset-bottom, 0px))',
    [side]: `calc(26px + env(safe-area-inset-${side}, 0px))`,
  })
}

/** How far a stick is pushed, where `x` and `y` are shares of its travel. Within the dead zone it rests. */
export function deflection(x: number, y: number, deadzone: number): Vector {
  const length = Math.hypot(x, y)
  const push = Math.min(1, length)
  if (push <= deadzone) return { x: 0, y: 0 }
  const factor = (push - deadzone) / (1 - deadzone) / length
  return { x: x * factor, y: y * factor }
}

function onMoveSide(page: Window, { settings }: Controls, { clientX }: PointerEvent): boolean {
  const middle = page.innerWidth / 2
  return settings.get('hand') === 'left' ? clientX < middle : clientX > middle
}

function startJoystick(controls: Controls, touch: Touch, parts: TouchParts, event: PointerEvent): void {
  const { ring } = parts
  const driver = { pointer: event.pointerId, x: event.clientX, y: event.clientY }
  if (controls.settings.get('joyMode') === 'fixed') {
    const { left, top, width, height } = ring.getBoundingClientRect()
    driver.x = left + width / 2
    driver.y = top + height / 2
  } else {
    const radius = controls.settings.get('joySize') / 2
    const corner = { left: `${driver.x - radius}px`, top: `${driver.y - radius}px` }
    Object.assign(ring.style, corner, { right: 'auto', bottom: 'auto' })
  }
  touch.driver = driver
  ring.classList.add('active')
  steer(controls, touch, parts, driver, event)
}

function steer(
  { settings }: Controls,
  { stick }: Touch,
  { nub }: TouchParts,
  origin: Vector,
  { clientX, clientY }: PointerEvent,
): void {
  const travel = settings.get('joySize') * TRAVEL
  const x = (clientX - origin.x) / travel
  const y = (clientY - origin.y) / travel
  Object.assign(stick, deflection(x, y, settings.get('deadzone')))
  // the nub stays within its ring
  const shift = (travel * 0.75) / Math.max(1, Math.hypot(x, y))
  nub.style.transform = `translate(${x * shift}px, ${y * shift}px)`
}

function endJoystick(controls: Controls, touch: Touch, { ring, nub }: TouchParts): void {
  touch.driver = null
  touch.stick.x = 0
  touch.stick.y = 0
  nub.style.transform = ''
  ring.classList.remove('active')
  placeJoystick(controls, touch)
}

function capture(layer: HTMLElement, pointer: number): void {
  try {
    layer.setPointerCapture(pointer)
  } catch {
    // the finger has left already
  }
}
