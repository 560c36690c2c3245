/** Applies the controls to the page, and keeps them on this device. */
import { KEY } from '../save/controls.ts'
import { $ } from '../shell.ts'
import { game } from '../state.ts'

const NUB = 48

export function applyControls(): void {
  const { joystickSize: size, joystickOpacity, hand } = game.controls
  const middle = `${(size - NUB) / 2}px`
  Object.assign($('joy').style, {
    width: `${size}px`,
    height: `${size}px`,
    opacity: String(joystickOpacity / 100),
  })
  Object.assign($('nub').style, { left: middle, top: middle })
  document.body.dataset['hand'] = hand
  try {
    localStorage.setItem(KEY, JSON.stringify(game.controls))
  } catch {
    // they hold until the page closes
  }
}
