/** Small vector arithmetic on plain triples; x is the figure's left, y up, z its front. */
export type Vec = readonly [x: number, y: number, z: number]

export const radians = (degrees: number): number => (degrees * Math.PI) / 180
export const mix = (a: number, b: number, t: number): number => a + (b - a) * t
export const clamp = (value: number, low = 0, high = 1): number => Math.min(high, Math.max(low, value))
/**
 * Eases from 0 to 1 with no slope at either end, and stays flat beyond them: from 0 to 2, the
 * value 0.5 gives t = 0.25 and 0.156. The two ends must differ.
 */
export const smoothstep = (from: number, to: number, value: number): number => {
  const t = clamp((value - from) / (to - from))
  return t * t * (3 - 2 * t)
}

export const add = (a: Vec, b: Vec): Vec => [a[0] + b[0], a[1] + b[1], a[2] + b[2]]
export const subtract = (a: Vec, b: Vec): Vec => [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
export const scale = (a: Vec, by: number): Vec => [a[0] * by, a[1] * by, a[2] * by]
export const between = (a: Vec, b: Vec, t: number): Vec => [
  mix(a[0], b[0], t),
  mix(a[1], b[1], t),
  mix(a[2], b[2], t),
]
export const dot = (a: Vec, b: Vec): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
/**
 * Right-handed: x cross y gives z. The length is twice the area of the triangle between both.
 */
export const cross = (a: Vec, b: Vec): Vec => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
]
export const length = (a: Vec): number => Math.hypot(a[0], a[1], a[2])
/**
 * A zero vector comes back as zero instead of NaN.
 */
export const unit = (a: Vec): Vec => scale(a, 1 / (length(a) || 1))
export const mirrored = (a: Vec): Vec => [-a[0], a[1], a[2]]

/** A smooth curve through points of any dimension (centripetal enough for bodies: Catmull and Rom's). */
export function curve<P extends readonly number[]>(points: readonly P[], steps: number, closed = false): P[] {
  const count = points.length
  // An open line of fewer than three points has nothing to bend, and comes back as a copy without
  // steps in between.
  if (count < 3 && !closed) return [...points]
  // Closed curves wrap around; open ones repeat their end points as the missing neighbours.
  const pick = (i: number) =>
    closed ? points[(i + count) % count]! : points[Math.min(count - 1, Math.max(0, i))]!
  const out: P[] = []
  const spans = closed ? count : count - 1
  for (let span = 0; span < spans; span++) {
    const [a, b, c, d] = [pick(span - 1), pick(span), pick(span + 1), pick(span + 2)]
    for (let step = 0; step < steps; step++) {
      const t = step / steps
      const point = b.map((_, i) => {
        const [pa, pb, pc, pd] = [a[i]!, b[i]!, c[i]!, d[i]!]
        // At t = 0 this is exactly `pb`, so the curve passes through the given points; `pa` and
        // `pd` only shape the slopes.
        return pb + 0.5 * t * (pc - pa + t * (2 * pa - 5 * pb + 4 * pc - pd + t * (3 * (pb - pc) + pd - pa)))
      })
      out.push(point as unknown as P)
    }
  }
  // Spans leave out their far end, so an open curve still lacks its last point. Four points at 5
  // steps give 16 points open and 20 closed.
  if (!closed) out.push(points[count - 1]!)
  return out
}
