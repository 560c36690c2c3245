/** Lives in the woods and looks it: a leaf in the hair, and a daisy among the arrows. */
import { adventurer } from '../core/adventurer.ts'
import { fromTurn, multiply, rotate, type Turn, toTurn } from '../core/rotation.ts'
import { ball, block, column, fluted, half, type Knot, plate, ring, tube, within } from '../core/shapes.ts'
import { lathe, slab } from '../core/solids.ts'
import { add, type Vec } from '../core/vector.ts'
import { arms, belt, coat, drape, hands, legs, sleeve } from './people/body.ts'
import { face } from './people/face.ts'
import { lock, mop } from './people/hair.ts'
import { joint, skeleton } from './people/skeleton.ts'

/**
 * Each row is one strand, spread into tube() as its knots: three numbers of place, then a
 * thickness. The last knot shrinks to 0.005 so the strand ends in a point. These go on `head` and
 * not on `head.both`, so nothing is mirrored: three strands sweep towards negative x and one
 * towards positive.
 */
const fringe: Knot[][] = [
  [
    [0.055, 0.92, 0.09, 0.03],
    [0.01, 0.9, 0.133, 0.03],
    [-0.03, 0.852, 0.156, 0.005],
  ],
  [
    [0.05, 0.93, 0.075, 0.032],
    [-0.035, 0.905, 0.12, 0.034],
    [-0.09, 0.843, 0.14, 0.005],
  ],
  [
    [0.045, 0.935, 0.05, 0.034],
    [-0.07, 0.915, 0.085, 0.036],
    [-0.14, 0.825, 0.1, 0.005],
  ],
  [
    [0.06, 0.925, 0.08, 0.03],
    [0.1, 0.9, 0.11, 0.028],
    [0.125, 0.838, 0.122, 0.005],
  ],
]
/** The other locks, round one side, and how long they are: cut by himself, with a knife. */
const locks = [
  [8, 122],
  [30, 114],
  [54, 122],
  [78, 112],
  [102, 116],
  [126, 104],
] as const
/**
 * The outline starts at its own foot, [0, 0], so the `at` given to plate() is the spot where the
 * leaf joins its stalk.
 */
const leaf = [
  [0, 0],
  [0.03, 0.026],
  [0.036, 0.06],
  [0, 0.114],
  [-0.036, 0.06],
  [-0.03, 0.026],
] as const

/**
 * Drawn round its own middle, with a point at the lower end and a notch at the upper one. Placed
 * at 0.185 along an arrow, it covers 0.153 to 0.213 and so reaches a little past the shaft's end
 * at 0.19.
 */
const feather = [
  [-0.017, -0.025],
  [0, -0.032],
  [0.017, -0.025],
  [0.017, 0.028],
  [0, 0.02],
  [-0.017, 0.028],
] as const

/**
 * The skeleton comes first, since the parts below hang their shapes on these same bones. A bone
 * may serve several meshes: `chest` carries the neckerchief, the cape's collar and the quiver.
 */
export const ranger = adventurer('Ranger', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm2, hips, tuft } = bones
  figure.mesh(
    'Ranger_Head',
    () => {
      face(figure, bones, { hair: 'brown' })
      const hair = { paint: 'chestnut', melt: 0.006 }
      head.add(mop(0.89), hair)
      for (const knots of fringe) head.add(tube(...knots), hair)
      for (const [round, long] of locks) {
        // The first three knots are the same for all locks and only the end differs. For [30, 114]
        // they lie at 8, 44, 88 and 114, with sideways places 30, 34, 32 and 26. An end must stay
        // beyond 88, or the lock would fold back on itself; the shortest here is 104. `both` gives
        // the other side its copy.
        head.both.add(
          lock(
            [8, round, -0.014, 0.022],
            [44, round + 4, -0.016, 0.036],
            [88, round + 2, -0.01, 0.036],
            [long, round - 4, 0.034, 0.004],
          ),
          hair,
        )
      }
    },
    2150,
  )
  figure.mesh(
    'Ranger_Crown',
    () => {
      // something has taken root
      tuft.add(tube([0, 0.94, -0.02, 0.012], [0.005, 1.01, -0.018, 0.01], [0, 1.055, -0.014, 0.01]), {
        paint: 'sprout',
      })
      // The two leaves lean opposite ways, -60 and 46, and both start just under the sprout's end
      // at 1.055, so they look joined to it.
      for (const [tip, y] of [
        [-60, 1.05],
        [46, 1.054],
      ] as const)
        tuft.part(
          plate(leaf, { at: [0, y, -0.014], thick: 0.016, turn: [-20, 0, tip], bend: 2 }),
          'sprout',
          60,
        )
    },
    200,
  )
  figure.mesh(
    'Ranger_Body',
    () => {
      // The paint's name matters further down: the strap is made by restaining 'leaf'. The arms
      // wear 'deep leaf', a different name, so the strap does not run over them.
      coat(bones, { paint: 'leaf', hem: 0.285, flare: 0.132, points: 9 })
      arms(bones, { upper: 'deep leaf', lower: 'deep leaf' })
      arm2.add(sleeve([0.186, 0.452, -0.004], joint.wrist, [0.044, 0.037]), { paint: 'leather', melt: 0.003 })
      hands(bones, 'skin')
      belt(bones, 'hide', 'bronze')
      // The strap is no solid of its own but a region that changes the coat's colour. The box is
      // 0.5 deep and centred on z 0, so it crosses both breast and back; the half-space stops it
      // at y 0.44, near the belt.
      const strap = block([0, 0.52, 0], [0.03, 0.4, 0.5], 0.001, [0, 0, -40])
      figure.restain('leaf', 'hide', within(strap, half([0, 0.44, 0], [0, 1, 0])))
      // a neckerchief with its knot in front
      const cloth = column(
        [0, 0, 0],
        [
          [0, 0.555, 0.004, 0.104, 0.09],
          [0, 0.585, 0, 0.082, 0.074],
          [0, 0.612, 0, 0.064, 0.06],
        ],
      )
      // The cloth widens downwards from 0.064 to 0.104. The fluted cut at y 0.572 lies above the
      // column's flat end at 0.555, so it is the cut that shapes the lower edge.
      chest.add(within(cloth, fluted(half([0, 0.572, 0], [0, 1, 0]), 5, 0.016), 0.004), {
        paint: 'blue',
        melt: 0.002,
      })
      chest.part(ball([0, 0.58, 0.082], [0.017, 0.015, 0.012]), 'blue', 30)
      hips.part(block([0.075, 0.395, 0.09], [0.05, 0.05, 0.034], 0.01, [0, 38, 0]), 'leather', 50)
    },
    1450,
  )
  figure.mesh('Ranger_Legs', () => legs(bones, { trousers: 'chestnut', boots: 'leather', trim: 'tan' }), 520)
  figure.mesh(
    'Ranger_Cape',
    () => {
      // A half-space from y 0.19 upwards, with a fluted border, serves as a cutter. What drape()
      // makes is kept only inside it, which gives the hem its scallops.
      const leaves = fluted(half([0, 0.19, -0.02], [0, 1, 0]), 10, 0.024)
      // The cloth is made inside drape(), so the cutter goes in as a function that takes the cloth
      // and returns what is left of it.
      drape(bones, { paint: 'pine', cut: cloth => within(cloth, leaves, 0.004) })
      chest.add(ring([0, 0.6, -0.02], [0.088, 0.082], 0.024, [-14, 0, 0]), { paint: 'pine', melt: 0.02 })
    },
    430,
  )
  figure.mesh('Ranger_Quiver', () => {
    // One tilt shared by the quiver, its rim and the arrows. Change it here and they lean
    // together; the daisy keeps its own.
    const turn: Turn = [-8, 0, -32]
    // Takes a point in the quiver's own upright axes to its place on the back: it is turned first
    // and moved afterwards, so the quiver's origin lands on [0.04, 0.505, -0.168]. In the other
    // order the offset would be turned as well and the quiver would leave the back.
    const inQuiver = (x: number, y: number, z: number): Vec =>
      add([0.04, 0.505, -0.168], rotate(fromTurn(turn), [x, y, z]))
    const at = inQuiver(0, 0, 0)
    chest.solid(
      lathe(
        [
          [0.028, -0.11],
          [0.033, -0.1],
          [0.039, 0.08],
        ],
        { at, turn, sides: 10 },
      ),
      'hide',
    )
    // The rim begins at 0.075, below the body's end at 0.08, and is wider there, 0.044 against
    // 0.039, so it covers the edge. Its last two points turn inwards and down to 0.085, which
    // makes a lip.
    chest.solid(
      lathe(
        [
          [0.044, 0.075],
          [0.046, 0.1],
          [0.034, 0.1],
          [0.03, 0.085],
        ],
        { at, turn, sides: 10 },
      ),
      'tan',
    )
    // Offsets across the quiver's mouth. The farthest, [0.014, 0.014], is about 0.02 from the
    // middle; with the shaft's 0.005 it still fits inside the lip's 0.03.
    for (const [x, z, dye] of [
      [-0.016, 0.008, 'red'],
      [0.014, 0.014, 'white'],
      [0.004, -0.016, 'red'],
    ] as const) {
      // The shaft starts at 0.05, below the lip, so its lower end is hidden in the quiver.
      chest.solid(
        lathe(
          [
            [0.005, 0.05],
            [0.005, 0.19],
          ],
          { at: inQuiver(x, 0, z), turn, sides: 4 },
        ),
        'wood',
      )
      // Two slabs at right angles make the fletching show from all sides. The quarter turn stands
      // on the right of the product, so it spins the feather about the arrow's own axis before the
      // quiver's tilt is applied. toTurn() brings the result back to the angles slab() takes.
      for (const look of [0, 90])
        chest.solid(
          slab(feather, {
            at: inQuiver(x, 0.185, z),
            thick: 0.004,
            turn: toTurn(multiply(fromTurn(turn), fromTurn([0, look, 0]))),
          }),
          dye,
        )
    }
    // The place follows the quiver, but the flower turns by `nod`, so it can face its own way
    // among the arrows.
    const daisy = inQuiver(-0.032, 0.14, -0.012)
    const nod: Turn = [-60, 12, -20]
    chest.solid(
      lathe(
        [
          [0.024, 0],
          [0.027, 0.005],
          [0.012, 0.008],
        ],
        { at: daisy, turn: nod, sides: 9 },
      ),
      'white',
    )
    // The gold centre shares the petals' place and turn, and starts at 0.006, under their top at
    // 0.008, so no gap shows between the two.
    chest.solid(
      lathe(
        [
          [0.011, 0.006],
          [0.008, 0.013],
        ],
        { at: daisy, turn: nod, sides: 7 },
      ),
      'gold',
    )
  })
})
