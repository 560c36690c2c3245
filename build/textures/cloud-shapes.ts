/** What shapes clouds take. Lengths are in units of their own: whoever draws a cloud gives it its size. */
import type { Puff } from './cumulus.ts'

type Ball = readonly [x: number, y: number, r: number]

/** Strokes of a brush that grows and shrinks on its way along the balls. */
type Strokes = readonly (readonly Ball[])[]

/** Clouds that look like animals. */
// biome-ignore format: one stroke a line
export const FIGURES = {
  whale: [
    [[-1.3, 0.42, 0.36], [-0.75, 0.52, 0.56], [-0.1, 0.52, 0.58], [0.6, 0.36, 0.42], [1.15, 0.36, 0.28], [1.5, 0.66, 0.2], [1.62, 0.92, 0.18]],
    [[1.2, 1.2, 0.12], [1.42, 1.12, 0.17], [1.66, 0.98, 0.17], [1.92, 1.1, 0.17], [2.16, 1.12, 0.11]],
  ],
  turtle: [
    [[-0.6, 0.34, 0.44], [0, 0.52, 0.62], [0.6, 0.32, 0.42]],
    [[0.8, 0.36, 0.22], [1.12, 0.52, 0.24], [1.36, 0.54, 0.24]],
    [[-0.9, 0.14, 0.2], [-1.16, 0.06, 0.12]],
  ],
  hare: [
    [[-0.55, 0.42, 0.52], [0, 0.42, 0.44], [0.4, 0.6, 0.38], [0.66, 0.96, 0.32], [0.92, 0.88, 0.2]],
    [[0.5, 1.2, 0.16], [0.28, 1.48, 0.17], [0, 1.66, 0.12]],
    [[0.68, 1.24, 0.15], [0.58, 1.56, 0.17], [0.4, 1.84, 0.12]],
    [[-1.12, 0.44, 0.2]],
    [[-1.1, 0.1, 0.2], [0.6, 0.12, 0.28], [1.15, 0.06, 0.18]],
  ],
  bear: [
    [[-1, 0.18, 0.32], [-0.3, 0.36, 0.46], [0.4, 0.36, 0.46], [1.1, 0.16, 0.32], [1.5, 0.06, 0.18]],
    [[0.05, 1, 0.5]],
    [[-0.36, 1.42, 0.15]],
    [[0.46, 1.42, 0.15]],
  ],
  snail: [
    [[-0.15, 0.74, 0.6], [0, 0.5, 0.5]],
    [[-1.4, 0.06, 0.14], [-0.7, 0.16, 0.26], [0.7, 0.18, 0.26], [1.1, 0.4, 0.22], [1.28, 0.72, 0.21]],
    [[1.24, 0.9, 0.1], [1.2, 1.18, 0.08]],
    [[1.38, 0.88, 0.1], [1.56, 1.12, 0.08]],
  ],
  duck: [
    [[-1.12, 0.78, 0.12], [-0.86, 0.5, 0.3], [-0.3, 0.36, 0.46], [0.3, 0.36, 0.46], [0.56, 0.7, 0.3], [0.62, 1.02, 0.3]],
    [[0.84, 0.98, 0.15], [1.2, 0.94, 0.11]],
  ],
  elephant: [
    [[-0.62, 0.6, 0.54], [-0.1, 0.66, 0.56], [0.4, 0.7, 0.42], [0.78, 0.86, 0.34]],
    [[1, 0.72, 0.22], [1.2, 0.44, 0.16], [1.44, 0.3, 0.14], [1.68, 0.4, 0.12], [1.78, 0.58, 0.1]],
    [[-0.8, 0.1, 0.28], [0.4, 0.1, 0.28]],
  ],
  dragon: [
    [[-1.9, 0.5, 0.1], [-1.5, 0.24, 0.2], [-0.8, 0.32, 0.42], [-0.1, 0.44, 0.52], [0.5, 0.42, 0.42], [0.9, 0.8, 0.27], [1.12, 1.2, 0.22], [1.36, 1.4, 0.23], [1.68, 1.32, 0.16]],
    [[0.6, 0.1, 0.26], [1.1, 0.04, 0.18]],
  ],
} satisfies Record<string, Strokes>

export type Figure = keyof typeof FIGURES

export function figure(next: () => number, name: Figure): Puff[] {
  return (FIGURES[name] as Strokes).flatMap(stroke =>
    stroke.flatMap(([x, y, r], i) => {
      const [x1, y1, r1] = stroke[i + 1] ?? [x, y, r]
      const parts = Math.max(1, Math.ceil(Math.hypot(x1 - x, y1 - y) / (0.35 * (r + r1))))
      return Array.from({ length: parts }, (_, part) => {
        const t = part / parts
        const size = r + (r1 - r) * t
        const off = () => (next() - 0.5) * 0.45 * size
        return {
          x: x + (x1 - x) * t + off(),
          y: y + (y1 - y) * t + off(),
          z: 1.5 * off(),
          r: size * (0.85 + 0.3 * next()),
        }
      })
    }),
  )
}

/** A fair-weather cloud: balls in a row, and more on top of them wherever it towers. `row` of them make its base. */
export function heap(next: () => number, row: number): Puff[] {
  const puffs: Puff[] = []
  const peak = 0.2 + 0.6 * next()
  let level: Puff[] = []
  let x = 0
  for (let i = 0; i < row; i++) {
    const outer = Math.abs((i + 0.5) / row - peak)
    const r = (0.5 - 0.3 * outer) * (0.8 + 0.4 * next())
    x += 0.62 * r
    level.push({ x, y: (0.35 + 0.3 * next()) * r, z: (next() - 0.5) * r, r })
    x += 0.62 * r
  }
  const middle = x / 2
  // with more storeys, heaps would end in a point
  for (let storey = 0; storey <= 1 + row / 4 && level.length; storey++) {
    puffs.push(...level)
    const above: Puff[] = []
    for (let i = 0; i + 1 < level.length; i++) {
      const a = level[i]!
      const b = level[i + 1]!
      const off = Math.abs((a.x + b.x) / 2 / x - peak)
      if (next() > 0.95 * 0.75 ** storey * (1.15 - 1.1 * off)) continue
      const r = ((a.r + b.r) / 2) * (0.85 + 0.4 * next())
      const y = (a.y + b.y) / 2 + (0.6 + 0.35 * next()) * r
      above.push({ x: (a.x + b.x) / 2 + (next() - 0.5) * 0.3 * r, y, z: (next() - 0.5) * 1.2 * r, r })
    }
    level = above
  }
  return puffs.map(puff => ({ ...puff, x: puff.x - middle }))
}
