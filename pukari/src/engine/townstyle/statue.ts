/** White figures with wings, as the town above the clouds has them. */
import { type Builder, lathe, matrix } from '../geometry.ts'
import { bent, count, feather, type Point, SIDES } from './shapes.ts'

const WHITE = 0xffffff
const GOLD = 0xd8b04a

/** A robed figure, 2.6 m tall, that stands on (x, y, z) and folds its hands. */
export function statue(b: Builder, x: number, y: number, z: number): void {
  const robe = lathe(
    [
      [0.48, 0],
      [0.46, 0.08],
      [0.37, 0.7],
      [0.27, 1.18],
      [0.33, 1.5],
      [0.34, 1.68],
      [0.2, 1.88],
      [0.13, 2],
    ],
    16,
  )
  b.add(robe, WHITE, matrix(x, y, z), { shade: 0.12 })
  b.cyl(0.3, 0.31, 0.1, GOLD, x, y + 1.18, z, 16)
  b.sphere(0.35, WHITE, x, y + 2.25, z, 0.86, 1, 0.9, 16)
  for (const side of SIDES) {
    const arm: Point[] = [
      [x + side * 0.32, y + 1.62, z],
      [x + side * 0.4, y + 1.3, z + 0.2],
      [x + side * 0.04, y + 1.38, z + 0.42],
    ]
    b.add(bent(arm, { from: 0.12, to: 0.08, sides: 7 }), WHITE)
  }
}

export interface Wing {
  /** +1 reaches towards +x. */
  side: number
  feathers: number
  /** Metres from the body's axis to the first feather, and from each to the next. */
  from: number
  step: number
  /** Height of the first feather's middle, and how much lower each next one is. */
  y: number
  drop: number
  w: number
  /** Length of the first feather; each next one is 0.3 m shorter. */
  length: number
  /** Radians by which the first feather leans outwards, and each next one more. */
  lean: number
  spread: number
}

/** A raised wing beside the axis at (x, z); smaller feathers cover the roots of the long ones. */
export function wing(b: Builder, x: number, z: number, shape: Wing): void {
  const { side, feathers, from, step, y, drop, w, length, lean, spread } = shape
  const place = (f: number, ahead: number, down: number) => {
    const angle = lean + spread * f
    const along = from + step * f - down * Math.sin(angle)
    const up = y - drop * f - down * Math.cos(angle)
    return matrix(x + side * along, up, z + ahead, 0, 0, -side * angle)
  }
  for (const f of count(feathers)) {
    const h = length - 0.3 * f
    b.add(feather(w, h, 0.08), f % 2 ? WHITE : 0xf2eaf8, place(f, 0, 0))
    b.add(feather(1.3 * w, 0.62 * h, 0.06), 0xfaf6fc, place(f + 0.4, 0.06, 0.2 * h))
    b.add(feather(1.2 * w, 0.38 * h, 0.06), WHITE, place(f + 0.1, 0.11, 0.32 * h))
  }
}
