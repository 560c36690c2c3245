/** A scholar: the quill behind the ear doubles as the feather of the hat, which is two sizes too large. */
import { adventurer } from '../core/adventurer.ts'
import type { Turn } from '../core/rotation.ts'
import { block, column, half, type Knot, plate, ring, stencil, swollen, tube } from '../core/shapes.ts'
import { slab } from '../core/solids.ts'
import { arms, coat, drape, hands, legs, skirt, sleeve } from './people/body.ts'
import { face } from './people/face.ts'
import { comb, mop, scalp } from './people/hair.ts'
import { skeleton } from './people/skeleton.ts'

const locks: Knot[][] = [
  [
    [0.004, 0.925, 0.09, 0.028],
    [0.07, 0.9, 0.118, 0.034],
    [0.125, 0.84, 0.11, 0.02],
    [0.14, 0.8, 0.085, 0.005],
  ],
  [
    [0.01, 0.932, 0.04, 0.028],
    [0.11, 0.9, 0.06, 0.034],
    [0.155, 0.84, 0.04, 0.026],
    [0.16, 0.75, 0.035, 0.024],
    [0.142, 0.675, 0.06, 0.01],
  ],
  [
    [0.14, 0.84, -0.03, 0.034],
    [0.154, 0.74, -0.02, 0.034],
    [0.14, 0.655, 0.005, 0.02],
  ],
  [
    [0.1, 0.8, -0.09, 0.045],
    [0.115, 0.7, -0.09, 0.038],
    [0.1, 0.64, -0.075, 0.02],
  ],
  [
    [0.035, 0.8, -0.1, 0.045],
    [0.04, 0.7, -0.125, 0.04],
    [0.036, 0.635, -0.105, 0.02],
  ],
]
const feather = [
  [0, -0.1],
  [0.01, -0.06],
  [0.026, 0],
  [0.026, 0.05],
  [0.004, 0.11],
  [-0.02, 0.05],
  [-0.016, -0.02],
] as const

const star = (size: number): [number, number][] =>
  Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 5) * Math.PI
    const r = i % 2 === 0 ? size : size * 0.45
    return [Math.sin(angle) * r, Math.cos(angle) * r]
  })
const constellation = [
  [-0.07, 0.28, 0.03],
  [0.01, 0.33, 0.022],
  [0.05, 0.42, 0.026],
  [-0.03, 0.48, 0.018],
] as const

export const mage = adventurer('Mage', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm2, hips, tail } = bones
  figure.mesh(
    'Mage_Head',
    () => {
      face(figure, bones, { hair: 'bark', brows: 0.9 })
      const hair = { paint: 'white', melt: 0.006 }
      head.add(mop(0.9), hair)
      comb(figure, 'white')
      for (const knots of locks) head.both.add(tube(...knots), hair)
      head.part(plate(feather, { at: [-0.153, 0.898, 0.005], thick: 0.01, turn: [-18, 50, 0] }), 'wood', 60)
    },
    2000,
  )
  figure.mesh(
    'Mage_Body',
    () => {
      coat(bones, { paint: 'slate' })
      arms(bones, { upper: 'slate', lower: 'slate' })
      arm2.add(sleeve([0.186, 0.456, -0.008], [0.199, 0.404, 0.05], [0.042, 0.056]), {
        paint: 'slate',
        melt: 0.01,
      })
      arm2.add(sleeve([0.196, 0.412, 0.041], [0.199, 0.403, 0.052], [0.057, 0.06], 0.005), {
        paint: 'blue',
        melt: 0.002,
      })
      hands(bones, 'skin')
      const mantle = column(
        [0, 0, 0],
        [
          [0, 0.51, 0.002, 0.142, 0.106],
          [0, 0.56, 0, 0.12, 0.09],
          [0, 0.612, 0, 0.062, 0.058],
        ],
      )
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
      figure.restain('slate', 'blue', block([0, 0.3, 0.15], [0.05, 0.4, 0.2], 0.001))
    },
    560,
  )
  figure.mesh(
    'Mage_Cape',
    () => {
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
      const tilt: Turn = [-12, 0, 0]
      head.add(swollen(scalp(), 0.019), { paint: 'blue' })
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
        [0, 0.91, -0.03, 0.085],
        [0.1, 0.935, -0.05, 0.06],
        [0.19, 0.925, -0.05, 0.042],
        [0.25, 0.86, -0.03, 0.018],
      ]
      tail.add(tube(...point), { paint: 'blue', melt: 0.03 })
      tail.solid(slab(star(0.038), { at: [0.252, 0.81, -0.025], thick: 0.02, turn: [0, 15, 8] }), 'gold')
    },
    560,
  )
})
