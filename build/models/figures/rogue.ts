/** A treasure hunter whose cape is the map. */
import { adventurer } from '../core/adventurer.ts'
import { ball, block, column, type Knot, ring, tube } from '../core/shapes.ts'
import { arms, belt, coat, drape, hands, legs, sleeve } from './people/body.ts'
import { face } from './people/face.ts'
import { lock, mop } from './people/hair.ts'
import { joint, skeleton } from './people/skeleton.ts'

/**
 * The strands part near x 0.08: two cross to the negative side and one falls to the positive.
 * Since the parting is off the middle, they are written out singly and not mirrored.
 */
const locks: Knot[][] = [
  [
    [0.08, 0.92, 0.08, 0.032],
    [0.0, 0.9, 0.128, 0.032],
    [-0.075, 0.845, 0.143, 0.005],
  ],
  [
    [0.08, 0.93, 0.06, 0.034],
    [-0.04, 0.915, 0.1, 0.036],
    [-0.14, 0.83, 0.105, 0.005],
  ],
  [
    [0.09, 0.92, 0.07, 0.03],
    [0.12, 0.89, 0.095, 0.026],
    [0.14, 0.83, 0.1, 0.005],
  ],
]

/**
 * Places [x, y] of the dots on the cape, from the top down. The depth is added where they are
 * stained, and the cross stands at [0.062, 0.315], a little beyond the last dot.
 */
const way = [
  [-0.06, 0.5],
  [-0.035, 0.475],
  [0.005, 0.485],
  [0.035, 0.455],
  [0.025, 0.41],
  [-0.01, 0.375],
  [-0.03, 0.335],
  [-0.005, 0.3],
] as const

export const rogue = adventurer('Rogue', figure => {
  const bones = skeleton(figure)
  const { head, chest, arm2, hips, tail } = bones
  figure.mesh(
    'Rogue_Head',
    () => {
      face(figure, bones, { hair: 'hide', jaw: 0.96 })
      const hair = { paint: 'copper', melt: 0.006 }
      head.add(mop(0.888), hair)
      for (const knots of locks) head.add(tube(...knots), hair)
      // combed up to the ribbon
      for (const round of [0, 28, 56, 84, 112, 140]) {
        // The strand keeps one direction and thins from 0.038 to 0.012 as it runs back, so the
        // hair looks gathered there.
        const strand = lock(
          [16, round, -0.014, 0.026],
          [62, round, -0.018, 0.038],
          [120, round, -0.02, 0.012],
        )
        // Round 0 lies on the middle line, where a mirrored copy would fall on the strand itself,
        // so it is added once. The other five are mirrored, which makes eleven strands.
        if (round === 0) head.add(strand, hair)
        else head.both.add(strand, hair)
      }
      head.both.add(
        tube([0.148, 0.86, 0.035, 0.026], [0.154, 0.78, 0.05, 0.018], [0.145, 0.715, 0.07, 0.004]),
        hair,
      )
      // Freckles, three to a cheek. Each ball is tiny across but 0.04 deep either way, so it
      // reaches through the cheek's surface although that curves; only what is painted 'skin'
      // changes.
      for (const [x, y] of [
        [0.062, 0.728],
        [0.08, 0.737],
        [0.084, 0.72],
      ] as const)
        figure.both.restain('skin', 'deep skin', ball([x, y, 0.13], [0.0055, 0.0055, 0.04]))
    },
    2250,
  )
  figure.mesh(
    'Rogue_Body',
    () => {
      coat(bones, { paint: 'iron', hem: 0.335, flare: 0.12 })
      arms(bones, { upper: 'cream', lower: 'cream' })
      arm2.add(sleeve([0.191, 0.435, 0.017], joint.wrist, [0.041, 0.036]), { paint: 'hide', melt: 0.003 })
      hands(bones, 'skin')
      belt(bones, 'leather', 'gold')
      // The shirt in the open coat. The box gives a strip 0.06 wide on the front only; the tube
      // widens it towards the collar, from 0.03 at y 0.5, the strip's own half width, to 0.06 at
      // 0.57.
      figure.restain(
        'iron',
        'cream',
        block([0, 0.5, 0.1], [0.06, 0.5, 0.2], 0.001),
        tube([0, 0.57, 0.1, 0.06], [0, 0.5, 0.1, 0.03]),
      )
      // Two heights, mirrored, make four buttons. At x 0.042 they stand on the coat, just beside
      // the shirt's edge at 0.03.
      for (const y of [0.54, 0.495])
        chest.both.part(ball([0.042, y, 0.09], [0.008, 0.008, 0.006]), 'gold', 20)
      chest.add(ring([0, 0.592, 0.004], [0.074, 0.07], 0.024), { paint: 'red', melt: 0.004 })
      chest.add(ball([0.03, 0.575, 0.088], [0.022, 0.02, 0.016]), { paint: 'red', melt: 0.004 })
      // A rolled sheet: the column is 0.1 long and turned by 70 degrees, so it lies almost flat
      // across the back of the hip.
      hips.part(
        column(
          [-0.1, 0.4, -0.06],
          [
            [0, -0.05, 0, 0.018, 0.018],
            [0, 0.05, 0, 0.018, 0.018],
          ],
          { turn: [0, 0, 70] },
        ),
        'cream',
        50,
      )
    },
    1550,
  )
  figure.mesh(
    'Rogue_Legs',
    () => legs(bones, { trousers: 'chestnut', boots: 'hide', top: 0.13, trim: 'leather' }),
    460,
  )
  figure.mesh(
    'Rogue_Crown',
    () => {
      const hair = { paint: 'copper', melt: 0.004 }
      // Ribbon and hair both hang on `tail`, so they swing as one. The strand is thickest, 0.06,
      // after it has left the head, and then runs out to 0.005.
      tail.add(
        tube(
          [0, 0.935, -0.11, 0.034],
          [0, 0.962, -0.19, 0.05],
          [0.015, 0.87, -0.262, 0.06],
          [0.04, 0.745, -0.262, 0.044],
          [0.08, 0.655, -0.235, 0.005],
        ),
        hair,
      )
      // This second lock starts inside the thick part of the first, so its blunt beginning is
      // hidden and only the end stands apart.
      tail.add(
        tube([0.01, 0.83, -0.26, 0.044], [-0.01, 0.74, -0.26, 0.032], [-0.04, 0.685, -0.27, 0.004]),
        hair,
      )
      // Mirrors the bow by hand: `side` flips the x places and the tilt together. For -1 the loop
      // goes to x -0.075 and leans by -28; were only the place flipped, both loops would lean the
      // same way.
      for (const side of [1, -1]) {
        tail.part(ball([0.075 * side, 1.0, -0.115], [0.068, 0.046, 0.026], [0, 0, 28 * side]), 'red', 50)
        tail.part(tube([0.02 * side, 0.95, -0.17, 0.014], [0.1 * side, 0.875, -0.2, 0.025]), 'red', 24)
      }
      tail.part(ball([0, 0.975, -0.13], [0.03, 0.03, 0.03]), 'red', 24)
    },
    420,
  )
  figure.mesh(
    'Rogue_Cape',
    () => {
      drape(bones, { paint: 'wine', hem: 0.24 })
      // the way to the treasure, as seen from behind
      for (const [x, y] of way) figure.restain('wine', 'cream', ball([x, y, -0.15], [0.013, 0.013, 0.1]))
      // Two thin bars at 45 and -45 make the cross. Like the dots they reach deep in z, from -0.25
      // to -0.05, so they meet the cape wherever it hangs, and only the paint 'wine' changes.
      for (const tip of [45, -45])
        figure.restain('wine', 'cream', block([0.062, 0.315, -0.15], [0.016, 0.075, 0.2], 0.002, [0, 0, tip]))
    },
    430,
  )
})
