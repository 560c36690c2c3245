/** A shy mushroom that pulls its cap over its eyes; a snail has moved in on top and won't leave. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { biped } from '../core/moves.ts'
import { ball, half, ring, tube, within } from '../core/shapes.ts'

export const mushnub = creature(
  'mushnub',
  { paints: { stem: 0xf4d6a0 }, clips: biped({ tempo: 1.15, weight: 1.3 }), soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.12, 0])
    body.add(tube([0, 0.19, 0, 0.2], [0, 0.42, 0, 0.17]), { paint: 'stem' })
    const head = body.bone('head', [0, 0.3, 0])
    // The head adds no skin here. It takes hold of the upper end of the body's tube, whose last
    // knot has the same centre, so that the face moves with the head.
    head.hold(ball([0, 0.42, 0], 0.2))
    const cap = head.bone('cap', [0, 0.48, 0]).loose(0.12)
    // Only the part of the ball above 0.49 is kept, which leaves a flat underside and the face
    // free below it.
    cap.add(within(ball([0, 0.46, -0.01], [0.4, 0.35, 0.4]), half([0, 0.49, 0], [0, 1, 0]), 0.05), {
      melt: 0,
    })
    // A rounded rim over the cut. Its reach, 0.335 + 0.065 = 0.4, equals the radius of the ball,
    // so dome and rim pass into each other without a step.
    cap.add(ring([0, 0.49, -0.01], 0.335, 0.065), { melt: 0.06 })

    const arm = body.both.bone('arm', [0.17, 0.3, 0.06])
    arm.add(tube([0.16, 0.29, 0.06, 0.045], [0.23, 0.25, 0.12, 0.045], [0.21, 0.28, 0.18, 0.042]), {
      paint: 'stem',
      melt: 0.03,
    })
    const leg = body.both.bone('leg', [0.09, 0.12, 0])
    leg.add(tube([0.09, 0.14, 0, 0.075], [0.1, 0.06, 0.01, 0.06]), { paint: 'stem', melt: 0.02 })
    leg.add(ball([0.1, 0.045, 0.05], [0.075, 0.05, 0.1]), { paint: 'stem', melt: 0.03 })

    const spots = [
      [0.12, 0.7, 0.27, 0.085],
      [-0.2, 0.6, 0.33, 0.06],
      [0.34, 0.58, 0.16, 0.07],
      [-0.35, 0.62, -0.02, 0.08],
      [-0.14, 0.7, -0.26, 0.09],
      [0.22, 0.62, -0.3, 0.07],
      [-0.1, 0.79, 0.1, 0.045],
    ] as const
    // Recolours `main` alone, so the stem keeps its paint wherever a ball should touch it.
    for (const [x, y, z, radius] of spots) figure.restain('main', 'white', ball([x, y, z], radius))

    // Loose on a cap that is loose itself: the snail sways a little more than what it sits on.
    const snail = cap.bone('snail', [0.02, 0.79, -0.02]).loose(0.2)
    snail.part(
      tube(
        [-0.13, 0.795, -0.04, 0.02],
        [0, 0.815, -0.02, 0.036],
        [0.1, 0.82, 0.01, 0.036],
        [0.15, 0.875, 0.03, 0.036],
      ),
      'stem',
      200,
    )
    // One feeler for each z. The factor 1.3 pulls the tips apart, from a gap of 0.045 at the root
    // to 0.0585, and the eye on top uses the same factor to stay on its stalk.
    for (const z of [0.01, 0.055]) {
      snail.part(tube([0.155, 0.89, z, 0.01], [0.18, 0.945, z * 1.3, 0.01]), 'stem', 40)
      snail.part(ball([0.182, 0.95, z * 1.3], 0.016), 'black', 40)
    }
    snail.part(ball([-0.01, 0.9, -0.02], [0.095, 0.095, 0.06]), 'white', 200)
    // Nine points around the centre of the shell. The angle grows to 7.6 radians, a little over
    // one turn, while the radius shrinks from 0.065 to 0.013. It would reach 0 at the eleventh
    // point and then grow again on the opposite side, so a longer spiral needs a smaller step.
    const spiral = Array.from({ length: 9 }, (_, i) => {
      const [angle, radius] = [i * 0.95, 0.065 - i * 0.0065]
      return [-0.01 + Math.cos(angle) * radius, 0.9 + Math.sin(angle) * radius] as const
    })
    snail.draw(stroke('black', 0.011, ...spiral))

    head.eyes([0.08, 0.335], { size: [0.05, 0.064] })
    head
      .bone('mouth', [0, 0.25, 0.18])
      .draw(stroke('black', 0.011, [-0.022, 0.253], [0, 0.245], [0.022, 0.253]))
    // The cheeks borrow the colour of the cap.
    head.both.draw(spot('main', [0.13, 0.27, 0.14], [0.028, 0.018]))
  },
)
