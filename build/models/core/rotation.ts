/** Rotations as quaternions (x, y, z, w). */
import { clamp, cross, dot, radians, unit, type Vec } from './vector.ts'

export type Quat = readonly [x: number, y: number, z: number, w: number]

/** Degrees about x (nod forward), y (look left) and z (tip right); the tip acts first, the look last. */
export type Turn = readonly [nod: number, look: number, tip: number]

export const still: Quat = [0, 0, 0, 1]

export const multiply = (a: Quat, b: Quat): Quat => [
  a[3] * b[0] + a[0] * b[3] + a[1] * b[2] - a[2] * b[1],
  a[3] * b[1] - a[0] * b[2] + a[1] * b[3] + a[2] * b[0],
  a[3] * b[2] + a[0] * b[1] - a[1] * b[0] + a[2] * b[3],
  a[3] * b[3] - a[0] * b[0] - a[1] * b[1] - a[2] * b[2],
]

export const inverse = (q: Quat): Quat => [-q[0], -q[1], -q[2], q[3]]

const about = (axis: 0 | 1 | 2, degrees: number): Quat => {
  const half = radians(degrees) / 2
  const q = [0, 0, 0, Math.cos(half)] as [number, number, number, number]
  q[axis] = Math.sin(half)
  return q
}

export const fromTurn = ([nod, look, tip]: Turn): Quat =>
  multiply(multiply(about(1, look), about(0, nod)), about(2, tip))

const degrees = (radians: number): number => (radians * 180) / Math.PI

/** The turn that `fromTurn` makes into this rotation. */
export function toTurn([x, y, z, w]: Quat): Turn {
  const nod = Math.asin(clamp(2 * (w * x - y * z), -1, 1))
  const look = Math.atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y))
  const tip = Math.atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z))
  return [degrees(nod), degrees(look), degrees(tip)]
}

export function rotate(q: Quat, v: Vec): Vec {
  const axis: Vec = [q[0], q[1], q[2]]
  const t = cross(axis, v)
  const u = cross(axis, t)
  return [v[0] + 2 * (q[3] * t[0] + u[0]), v[1] + 2 * (q[3] * t[1] + u[1]), v[2] + 2 * (q[3] * t[2] + u[2])]
}

/** The shortest rotation that brings one direction onto another. */
export function swing(from: Vec, to: Vec): Quat {
  const a = unit(from)
  const b = unit(to)
  const w = 1 + dot(a, b)
  if (w < 1e-6) return [1, 0, 0, 0]
  const [x, y, z] = cross(a, b)
  const size = Math.hypot(x, y, z, w)
  return [x / size, y / size, z / size, w / size]
}

/** Turns what stands upright into the given direction. */
export function upTo(direction: Vec): Turn {
  const [x, y, z] = unit(direction)
  return [(Math.acos(y) * 180) / Math.PI, (Math.atan2(x, z) * 180) / Math.PI, 0]
}
