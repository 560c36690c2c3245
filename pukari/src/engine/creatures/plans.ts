/** The nine bodies, from which legs and arms, a head and all features grow. */
import { mix, times } from '../colour.ts'
import { blot } from './drawings.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, type Knot, type Place, rock, shoot, tube } from './solids.ts'
import type { Traits } from './traits.ts'

/** What a body offers to the rest of the figure, in the space of the pivot `body`. */
export interface Frame {
  /** Centre of the head. */
  head: Place
  headRadius: number
  bodyTop: number
  /** Where a tail grows, and the pivot that carries it. */
  tail: Place
  tailOn?: string
  /** Half its girth, which is also how high it lies once it has fallen. */
  lying: number
  /** Along its back, from the shoulders to the rump, just above the skin. */
  back: readonly Place[]
  /** Pivots of its legs, in the order of their gait. */
  legs: readonly string[]
}

type Plan = (body: Sculpture, traits: Traits) => Frame

const BOTH = [
  ['L', 1],
  ['R', -1],
] as const

/** A pale belly, drawn where the skin at `near` is. It reaches round the body, so it has its share of the edge. */
function paintBelly(body: Sculpture, near: Place, size: readonly [number, number], colour: number): void {
  body.draw('body', blot(body.skinAt('body', near), size, { sides: 20 }), colour, 0.012, false)
}

/** Two legs, two arms. `isPlant` gives it leaves for hands. */
function upright(body: Sculpture, traits: Traits, isPlant: boolean): Frame {
  const { main, belly, feet, features, proportions: p } = traits
  const h = (isPlant ? 0.75 : 0.95) * p.body
  const r = (isPlant ? 0.5 : 0.42) * p.chunky
  const legH = (isPlant ? 0.12 : 0.28) * p.leg
  body
    .soft('body', ball([0, legH + 0.36 * h, 0], [r, 0.4 * h, 0.95 * r], undefined, 18), main)
    .soft('body', ball([0, legH + 0.68 * h, 0], [0.78 * r, 0.34 * h, 0.74 * r], undefined, 16), main, 0.2)
  paintBelly(body, [0, legH + 0.42 * h, 2 * r], [0.64 * r, 0.34 * h], belly)
  for (const [side, x] of BOTH) {
    const leg = `leg${side}`
    body.pivot(leg, 'body', [x * 0.45 * r, legH + 0.02, 0])
    const thick = 0.125 * p.chunky
    body
      .soft(
        leg,
        tube(
          [
            [0, 0.06, 0, thick * 1.1],
            [x * 0.02, -legH + thick * 0.6, 0.02, thick],
          ],
          { sides: 10 },
        ),
        main,
      )
      .soft(
        leg,
        ball(
          [x * 0.03, -legH + 0.055 * p.chunky, 0.08],
          [0.14 * p.chunky, 0.085 * p.chunky, 0.2 * p.chunky],
          undefined,
          10,
        ),
        feet,
        0.03,
      )
    const arm = `arm${side}`
    body.pivot(arm, 'body', [x * 0.84 * r, legH + 0.66 * h, 0.05])
    const reach = features.longArms ? 1.8 : 1
    const hand: Place = [x * 0.2 * reach ** 0.5, -0.2 * reach, 0.12]
    body.soft(
      arm,
      tube(
        [
          [-x * 0.06, 0.02, -0.02, 0.075],
          [x * 0.1, -0.07 * reach, 0.03, 0.072],
          [...hand, 0.085],
        ],
        { sides: 10 },
      ),
      main,
    )
    if (!isPlant) continue
    const leaf: Knot[] = [
      [hand[0] * 0.8, hand[1] * 0.8, hand[2], 0.03],
      [x * 0.3, -0.2, 0.14, 0.14],
      [x * 0.46, -0.16, 0.12, 0.09],
      [x * 0.56, -0.08, 0.08, 0.005],
    ]
    body.hard(arm, tube(leaf, { wide: [0, 0.3, 1], flat: 0.28, pointed: true }), mix(main, 0x3a9a5a, 0.4))
  }
  return {
    head: [0, legH + h + (isPlant ? -0.05 : 0.12), 0.05],
    headRadius: (isPlant ? 0.38 : 0.42) * p.head,
    bodyTop: legH + h,
    tail: [0, (legH + h) * 0.35, -0.85 * r],
    lying: 0.95 * r,
    back: [
      [0, legH + 0.9 * h, -0.55 * r],
      [0, legH + 0.55 * h, -1.1 * r],
      [0, legH + 0.2 * h, -r],
    ],
    legs: ['legL', 'legR'],
  }
}

const quad: Plan = (body, { main, belly, feet, proportions: p }) => {
  const len = 0.9 * p.body
  const r = 0.36 * p.chunky
  const legH = 0.42 * p.leg
  const y = legH + 0.85 * r
  const half = 0.34 * len
  body.soft(
    'body',
    tube(
      [
        [0, y + 0.02, -half, 0.94 * r],
        [0, y - 0.01, 0, 0.88 * r],
        [0, y + 0.03, half, 0.96 * r],
      ],
      { sides: 16 },
    ),
    main,
  )
  paintBelly(body, [0, y - 0.35 * r, half + r], [0.6 * r, 0.55 * r], belly)
  for (const [i, [x, z]] of (
    [
      [-1, 1],
      [1, 1],
      [-1, -1],
      [1, -1],
    ] as const
  ).entries()) {
    const leg = `leg${i}`
    body.pivot(leg, 'body', [x * 0.56 * r, legH + 0.05, z * (half + 0.12 * r)])
    const thick = 0.115 * p.chunky
    const foot = -legH - 0.05
    body
      .soft(
        leg,
        tube(
          [
            [0, 0.1, 0, thick * 1.25],
            [0, foot * 0.5, z < 0 ? -0.02 : 0.01, thick],
            [0, foot + thick * 0.8, 0.01, thick],
          ],
          { sides: 9, steps: 1 },
        ),
        main,
      )
      .soft(
        leg,
        ball(
          [0, foot + 0.08 * p.chunky, 0.045],
          [0.135 * p.chunky, 0.08 * p.chunky, 0.165 * p.chunky],
          undefined,
          10,
        ),
        feet,
        0.03,
      )
  }
  return {
    head: [0, legH + 1.55 * r, 0.5 * len + 0.3 * r],
    headRadius: 0.38 * p.head,
    bodyTop: legH + 1.7 * r,
    tail: [0, y + 0.3 * r, -half - 0.75 * r],
    lying: 0.9 * r,
    back: [
      [0, y + 1.2 * r, half],
      [0, y + 1.2 * r, 0],
      [0, y + 1.1 * r, -half - 0.4 * r],
    ],
    legs: ['leg0', 'leg1', 'leg2', 'leg3'],
  }
}

const bird: Plan = (body, { main, accent, belly, features, proportions: p }) => {
  const r = 0.44 * p.chunky
  body.soft('body', ball([0, 0.62, 0], [r, 1.05 * r, 1.15 * r], [0.25, 0, 0], 18), main)
  paintBelly(body, [0, 0.55, 2 * r], [0.72 * r, 0.78 * r], belly)
  const yellow = 0xe8a03a
  for (const [side, x] of BOTH) {
    const leg = `leg${side}`
    body.pivot(leg, 'body', [x * 0.15, 0.3, 0])
    body.hard(
      leg,
      tube(
        [
          [0, 0.02, 0, 0.035],
          [0, -0.26, 0, 0.032],
        ],
        { sides: 6, steps: 1 },
      ),
      yellow,
    )
    for (const toe of [-1, 0, 1]) {
      body.hard(
        leg,
        tube(
          [
            [0, -0.265, 0, 0.035],
            [toe * 0.075, -0.275, 0.14 - 0.02 * Math.abs(toe), 0.028],
          ],
          { sides: 6, steps: 1 },
        ),
        yellow,
      )
    }
    const wing = `wing${side}`
    body.pivot(wing, 'body', [x * 0.8 * r, 0.76, -0.02])
    // the arm, and feathers that hang from it, so that a wing is wide from the front too
    body.soft(
      wing,
      tube(
        [
          [-x * 0.06, 0, 0, 0.08],
          [x * 0.2, 0.05, -0.02, 0.085],
          [x * 0.46, -0.02, -0.08, 0.05],
        ],
        { sides: 8 },
      ),
      main,
      0.1,
    )
    for (let k = 0; k < 5; k++) {
      const out = 0.06 + 0.1 * k
      const way: Place = [x * (0.08 + 0.075 * k), -0.3 + 0.03 * k, -0.1 - 0.02 * k]
      const shape = {
        wide: [1, 0, 0],
        flat: 0.28,
        sides: 6,
        steps: 1,
        bend: [x * 0.05, -0.02, -0.04],
      } as const
      body.hard(
        wing,
        shoot([x * out, 0.03, -0.03 - 0.01 * k], way, [0.06, 0.1, 0.09, 0.01], shape),
        k % 2 ? accent : times(main, 0.92),
      )
    }
    if (features.wings === 'bat') {
      body.hard(
        wing,
        tube(
          [
            [x * 0.2, -0.06, -0.1, 0.16],
            [x * 0.8, -0.2, -0.2, 0.01],
          ],
          { wide: [0, 0, 1], flat: 0.2, pointed: true },
        ),
        accent,
      )
    }
  }
  return {
    head: [0, 0.62 + r * 0.98, 0.42 * r],
    headRadius: 0.33 * p.head,
    bodyTop: 0.62 + r,
    tail: [0, 0.58, -0.95 * r],
    lying: 0.9 * r,
    back: [
      [0, 0.62 + 0.9 * r, -0.7 * r],
      [0, 0.62 + 0.4 * r, -1.2 * r],
      [0, 0.62 - 0.1 * r, -1.3 * r],
    ],
    legs: ['legL', 'legR'],
  }
}

const fish: Plan = (body, { main, accent, belly, proportions: p }) => {
  const r = 0.43 * p.chunky
  body.soft('body', ball([0, 0.85, 0], [0.92 * r, 1.05 * r, 1.4 * r], undefined, 18), main).soft(
    'body',
    tube(
      [
        [0, 0.86, -0.9 * r, 0.6 * r],
        [0, 0.87, -1.75 * r, 0.11],
      ],
      { sides: 12 },
    ),
    main,
    0.2,
  )
  paintBelly(body, [0, 0.5, 0.1], [0.62 * r, 0.9 * r], belly)
  for (const [side, x] of BOTH) {
    const fin = `wing${side}`
    body.pivot(fin, 'body', [x * 0.8 * r, 0.78, 0.1])
    const edge: Knot[] = [
      [-x * 0.05, 0.02, 0, 0.06],
      [x * 0.14, -0.05, -0.07, 0.13],
      [x * 0.32, -0.12, -0.18, 0.05],
    ]
    body.hard(fin, tube(edge, { wide: [0, 0.5, 1], flat: 0.25 }), accent)
  }
  return {
    head: [0, 0.9, 0.85 * r],
    headRadius: 0.34 * p.head,
    bodyTop: 0.85 + r,
    tail: [0, 0.87, -1.7 * r],
    lying: 0.85 * r,
    back: [
      [0, 0.85 + 1.2 * r, 0.25 * r],
      [0, 0.85 + 1.3 * r, -0.3 * r],
      [0, 0.85 + 0.9 * r, -1.1 * r],
    ],
    legs: [],
  }
}

/** Joints of a serpent's body, from its neck to its tail. */
const COILS: readonly Knot[] = [
  [0, 0.95, 0.34, 0.2],
  [0, 0.62, 0.28, 0.25],
  [0.03, 0.3, 0.06, 0.28],
  [0.26, 0.24, -0.28, 0.24],
  [0.16, 0.2, -0.64, 0.2],
  [-0.18, 0.15, -0.86, 0.145],
  [-0.34, 0.11, -1.14, 0.09],
]

const serpent: Plan = (body, { main, belly, proportions: p }) => {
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

const golem: Plan = (body, { main, accent, proportions: p }) => {
  const r = 0.56 * p.chunky
  const stone = (bone: string, at: Place, radius: number | Place, seed: number, colour: number, detail = 0) =>
    body.soft(bone, rock(at, radius, seed, detail), colour, 0)
  stone('body', [0, 0.85, 0], [1.05 * r, 0.95 * r, 0.9 * r], 3, main, 1)
  stone('body', [0.38, 1.22, -0.2], 0.33, 5, times(main, 0.85))
  stone('body', [-0.42, 1.2, -0.16], 0.25, 6, times(main, 0.92))
  for (const [side, x] of BOTH) {
    const arm = `arm${side}`
    body.pivot(arm, 'body', [x * (r + 0.04), 1.05, 0.05])
    stone(arm, [x * 0.12, -0.16, 0], 0.2, 3 + x, times(main, 0.9))
    stone(arm, [x * 0.18, -0.52, 0.07], 0.27, 5 + x, accent)
    const leg = `leg${side}`
    body.pivot(leg, 'body', [x * 0.3, 0.35, 0])
    stone(leg, [0, -0.14, 0.03], [0.24, 0.21, 0.27], 7 + x, times(main, 0.8))
  }
  return {
    head: [0, 1.42, 0.26],
    headRadius: 0.36 * p.head,
    bodyTop: 1.45,
    tail: [0, 0.5, -0.5],
    lying: 0.5,
    back: [
      [0, 1.45, -0.3],
      [0, 1, -0.7],
      [0, 0.55, -0.6],
    ],
    legs: ['legL', 'legR'],
  }
}

const insect: Plan = (body, { main, accent, proportions: p }) => {
  const r = 0.34 * p.chunky
  body
    .soft('body', ball([0, 0.55, -0.33], [r, 0.88 * r, 1.25 * r], [0.12, 0, 0], 16), main)
    .soft('body', ball([0, 0.57, 0.06], [0.24, 0.22, 0.23]), accent, 0.04)
  const legs: string[] = []
  for (let row = 0; row < 3; row++) {
    for (const x of [-1, 1]) {
      const leg = `leg${legs.length}`
      legs.push(leg)
      body.pivot(leg, 'body', [x * 0.16, 0.48, 0.12 - 0.19 * row])
      const fan = (1 - row) * 0.12
      const knots: Knot[] = [
        [0, 0, 0, 0.035],
        [x * 0.2, 0.1, fan, 0.045],
        [x * 0.33, -0.2, fan * 1.7, 0.028],
        [x * 0.42, -0.44, fan * 2.2, 0.03],
        [x * 0.47, -0.45, fan * 2.2 + 0.05, 0.036],
      ]
      body.hard(leg, tube(knots, { sides: 7, steps: 1 }), times(accent, 0.7))
    }
  }
  return {
    head: [0, 0.74, 0.34],
    headRadius: 0.33 * p.head,
    bodyTop: 0.85,
    tail: [0, 0.5, -0.33 - 1.1 * r],
    lying: r,
    back: [
      [0, 0.55 + 1.1 * r, -0.12],
      [0, 0.55 + 1.2 * r, -0.4],
      [0, 0.55 + 0.6 * r, -0.4 - 1.1 * r],
    ],
    legs,
  }
}

const wisp: Plan = (body, { main, proportions: p }) => {
  const [w, h] = [p.chunky, p.body]
  const y = (share: number) => 0.5 + share * h
  body
    .soft('body', ball([0, y(0.62), 0], [0.42 * w, 0.4 * h, 0.4 * w], undefined, 18), main)
    .soft('body', ball([0, y(0.3), 0], [0.38 * w, 0.34 * h, 0.36 * w], undefined, 16), main, 0.2)
  // the hem ends in tongues that trail behind
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * 2 * Math.PI + 0.3
    const [x, z] = [Math.sin(angle) * 0.22 * w, Math.cos(angle) * 0.2 * w]
    const tongue: Knot[] = [
      [x, y(0.2), z, 0.15 * w],
      [x * 1.25, y(-0.02), z * 1.1 - 0.04, 0.1 * w],
      [x * 1.3, y(-0.2), z - 0.14, 0.012],
    ]
    body.soft('body', tube(tongue, { sides: 8, pointed: true }), main, 0.1)
  }
  for (const [side, x] of BOTH) {
    const arm = `arm${side}`
    body.pivot(arm, 'body', [x * 0.36 * w, y(0.45), 0.06])
    body.soft(
      arm,
      tube(
        [
          [-x * 0.05, 0, 0, 0.07],
          [x * 0.13, -0.02, 0.07, 0.075],
          [x * 0.22, 0.05, 0.12, 0.045],
        ],
        { sides: 9 },
      ),
      main,
    )
  }
  return {
    head: [0, y(0.66), 0.1],
    // never so small that the body would hide the face
    headRadius: Math.max(0.38 * p.head, 0.44 * w),
    bodyTop: 1.5,
    tail: [0, y(0.2), -0.3 * w],
    lying: 0.4 * w,
    back: [
      [0, y(0.8), -0.4 * w],
      [0, y(0.5), -0.5 * w],
      [0, y(0.25), -0.45 * w],
    ],
    legs: [],
  }
}

const PLANS: Readonly<Record<string, Plan>> = {
  biped: (body, traits) => upright(body, traits, false),
  sprout: (body, traits) => upright(body, traits, true),
  quad,
  bird,
  fish,
  serpent,
  golem,
  insect,
  wisp,
}

export const bodyOf = (plan: string): Plan => PLANS[plan] ?? wisp
