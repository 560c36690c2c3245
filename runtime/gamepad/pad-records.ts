/** Pads as records of our own, since a browser's can't be changed. */
import { btn } from './pad-map.ts'

interface PadRecord extends Gamepad {
  /** The browser's own pad. */
  raw?: Gamepad
}

const UP = btn(0)

/**
 * The fields are named one by one because a browser's Gamepad keeps them as getters on its
 * prototype, where an object spread wouldn't find them.
 */
export function withButtons(pad: PadRecord, buttons: readonly GamepadButton[], axes = pad.axes): Gamepad {
  const { id, index, connected, timestamp, mapping, vibrationActuator, hapticActuators, raw } = pad
  const record = {
    id,
    index,
    connected,
    timestamp,
    mapping,
    buttons,
    axes,
    vibrationActuator,
    hapticActuators,
  }
  return raw ? ({ ...record, raw } as Gamepad) : record
}

/**
 * Both sides are read from the untouched pad, so no swap sees a half-done one; a button the pad
 * lacks counts as not pressed.
 */
export function exchanged(pad: Gamepad, ...pairs: [one: number, other: number][]): Gamepad {
  const buttons = [...pad.buttons]
  for (const [one, other] of pairs) {
    buttons[one] = pad.buttons[other] ?? UP
    buttons[other] = pad.buttons[one] ?? UP
  }
  return withButtons(pad, buttons)
}

/**
 * Turns the controller by half a turn: up trades with down, left with right, and an axis at 0.4
 * reads -0.4.
 */
export function inverted(pad: Gamepad): Gamepad {
  const { id, index, connected, timestamp, mapping, vibrationActuator } = pad
  const { buttons } = exchanged(pad, [12, 13], [14, 15])
  const axes = pad.axes.map(value => -value)
  const rest = { id, index, connected, timestamp, mapping, vibrationActuator }
  return { ...rest, buttons, axes } as unknown as Gamepad
}

/** Connected, and nothing pressed. */
export function blank({ id, index, timestamp, mapping, buttons, axes }: Gamepad): Gamepad {
  const still = { id, index, connected: true, timestamp, mapping }
  return { ...still, buttons: buttons.map(() => btn(0)), axes: axes.map(() => 0) } as unknown as Gamepad
}
