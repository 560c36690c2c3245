/** A raised neck, and a body that winds behind it. */
import { paintBelly } from '../belly.ts'
import type { Plan } from '../frame.ts'
import { type Knot, tube } from '../solids.ts'

/** Joints of a serpent's body, from its neck to its tail. */
const COILS: readonly Knot[] = [
  [0, 0.95, 0.34, 0.2],
  [0, 0.62, 0.28, 0.25],
  [0.03, 0.3, 0.06, 0.28],
  [0.26, 0.24, -0.28, 0.24],
  [0.16, 0.2, -0.64, 0.2],
  [-0.18, 0.15, -0.86, 0.145],
  // raised, or its fin would lie buried
  [-0.34, 0.32, -1.06, 0.09],
]

export const serpent: Plan = (body, { main, belly, proportions: p }) => {
  const coils = COILS.map(([x, y, z, r]): Knot => [x, y + (p.chunky - 1) * r * 0.9, z, r * p.chunky])
  // each span swings on the one before it, which lets the body wind
  let on = 'body'
  let [ox, oy, oz] = [0, 0, 0]
  for (let i = 1; i < coils.length - 1; i++) {
    const name = `coil${i - 1}`
    const [x, y, z] = coils[i]!
    if (i > 1) {
      body.pivot(name, on, [x - ox, y - oy, z - oz], 0.4)
      on = name
      ;[ox, oy, oz] = [x, y, z]
    }
    const ends = coils
      .slice(Math.max(0, i - 1), i + 2)
      .map(([x, y, z, r]): Knot => [x - ox, y - oy, z - oz, r])
    body.soft(on, tube(i === 1 ? ends : ends.slice(1), { sides: 14, steps: 3 }), main, 0.06)
  }
  const [, y, z, r] = coils[1]!
  paintBelly(body, [0, y - 0.02, z + 2 * r], [0.62 * r, 0.34], belly)
  return {
    head: [0, 1.17, 0.42],
    headRadius: 0.36 * p.head,
    bodyTop: 1,
    tail: [coils[6]![0] - ox, coils[6]![1] - oy, coils[6]![2] - oz],
    tailOn: on,
    lying: r * 0.9,
    back: [
      [0, y + 0.32, z - r],
      [0, y - 0.02, z - 1.2 * r],
      [0.05, 0.62, -0.12],
    ],
    legs: [],
  }
}
