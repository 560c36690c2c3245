/** The joystick on the screen of touch devices. */
import { $ } from '../shell.ts'
import { game } from '../state.ts'

/** From -1 to 1. */
export const joystick = { x: 0, y: 0 }

export function resetJoystick(): void {
  move(0, 0)
}

function move(x: number, y: number): void {
  joystick.x = x
  joystick.y = y
  const reach = 0.31 * game.controls.joystickSize
  $('nub').style.transform = `translate(${x * reach}px, ${y * reach}px)`
}

function point(event: PointerEvent): void {
  event.preventDefault()
  const { left, top, width, height } = $('joy').getBoundingClientRect()
  const reach = 0.36 * game.controls.joystickSize
  const x = (event.clientX - left - width / 2) / reach
  const y = (event.clientY - top - height / 2) / reach
  const length = Math.max(1, Math.hypot(x, y))
  move(x / length, y / length)
}

export function listenToJoystick(): void {
  const joy = $('joy')
  joy.addEventListener('pointerdown', event => {
    joy.setPointerCapture(event.pointerId)
    point(event)
  })
  joy.addEventListener('pointermove', event => {
    if (joy.hasPointerCapture(event.pointerId)) point(event)
  })
  joy.addEventListener('pointerup', resetJoystick)
  joy.addEventListener('pointercancel', resetJoystick)
}
