/** A steel helmet that the hair has outgrown; its open visor smiles. */
import { adventurer } from '../core/adventurer.ts'
import { shape, spot } from '../core/draw.ts'
import type { Turn } from '../core/rotation.ts'
import {
  ball,
  block,
  column,
  half,
  hollow,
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

/**
 * Assembles an armoured figure from separate meshes for head, crown curls, body, legs, cape,
 * helmet and visor, all hung on one shared set of bones. Shapes are added with a paint, and some
 * areas are repainted afterwards by a shape that swaps one paint for another. The pieces depend on
 * each other's measures: the curls rise through a hole in the helmet, and the visor sits in front
 * of it. Each lock of the fringe is a row of knots, x, y, z and radius, that tapers to 4 mm.
 */
const fringe: Knot[][] = [
  [
    [-0.04, 0.92, 0.08, 0.04],
    [-0.1, 0.89, 0.115, 0.032],
    [-0.143, 0.83, 0.095, 0.004],
  ],
  [
    [-0.03, 0.925, 0.09, 0.04],
    [-0.06, 0.895, 0.135, 0.03],
    [-0.098, 0.852, 0.145, 0.004],
  ],
  [
    [-0.04, 0.925, 0.09, 0.042],
    [0.005, 0.9, 0.135, 0.036],
    [0.03, 0.857, 0.162, 0.004],
  ],
  [
    [-0.02, 0.93, 0.08, 0.042],
    [0.06, 0.9, 0.118, 0.036],
    [0.1, 0.846, 0.142, 0.004],
  ],
  [
    [0.03, 0.93, 0.05, 0.04],
    [0.115, 0.895, 0.08, 0.036],
    [0.16, 0.832, 0.085, 0.004],
  ],
]

/** Where the locks of the back point to; no comb has ever got them to agree. */
const locks = [-140, -112, -84, -58, -34, -10, 14, 38, 62, 88, 114, 140] as const

export const knight = adventurer('Knight', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm, arm2, tuft } = bones
  figure.mesh(
    'Knight_Head',
    () => {
      face(figure, bones, { hair: 'ebony' })
      const hair = { paint: 'brown', melt: 0.006 }
      head.add(mop(0.888), hair)
      for (const knots of fringe) head.add(tube(...knots), hair)
      for (const [i, round] of locks.entries()) {
        // Neighbouring locks differ in bend and length, so their ends do not line up. For the
        // second lock, at -112, the second number runs -112, -102.4, -96 and back to -102.4, and
        // the last knot starts with 120; the first lock bends by 6 and ends at 108.
        const [curl, long] = i % 2 ? [16, 4] : [6, -8]
        head.add(
          lock(
            [8, round, -0.014, 0.022],
            [42, round + curl * 0.6, -0.016, 0.034],
            [82, round + curl, -0.014, 0.036],
            [116 + long, round + curl * 0.6, 0.016, 0.004],
          ),
          hair,
        )
      }
      head.both.add(
        tube([0.145, 0.84, 0.01, 0.03], [0.155, 0.77, 0.035, 0.018], [0.148, 0.72, 0.055, 0.005]),
        hair,
      )
    },
    2100,
  )
  figure.mesh(
    'Knight_Crown',
    () => {
      const paint = { paint: 'brown', melt: 0.004 }
      // Both curls start near x 0 and z -0.02, the axis of the helmet's hole. At 0.03 and 0.026
      // their radii fit into its 0.052; moving the curls means moving the hole and its gold ring
      // too.
      const curl: Knot[] = [
        [0, 0.95, -0.02, 0.03],
        [0.006, 1.035, -0.014, 0.03],
        [0.05, 1.096, -0.004, 0.025],
        [0.112, 1.092, 0, 0.015],
        [0.132, 1.05, 0, 0.004],
      ]
      const second: Knot[] = [
        [-0.008, 0.95, -0.02, 0.026],
        [-0.042, 1.015, -0.015, 0.022],
        [-0.09, 1.036, -0.01, 0.004],
      ]
      tuft.add(tube(...curl), paint)
      tuft.add(tube(...second), paint)
    },
    150,
  )
  figure.mesh(
    'Knight_Body',
    () => {
      coat(bones, { paint: 'steel' })
      arms(bones, { upper: 'steel', lower: 'steel' })
      chest.add(ring([0, 0.598, 0], [0.062, 0.058], 0.02), { paint: 'red', melt: 0.004 })
      arm.add(ball([0.125, 0.553, -0.002], [0.052, 0.045, 0.055], [0, 0, 25]), {
        paint: 'silver',
        melt: 0.002,
      })
      arm2.add(sleeve([0.19, 0.437, 0.013], joint.wrist, [0.05, 0.037]), { paint: 'leather', melt: 0.003 })
      hands(bones, 'leather')
      // Swaps steel for red within a flat slab at height 0.52, which gives a stripe across coat
      // and sleeves. Silver shoulders and leather cuffs are other paints and are not touched.
      figure.restain('steel', 'red', block([0, 0.52, 0], [0.5, 0.035, 0.5], 0.001))
      belt(bones, 'hide', 'gold')
    },
    1400,
  )
  figure.mesh('Knight_Legs', () => legs(bones, { trousers: 'deep steel', boots: 'leather' }), 450)
  figure.mesh('Knight_Cape', () => drape(bones, { paint: 'red' }), 350)
  figure.mesh(
    'Knight_Helmet',
    () => {
      // Starts from the scalp grown by 3 cm, so that the helmet lies outside the head it covers,
      // and blends in a ball to round it.
      const dome = join(0.04, swollen(scalp(), 0.03), ball([0, 0.76, -0.02], [0.205, 0.14, 0.185]))
      // Two blocks in front of the head: a tall one for the face and a lower, wider one that opens
      // the cheeks.
      const opening = join(
        0.04,
        block([0, 0.77, 0.15], [0.27, 0.22, 0.3], 0.07),
        block([0, 0.68, 0.16], [0.5, 0.13, 0.28], 0.05),
      )
      const hole = tube([0, 0.94, -0.02, 0.052], [0, 1.1, -0.02, 0.052])
      // cut off above the nape
      const helmet = within(dome, half([0, 0.715, 0], [0, 1, -0.12]), 0.012)
      // The opening and the hole are cut after the lower rim, from the finished dome. The hole
      // stands upright at z -0.02, where the curls come out.
      head.add(without(without(helmet, opening, 0.012), hole, 0.004), { paint: 'silver' })
      // Slightly wider than the hole, 0.055 against 0.052, so the gold runs along its edge.
      head.add(ring([0, 0.996, -0.02], 0.055, 0.012), { paint: 'gold', melt: 0.002 })
      // a ridge from the brow to the plume and down the back
      figure.restain('silver', 'steel', block([0, 0.85, 0], [0.036, 0.5, 0.5]))
    },
    360,
  )
  figure.mesh(
    'Knight_HelmetVisor',
    () => {
      // Shared by the shell and the block that trims it, so that the visor's upper and lower edges
      // stay square to its wall.
      const tilt: Turn = [-14, 0, 0]
      const shell = hollow(
        column(
          [0, 0.925, 0],
          [
            [0, -0.1, 0, 0.192, 0.184],
            [0, 0.1, 0, 0.192, 0.19],
          ],
          { turn: tilt },
        ),
        0.018,
      )
      // The shell runs all round the head; this block, set forward at z 0.18, keeps just the front
      // band of it.
      const edge = block([0, 0.935, 0.18], [0.37, 0.092, 0.3], 0.03, tilt)
      head.add(within(shell, edge, 0.006), { paint: 'steel' })
      head.both.draw(spot('coal', [0.055, 0.95], [0.026, 0.01]))
      // Offsets from the point 0.916 up the visor. The ends stand 12 mm above it and the lower
      // edge 7 mm below, which bends the shape into a smile.
      const smile = [
        [-0.05, 0.012],
        [-0.02, 0.002],
        [0.02, 0.002],
        [0.05, 0.012],
        [0.022, -0.007],
        [-0.022, -0.007],
      ] as const
      head.draw(shape('coal', [0, 0.916], smile, { corners: true }))
    },
    240,
  )
})
