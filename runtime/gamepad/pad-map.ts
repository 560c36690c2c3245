/** Which of a controller's own buttons and axes make up the standard layout, and what they read. */
import { CROSS } from './names.ts'

/** One button; one half of an axis, or a whole one from its rest value on; one direction of a hat switch. */
export type ButtonSource = { b: number } | { a: number; s: number } | { h: number; d: number }

/** One axis, or two buttons that push it down and up. */
export type AxisSource = { a: number; inv?: boolean } | { n: ButtonSource; p: ButtonSource }

export interface PadMap {
  b?: readonly (ButtonSource | null)[]
  a?: readonly (AxisSource | null)[]
}

export const BUTTON_COUNT = 17
export const AXIS_COUNT = 4

/** A hat switch reports this or more while it rests, and at most 1 while it is pushed. */
const HAT_RESTS = 1.05

/** A stick may rest this far off its middle; anything further was being pushed when it was first seen. */
const DRIFT = 0.3

export const btn = (value: number): GamepadButton => ({ pressed: value > 0.5, touched: value > 0.05, value })

const clamp = (value: number, least: number) => Math.min(1, Math.max(least, value || 0))

/** Up, down, left and right of a hat switch, which counts its eight directions clockwise from -1 to 1. */
export function hat(value: number | undefined): [up: boolean, down: boolean, left: boolean, right: boolean] {
  if (value === undefined || !(Math.abs(value) <= HAT_RESTS)) return [false, false, false, false]
  const eighth = Math.round((value + 1) * 3.5)
  return [
    [7, 0, 1],
    [3, 4, 5],
    [5, 6, 7],
    [1, 2, 3],
  ].map(on => on.includes(eighth)) as ReturnType<typeof hat>
}

export function srcBtn(
  { buttons, axes }: Gamepad,
  rest: readonly number[],
  source: ButtonSource | null | undefined,
): number {
  if (!source) return 0
  if ('b' in source) {
    const button = buttons[source.b]
    return button?.pressed ? Math.max(1, button.value || 0) : (button?.value ?? 0)
  }
  if ('h' in source) return Number(hat(axes[source.h])[source.d] === true)
  return clamp(((axes[source.a] ?? 0) - (rest[source.a] ?? 0)) * source.s, 0)
}

export function srcAxis(
  pad: Gamepad,
  rest: readonly number[],
  source: AxisSource | null | undefined,
): number {
  if (!source) return 0
  if ('n' in source) return srcBtn(pad, rest, source.p) - srcBtn(pad, rest, source.n)
  const drift = rest[source.a] ?? 0
  const value = clamp((pad.axes[source.a] ?? 0) - (Math.abs(drift) < DRIFT ? drift : 0), -1)
  return source.inv ? -value : value
}

/** For a pad that the browser doesn't know, by what its axes read when nobody touches it. */
export function auto({ buttons, axes }: Gamepad, rest: readonly number[]): PadMap {
  const triggers = axes.length >= 6 && rest[2]! < -0.9 && rest[5]! < -0.9
  const hatAxis = rest.findIndex(value => Math.abs(value) > HAT_RESTS)
  const b: (ButtonSource | null)[] = Array.from({ length: BUTTON_COUNT }, (_, at) =>
    at < buttons.length ? { b: at } : null,
  )
  if (triggers) {
    b[6] = { a: 2, s: 0.5 }
    b[7] = { a: 5, s: 0.5 }
  }
  if (hatAxis >= 0) {
    for (const d of [0, 1, 2, 3]) b[CROSS + d] = { h: hatAxis, d }
  } else if (buttons.length < 13 && axes.length >= 8) {
    b.splice(CROSS, 4, { a: 7, s: -1 }, { a: 7, s: 1 }, { a: 6, s: -1 }, { a: 6, s: 1 })
  }
  const sticks = triggers ? [0, 1, 3, 4] : [0, 1, 2, 3]
  return { b, a: sticks.map(a => (a < axes.length && a !== hatAxis ? { a } : null)) }
}
