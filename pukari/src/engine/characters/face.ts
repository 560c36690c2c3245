/** The face, with the large eyes that everybody here has. */
import { mix, times } from '../colour.ts'
import { between, EYE_HEIGHT, faceDepth, MOUTH_HEIGHT, oval, skull, stroke } from './head.ts'
import { EYE_COLORS } from './look-tables.ts'
import { ball } from './shapes.ts'
import type { Sitter } from './sitter.ts'

const INK = 0x1d1d26
const SIDES = [1, -1] as const

/** The left eye's middle. */
const EYE = [0.37, EYE_HEIGHT] as const
const HALF_WIDTH = 0.2
const HALF_HEIGHT = 0.27

export function face(sitter: Sitter): void {
  const { look, addToHead } = sitter
  addToHead(skull(), look.skin)
  for (const side of SIDES) {
    addToHead(ball([0.96 * side, 0.97, -0.02], 0.1, 0.2, 0.14, 8), look.skin)
    addToHead(oval([0.62 * side, 0.68], 0.14, 0.08), mix(look.skin, 0xf47a7a, 0.4))
    // the shut eye lies under the open one
    const [x, y] = [EYE[0] * side, EYE[1]]
    const lid = [
      [x - 0.19, y - 0.01, 0.012],
      [x - 0.1, y - 0.08, 0.026],
      [x, y - 0.105, 0.03],
      [x + 0.1, y - 0.08, 0.026],
      [x + 0.19, y - 0.01, 0.012],
    ] as const
    addToHead(stroke(lid), INK)
    brow(sitter, side)
    eye(sitter, side)
  }
  if (!look.mask) addToHead(ball([0, 0.79, faceDepth(0, 0.79)], 0.075, 0.06, 0.07, 8), times(look.skin, 0.96))
  mouth(sitter)
}

/** Made open and laid flat by the animator, which leaves a smile. */
function mouth({ addToHead }: Sitter): void {
  const half = [
    [0, -0.03, -0.25],
    [0.075, -0.015, -0.235],
    [0.135, 0.04, -0.18],
    [0.185, 0.12, -0.06],
    [0.22, 0.21, 0.13],
  ] as const
  const line = [
    ...half
      .slice(1)
      .map(([x, top, low]) => [-x, top, low] as const)
      .reverse(),
    ...half,
  ]
  const flat = (x: number, y: number) =>
    faceDepth(x, MOUTH_HEIGHT + 0.3 * (y - MOUTH_HEIGHT)) - faceDepth(x, y)
  const part = between(
    line.map(([x, top]) => [x, MOUTH_HEIGHT + top]),
    line.map(([x, , low]) => [x, MOUTH_HEIGHT + low]),
    { lift: 0.022, bulge: flat },
  )
  addToHead(part, 0x8a3a3a, { joint: 'mouth' })
}

function brow({ look, addToHead }: Sitter, side: number): void {
  const line = [
    [0.22, 1.37, 0.022],
    [0.36, 1.43, 0.034],
    [0.56, 1.37, 0.014],
  ] as const
  const points = line.map(([x, y, thick]) => [x * side, y, thick] as const)
  addToHead(stroke(side > 0 ? points : points.reverse(), { lift: 0.02 }), times(look.hairColor, 0.75))
}

function eye({ look, addToHead }: Sitter, side: number): void {
  const colour = look.eyeColor ?? EYE_COLORS[(look.hairColor >>> 4) % EYE_COLORS.length]!
  const [x, y] = [EYE[0] * side, EYE[1]]
  const bulge = (u: number, v: number) =>
    0.035 * Math.sqrt(Math.max(0, 1 - ((u - x) / HALF_WIDTH) ** 2 - ((v - y) / HALF_HEIGHT) ** 2))
  const draw = (level: number) => ({ lift: 0.02 + 0.011 * level, bulge })
  const joint = { joint: 'eyes' } as const
  addToHead(oval([x, y], HALF_WIDTH, HALF_HEIGHT, draw(0), 18), 0xffffff, joint)
  addToHead(oval([x, y - 0.005], 0.158, 0.228, draw(1), 16), colour, joint)
  addToHead(oval([x, y - 0.1], 0.1, 0.1, draw(2), 12), times(colour, 1.55), joint)
  addToHead(oval([x, y + 0.01], 0.09, 0.14, draw(3), 12), 0x141820, joint)
  // the light comes from one side: its glints are not mirrored
  addToHead(oval([x - 0.055, y + 0.1], 0.055, 0.068, draw(4), 10), 0xffffff, joint)
  addToHead(oval([x + 0.06, y - 0.09], 0.03, 0.036, draw(4), 8), 0xffffff, joint)
  lashes(addToHead, [x, y], side, look.lashes)
}

/** A crescent round the top of the eye that ends in a flick outwards, a longer one for long lashes. */
function lashes(
  addToHead: Sitter['addToHead'],
  [x, y]: readonly [number, number],
  side: number,
  long: boolean,
) {
  const upper: [number, number][] = []
  const lower: [number, number][] = []
  const steps = 9
  for (let i = 0; i <= steps; i++) {
    const t = i / steps
    const angle = ((165 - 145 * t) * Math.PI) / 180
    const thick = 0.012 + 0.05 * Math.sin(Math.PI * Math.min(1, 0.15 + 0.8 * t))
    const flick = (long ? 0.13 : 0.05) * t ** 5
    const at = (out: number): [number, number] => [
      x + side * (Math.cos(angle) * (HALF_WIDTH + out) + flick),
      y + Math.sin(angle) * (HALF_HEIGHT + out) + flick * (long ? 0.7 : 0.4),
    ]
    upper.push(at(thick))
    lower.push(at(-0.012 + 0.012 * t ** 5))
  }
  if (side < 0) {
    upper.reverse()
    lower.reverse()
  }
  addToHead(between(upper, lower, { lift: 0.062 }), INK, { joint: 'eyes' })
}
