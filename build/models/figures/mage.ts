/** A scholar: the quill behind the ear doubles as the feather of the hat, which is two sizes too large. */
import { adventurer } from '../core/adventurer.ts'
import type { Turn } from '../core/rotation.ts'
import { ball, block, column, half, type Knot, plate, ring, stencil, swollen, tube } from '../core/shapes.ts'
import { slab } from '../core/solids.ts'
import { arms, coat, drape, hands, legs, skirt, sleeve } from './people/body.ts'
import { face } from './people/face.ts'
import { lock, mop, scalp } from './people/hair.ts'
import { skeleton } from './people/skeleton.ts'

/**
 * Each knot holds x, y, z and a radius. The radii shrink towards the last knot, so both strands
 * end in a fine tip.
 */
const fringe: Knot[][] = [
  [
    [0.004, 0.925, 0.09, 0.028],
    [0.07, 0.9, 0.118, 0.034],
    [0.125, 0.84, 0.11, 0.02],
    [0.14, 0.8, 0.085, 0.005],
  ],
  [
    [0.08, 0.915, 0.06, 0.028],
    [0.146, 0.85, 0.05, 0.026],
    [0.158, 0.76, 0.045, 0.02],
    [0.142, 0.69, 0.065, 0.006],
  ],
]
/**
 * Outline in the plate's own plane, set around its origin: the place and tilt come later from `at`
 * and `turn`, so the feather can be moved without touching these points.
 */
const feather = [
  [0, -0.1],
  [0.016, -0.06],
  [0.034, 0],
  [0.032, 0.05],
  [0.004, 0.11],
  [-0.026, 0.05],
  [-0.022, -0.02],
] as const

/**
 * Ten corners, 36 degrees apart, alternate between the full size and 0.45 of it, which gives five
 * points with the first one straight up. With size 0.042 corner 0 lies at [0, 0.042], and corner 1
 * at radius 0.0189, roughly [0.011, 0.015].
 */
const star = (size: number): [number, number][] =>
  Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 5) * Math.PI
    const r = i % 2 === 0 ? size : size * 0.45
    return [Math.sin(angle) * r, Math.cos(angle) * r]
  })
/**
 * Each row is x, y and the size handed to `star`.
 */
const constellation = [
  [-0.07, 0.28, 0.03],
  [0.01, 0.33, 0.022],
  [0.05, 0.42, 0.026],
  [-0.03, 0.48, 0.018],
] as const

/**
 * The bones are made once and shared by all six meshes below, so head, hat and bun follow one
 * skeleton although each has a skin of its own.
 */
export const mage = adventurer('Mage', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm2, hips, tail, tuft } = bones
  figure.mesh(
    'Mage_Head',
    () => {
      // The brows take their colour from here and the hair from the paint below, so a new hair
      // colour has to be set in both places.
      face(figure, bones, { hair: 'chestnut', brows: 0.9 })
      const hair = { paint: 'white', melt: 0.006 }
      head.add(mop(0.9), hair)
      // Each strand is modelled for one side only, and `both` supplies its mirror image: two lists
      // of knots make four strands.
      for (const knots of fringe) head.both.add(tube(...knots), hair)
      // the lower half falls free and turns up at the ends
      for (const [round, down] of [
        [13, 134],
        [38, 130],
        [63, 126],
        [88, 122],
        [113, 116],
      ] as const)
        head.both.add(
          lock(
            [16, round, -0.014, 0.02],
            [60, round, -0.02, 0.034],
            [down - 26, round, -0.016, 0.036],
            [down - 4, round, 0.024, 0.03],
            [down - 8, round, 0.066, 0.006],
          ),
          hair,
        )
    },
    2000,
  )
  figure.mesh(
    'Mage_Crown',
    () => {
      const hair = { paint: 'white', melt: 0.004 }
      tuft.add(ball([0, 1.005, -0.06], [0.088, 0.08, 0.078], [-14, 0, 0]), hair)
      // wound up in two turns
      tuft.add(ring([0.006, 1.02, -0.07], [0.078, 0.068], 0.022, [-30, 0, 18]), hair)
      // Leans 18 degrees to the other side than the ring before it, so the two turns cross instead
      // of lying on top of each other.
      tuft.add(ring([-0.006, 0.985, -0.05], [0.082, 0.072], 0.022, [-30, 0, -18]), hair)
      // whatever she wrote with last
      tuft.part(plate(feather, { at: [0.155, 1.105, -0.06], thick: 0.016, turn: [0, 0, -52] }), 'gold', 60)
      // The shaft starts beneath the feather and runs down through the bun to the far side.
      tuft.part(tube([0.085, 1.055, -0.06, 0.008], [-0.11, 0.93, -0.06, 0.007]), 'gold', 30)
      // Slants the opposite way and crosses the shaft inside the bun.
      tuft.part(tube([-0.145, 1.11, -0.055, 0.012], [0.1, 0.94, -0.055, 0.012]), 'wood', 40)
    },
    330,
  )
  figure.mesh(
    'Mage_Body',
    () => {
      coat(bones, { paint: 'slate' })
      arms(bones, { upper: 'slate', lower: 'slate' })
      // The sleeve opens towards the hand, from 0.042 to 0.056.
      arm2.add(sleeve([0.186, 0.456, -0.008], [0.199, 0.404, 0.05], [0.042, 0.056]), {
        paint: 'slate',
        melt: 0.01,
      })
      // A short band around the mouth of the sleeve. Its radii, 0.057 and 0.06, must stay above
      // the sleeve's 0.056, or the blue would sink into the slate.
      arm2.add(sleeve([0.196, 0.412, 0.041], [0.199, 0.403, 0.052], [0.057, 0.06], 0.005), {
        paint: 'blue',
        melt: 0.002,
      })
      hands(bones, 'skin')
      // The rows give x, y, z, then the reach sideways and the reach in depth. The shape narrows
      // from 0.142 at the shoulders to 0.062 at the neck.
      const mantle = column(
        [0, 0, 0],
        [
          [0, 0.51, 0.002, 0.142, 0.106],
          [0, 0.56, 0, 0.12, 0.09],
          [0, 0.612, 0, 0.062, 0.058],
        ],
      )
      // The gold hem has to be wider than the mantle at the same height. At 0.53 it measures
      // 0.138, while a straight line between the mantle's first two rows gives about 0.133, so a
      // narrow rim shows.
      chest.add(
        column(
          [0, 0, 0],
          [
            [0, 0.498, 0.002, 0.144, 0.108],
            [0, 0.53, 0.002, 0.138, 0.103],
          ],
          { round: 0.005 },
        ),
        { paint: 'gold', melt: 0.002 },
      )
      chest.add(mantle, { paint: 'blue', melt: 0.001 })
      // Replaces slate and nothing else, so the belt, hem and mantle keep their colours where the
      // block passes through them. If the coat gets another paint, the first name here must change
      // with it.
      figure.restain('slate', 'blue', block([0, 0.35, 0.15], [0.05, 0.4, 0.2], 0.001))
      hips.add(ring([0, 0.43, 0.005], [0.115, 0.097], 0.014), { paint: 'navy', melt: 0.002 })
      hips.part(block([-0.115, 0.385, 0.03], [0.03, 0.07, 0.06], 0.006, [0, 12, 6]), 'hide', 40)
    },
    1330,
  )
  figure.mesh(
    'Mage_Legs',
    () => {
      legs(bones, { trousers: 'deep slate', boots: 'hide', top: 0.14, wide: [0.048, 0.042] })
      skirt(bones, 'slate')
      // The same strip as on the coat, with equal width and depth, set a little lower: together
      // they read as one line running down across two meshes.
      figure.restain('slate', 'blue', block([0, 0.3, 0.15], [0.05, 0.4, 0.2], 0.001))
    },
    560,
  )
  figure.mesh(
    'Mage_Cape',
    () => {
      // The stars replace navy, so the drape has to carry exactly that paint.
      drape(bones, { paint: 'navy' })
      // the stars that can be seen from the tower
      for (const [x, y, size] of constellation)
        figure.restain(
          'navy',
          'gold',
          stencil(star(size), { at: [x, y, 0], turn: [0, 180, 0], corners: true }),
        )
    },
    420,
  )
  figure.mesh(
    'Mage_Hat',
    () => {
      // Shared by brim and band. Tilting only one of them would make the band cut through the
      // brim.
      const tilt: Turn = [-12, 0, 0]
      head.add(swollen(scalp(), 0.019), { paint: 'blue' })
      // Takes away what lies below a sloping plane, so the hat ends above the face. The edge
      // climbs by 0.2 for each unit forward, about 11 degrees, and so nearly follows the 12
      // degrees of the brim.
      head.cut(half([0, 0.87, 0], [0, -1, 0.2]), { paint: 'blue', melt: 0.004 })
      head.add(
        column(
          [0, 0.882, -0.012],
          [
            [0, -0.011, 0, 0.275, 0.255],
            [0, 0.011, 0, 0.275, 0.255],
          ],
          { turn: tilt, round: 0.011 },
        ),
        { paint: 'blue', melt: 0.012 },
      )
      head.add(ring([0, 0.902, -0.014], [0.183, 0.174], 0.014, tilt), { paint: 'navy', melt: 0.002 })
      // its point has given up standing
      const point: Knot[] = [
        [0, 0.93, -0.03, 0.13],
        [0.01, 1.03, -0.05, 0.094],
        [0.06, 1.11, -0.08, 0.062],
        [0.145, 1.12, -0.1, 0.036],
        [0.2, 1.06, -0.1, 0.014],
      ]
      // The point hangs on a bone of its own, so it can swing while brim and band stay fixed to
      // the head.
      tail.add(tube(...point), { paint: 'blue', melt: 0.03 })
      // The upper tip reaches about 1.042, and the end of the hat comes down to 1.06 - 0.014 =
      // 1.046, so the star dangles right beneath it. Move the last knot and the star has to
      // follow.
      tail.solid(slab(star(0.042), { at: [0.205, 1.0, -0.1], thick: 0.02, turn: [0, 15, 8] }), 'gold')
    },
    560,
  )
})
