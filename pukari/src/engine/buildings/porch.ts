/** The stairs before the great halls: what is drawn is also what carries the feet. */
import { times } from '../colour.ts'
import type { Builder } from '../geometry.ts'

/** A landing from the wall at `back` to `front` in the hall's frame, with steps before it. Metres. */
interface Porch {
  width: number
  back: number
  front: number
  steps: number
}

/** Height of the halls' floor. */
const FLOOR = 0.6
const TREAD = 0.5
/** Beside the landing one steps up within this distance. */
const STEP = 0.7

const PORCHES = {
  arena: { width: 13.8, back: 8, front: 11.4, steps: 4 },
  league: { width: 23, back: 9, front: 12.4, steps: 5 },
} satisfies Record<string, Porch>

export function porch(b: Builder, hall: keyof typeof PORCHES, colour: number): void {
  const { width, back, front, steps } = PORCHES[hall]
  for (let i = 0; i < steps; i++) {
    const depth = front - back + TREAD * i
    const top = FLOOR * (1 - i / steps)
    // the lowest reaches into the ground, which may slope a little
    const bottom = i === steps - 1 ? -0.6 : 0
    b.box(
      width,
      top - bottom,
      depth,
      times(colour, 1 - 0.05 * (i % 2)),
      0,
      (top + bottom) / 2,
      back + depth / 2,
    )
  }
}

/** Height of the stairs above the hall's origin at a place in its frame; 0 beside them. */
export function porchHeight(hall: string, x: number, z: number): number {
  if (hall !== 'arena' && hall !== 'league') return 0
  const { width, back, front, steps } = PORCHES[hall]
  if (z < back) return 0
  const beside = Math.max(0, Math.abs(x) - width / 2)
  const before = Math.max(0, z - front) / TREAD
  const height = before === 0 ? FLOOR : FLOOR * (1 - (before + 0.5) / steps)
  return Math.max(0, height) * Math.max(0, 1 - beside / STEP)
}
