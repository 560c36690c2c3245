/** Columns and stairs of the great halls. */
import { times } from '../colour.ts'
import type { Builder } from '../geometry.ts'

/** A round column between two plates, from `foot` up to `head`. */
export function column(
  b: Builder,
  colour: number,
  x: number,
  z: number,
  top: number,
  bottom: number,
  foot: number,
  head: number,
): void {
  const plate = 2 * bottom + 0.1
  const stone = times(colour, 0.92)
  b.cyl(top, bottom, head - foot, colour, x, (foot + head) / 2, z, 12)
  b.box(plate, 0.3, plate, stone, x, foot + 0.15, z)
  b.box(plate, 0.3, plate, stone, x, head - 0.15, z)
}

/** Low steps: whoever climbs them stands on the ground, so they must not swallow the feet. */
const RISE = 0.06

/** A landing that reaches from the wall at `back` to `front`, with steps before it. */
export function stairs(
  b: Builder,
  colour: number,
  width: number,
  steps: number,
  back: number,
  front: number,
): void {
  for (let i = 0; i < steps; i++) {
    const depth = front - back + 0.5 * (steps - 1 - i)
    const height = RISE * (i + 1)
    b.box(
      width + 0.4 * (steps - 1 - i),
      height,
      depth,
      times(colour, 1 - 0.05 * (i % 2)),
      0,
      height / 2,
      back + depth / 2,
    )
  }
}
