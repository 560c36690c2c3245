/** A fish swims through the air and wears its face on its body. */
import { paintBelly } from '../belly.ts'
import { BOTH, type Plan } from '../frame.ts'
import { ball, type Knot, tube } from '../solids.ts'

/**
 * Builds an egg-shaped body that narrows into a tail, with a fin on either side, and returns the
 * frame for what grows later. The fins are pivots named like wings.
 */
export const fish: Plan = (body, { main, accent, belly, proportions: p }) => {
  const r = 0.43 * p.chunky
  // The tube starts inside the ball at -0.9 r and ends at -1.75 r, beyond the ball's end at -1.4
  // r. The wide melt of 0.2 smooths the step between them.
  body.soft('body', ball([0, 0.85, 0], [0.92 * r, 1.05 * r, 1.4 * r], undefined, 18), main).soft(
    'body',
    tube(
      [
        [0, 0.86, -0.9 * r, 0.6 * r],
        [0, 0.87, -1.75 * r, 0.11],
      ],
      { sides: 12 },
    ),
    main,
    0.2,
  )
  paintBelly(body, [0, 0.5, 0.1], [0.62 * r, 0.9 * r], belly)
  for (const [side, x] of BOTH) {
    const fin = `wing${side}`
    body.pivot(fin, 'body', [x * 0.8 * r, 0.78, 0.1])
    const edge: Knot[] = [
      [-x * 0.05, 0.02, 0, 0.06],
      [x * 0.14, -0.05, -0.07, 0.13],
      [x * 0.32, -0.12, -0.18, 0.05],
    ]
    body.hard(fin, tube(edge, { wide: [0, 0.5, 1], flat: 0.25 }), accent)
  }
  // The tail is set just before the tube's end, so that what grows there overlaps flesh.
  return {
    head: [0, 0.9, 0.85 * r],
    headRadius: 0.34 * p.head,
    bodyTop: 0.85 + r,
    tail: [0, 0.87, -1.7 * r],
    lying: 0.85 * r,
    back: [
      [0, 0.85 + 1.2 * r, 0.25 * r],
      [0, 0.85 + 1.3 * r, -0.3 * r],
      [0, 0.85 + 0.9 * r, -1.1 * r],
    ],
    legs: [],
  }
}
