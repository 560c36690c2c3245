/** Round bulges about a unit wide that fill all space, side by side; from 0 in the creases to 1. */
import { createRng } from '../../pukari/src/core/rng.ts'
import { mix } from './noise.ts'

/** Bulges to each side of the block that repeats, and the places at which they are measured. */
const CELLS = 8
const PLACES = 64

export function makeBulges(seed: string): (x: number, y: number, z: number) => number {
  const values = measure(seed)
  const wrap = PLACES - 1
  return (x, y, z) => {
    const i = (x * PLACES) / CELLS
    const j = (y * PLACES) / CELLS
    const k = (z * PLACES) / CELLS
    const x0 = Math.floor(i)
    const y0 = Math.floor(j)
    const z0 = Math.floor(k)
    const left = x0 & wrap
    const right = (x0 + 1) & wrap
    const low = (y0 & wrap) * PLACES
    const high = ((y0 + 1) & wrap) * PLACES
    const far = (z0 & wrap) * PLACES * PLACES
    const near = ((z0 + 1) & wrap) * PLACES * PLACES
    const a = mix(values[far + low + left]!, values[far + low + right]!, i - x0)
    const b = mix(values[far + high + left]!, values[far + high + right]!, i - x0)
    const c = mix(values[near + low + left]!, values[near + low + right]!, i - x0)
    const d = mix(values[near + high + left]!, values[near + high + right]!, i - x0)
    return mix(mix(a, b, j - y0), mix(c, d, j - y0), k - z0)
  }
}

function measure(seed: string): Float32Array {
  const points = Float32Array.from({ length: CELLS ** 3 * 3 }, createRng(seed).next)
  const values = new Float32Array(PLACES ** 3)
  const unit = CELLS / PLACES
  for (let k = 0, at = 0; k < PLACES; k++) {
    for (let j = 0; j < PLACES; j++) {
      for (let i = 0; i < PLACES; i++, at++) {
        values[at] = 1 - Math.min(1, nearest(points, i * unit, j * unit, k * unit))
      }
    }
  }
  return values
}

/** The squared distance to the next point. */
function nearest(points: Float32Array, x: number, y: number, z: number): number {
  const wrap = CELLS - 1
  const x0 = Math.floor(x)
  const y0 = Math.floor(y)
  const z0 = Math.floor(z)
  let best = 9
  for (let k = z0 - 1; k <= z0 + 1; k++) {
    for (let j = y0 - 1; j <= y0 + 1; j++) {
      for (let i = x0 - 1; i <= x0 + 1; i++) {
        const at = (((k & wrap) * CELLS + (j & wrap)) * CELLS + (i & wrap)) * 3
        const dx = i + points[at]! - x
        const dy = j + points[at + 1]! - y
        const dz = k + points[at + 2]! - z
        best = Math.min(best, dx * dx + dy * dy + dz * dz)
      }
    }
  }
  return best
}
