import { ball, column, type Girth, join, type Shape, without } from '../../core/shapes.ts'

/**
 * All the room that hair takes. Its sides stand upright where trainers wear their goggles, so that the band lies on; its
 * top leaves room for hats, which may not rise above the head.
 */
export function scalp(): Shape {
  const girths: Girth[] = [
    [0, 0.7, 0, 0.15, 0.145],
    [0, 0.8, 0, 0.166, 0.154],
    [0, 0.9, 0, 0.172, 0.161],
    [0, 0.956, 0, 0.17, 0.159],
  ]
  return join(
    0.03,
    column([0, 0, -0.006], girths, { round: 0.08 }),
    ball([0, 0.785, -0.035], [0.152, 0.11, 0.125]),
  )
}

/** The cap of hair under all styles; `hairline` is how high the forehead reaches. */
export const mop = (hairline = 0.872): Shape =>
  without(scalp(), ball([0, hairline - 0.127, 0.17], [0.14, 0.127, 0.15]), 0.006)
