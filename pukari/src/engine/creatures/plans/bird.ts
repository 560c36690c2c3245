/** Two legs and a pair of feathered wings. */
import { times } from '../../colour.ts'
import { paintBelly } from '../belly.ts'
import { BOTH, type Plan } from '../frame.ts'
import { ball, type Place, shoot, tube } from '../solids.ts'

/**
 * Builds a round body on the pivot `body`, which must exist already, then hangs a leg and a wing
 * on each side. Each pivot is made before anything is added to it, since the sculpture looks up
 * its place at once. The frame that comes back tells later steps where head, tail and back belong.
 * Width follows `chunky`, while legs and wings keep their size.
 */
export const bird: Plan = (body, { main, accent, belly, features, proportions: p }) => {
  const r = 0.44 * p.chunky
  body.soft('body', ball([0, 0.62, 0], [r, 1.05 * r, 1.15 * r], [0.25, 0, 0], 18), main)
  paintBelly(body, [0, 0.55, 2 * r], [0.72 * r, 0.78 * r], belly)
  const yellow = 0xe8a03a
  for (const [side, x] of BOTH) {
    const leg = `leg${side}`
    body.pivot(leg, 'body', [x * 0.15, 0.3, 0])
    body.hard(
      leg,
      tube(
        [
          [0, 0.02, 0, 0.035],
          [0, -0.26, 0, 0.032],
        ],
        { sides: 6, steps: 1 },
      ),
      yellow,
    )
    // The toes start at the ankle: 0.3 for the pivot, less 0.265, less the radius of 0.035, puts
    // their underside on the ground.
    for (const toe of [-1, 0, 1]) {
      body.hard(
        leg,
        tube(
          [
            [0, -0.265, 0, 0.035],
            [toe * 0.075, -0.275, 0.14 - 0.02 * Math.abs(toe), 0.028],
          ],
          { sides: 6, steps: 1 },
        ),
        yellow,
      )
    }
    // The pivot is at 0.8 r, inside the body's side, and the arm begins a little further in, so
    // the two melt together without a gap.
    const wing = `wing${side}`
    body.pivot(wing, 'body', [x * 0.8 * r, 0.76, -0.02])
    // the arm, and feathers that hang from it, so that a wing is wide from the front too
    body.soft(
      wing,
      tube(
        [
          [-x * 0.06, 0, 0, 0.08],
          [x * 0.2, 0.05, -0.02, 0.085],
          [x * 0.46, -0.02, -0.08, 0.05],
        ],
        { sides: 8 },
      ),
      main,
      0.1,
    )
    // Five feathers from x = 0.06 to 0.46, where the arm ends. Farther out they spread more to the
    // side and hang less.
    for (let k = 0; k < 5; k++) {
      const out = 0.06 + 0.1 * k
      const way: Place = [x * (0.08 + 0.075 * k), -0.3 + 0.03 * k, -0.1 - 0.02 * k]
      const shape = {
        wide: [1, 0, 0],
        flat: 0.28,
        sides: 6,
        steps: 1,
        bend: [x * 0.05, -0.02, -0.04],
      } as const
      body.hard(
        wing,
        shoot([x * out, 0.03, -0.03 - 0.01 * k], way, [0.06, 0.1, 0.09, 0.01], shape),
        k % 2 ? accent : times(main, 0.92),
      )
    }
    // A bat's wing comes on top of the feathers and does not replace them.
    if (features.wings === 'bat') {
      body.hard(
        wing,
        tube(
          [
            [x * 0.2, -0.06, -0.1, 0.16],
            [x * 0.8, -0.2, -0.2, 0.01],
          ],
          { wide: [0, 0, 1], flat: 0.2, pointed: true },
        ),
        accent,
      )
    }
  }
  return {
    head: [0, 0.62 + r * 0.98, 0.42 * r],
    headRadius: 0.33 * p.head,
    bodyTop: 0.62 + r,
    tail: [0, 0.58, -0.95 * r],
    lying: 0.9 * r,
    back: [
      [0, 0.62 + 0.9 * r, -0.7 * r],
      [0, 0.62 + 0.4 * r, -1.2 * r],
      [0, 0.62 - 0.1 * r, -1.3 * r],
    ],
    legs: ['legL', 'legR'],
  }
}
