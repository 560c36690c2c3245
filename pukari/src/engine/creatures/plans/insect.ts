/** Six legs, and a body in two parts. */
import { times } from '../../colour.ts'
import type { Plan } from '../frame.ts'
import { ball, type Knot, tube } from '../solids.ts'

/**
 * Builds a large rear part and a small front part that melt together, and hangs three pairs of
 * legs below the front. The legs are named in the order in which they are made, and the frame
 * passes that order on.
 */
export const insect: Plan = (body, { main, accent, proportions: p }) => {
  const r = 0.34 * p.chunky
  body
    .soft('body', ball([0, 0.55, -0.33], [r, 0.88 * r, 1.25 * r], [0.12, 0, 0], 16), main)
    .soft('body', ball([0, 0.57, 0.06], [0.24, 0.22, 0.23]), accent, 0.04)
  const legs: string[] = []
  for (let row = 0; row < 3; row++) {
    for (const x of [-1, 1]) {
      // The count so far is the number, so even legs are at negative x and odd ones at positive x,
      // from front to back. The slippers of `pfote` rely on this.
      const leg = `leg${legs.length}`
      legs.push(leg)
      body.pivot(leg, 'body', [x * 0.16, 0.48, 0.12 - 0.19 * row])
      // 0.12, 0 and -0.12: the front pair reaches forward, the middle one straight out, the last
      // one back.
      const fan = (1 - row) * 0.12
      const knots: Knot[] = [
        [0, 0, 0, 0.035],
        [x * 0.2, 0.1, fan, 0.045],
        [x * 0.33, -0.2, fan * 1.7, 0.028],
        [x * 0.42, -0.44, fan * 2.2, 0.03],
        [x * 0.47, -0.45, fan * 2.2 + 0.05, 0.036],
      ]
      body.hard(leg, tube(knots, { sides: 7, steps: 1 }), times(accent, 0.7))
    }
  }
  return {
    head: [0, 0.74, 0.34],
    headRadius: 0.33 * p.head,
    bodyTop: 0.85,
    tail: [0, 0.5, -0.33 - 1.1 * r],
    lying: r,
    back: [
      [0, 0.55 + 1.1 * r, -0.12],
      [0, 0.55 + 1.2 * r, -0.4],
      [0, 0.55 + 0.6 * r, -0.4 - 1.1 * r],
    ],
    legs,
  }
}
