/** Presses that a window of the layer has used up: the page sees them as up until they are let go. */
import { btn } from './pad-map.ts'
import { withButtons } from './pad-records.ts'

interface Spent {
  buttons: Set<number>
  /** Left 0, right 1. */
  sticks: Set<number>
}

/** By the pads' indices. */
export type SpentPresses = Map<number, Spent>

const PUSHED = 0.5
/** Where a stick counts as let go. */
const RESTS = 0.3

const push = ({ axes }: Gamepad, stick: number) =>
  Math.max(Math.abs(axes[stick * 2] ?? 0), Math.abs(axes[stick * 2 + 1] ?? 0))

const isDown = (button: GamepadButton | undefined) =>
  Boolean(button && (button.pressed || button.value > PUSHED))

export function spend(spent: SpentPresses, pad: Gamepad): void {
  const buttons = new Set([...pad.buttons.keys()].filter(at => isDown(pad.buttons[at])))
  const sticks = new Set([0, 1].filter(stick => push(pad, stick) > PUSHED))
  if (buttons.size + sticks.size > 0) spent.set(pad.index, { buttons, sticks })
}

export function withoutSpent(spent: SpentPresses, pad: Gamepad): Gamepad {
  const used = spent.get(pad.index)
  if (!used) return pad
  for (const at of used.buttons) if (!isDown(pad.buttons[at])) used.buttons.delete(at)
  for (const stick of used.sticks) if (push(pad, stick) < RESTS) used.sticks.delete(stick)
  if (used.buttons.size + used.sticks.size === 0) {
    spent.delete(pad.index)
    return pad
  }
  return withButtons(
    pad,
    pad.buttons.map((button, at) => (used.buttons.has(at) ? btn(0) : button)),
    pad.axes.map((value, at) => (used.sticks.has(at >> 1) ? 0 : value)),
  )
}
