/** A scout, in an owl's hood. */
import { adventurer } from '../core/adventurer.ts'
import { spot } from '../core/draw.ts'
import {
  ball,
  block,
  column,
  half,
  join,
  type Knot,
  mirror,
  ring,
  type Shape,
  swollen,
  tube,
  within,
  without,
} from '../core/shapes.ts'
import { arms, coat, drape, hands, legs, sleeve } from './people/body.ts'
import { face, skull } from './people/face.ts'
import { lock, mop, scalp } from './people/hair.ts'
import { joint, skeleton } from './people/skeleton.ts'

/**
 * Knots for tube(), as place and thickness, each strand ending at 0.005. They start left of the
 * middle and are not mirrored: two sweep across to positive x, one falls on the near side.
 */
const locks: Knot[][] = [
  [
    [-0.07, 0.92, 0.08, 0.034],
    [0.03, 0.905, 0.125, 0.034],
    [0.11, 0.835, 0.125, 0.005],
  ],
  [
    [-0.07, 0.925, 0.06, 0.034],
    [0.06, 0.905, 0.09, 0.034],
    [0.14, 0.81, 0.09, 0.005],
  ],
  [
    [-0.08, 0.92, 0.07, 0.032],
    [-0.11, 0.885, 0.095, 0.026],
    [-0.137, 0.82, 0.1, 0.005],
  ],
]

/** An owl's hood, with room for `by` over the hair. */
function hood(by: number): Shape {
  // `by` is added to the widths and never to the heights or centres, so a larger value gives a
  // shell round the same middle. At the top row 0.02 gives a width of 0.17 and 0.03 gives 0.18.
  const neck = column(
    [0, 0, 0],
    [
      [0, 0.6, -0.014, 0.098 + by, 0.092 + by],
      [0, 0.65, -0.014, 0.122 + by, 0.118 + by],
      [0, 0.72, -0.014, 0.15 + by, 0.14 + by],
    ],
  )
  // Only a third of `by` reaches the tip, which keeps the ear pointed: with 0.03 it ends at 0.014
  // and not at 0.034. The other ear is this one mirrored.
  const ear = tube(
    [0.075, 0.92, -0.01, 0.05 + by],
    [0.118, 0.985, -0.015, 0.03 + by],
    [0.15, 1.055, -0.03, 0.004 + by / 3],
  )
  // the fringe needs room too
  const brow = ball([0, 0.885, 0.07], [0.13 + by, 0.062 + by, 0.088 + by])
  // All parts are joined before the face is cut out, so the opening goes through brow and neck
  // alike. The cutting ball does not depend on `by`, so a wider hood keeps the same opening.
  const whole = join(0.04, swollen(scalp(), by), brow, neck, ear, mirror(ear))
  return without(whole, ball([0, 0.752, 0.2], [0.128, 0.132, 0.2]), 0.012)
}

/**
 * `out` shifts all three knots forwards and changes neither height nor thickness, so the beak can
 * be set on a thicker hood without growing.
 */
const beak = (out: number): Shape =>
  tube([0, 0.918, 0.152 + out, 0.024], [0, 0.89, 0.184 + out, 0.017], [0, 0.858, 0.19 + out, 0.004])

export const rogueHooded = adventurer('Rogue_Hooded', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm2, hips } = bones
  figure.mesh(
    'Rogue_Hooded_Head',
    () => {
      // The jaw of 0.96 comes back in the mask, which is built on skull(0.96). Change the two
      // together, or the cloth no longer follows the face.
      face(figure, bones, { hair: 'ebony', brows: 1.1, jaw: 0.96 })
      const hair = { paint: 'ebony', melt: 0.006 }
      head.add(mop(0.888), hair)
      for (const knots of locks) head.add(tube(...knots), hair)
      // cut straight, and turned in at the ends
      for (const round of [12, 36, 60, 84, 108])
        head.both.add(
          lock(
            [10, round, -0.02, 0.02],
            [60, round, -0.028, 0.036],
            [100, round, -0.026, 0.036],
            [126, round, -0.012, 0.024],
          ),
          hair,
        )
      // One more strand before each ear, made once and mirrored. Unlike the blunt locks above, it
      // thins to 0.004.
      head.both.add(
        tube([0.138, 0.85, 0.03, 0.026], [0.137, 0.77, 0.045, 0.018], [0.128, 0.71, 0.065, 0.004]),
        hair,
      )
    },
    2000,
  )
  figure.mesh(
    'Rogue_Hooded_Hood',
    () => {
      // The cape has a hood of its own with 0.03 of room, so it lies 0.01 outside this one and
      // covers it when both are there.
      head.add(hood(0.02), { paint: 'slate' })
      // with goggles above it, it is an owl
      head.part(beak(0), 'gold', 50)
      // Darkens the ears. The ball's centre is at z 0.01 while the ear's tip lies at -0.03, so the
      // colour falls on the front of the ear; `both` does the second one.
      figure.both.restain('slate', 'deep slate', ball([0.15, 1.04, 0.01], [0.04, 0.06, 0.04]))
    },
    560,
  )
  figure.mesh(
    'Rogue_Hooded_Body',
    () => {
      coat(bones, { paint: 'slate', hem: 0.3, flare: 0.128 })
      arms(bones, { upper: 'slate', lower: 'bone', wide: [0.046, 0.037, 0.031] })
      hands(bones, 'skin')
      arm2.add(sleeve([0.194, 0.42, 0.033], joint.wrist, [0.036, 0.035]), { paint: 'hide', melt: 0.003 })
      // A sash round the waist: the rows are heights relative to y 0.43, so it runs from 0.406 to
      // 0.454.
      hips.add(
        column(
          [0, 0.43, 0.005],
          [
            [0, -0.024, 0, 0.124, 0.107],
            [0, 0.024, 0, 0.121, 0.104],
          ],
          { round: 0.01 },
        ),
        { paint: 'wine', melt: 0.002 },
      )
      // A slanting band on the coat, made by colour alone. The box runs from z 0 to 0.2, so only
      // the front is changed and the back stays plain, and the half-space ends it at y 0.44,
      // inside the sash.
      figure.restain(
        'slate',
        'deep slate',
        within(block([0.05, 0.53, 0.1], [0.1, 0.3, 0.2], 0.001, [0, 0, -25]), half([0, 0.44, 0], [0, 1, 0])),
      )
      chest.add(ring([0, 0.594, 0], [0.064, 0.058], 0.016), { paint: 'wine', melt: 0.004 })
    },
    1400,
  )
  figure.mesh(
    'Rogue_Hooded_Legs',
    () => legs(bones, { trousers: 'deep slate', boots: 'coal', top: 0.15 }),
    430,
  )
  figure.mesh(
    'RogueHooded_Cape',
    () => {
      drape(bones, { paint: 'iron' })
      head.add(hood(0.03), { paint: 'iron', melt: 0.02 })
      // the owl's eyes never close
      head.part(beak(0.014), 'gold', 50)
      // The pupil is half as wide as the gold, 0.018 to 0.036, and stands 0.01 further forward so
      // that the gold does not hide it. It also sits 0.004 nearer the middle.
      head.both.draw(spot('gold', [0.068, 0.945, 0.17], 0.036), spot('coal', [0.064, 0.943, 0.18], 0.018))
    },
    900,
  )
  figure.mesh(
    'RogueHooded_Mask',
    () => {
      // The mask is the skull itself made 0.012 thicker, so it follows the face at an even
      // distance. The block keeps only the part between y 0.575 and 0.745, and from z -0.03
      // forwards.
      const cloth = within(swollen(skull(0.96), 0.012), block([0, 0.66, 0.12], [0.5, 0.17, 0.3], 0.02), 0.006)
      head.add(cloth, { paint: 'wine' })
      // Room for the nose, which lies near the cloth's upper edge; the melt lets the bump run
      // smoothly into the mask.
      head.add(ball([0, 0.733, 0.142], [0.03, 0.02, 0.024]), { paint: 'wine', melt: 0.02 })
    },
    200,
  )
})
