/** Reads the controller in use once per frame, since browsers send no events for its buttons and sticks. */
import { ACTIONS, type Action, type Direction } from './actions.ts'
import { bindButton, type PadBinding } from './buttons.ts'
import { type Controls, press, turnCamera, type Vector } from './controls.ts'
import type { PadType } from './glyphs.ts'
import { listedAt } from './pad-layer.ts'

export interface PadRemap {
  action: Action
  done(bound: boolean, button?: number): void
}

export interface Controller {
  pad: Gamepad | null
  /** Of the last controller that was in use. */
  type: PadType | null
  readonly stick: Vector
  readonly held: Set<Action>
  /** Whether the page's controller layer has exchanged A and B. */
  exchanged: boolean
  /** Which buttons were down at the last poll. */
  readonly buttons: boolean[]
  /** A button that was just given an action, until it is let go: the press that chose it does nothing else. */
  chosen: number | null
  step: Direction | null
  /** When the held stick steps on, in milliseconds of the page clock. */
  nextStep: number
  remap: PadRemap | null
}

/** Radians per frame at full deflection. */
const TURN: Vector = { x: 0.045, y: 0.03 }

/** Triggers report how far they are pulled. */
const PULLED = 0.55

/** Deflection from which the stick steps through menus. */
const STEP = 0.6
const FIRST_REPEAT_MS = 380
const REPEAT_MS = 140

export const createController = (): Controller => ({
  pad: null,
  type: null,
  stick: { x: 0, y: 0 },
  held: new Set(),
  exchanged: false,
  buttons: [],
  chosen: null,
  step: null,
  nextStep: 0,
  remap: null,
})

export function padsOf({ navigator }: Window): readonly (Gamepad | null)[] {
  try {
    return navigator.getGamepads?.() ?? []
  } catch {
    // a framing page may keep controllers from its frames
    return []
  }
}

export function connectedPad(page: Window): Gamepad | null {
  for (const pad of padsOf(page)) if (pad?.connected) return pad
  return null
}

/** `frames` is the time since the last poll, in frames of a sixtieth of a second. */
export function readPad(
  controls: Controls,
  controller: Controller,
  pad: Gamepad,
  now: number,
  frames: number,
): void {
  readSticks(controls, controller, pad, frames)
  if (controller.remap) {
    awaitButton(controls, controller, controller.remap, pad)
    return
  }
  readActions(controls, controller, pad)
  stepThroughMenus(controls, controller, now)
  noteButtons(controller, pad)
  const { stick, held, step } = controller
  // being connected isn't enough: phones report their sensors as controllers
  if (held.size > 0 || step || Math.abs(stick.x) + Math.abs(stick.y) > 0.3) controls.lastDevice = 'gamepad'
}

/** Lets go of all that the controller held. */
export function dropPad({ held }: Controls, controller: Controller): void {
  for (const action of controller.held) held.delete(action)
  controller.held.clear()
  controller.pad = null
  controller.stick.x = 0
  controller.stick.y = 0
  controller.buttons.length = 0
  controller.chosen = null
  controller.step = null
}

function readSticks(controls: Controls, { stick }: Controller, { axes }: Gamepad, frames: number): void {
  const deadzone = controls.settings.get('deadzone')
  stick.x = pushed(axes[0], deadzone)
  stick.y = pushed(axes[1], deadzone)
  turnCamera(controls, pushed(axes[2], deadzone) * frames, pushed(axes[3], deadzone) * frames, TURN)
}

function pushed(axis = 0, deadzone: number): number {
  const push = Math.abs(axis)
  return push <= deadzone ? 0 : (Math.sign(axis) * (push - deadzone)) / (1 - deadzone)
}

function isDown({ exchanged }: Controller, { buttons }: Gamepad, place: number): boolean {
  const button = buttons[listedAt(exchanged, place)]
  return button !== undefined && (button.pressed || button.value > PULLED)
}

function noteButtons(controller: Controller, pad: Gamepad): void {
  for (let i = 0; i < pad.buttons.length; i++) controller.buttons[i] = isDown(controller, pad, i)
}

function awaitButton(
  { settings }: Controls,
  controller: Controller,
  { action, done }: PadRemap,
  pad: Gamepad,
): void {
  const button = pad.buttons.findIndex((_, i) => isDown(controller, pad, i) && !controller.buttons[i])
  noteButtons(controller, pad)
  if (button < 0) return
  controller.remap = null
  controller.chosen = button
  settings.set('padLayout', 'custom')
  settings.set('pad', bindButton(settings.get('pad'), action, button))
  done(true, button)
}

function readActions(controls: Controls, controller: Controller, pad: Gamepad): void {
  if (controller.chosen !== null && !isDown(controller, pad, controller.chosen)) controller.chosen = null
  const bindings = controls.settings.get('pad')
  for (const action of ACTIONS) {
    const down = holds(controller, pad, bindings[action])
    if (down === controller.held.has(action)) continue
    if (down) {
      controller.held.add(action)
      press(controls, action)
    } else {
      controller.held.delete(action)
      controls.held.delete(action)
    }
  }
}

function holds(controller: Controller, pad: Gamepad, binding: PadBinding | undefined): boolean {
  const { chosen } = controller
  if (binding === undefined) return false
  if (typeof binding === 'number') return binding !== chosen && isDown(controller, pad, binding)
  for (const button of binding) if (button !== chosen && isDown(controller, pad, button)) return true
  return false
}

function stepThroughMenus({ edges }: Controls, controller: Controller, now: number): void {
  const step = stepOf(controller.stick)
  const fresh = step !== controller.step
  controller.step = step
  if (!step || (!fresh && now <= controller.nextStep)) return
  edges.add(`nav_${step}`)
  controller.nextStep = now + (fresh ? FIRST_REPEAT_MS : REPEAT_MS)
}

function stepOf({ x, y }: Vector): Direction | null {
  if (Math.abs(y) > STEP) return y < 0 ? 'up' : 'down'
  if (Math.abs(x) > STEP) return x < 0 ? 'left' : 'right'
  return null
}
