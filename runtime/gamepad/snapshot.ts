/** What is down on all controllers of a page, as if they were one. */
import { CROSS, DIRECTIONS, type Direction } from './names.ts'
import type { Ways } from './options.ts'

export interface Vector {
  readonly x: number
  readonly y: number
}

export interface Snapshot {
  /** Down on any pad, by their index in the standard layout; the cross lies on 12 to 15. */
  readonly buttons: readonly boolean[]
  /** The left stick as directions. */
  readonly stick: Readonly<Ways<boolean>>
  readonly left: Vector
  readonly right: Vector
}

const BUTTONS = 16

/** Deflection from which a stick counts as a direction, and a trigger as pressed. */
export const PUSHED = 0.5

export function snapshotOf(pads: readonly Gamepad[]): Snapshot {
  const widest = (axis: number) =>
    pads.reduce((most, { axes }) => (Math.abs(axes[axis] ?? 0) > Math.abs(most) ? axes[axis]! : most), 0)
  const left = { x: widest(0), y: widest(1) }
  return {
    buttons: Array.from({ length: BUTTONS }, (_, index) => pads.some(pad => isDown(pad, index))),
    stick: waysOf(left),
    left,
    right: { x: widest(2), y: widest(3) },
  }
}

export const waysOf = ({ x, y }: Vector): Ways<boolean> => [y < -PUSHED, y > PUSHED, x < -PUSHED, x > PUSHED]

function isDown({ buttons }: Gamepad, index: number): boolean {
  const button = buttons[index]
  return button !== undefined && (button.pressed || button.value > PUSHED)
}

/** On the cross or the left stick. */
export const holdsDirection = ({ buttons, stick }: Snapshot, direction: Direction): boolean =>
  buttons[CROSS + direction] === true || stick[direction]

export const directionOf = (snapshot: Snapshot): Direction | null =>
  DIRECTIONS.find(direction => holdsDirection(snapshot, direction)) ?? null
