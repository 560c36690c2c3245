/** Where the player can walk, and what is in the way. */
import {
  BUILDING_RADIUS,
  BUILDINGS,
  CAVE_HALL,
  CAVE_RADIUS,
  CAVES,
  DOME,
  EDGE,
  HOUSE_RADIUS,
  housesOf,
  MARKERS,
  type Point,
  VILLAGES,
} from '../data/places.ts'
import { REGIONS } from '../data/regions.ts'
import type { Tree } from './forest.ts'

export interface Collider extends Point {
  r: number
}

/** Metres from the player's middle to the outside. */
const GIRTH = 0.45

const round = (places: readonly Point[], r: number): Collider[] => places.map(({ x, z }) => ({ x, z, r }))

export const collidersOf = (trees: readonly Tree[]): Collider[] => [
  ...round(BUILDINGS, BUILDING_RADIUS),
  ...round(VILLAGES.flatMap(housesOf), HOUSE_RADIUS),
  ...round(
    MARKERS.filter(({ kind }) => kind === 'heal'),
    2.2,
  ),
  ...round(CAVES, CAVE_RADIUS),
  ...trees.map(({ x, z, size }) => ({ x, z, r: 0.85 * size })),
]

/** Platforms with a slope around them: metres to their edge, and above the grass. */
const PLATFORMS = [...round(REGIONS, 5.7).map(place => ({ ...place, y: 1 })), { ...DOME, r: 4.5, y: 0.6 }]
const SLOPE = 0.7

/** Metres above the grass on which whoever is there stands. */
export function heightAt(spot: Point): number {
  for (const platform of PLATFORMS) {
    const inside = platform.r - distanceTo(platform, spot)
    if (inside > 0) return platform.y * Math.min(1, inside / SLOPE)
  }
  return 0
}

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
