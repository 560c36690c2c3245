/** As strong as a bear, and friends with one: it sleeps on his head. */
import { adventurer } from '../core/adventurer.ts'
import { shape } from '../core/draw.ts'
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
import { arms, belt, coat, drape, hands, legs, sleeve } from './people/body.ts'
import { face } from './people/face.ts'
import { lock, mop, scalp } from './people/hair.ts'
import { joint, skeleton } from './people/skeleton.ts'

/** A mane combed back with the fingers. */
const quiff: Knot[][] = [
  [
    [-0.035, 0.895, 0.125, 0.03],
    [-0.08, 0.935, 0.07, 0.034],
    [-0.095, 0.94, -0.02, 0.01],
  ],
  [
    [0.0, 0.9, 0.13, 0.03],
    [-0.015, 0.955, 0.08, 0.038],
    [-0.03, 0.965, -0.01, 0.01],
  ],
  [
    [0.04, 0.895, 0.125, 0.03],
    [0.062, 0.94, 0.07, 0.038],
    [0.07, 0.95, -0.02, 0.01],
  ],
]
/** Its outer locks, from the ears to the nape: half round, how far down and how far off the head they end. */
const mane = [
  [10, 128, 0.05],
  [32, 124, 0.055],
  [55, 118, 0.06],
  [78, 114, 0.055],
  [101, 108, 0.04],
  [122, 96, 0.025],
] as const

export const barbarian = adventurer('Barbarian', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm, arm2, hips, tuft } = bones
  // Extra breadth shared by coat, sash and belt. They need the same base value, or the sash would
  // sink into the coat; the belt adds another 0.01 to lie over the sash.
  const broad = 0.022
  figure.mesh(
    'Barbarian_Head',
    () => {
      face(figure, bones, { hair: 'chestnut', brows: 1.5, jaw: 1.12 })
      const hair = { paint: 'blond', melt: 0.006 }
      head.add(mop(0.9), hair)
      for (const knots of quiff) head.add(tube(...knots), hair)
      // Each lock runs in knots of degrees down from the crown, degrees round, distance off the
      // head and radius. The first entry passes 10, 46 and 84 degrees down, slightly under the
      // surface, and ends at 128, standing 0.05 off. The end has to stay beyond 84, or the lock
      // would double back. Mirroring makes twelve locks of six.
      for (const [round, down, off] of mane) {
        head.both.add(
          lock(
            [10, round, -0.014, 0.024],
            [46, round, -0.016, 0.036],
            [84, round, -0.006, 0.04],
            [down, round, off, 0.005],
          ),
          hair,
        )
      }
    },
    2250,
  )
  figure.mesh(
    'Barbarian_Crown',
    () => {
      // what of it got tied up
      tuft.add(tube([0, 0.95, -0.02, 0.034], [0, 1.01, -0.02, 0.024]), { paint: 'blond' })
      // Rough tips of five spikes that share one root. The middle knot lies halfway out and higher
      // than the end, so each spike arches and droops: for the first, the middle is at y 1.065 and
      // the end at 1.05.
      for (const [x, y, z] of [
        [-0.11, 1.075, -0.015],
        [0.105, 1.085, -0.03],
        [-0.045, 1.135, -0.05],
        [0.045, 1.13, 0.015],
        [0, 1.07, -0.115],
      ] as const)
        tuft.add(
          tube([0, 1.0, -0.02, 0.02], [x * 0.5, y - 0.01, (z - 0.02) / 2, 0.025], [x, y - 0.025, z, 0.004]),
          { paint: 'blond', melt: 0.004 },
        )
      // The tie sits at the height where the spikes spring from the bundle, and so hides the join.
      tuft.part(ring([0, 1.002, -0.02], 0.025, 0.013), 'wine', 50)
    },
    260,
  )
  figure.mesh(
    'Barbarian_Body',
    () => {
      coat(bones, { paint: 'linen', broad })
      arms(bones, { upper: 'linen', lower: 'skin', wide: [0.06, 0.049, 0.038] })
      // A rolled cuff at the end of the linen, where the bare forearm begins.
      arm.add(ring([0.17, 0.487, -0.016], 0.036, 0.018, [0, 0, 42]), { paint: 'deep linen', melt: 0.002 })
      arm2.add(sleeve([0.191, 0.432, 0.02], joint.wrist, [0.045, 0.04]), { paint: 'leather', melt: 0.003 })
      hands(bones, 'skin')
      // a sash round the hips and a strap across the chest
      hips.add(
        column(
          [0, 0.428, 0.005],
          [
            [0, -0.03, 0, 0.124 + broad, 0.105],
            [0, 0.022, 0, 0.122 + broad, 0.104],
          ],
          { round: 0.01 },
        ),
        { paint: 'wine', melt: 0.002 },
      )
      // Wider than the sash by 0.01, so that it shows on top of it.
      belt(bones, 'hide', 'bronze', broad + 0.01)
      // The strap is paint, not a body of its own. The block is deep enough to pass right through
      // the chest, so one tilted slab colours front and back.
      const strap = block([0, 0.52, 0], [0.034, 0.4, 0.5], 0.001, [0, 0, 40])
      // Cut off below y 0.44, where the sash takes over. Only linen changes its paint, so skin and
      // leather keep theirs.
      figure.restain('linen', 'hide', within(strap, half([0, 0.44, 0], [0, 1, 0])))
      figure.restain('linen', 'skin', ball([0, 0.6, 0.07], [0.045, 0.05, 0.06]))
    },
    1350,
  )
  figure.mesh(
    'Barbarian_Legs',
    () => legs(bones, { trousers: 'chestnut', boots: 'hide', wide: [0.058, 0.05], trim: 'fur' }),
    480,
  )
  figure.mesh(
    'Barbarian_Cape',
    () => {
      drape(bones, { paint: 'fur', thick: 0.026, hem: 0.22 })
      // the pelt's paws lie on his shoulders
      chest.both.add(
        tube([0.09, 0.6, -0.05, 0.035], [0.105, 0.605, 0.03, 0.034], [0.085, 0.55, 0.095, 0.036]),
        { paint: 'fur', melt: 0.02 },
      )
      // Three claws a paw, spread evenly about x 0.085, where the paw ends.
      for (const x of [0.065, 0.085, 0.105])
        chest.both.part(ball([x, 0.52, 0.115], [0.008, 0.014, 0.008]), 'bone', 20)
    },
    420,
  )
  figure.mesh(
    'Barbarian_BearHat',
    () => {
      // The scalp grown by 0.05 sets the cap clear of the head, and the wide ball fills it out at
      // the sides.
      const dome = join(0.03, swollen(scalp(), 0.05), ball([0, 0.775, -0.02], [0.224, 0.146, 0.2]))
      // Two blocks: a tall, narrow one for the face and a low, wide one that frees the jaw from
      // cheek to cheek.
      const opening = join(
        0.04,
        block([0, 0.77, 0.15], [0.27, 0.24, 0.3], 0.07),
        block([0, 0.68, 0.16], [0.5, 0.13, 0.28], 0.05),
      )
      // The lower rim is cut first, a little deeper at the nape, and the face opening is taken out
      // of the result.
      head.add(without(within(dome, half([0, 0.7, 0], [0, 1, -0.12]), 0.012), opening, 0.012), {
        paint: 'fur',
      })
      head.add(ball([0, 0.92, 0.182], [0.062, 0.04, 0.05]), { paint: 'tan', melt: 0.015 })
      // The nose reaches z 0.237, just past the muzzle's 0.232, so it isn't swallowed.
      head.part(ball([0, 0.943, 0.224], [0.025, 0.016, 0.013]), 'coal', 40)
      head.both.add(ball([0.15, 0.965, 0.02], [0.046, 0.046, 0.026]), { paint: 'fur', melt: 0.008 })
      // The tan ball is centred in front of the ear and reaches back to z 0.032, while the ear
      // spans -0.006 to 0.046. That tints the inside and leaves the back in fur.
      figure.both.restain('fur', 'tan', ball([0.153, 0.962, 0.052], [0.026, 0.026, 0.02]))
      // The upper edge sags in the middle, which reads as a shut eye. It is drawn with corners so
      // that its ends stay sharp.
      const lid = [
        [-0.022, 0.006],
        [0, -0.004],
        [0.022, 0.006],
        [0.012, -0.008],
        [-0.012, -0.008],
      ] as const
      head.both.draw(shape('coal', [0.088, 0.938], lid, { corners: true }))
    },
    400,
  )
})
