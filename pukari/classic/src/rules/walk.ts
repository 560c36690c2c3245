/** Where the player can walk, and what is in the way. */
import { BUILDING_RADIUS, BUILDINGS, CAVE_HALL, EDGE, type Point } from '../data/places.ts'
import type { Tree } from './forest.ts'

export interface Collider extends Point {
  r: number
}

/** Metres from the player's middle to the outside. */
const GIRTH = 0.45

export const collidersOf = (trees: readonly Tree[]): Collider[] => [
  ...BUILDINGS.map(({ x, z }) => ({ x, z, r: BUILDING_RADIUS })),
  ...trees.map(({ x, z, size }) => ({ x, z, r: 0.85 * size })),
]

/**
 * Where a step ends. Trees grow anew with every visit, perhaps around whoever saved there, so only steps
 * that lead further into one are refused.
 */
export function stepOutside(from: Point, dx: number, dz: number, colliders: readonly Collider[]): Point {
  const to = { x: clamp(from.x + dx, EDGE), z: clamp(from.z + dz, EDGE) }
  const blocked = colliders.some(collider => {
    const distance = distanceTo(collider, to)
    return distance < collider.r + GIRTH && distance < distanceTo(collider, from)
  })
  return blocked ? from : to
}

export function stepInCave(from: Point, dx: number, dz: number): Point {
  const { middle, halfWidth, halfDepth } = CAVE_HALL
  return {
    x: middle.x + clamp(from.x + dx - middle.x, halfWidth),
    z: middle.z + clamp(from.z + dz - middle.z, halfDepth),
  }
}

const clamp = (value: number, most: number) => Math.min(most, Math.max(-most, value))
const distanceTo = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.z - b.z)
