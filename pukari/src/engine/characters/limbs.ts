/** Arms and legs, each one skin that bends at its elbow or knee. */
import type { Sitter } from './person.ts'
import { ball, sweep } from './shapes.ts'
import type { Holds } from './skin.ts'
import { tint } from './tint.ts'

const SIDES = [
  ['L', 1],
  ['R', -1],
] as const

/** Lengths of a person of 1.72 m. */
const UPPER_ARM = 0.28
const FORE_ARM = 0.26
const THIGH = 0.41
const SHIN = 0.3936

const smooth = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

const SLEEVED = new Set(['coat', 'labcoat', 'jacket', 'hoodie', 'uniform', 'robe', 'trainer'])
const SLEEVELESS = new Set(['vest', 'overalls', 'dress'])

export function arms({ look, size, joints, add }: Sitter): void {
  const w = Math.sqrt(size.w)
  const wrist = -UPPER_ARM - 0.86 * FORE_ARM
  const handColour = look.gloves === null ? look.skin : tint(look.gloves, 0.82)
  for (const [letter, side] of SIDES) {
    const arm = `arm${letter}` as const
    const elbow = `elbow${letter}` as const
    const bends: Holds = ({ y }) => [[joints[elbow], smooth(-UPPER_ARM + 0.05, -UPPER_ARM - 0.05, y)]]
    const tube = (from: number, to: number, r1: number, r2: number, colour: number) =>
      add(
        arm,
        sweep(
          [
            [0, from, 0, r1 * w],
            [0, (from + to) / 2, 0, ((r1 + r2) / 2) * w],
            [0, -UPPER_ARM, 0, r2 * w],
            [0, to, 0, r2 * w],
          ].sort((a, b) => a[1]! - b[1]!) as [number, number, number, number][],
          { sides: 10, steps: 1 },
        ),
        colour,
        { holds: bends },
      )
    if (SLEEVED.has(look.top)) tube(0, wrist, 0.075, 0.058, look.topColor)
    else {
      tube(0, wrist, 0.058, 0.046, look.skin)
      if (!SLEEVELESS.has(look.top))
        add(
          arm,
          sweep(
            [
              [0, -0.17, 0, 0.085 * w],
              [0, 0, 0, 0.078 * w],
            ],
            { sides: 10 },
          ),
          look.topColor,
        )
    }
    add(elbow, ball([0, -FORE_ARM - 0.03, 0.005], 0.058, 0.07, 0.05), handColour)
    add(elbow, ball([-0.04 * side, -FORE_ARM - 0.01, 0.04], 0.025), handColour)
  }
}

export function legs({ look, size, joints, add }: Sitter): void {
  const w = Math.sqrt(size.w)
  const isBare = look.bottom === 'shorts' || look.bottom === 'skirt' || look.top === 'dress'
  for (const [letter] of SIDES) {
    const thigh = `thigh${letter}` as const
    const knee = `knee${letter}` as const
    const bends: Holds = ({ y }) => [[joints[knee], smooth(-THIGH + 0.06, -THIGH - 0.06, y)]]
    const colour = isBare ? look.skin : look.bottomColor
    add(
      thigh,
      sweep(
        [
          [0, -THIGH - SHIN + 0.03, 0, 0.055 * w],
          [0, -THIGH, 0, 0.068 * w],
          [0, -0.02, 0, 0.085 * w],
        ],
        { steps: 2 },
      ),
      colour,
      { holds: bends },
    )
    if (look.bottom === 'shorts')
      add(
        thigh,
        sweep(
          [
            [0, -0.24, 0, 0.1 * w],
            [0, -0.02, 0, 0.09 * w],
          ],
          { ends: 'flat' },
        ),
        look.bottomColor,
      )
    add(
      knee,
      sweep([
        [0, -SHIN - 0.01, -0.04, 0.07, 0.05],
        [0, -SHIN - 0.01, 0.12, 0.075, 0.045],
      ]),
      look.shoes,
    )
  }
}
