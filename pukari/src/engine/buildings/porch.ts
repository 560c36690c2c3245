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
/** Depth of a step. */
const TREAD = 0.5
/** Steps below the hall's origin: the ground before it may lie lower. */
const DEEPER = 6
/** Beside the landing one steps up this steeply. */
const SIDEWAYS = 0.9

const PORCHES = {
  arena: { width: 13.8, back: 8, front: 11.4, steps: 4 },
  league: { width: 23, back: 9, front: 12.4, steps: 5 },
} satisfies Record<string, Porch>

export function porch(b: Builder, hall: keyof typeof PORCHES, colour: number): void {
  const { width, back, front, steps } = PORCHES[hall]
  const rise = FLOOR / steps
  for (let i = 0; i < steps + DEEPER; i++) {
    const depth = front - back + TREAD * i
    const y = FLOOR - rise * (i + 0.5)
    b.box(width, rise, depth, times(colour, 1 - 0.05 * (i % 2)), 0, y, back + depth / 2)
  }
}

/** Height of the stairs at a place in the hall's frame. They run on into the ground; where there are none they carry nobody. */
export function porchHeight(hall: string, x: number, z: number): number {
  if (hall !== 'arena' && hall !== 'league') return Number.NEGATIVE_INFINITY
  const { width, back, front, steps } = PORCHES[hall]
  const beside = Math.max(0, Math.abs(x) - width / 2)
  const step = z > front ? (z - front) / TREAD + 0.5 : 0
  if (z < back || step > steps + DEEPER) return Number.NEGATIVE_INFINITY
  return FLOOR * (1 - step / steps) - SIDEWAYS * beside
}
