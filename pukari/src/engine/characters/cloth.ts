/** Cloth that follows the trunk: shirts, coats, belts, and whatever is sewn on or tied round them. */

import { type Point, type Ring, surface, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'
import type { Holds } from './skin.ts'

const { sin, cos, min, max, PI } = Math

/** Half width and half depth of the trunk by height over the hips. */
const TRUNK: readonly (readonly [y: number, width: number, depth: number])[] = [
  [0, 0.184, 0.14],
  [0.07, 0.166, 0.132],
  [0.17, 0.162, 0.128],
  [0.26, 0.164, 0.122],
  [0.33, 0.142, 0.104],
  [0.375, 0.098, 0.082],
  [0.41, 0.07, 0.066],
]

export const smoothstep = (from: number, to: number, value: number): number => {
  const t = min(1, max(0, (value - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

export interface Cut {
  /** How far it stands off the trunk. */
  lift?: number
  /** Metres that it widens for each metre below the hips. */
  flare?: number
}

/** Half width and half depth of what is worn at a height. Below the hips cloth hangs freely. */
export function girth({ size }: Sitter, y: number, { lift = 0, flare = 0.15 }: Cut = {}): [number, number] {
  const i = Math.max(
    1,
    TRUNK.findIndex(([height]) => height >= y),
  )
  const [low, lowW, lowD] = TRUNK[i - 1]!
  const [high, highW, highD] = y > TRUNK.at(-1)![0] ? TRUNK.at(-1)! : TRUNK[i]!
  const t = min(1, max(0, (y - low) / (high - low)))
  const out = lift + max(0, -y) * flare
  const hips = 1 + (size.hipW / size.w - 1) * smoothstep(0.16, 0, y)
  return [
    (lowW + (highW - lowW) * t) * size.w * hips + out,
    (lowD + (highD - lowD) * t) * (0.4 + 0.6 * size.w) + out,
  ]
}

/** The trunk bends at the waist; cloth below the hips gives way to the legs. */
export function hangs({ joints }: Sitter): Holds {
  return ({ x, y }) => {
    const legs = 0.75 * smoothstep(0.02, -0.24, y)
    const left = smoothstep(-0.1, 0.1, x)
    return [
      [joints.torso, smoothstep(-0.03, 0.1, y)],
      [joints.thighL, legs * left],
      [joints.thighR, legs * (1 - left)],
    ]
  }
}

/** Adds what is measured from the hips and bends with the trunk. */
export function drape(sitter: Sitter, part: THREE.BufferGeometry, colour: number, shade = 0): void {
  sitter.add('hips', part, colour, { shade, holds: hangs(sitter) })
}

/** Below this height one can look into a garment from below. */
const OPEN_FROM = -0.2

/** Cloth all round the trunk, from one height up to another; its edges are as thick as it stands off. */
export function wrap(
  sitter: Sitter,
  from: number,
  to: number,
  colour: number,
  cut: Cut & { shade?: number } = {},
): void {
  const ring = (y: number): Ring => [0, y, 0, ...girth(sitter, y, cut)]
  const inside = (y: number): Ring => {
    const [width, depth] = girth(sitter, y, cut)
    return [0, y, 0, 0.92 * width - 0.008, 0.92 * depth - 0.008]
  }
  const heights = [from, ...TRUNK.map(([y]) => y).filter(y => y > from + 0.02 && y < to - 0.02), to]
  const isOpen = from < OPEN_FROM && to > 0
  if (isOpen) heights.splice(1, 0, from / 2)
  const lining = isOpen ? [inside(0.2 * from), inside(0.6 * from)] : []
  const part = sweep([...lining, inside(from), ...heights.map(ring), inside(to)], { sides: 16, ends: 'open' })
  drape(sitter, part, colour, cut.shade)
}

/** Degrees round the trunk from the front, from the right side (-) to the left (+). */
type Span = readonly [right: number, left: number]

/** The same span on either side. */
export const onSide = (side: number, [inner, outer]: Span): Span =>
  side > 0 ? [inner, outer] : [-outer, -inner]

export interface Panel extends Cut {
  heights: readonly [low: number, high: number]
  width: Span
  /** At the upper edge, where it differs. */
  top?: Span
}

/** A piece of cloth that lies on the trunk: a pocket, an apron, a stripe. */
export function panel(sitter: Sitter, colour: number, { heights, width, top = width, ...cut }: Panel): void {
  const [low, high] = heights
  const columns = 2 + Math.ceil((width[1] - width[0]) / 22)
  const rows = 2 + Math.ceil((high - low) / 0.1)
  const lift = cut.lift ?? 0.012
  const positions: number[] = []
  const indices: number[] = []
  for (let row = 0; row <= rows; row++) {
    for (let column = 0; column <= columns; column++) {
      // the outermost rows and columns turn in under the edge
      const isEdge = row === 0 || row === rows || column === 0 || column === columns
      const up = min(1, max(0, (row - 1) / (rows - 2)))
      const along = min(1, max(0, (column - 1) / (columns - 2)))
      const [right, left] = [0, 1].map(i => width[i]! + (top[i]! - width[i]!) * up) as [number, number]
      const angle = right + (left - right) * along
      positions.push(
        ...onTrunk(sitter, angle, low + (high - low) * up, { ...cut, lift: isEdge ? lift - 0.02 : lift }),
      )
      if (row === 0 || column === 0) continue
      const at = row * (columns + 1) + column
      const below = at - columns - 1
      indices.push(below - 1, below, at - 1, at - 1, below, at)
    }
  }
  drape(sitter, surface(positions, indices), colour)
}

export function onTrunk(sitter: Sitter, angle: number, y: number, cut?: Cut): Point {
  const [width, depth] = girth(sitter, y, cut)
  const turn = (angle * PI) / 180
  return [sin(turn) * width, y, cos(turn) * depth]
}

/** A strap or cord over places on the trunk, each an angle and a height. */
export function strap(
  sitter: Sitter,
  colour: number,
  places: readonly (readonly [angle: number, y: number])[],
  { width = 0.02, thick = 0.01, lift = 0.012 } = {},
): void {
  const rings = places.map(([angle, y]): Ring => [...onTrunk(sitter, angle, y, { lift }), width, thick])
  drape(sitter, sweep(rings, { sides: 4, steps: 1, square: 3, ends: 'flat' }), colour)
}
