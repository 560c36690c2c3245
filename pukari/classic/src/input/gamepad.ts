/** A standard controller: the stick and the pad walk, the buttons act once when they are pressed. */
import { interact } from '../interact.ts'
import { mainMenu, team } from '../screens/menu.ts'
import { close, isPanelOpen, moveFocus, pressFocused } from '../shell.ts'
import { game } from '../state.ts'
import { enterGame } from '../title.ts'

const A = 0
const B = 1
const Y = 3
const START = 9
const UP = 12
const DOWN = 13
const LEFT = 14
const RIGHT = 15

/** From -1 to 1. */
export const stick = { x: 0, y: 0 }

let before: readonly boolean[] = []

/** A stick at rest is never quite still. */
export function beyondDeadzone(value: number, deadzone: number): number {
  const beyond = Math.abs(value) - deadzone
  return beyond < 0 ? 0 : (Math.sign(value) * beyond) / (1 - deadzone)
}

export function gamepadPoll(): void {
  // older browsers give a list of a kind of its own
  const pads = Array.from(navigator.getGamepads?.() ?? [])
  const pad = pads.find(pad => pad?.connected && pad.mapping === 'standard')
  const line = document.getElementById('padname')
  if (line) line.textContent = pad ? pad.id.slice(0, 65) : 'Kein Controller'
  if (!pad) {
    before = []
    stick.x = 0
    stick.y = 0
    return
  }
  const { deadzone } = game.controls
  stick.x = beyondDeadzone(pad.axes[0] ?? 0, deadzone)
  stick.y = beyondDeadzone(pad.axes[1] ?? 0, deadzone)

  const pressed = pad.buttons.map(button => button.pressed)
  const fresh = pressed.map((isPressed, button) => isPressed && !before[button])
  before = pressed
  if (fresh[A]) confirm()
  if (fresh[B] && isPanelOpen() && !game.combat) close()
  if (fresh[START]) pause()
  if (fresh[Y] && game.booted && game.state === 'world') team()
  if (game.booted && game.state !== 'world') {
    if (fresh[UP]) moveFocus(-1)
    if (fresh[DOWN]) moveFocus(1)
  } else {
    if (pressed[UP]) stick.y = -1
    if (pressed[DOWN]) stick.y = 1
  }
  if (pressed[LEFT]) stick.x = -1
  if (pressed[RIGHT]) stick.x = 1
}

function confirm(): void {
  if (game.state === 'world') interact()
  else if (isPanelOpen()) pressFocused()
  else if (!game.booted) enterGame()
}

function pause(): void {
  if (!game.booted) enterGame()
  else if (game.state === 'world') mainMenu()
  else if (!game.combat) close()
}
