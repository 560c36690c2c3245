/** Mathematics of the ground: smooth randomness, distances and curves. */
import { hashString } from './rng.ts'

/** A spot on the ground, in metres: x grows to the east, z to the south. */
export type Point = [x: number, z: number]

/** The centre line of a road or a river. */
export type Polyline = readonly (readonly [x: number, z: number])[]

/** Seeded noise over the plane; it repeats every 256 units. */
export interface Noise {
  /** Smooth noise from 0 to 1, one random value at each whole coordinate. */
  value(x: number, y: number): number
  /** The weighted mean of `octaves` ever finer layers of `value`, from 0 to 1. */
  fbm(x: number, y: number, octaves?: number): number
}

/** Terrain, scattered plants and painted ground of every region follow these tables: they never change. */
export function createNoise(seed: string | number = 1): Noise {
  let state = typeof seed === 'string' ? hashString(seed) : seed >>> 0
  const step = () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return state
  }

  // stored twice in a row, so that the sum of a byte and an entry needs no second mask
  const order = new Uint8Array(512)
  const lattice = new Float32Array(256)
  for (let i = 0; i < 256; i++) {
    order[i] = i
    lattice[i] = step() / 4294967296
  }
  for (let i = 255; i > 0; i--) {
    const j = step() % (i + 1)
    const moved = order[i]!
    order[i] = order[j]!
    order[j] = moved
  }
  order.copyWithin(256, 0, 256)

  function value(x: number, y: number): number {
    const left = Math.floor(x)
    const top = Math.floor(y)
    const fx = x - left
    const fy = y - top
    const u = fx * fx * (3 - 2 * fx)
    const v = fy * fy * (3 - 2 * fy)
    const x0 = left & 255
    const x1 = (left + 1) & 255
    const y0 = order[top & 255]!
    const y1 = order[(top + 1) & 255]!
    const a = lattice[order[x0 + y0]!]!
    const b = lattice[order[x1 + y0]!]!
    const c = lattice[order[x0 + y1]!]!
    const d = lattice[order[x1 + y1]!]!
    const near = a + (b - a) * u
    const far = c + (d - c) * u
    return near + (far - near) * v
  }

  function fbm(x: number, y: number, octaves = 4): number {
    let sum = 0
    let norm = 0
    let amplitude = 0.5
    let frequency = 1
    for (let i = 0; i < octaves; i++) {
      sum += value(x * frequency, y * frequency) * amplitude
      norm += amplitude
      amplitude /= 2
      // not 2, or the layers' lattices would meet at every whole coordinate
      frequency *= 2.03
    }
    return sum / norm
  }

  return { value, fbm }
}

/** 0 up to `edge0`, 1 from `edge1` on, a smooth ramp between them. */
export function smoothstep(edge0: number, edge1: number, x: number): number {
  const t = (x - edge0) / (edge1 - edge0)
  if (t <= 0) return 0
  if (t >= 1) return 1
  return t * t * (3 - 2 * t)
}

function squaredDistToSegment(
  px: number,
  pz: number,
  ax: number,
  az: number,
  bx: number,
  bz: number,
): number {
  const dx = bx - ax
  const dz = bz - az
  const length2 = dx * dx + dz * dz
  let t = length2 === 0 ? 0 : ((px - ax) * dx + (pz - az) * dz) / length2
  if (t < 0) t = 0
  else if (t > 1) t = 1
  const ox = px - ax - t * dx
  const oz = pz - az - t * dz
  return ox * ox + oz * oz
}

export function distToSegment(
  px: number,
  pz: number,
  ax: number,
  az: number,
  bx: number,
  bz: number,
): number {
  return Math.sqrt(squaredDistToSegment(px, pz, ax, az, bx, bz))
}

/** Infinity for a line of fewer than two points. */
export function distToPolyline(px: number, pz: number, pts: Polyline): number {
  let nearest = Number.POSITIVE_INFINITY
  for (let i = 1; i < pts.length; i++) {
    const a = pts[i - 1]!
    const b = pts[i]!
    const distance = squaredDistToSegment(px, pz, a[0], a[1], b[0], b[1])
    if (distance < nearest) nearest = distance
  }
  return Math.sqrt(nearest)
}

/** Draws a soft curve (uniform Catmull-Rom) through every given point, about one point each `step` metres. */
export function smoothPath(pts: Polyline, step = 3): Point[] {
  if (pts.length < 3) return pts.map(([x, z]) => [x, z])
  const last = pts.length - 1
  const path: Point[] = []
  for (let i = 0; i < last; i++) {
    const p0 = pts[Math.max(0, i - 1)]!
    const p1 = pts[i]!
    const p2 = pts[i + 1]!
    const p3 = pts[Math.min(last, i + 2)]!
    const n = Math.max(1, Math.ceil(Math.hypot(p2[0] - p1[0], p2[1] - p1[1]) / step))
    for (let k = 0; k < n; k++) {
      const t = k / n
      path.push([bend(p0[0], p1[0], p2[0], p3[0], t), bend(p0[1], p1[1], p2[1], p3[1], t)])
    }
  }
  path.push([...pts[last]!])
  return path
}

function bend(p0: number, p1: number, p2: number, p3: number, t: number): number {
  return (
    0.5 *
    (2 * p1 +
      (p2 - p0) * t +
      (2 * p0 - 5 * p1 + 4 * p2 - p3) * t * t +
      (-p0 + 3 * p1 - 3 * p2 + p3) * t * t * t)
  )
}
