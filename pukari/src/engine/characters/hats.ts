/** The hats. Each is wide enough for every hair style. */
import { own } from '../../core/lookup.ts'
import { times } from '../colour.ts'
import { headband, lens } from './face-gear.ts'
import { band, mirrored, onHead, shell } from './head.ts'
import { ball, block, type Point, type Ring, surface, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'

export function hat(sitter: Sitter): void {
  if (sitter.look.hat) own(HATS, sitter.look.hat)?.(sitter, sitter.look.hatColor)
}

/** Hats that leave no room for hair on top of the head. */
export const COVERING: ReadonlySet<string | null> = new Set(['cap', 'beanie', 'sunhat', 'beret'])

/** An edge without locks, lower behind than in front. */
const edge = (front: number, back: number) =>
  mirrored([0, 45, 90, 135, 180].map(azimuth => [azimuth, front + ((back - front) * azimuth) / 180] as const))

/** A strip round the edge of a hat. */
const trim = (front: number, back: number, height: number, lift: number) =>
  band(
    Array.from({ length: 24 }, (_, i) => {
      const low = front + (back - front) * (0.5 - 0.5 * Math.cos((i * Math.PI) / 12))
      return [15 * i, low - height, low] as const
    }),
    lift,
    4,
  )

/** A peak that bends down at its sides, rounder than a board. */
function peak(): THREE.BufferGeometry {
  const positions: number[] = []
  const indices: number[] = []
  const columns = 10
  const rows: readonly (readonly [out: number, up: number])[] = [
    [-0.25, 0.02],
    [0.12, 0.05],
    [0.34, 0.035],
    [0.52, -0.015],
    [0.53, -0.045],
    [0.33, -0.01],
    [0.1, 0],
    [-0.25, -0.05],
  ]
  for (const [row, [out, up]] of rows.entries()) {
    for (let i = 0; i <= columns; i++) {
      const side = (2 * i) / columns - 1
      const azimuth = 62 * side
      const [x, , z] = onHead(azimuth, 62, 0.14)
      const reach = out * Math.sqrt(Math.max(0, 1 - side ** 2 * 0.96))
      const place: Point = [
        x * (1 + 0.2 * reach),
        1.46 + up - 0.2 * side ** 2 - 0.22 * Math.max(0, reach),
        z + reach * 1.35,
      ]
      positions.push(...place)
      if (row === 0 || i === 0) continue
      const at = row * (columns + 1) + i
      const behind = at - columns - 1
      indices.push(behind - 1, at - 1, behind, behind, at - 1, at)
    }
  }
  return surface(positions, indices)
}

const HATS: Readonly<Record<string, (sitter: Sitter, colour: number) => void>> = {
  cap: ({ addToHead, look }, colour) => {
    addToHead(shell(edge(67, 88), { lift: 0.19, crown: 0.03, locks: 0, edge: 0.1 }), colour, { shade: 0.1 })
    addToHead(peak(), times(colour, 0.85))
    const [x, y, z] = onHead(0, 2, 0.23)
    addToHead(ball([x, y, z], 0.09, 0.05, 0.09, 8), 0xffffff)
    // a badge over the peak
    const badge = ball([0, 0, 0], 0.15, 0.15, 0.03, 10).rotateX(-0.65).translate(0, 1.72, 0.87)
    addToHead(badge, look.accent)
  },

  trainercap: (sitter, colour) => {
    sitter.addToHead(headband(1.12, 0.22, 1.47, 0.2), colour)
    sitter.addToHead(block([0, 1.27, -1.1], 0.26, 0.28, 0.1), times(colour, 0.8))
    for (const side of [1, -1]) lens(sitter, [0.31 * side, 1.7, 1.0], 0.5, 0x9aa3ad, sitter.look.capFront)
    sitter.addToHead(
      sweep(
        [
          [-0.1, 1.68, 1.07, 0.05],
          [0.1, 1.68, 1.07, 0.05],
        ],
        { sides: 6 },
      ),
      0x9aa3ad,
    )
  },

  beanie: ({ addToHead }, colour) => {
    addToHead(shell(edge(56, 92), { lift: 0.19, crown: 0.22, locks: 0, edge: 0.1 }), colour, { shade: 0.08 })
    addToHead(trim(61, 96, 16, 0.25), times(colour, 0.82))
    addToHead(ball([0, 2.48, 0], 0.24, 0.22, 0.24, 10), times(colour, 1.2))
  },

  sunhat: ({ addToHead, look }, colour) => {
    const tilted = (part: THREE.BufferGeometry) => part.rotateX(-0.12).translate(0, 1.5, -0.05)
    const brim: Ring[] = [
      [0, 0.02, 0, 0.9],
      [0, -0.03, 0, 1.45],
      [0, -0.13, 0, 1.85],
      [0, -0.17, 0, 1.84],
      [0, -0.09, 0, 1.4],
      [0, -0.05, 0, 0.9],
    ]
    addToHead(tilted(sweep(brim, { sides: 26, ends: 'open' })), colour)
    const crown: Ring[] = [
      [0, -0.04, 0, 1.16],
      [0, 0.3, 0, 1.12],
      [0, 0.62, 0, 0.98],
      [0, 0.78, 0, 0.62],
      [0, 0.8, 0, 0.05],
    ]
    addToHead(tilted(sweep(crown, { sides: 20, steps: 1, ends: 'open' })), colour, { shade: 0.1 })
    addToHead(
      tilted(
        sweep(
          [
            [0, 0.02, 0, 1.1],
            [0, 0.03, 0, 1.185],
            [0, 0.18, 0, 1.17],
            [0, 0.19, 0, 1.08],
          ],
          { sides: 20, ends: 'open' },
        ),
      ),
      times(colour, 0.62),
    )
    if (look.feather === null) return
    const feather: Ring[] = [
      [0.98, 1.6, 0.3, 0.03, 0.02],
      [1.12, 1.95, 0.12, 0.05, 0.17],
      [1.16, 2.35, -0.15, 0.05, 0.2],
      [1.06, 2.75, -0.55, 0.01, 0.02],
    ]
    addToHead(sweep(feather, { sides: 8, steps: 2 }), look.feather)
  },

  beret: ({ addToHead }, colour) => {
    const tilted = (part: THREE.BufferGeometry) =>
      part.rotateZ(-0.2).rotateX(-0.22).translate(0.06, 1.66, -0.04)
    const cloth: Ring[] = [
      [0, -0.14, 0, 1.0],
      [0, -0.08, 0, 1.1],
      [0.04, 0.14, 0, 1.34],
      [0.05, 0.32, 0, 1.2],
      [0.03, 0.46, 0, 0.7],
      [0.02, 0.5, 0, 0.04],
    ]
    addToHead(tilted(sweep(cloth, { sides: 20, steps: 1, ends: 'open' })), colour, { shade: 0.15 })
    addToHead(
      tilted(
        sweep(
          [
            [0.02, 0.48, 0, 0.05],
            [0.03, 0.62, 0, 0.035],
          ],
          { sides: 6 },
        ),
      ),
      times(colour, 0.8),
    )
  },

  nursecap: ({ addToHead }, colour) => {
    const front: Ring[] = [
      [0, 1.86, 0.36, 0.52, 0.34],
      [0, 2.05, 0.33, 0.58, 0.35],
      [0, 2.3, 0.27, 0.66, 0.32],
    ]
    addToHead(sweep(front, { sides: 16, square: 3, ends: 'flat' }), colour)
    const red = 0xe0566e
    addToHead(block([0, 2.12, 0.68], 0.26, 0.085, 0.06), red)
    addToHead(block([0, 2.12, 0.68], 0.085, 0.26, 0.06), red)
  },
}
