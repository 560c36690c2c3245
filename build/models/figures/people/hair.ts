/** Hair for the adventurers. */
import { ball, column, type Girth, join, type Shape, stencil, without } from '../../core/shapes.ts'
import type { Sketch } from '../../core/sketch.ts'
import type { Dye } from '../../palette.ts'

/**
 * All the room that hair takes. Its sides stand upright where trainers wear their goggles, so that the band lies on; its
 * top leaves room for hats, which may not rise above the head.
 */
export function scalp(): Shape {
  const girths: Girth[] = [
    [0, 0.7, 0, 0.132, 0.12],
    [0, 0.8, 0, 0.162, 0.152],
    [0, 0.9, 0, 0.172, 0.161],
    [0, 0.956, 0, 0.17, 0.159],
  ]
  return join(
    0.03,
    column([0, 0, -0.006], girths, { round: 0.08 }),
    ball([0, 0.78, -0.03], [0.148, 0.105, 0.122]),
  )
}

/** The cap of hair under all styles; `hairline` is how high the forehead reaches. */
export const mop = (hairline = 0.872): Shape =>
  without(scalp(), ball([0, hairline - 0.127, 0.17], [0.14, 0.127, 0.15]), 0.006)

/** Darker strands on the back of the head, each with its height and length. */
const strands = [
  [-0.118, 0.79, 0.08],
  [-0.062, 0.765, 0.12],
  [-0.012, 0.8, 0.09],
  [0.05, 0.77, 0.11],
  [0.11, 0.785, 0.09],
] as const

export function comb(figure: Sketch, dye: Dye): void {
  for (const [x, y, long] of strands) {
    const wisp = [
      [0.004, -long],
      [0.008, 0],
      [0, long],
      [-0.004, 0],
    ] as const
    figure.restain(dye, `deep ${dye}`, stencil(wisp, { at: [x, y, 0], turn: [0, 180, 0], corners: true }))
  }
}
