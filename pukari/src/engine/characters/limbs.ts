/** Arms and legs, each one skin that bends at its elbow or knee. */
import { times } from '../colour.ts'
import { smoothstep } from './cloth.ts'
import { ELBOW_OUT, WRIST_OUT } from './joints.ts'
import { LENGTHS } from './measures.ts'
import { block, drum, type Ring, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'
import type { Holds } from './skin.ts'

const SIDES = [
  ['L', 1],
  ['R', -1],
] as const

const { upperArm, foreArm, thigh, shin } = LENGTHS

const LONG_SLEEVES = new Set(['coat', 'labcoat', 'jacket', 'hoodie', 'uniform', 'robe', 'trainer'])
const NO_SLEEVES = new Set(['vest', 'overalls', 'dress'])

export function arms(sitter: Sitter): void {
  const { look, size, joints, add } = sitter
  // broad people have thicker limbs, but not by as much
  const w = Math.sqrt(size.w)
  const isRobe = look.top === 'robe'
  for (const [letter, side] of SIDES) {
    const elbow = joints[`elbow${letter}`]
    const bends: Holds = ({ y }) => [[elbow, smoothstep(-upperArm + 0.045, -upperArm - 0.045, y)]]
    /** A place on the hanging arm: 0 at the shoulder, 1 at the elbow, 2 at the wrist, and inside the trunk below 0. */
    const at = (along: number, radius: number): Ring => {
      const lower = Math.max(0, along - 1)
      const upper = Math.min(1, along)
      if (along < 0) return [0.1 * side * along, 0.03 * -along, 0, radius * w]
      return [
        side * (ELBOW_OUT * upper + WRIST_OUT * lower),
        -upperArm * upper - foreArm * lower,
        0.012 * lower,
        radius * w,
      ]
    }
    const tube = (rings: Ring[], colour: number, ends: 'round' | 'flat' | 'open' = 'round') =>
      add(`arm${letter}`, sweep(rings.reverse(), { sides: 9, steps: 1, ends }), colour, { holds: bends })

    if (LONG_SLEEVES.has(look.top)) {
      tube(
        [
          at(-0.7, 0.05),
          at(0.1, 0.073),
          at(0.5, 0.07),
          at(1, 0.064),
          at(1.5, isRobe ? 0.075 : 0.062),
          at(1.9, isRobe ? 0.1 : 0.062),
        ],
        look.topColor,
        'flat',
      )
      // gauntlets take the place of the cuffs
      if (look.gloves === null || isRobe) {
        tube([at(1.72, isRobe ? 0.1 : 0.069), at(1.92, isRobe ? 0.108 : 0.07)], look.accent, 'flat')
      }
      if (look.top === 'trainer') {
        tube([at(-0.7, 0.055), at(0.1, 0.079), at(0.45, 0.077)], look.accent, 'flat')
      }
    } else {
      tube([at(-0.7, 0.04), at(0.1, 0.061), at(0.5, 0.056), at(1, 0.05), at(1.9, 0.042)], look.skin)
      if (!NO_SLEEVES.has(look.top)) {
        tube([at(-0.7, 0.055), at(0.1, 0.078), at(0.4, 0.08), at(0.75, 0.083)], look.topColor, 'flat')
        tube([at(0.66, 0.086), at(0.78, 0.087)], look.accent, 'flat')
      }
    }
    hand(sitter, letter, side)
  }
}

/** Relaxed fingers, half closed. */
function hand({ look, add }: Sitter, letter: 'L' | 'R', side: number): void {
  const colour = look.gloves === null ? look.skin : times(look.gloves, 0.82)
  const elbow = `elbow${letter}` as const
  const x = WRIST_OUT * side
  const y = -foreArm
  add(
    elbow,
    sweep(
      [
        [x, y - 0.075, 0.02, 0.03, 0.046],
        [x, y - 0.03, 0.012, 0.036, 0.05],
        [x, y + 0.02, 0.01, 0.036, 0.038],
      ],
      { sides: 8 },
    ),
    colour,
  )
  for (let i = 0; i < 4; i++) {
    const z = 0.058 - 0.026 * i
    const long = i === 3 ? 0.85 : 1
    add(
      elbow,
      sweep(
        [
          [x, y - 0.075, z, 0.0165],
          [x - 0.006 * side, y - 0.075 - 0.04 * long, z + 0.004, 0.0165],
          [x - 0.03 * side, y - 0.075 - 0.058 * long, z + 0.004, 0.015],
        ],
        { sides: 5, ends: 'tip' },
      ),
      colour,
    )
  }
  add(
    elbow,
    sweep(
      [
        [x - 0.012 * side, y - 0.03, 0.045, 0.019],
        [x - 0.03 * side, y - 0.075, 0.068, 0.0165],
      ],
      { sides: 5, ends: 'tip' },
    ),
    colour,
  )
  if (look.gloves === null) return
  add(elbow, drum([x, y + 0.032, 0.009], 0.058, 0.085, { top: 0.068 }), look.gloves)
  add(elbow, drum([x, y + 0.029, 0.009], 0.068, 0.014), times(look.gloves, 0.6))
}

export function legs(sitter: Sitter): void {
  const { look, size, joints, add } = sitter
  const w = Math.sqrt(size.w)
  const isBare = look.bottom === 'shorts' || look.bottom === 'skirt' || look.top === 'dress'
  const hasBoots = look.top === 'trainer'
  for (const [letter, side] of SIDES) {
    const knee = joints[`knee${letter}`]
    const bends: Holds = ({ y }) => [[knee, smoothstep(-thigh + 0.06, -thigh - 0.06, y)]]
    const tube = (rings: Ring[], colour: number, ends: 'round' | 'flat' = 'round') =>
      add(`thigh${letter}`, sweep(rings, { sides: 10, steps: 1, ends }), colour, { holds: bends })
    const cloth = isBare ? 0.85 : 1
    tube(
      [
        [0, -thigh - shin + 0.06, -0.008, (hasBoots ? 0.06 : 0.074) * w * cloth],
        [0, -thigh, 0.004, 0.084 * w * cloth],
        [0, -0.03, 0, 0.092 * w * cloth],
      ],
      isBare ? look.skin : look.bottomColor,
    )
    if (!isBare && !hasBoots) {
      const turnUp = -thigh - shin + 0.07
      const rings: Ring[] = [
        [0, turnUp, -0.008, 0.08 * w],
        [0, turnUp + 0.04, -0.008, 0.081 * w],
      ]
      tube(rings, times(look.bottomColor, 1.2), 'flat')
    }
    if (look.bottom === 'shorts' && look.top !== 'dress') {
      tube(
        [
          [0, -0.27, 0, 0.11 * w],
          [0, -0.02, 0, 0.102 * w],
        ],
        look.bottomColor,
        'flat',
      )
      tube(
        [
          [0, -0.275, 0, 0.113 * w],
          [0, -0.245, 0, 0.113 * w],
        ],
        times(look.bottomColor, 0.8),
        'flat',
      )
    }
    if (hasBoots && look.bottom !== 'skirt') {
      const x = 0.088 * w * side
      add(`thigh${letter}`, block([x, -0.22, 0.005], 0.04, 0.11, 0.1), times(look.bottomColor, 0.82))
      add(
        `thigh${letter}`,
        block([x * 1.03, -0.17, 0.005], 0.044, 0.028, 0.106),
        times(look.bottomColor, 0.7),
      )
    }
    shoe(sitter, letter, hasBoots, isBare)
  }
}

function shoe({ look, add }: Sitter, letter: 'L' | 'R', isBoot: boolean, hasSocks: boolean): void {
  const knee = `knee${letter}` as const
  const ground = -shin - 0.026
  const upper: Ring[] = [
    [0, ground + 0.052, -0.062, 0.05, 0.046],
    [0, ground + 0.062, 0.0, 0.064, 0.06],
    [0, ground + 0.05, 0.075, 0.074, 0.05],
    [0, ground + 0.042, 0.135, 0.062, 0.038],
  ]
  add(knee, sweep(upper, { sides: 10, steps: 1 }), look.shoes)
  const sole: Ring[] = [
    [0, ground + 0.012, -0.085, 0.052, 0.015],
    [0, ground + 0.012, 0.02, 0.066, 0.015],
    [0, ground + 0.012, 0.09, 0.078, 0.015],
    [0, ground + 0.014, 0.155, 0.06, 0.015],
  ]
  add(knee, sweep(sole, { sides: 6, steps: 1, square: 3 }), isBoot ? 0x3a3330 : 0xf2efe6)
  if (isBoot) {
    const shaft: Ring[] = [
      [0, ground + 0.06, -0.01, 0.068, 0.07],
      [0, ground + 0.2, -0.005, 0.078],
    ]
    add(knee, sweep(shaft, { ends: 'open' }), look.shoes)
    add(
      knee,
      drum([0, ground + 0.2, -0.005], 0.084, 0.03, { top: 0.086, sides: 10 }),
      times(look.shoes, 1.35),
    )
    return
  }
  add(knee, drum([0, ground + 0.102, -0.012], 0.063, 0.025, { sides: 10 }), times(look.shoes, 1.25))
  if (hasSocks) add(knee, drum([0, ground + 0.135, -0.009], 0.057, 0.07, { top: 0.06 }), 0xf2efe6)
}
