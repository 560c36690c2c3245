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
  ring,
  swollen,
  tube,
  within,
  without,
} from '../core/shapes.ts'
import { arms, coat, drape, hands, legs, sleeve } from './people/body.ts'
import { face, skull } from './people/face.ts'
import { comb, mop, scalp } from './people/hair.ts'
import { joint, skeleton } from './people/skeleton.ts'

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
  [
    [-0.02, 0.93, 0.09, 0.026],
    [-0.01, 0.965, 0.11, 0.018],
    [0.02, 0.995, 0.1, 0.004],
  ],
]

export const rogueHooded = adventurer('Rogue_Hooded', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm2, hips } = bones
  figure.mesh(
    'Rogue_Hooded_Head',
    () => {
      face(figure, bones, { hair: 'ebony', brows: 1.1, jaw: 0.96 })
      const hair = { paint: 'ebony', melt: 0.006 }
      head.add(mop(0.888), hair)
      comb(figure, 'ebony')
      for (const knots of locks) head.add(tube(...knots), hair)
      head.both.add(
        tube([0.138, 0.85, 0.03, 0.026], [0.137, 0.77, 0.045, 0.018], [0.128, 0.71, 0.065, 0.004]),
        hair,
      )
    },
    2000,
  )
  figure.mesh(
    'Rogue_Hooded_Body',
    () => {
      coat(bones, { paint: 'slate', hem: 0.3, flare: 0.128 })
      arms(bones, { upper: 'slate', lower: 'bone', wide: [0.046, 0.037, 0.031] })
      hands(bones, 'skin')
      arm2.add(sleeve([0.194, 0.42, 0.033], joint.wrist, [0.036, 0.035]), { paint: 'hide', melt: 0.003 })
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
      const neck = column(
        [0, 0, 0],
        [
          [0, 0.565, -0.01, 0.118, 0.1],
          [0, 0.62, -0.01, 0.1, 0.1],
          [0, 0.7, -0.01, 0.14, 0.14],
        ],
      )
      const hood = join(0.04, swollen(scalp(), 0.02), neck, ball([0, 0.76, -0.02], [0.19, 0.12, 0.15]))
      const opening = ball([0, 0.765, 0.2], [0.138, 0.15, 0.21])
      head.add(without(hood, opening, 0.012), { paint: 'iron', melt: 0.02 })
      // the owl: a beak over the brow, and eyes that never close
      head.add(tube([0, 0.965, 0.1, 0.03], [0, 0.945, 0.18, 0.024], [0, 0.895, 0.205, 0.006]), {
        paint: 'deep iron',
        melt: 0.012,
      })
      head.both.draw(spot('gold', [0.068, 0.945, 0.17], 0.036), spot('coal', [0.064, 0.943, 0.18], 0.018))
    },
    900,
  )
  figure.mesh(
    'RogueHooded_Mask',
    () => {
      const cloth = within(swollen(skull(0.96), 0.012), block([0, 0.66, 0.12], [0.5, 0.17, 0.3], 0.02), 0.006)
      head.add(cloth, { paint: 'wine' })
      head.add(ball([0, 0.733, 0.142], [0.03, 0.02, 0.024]), { paint: 'wine', melt: 0.02 })
    },
    200,
  )
})
