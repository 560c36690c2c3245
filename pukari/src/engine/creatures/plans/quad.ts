/** Four legs, from mouse to lion. */
import { paintBelly } from '../belly.ts'
import type { Plan } from '../frame.ts'
import { ball, tube } from '../solids.ts'

/**
 * Builds a lying trunk from one tube, sets four legs below it and returns the frame. Heights start
 * from the length of the legs, so longer legs lift trunk, head and tail together.
 */
export const quad: Plan = (body, { main, belly, feet, proportions: p }) => {
  const len = 0.9 * p.body
  const r = 0.36 * p.chunky
  const legH = 0.42 * p.leg
  const y = legH + 0.85 * r
  const half = 0.34 * len
  body.soft(
    'body',
    tube(
      [
        [0, y + 0.02, -half, 0.94 * r],
        [0, y - 0.01, 0, 0.88 * r],
        [0, y + 0.03, half, 0.96 * r],
      ],
      { sides: 16 },
    ),
    main,
  )
  paintBelly(body, [0, y - 0.35 * r, half + r], [0.6 * r, 0.55 * r], belly)
  // Front pair first, then the hind pair. The index becomes the leg's name and must match the
  // names listed in the frame.
  for (const [i, [x, z]] of (
    [
      [-1, 1],
      [1, 1],
      [-1, -1],
      [1, -1],
    ] as const
  ).entries()) {
    const leg = `leg${i}`
    body.pivot(leg, 'body', [x * 0.56 * r, legH + 0.05, z * (half + 0.12 * r)])
    const thick = 0.115 * p.chunky
    // The pivot is 0.05 above `legH`, so this is the ground in the leg's own space. The paw's
    // centre lies its own half height above it, and the sole therefore rests at zero.
    const foot = -legH - 0.05
    body
      .soft(
        leg,
        tube(
          [
            [0, 0.1, 0, thick * 1.25],
            [0, foot * 0.5, z < 0 ? -0.02 : 0.01, thick],
            [0, foot + thick * 0.8, 0.01, thick],
          ],
          { sides: 9, steps: 1 },
        ),
        main,
      )
      .soft(
        leg,
        ball(
          [0, foot + 0.08 * p.chunky, 0.045],
          [0.135 * p.chunky, 0.08 * p.chunky, 0.165 * p.chunky],
          undefined,
          10,
        ),
        feet,
        0.03,
      )
  }
  // `back` runs from the shoulders to the rump, slightly above the trunk.
  return {
    head: [0, legH + 1.55 * r, 0.5 * len + 0.3 * r],
    headRadius: 0.38 * p.head,
    bodyTop: legH + 1.7 * r,
    tail: [0, y + 0.3 * r, -half - 0.75 * r],
    lying: 0.9 * r,
    back: [
      [0, y + 1.2 * r, half],
      [0, y + 1.2 * r, 0],
      [0, y + 1.1 * r, -half - 0.4 * r],
    ],
    legs: ['leg0', 'leg1', 'leg2', 'leg3'],
  }
}
