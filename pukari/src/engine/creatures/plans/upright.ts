/** Two legs and two arms, which end in leaves on a plant. */
import { mix } from '../../colour.ts'
import { paintBelly } from '../belly.ts'
import { BOTH, type Frame } from '../frame.ts'
import type { Sculpture } from '../sculpture.ts'
import { ball, type Knot, type Place, tube } from '../solids.ts'
import type { Traits } from '../traits.ts'

/** `isPlant` makes it a squat sprout. */
export function upright(body: Sculpture, traits: Traits, isPlant: boolean): Frame {
  const { main, belly, feet, features, proportions: p } = traits
  // With all proportions at 1 a plant is 0.75 high and 0.5 wide from its middle, other figures
  // 0.95 and 0.42. Its legs are less than half as long.
  const h = (isPlant ? 0.75 : 0.95) * p.body
  const r = (isPlant ? 0.5 : 0.42) * p.chunky
  const legH = (isPlant ? 0.12 : 0.28) * p.leg
  // The lower ball ends at 0.76 h and the upper begins at 0.34 h. This overlap and the wide melt
  // make one pear-shaped trunk of them.
  body
    .soft('body', ball([0, legH + 0.36 * h, 0], [r, 0.4 * h, 0.95 * r], undefined, 18), main)
    .soft('body', ball([0, legH + 0.68 * h, 0], [0.78 * r, 0.34 * h, 0.74 * r], undefined, 16), main, 0.2)
  paintBelly(body, [0, legH + 0.42 * h, 2 * r], [0.64 * r, 0.34 * h], belly)
  for (const [side, x] of BOTH) {
    const leg = `leg${side}`
    body.pivot(leg, 'body', [x * 0.45 * r, legH + 0.02, 0])
    const thick = 0.125 * p.chunky
    body
      .soft(
        leg,
        tube(
          [
            [0, 0.06, 0, thick * 1.1],
            [x * 0.02, -legH + thick * 0.6, 0.02, thick],
          ],
          { sides: 10 },
        ),
        main,
      )
      .soft(
        leg,
        ball(
          [x * 0.03, -legH + 0.055 * p.chunky, 0.08],
          [0.14 * p.chunky, 0.085 * p.chunky, 0.2 * p.chunky],
          undefined,
          10,
        ),
        feet,
        0.03,
      )
    const arm = `arm${side}`
    body.pivot(arm, 'body', [x * 0.84 * r, legH + 0.66 * h, 0.05])
    // Long arms hang 1.8 times as low but spread only by the root of that, about 1.34: the hand
    // moves from (0.2, -0.2) to (0.27, -0.36).
    const reach = features.longArms ? 1.8 : 1
    const hand: Place = [x * 0.2 * reach ** 0.5, -0.2 * reach, 0.12]
    body.soft(
      arm,
      tube(
        [
          [-x * 0.06, 0.02, -0.02, 0.075],
          [x * 0.1, -0.07 * reach, 0.03, 0.072],
          [...hand, 0.085],
        ],
        { sides: 10 },
      ),
      main,
    )
    // What follows is for plants alone, so anything that all figures need must come before this.
    if (!isPlant) continue
    // The leaf begins at 0.8 of the way to the hand, inside the arm, so no gap shows. Its other
    // knots are fixed and do not follow `reach`.
    const leaf: Knot[] = [
      [hand[0] * 0.8, hand[1] * 0.8, hand[2], 0.03],
      [x * 0.3, -0.2, 0.14, 0.14],
      [x * 0.46, -0.16, 0.12, 0.09],
      [x * 0.56, -0.08, 0.08, 0.005],
    ]
    body.hard(arm, tube(leaf, { wide: [0, 0.3, 1], flat: 0.28, pointed: true }), mix(main, 0x3a9a5a, 0.4))
  }
  // A plant's head sinks 0.05 into the trunk, others sit 0.12 above it.
  return {
    head: [0, legH + h + (isPlant ? -0.05 : 0.12), 0.05],
    headRadius: (isPlant ? 0.38 : 0.42) * p.head,
    bodyTop: legH + h,
    tail: [0, (legH + h) * 0.35, -0.85 * r],
    lying: 0.95 * r,
    back: [
      [0, legH + 0.9 * h, -0.55 * r],
      [0, legH + 0.55 * h, -1.1 * r],
      [0, legH + 0.2 * h, -r],
    ],
    legs: ['legL', 'legR'],
  }
}
