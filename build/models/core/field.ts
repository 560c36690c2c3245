/** Melts the volumes of a body into one distance field and answers where its surface lies. */
import { meld, type Shape } from './shapes.ts'
import { add, scale, subtract, unit, type Vec } from './vector.ts'

export interface Volume {
  shape: Shape
  /** How far this volume melts into those before it. */
  melt: number
  /** Takes its volume away instead of adding it. */
  hollow: boolean
  paint: string
}

export interface Field {
  distance(x: number, y: number, z: number): number
}

export function fieldOf(volumes: readonly Volume[]): Field {
  return {
    distance(x, y, z) {
      let near = Infinity
      for (const { shape, melt, hollow } of volumes) {
        const d = shape.distance(x, y, z)
        near = hollow ? -meld(-near, d, melt) : meld(near, d, melt)
      }
      return near
    },
  }
}

/** The volumes that can matter within a sphere. */
export const volumesNear = (volumes: readonly Volume[], [x, y, z]: Vec, radius: number): Volume[] =>
  volumes.filter(({ shape, melt }) => {
    const [cx, cy, cz] = shape.centre
    return Math.hypot(x - cx, y - cy, z - cz) < shape.reach + radius + melt
  })

export const mirrorField = (field: Field): Field => ({ distance: (x, y, z) => field.distance(-x, y, z) })

/** The field's slope; its length is 1 where the distances are exact. */
export function slope(field: Field, [x, y, z]: Vec, step = 0.002): Vec {
  const { distance } = field
  return [
    (distance(x + step, y, z) - distance(x - step, y, z)) / (2 * step),
    (distance(x, y + step, z) - distance(x, y - step, z)) / (2 * step),
    (distance(x, y, z + step) - distance(x, y, z - step)) / (2 * step),
  ]
}

export const normalAt = (field: Field, at: Vec, step?: number): Vec => unit(slope(field, at, step))

/** Moves a point near the surface onto it. */
export function snap(field: Field, at: Vec, rounds = 4): Vec {
  let point = at
  for (let round = 0; round < rounds; round++) {
    const d = field.distance(...point)
    if (Math.abs(d) < 1e-5) break
    const g = slope(field, point)
    const size = g[0] * g[0] + g[1] * g[1] + g[2] * g[2]
    if (size < 1e-6) break
    point = subtract(point, scale(g, d / Math.max(size, 0.25)))
  }
  return point
}

/** Where a ray first meets the surface, or null when it passes by. */
export function meet(field: Field, from: Vec, direction: Vec, farthest = 4): Vec | null {
  let way = 0
  for (let step = 0; step < 300 && way < farthest; step++) {
    const point = add(from, scale(direction, way))
    const d = field.distance(...point)
    if (d < 1e-4) return snap(field, point, 2)
    way += Math.max(d * 0.7, 5e-4)
  }
  return null
}
