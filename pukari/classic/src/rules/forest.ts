/** The forest, which grows anew with every visit. */
import {
  BUILDINGS,
  CAVES,
  DOME,
  HABITATS,
  MARKERS,
  PONDS,
  type Point,
  PROFESSOR,
  RESIDENTS,
  ROAD,
  SIGNPOSTS,
  TRAINERS,
  VILLAGES,
} from '../data/places.ts'
import { GUILD_SITES, REGIONS } from '../data/regions.ts'
import type { Random } from './battle.ts'

export interface Tree extends Point {
  /** 1 is a grown tree. */
  size: number
}

/** Metres that stay free around what has to be seen and reached. */
const CLEARINGS: readonly (readonly [places: readonly Point[], radius: number])[] = [
  [BUILDINGS, 9],
  [REGIONS, 8.5],
  [VILLAGES, 10],
  [CAVES, 9],
  [[DOME], 8],
  [[PROFESSOR, ...MARKERS], 4],
  [[...PONDS, ...HABITATS], 8],
  [GUILD_SITES, 5],
  [[...RESIDENTS, ...TRAINERS, ...SIGNPOSTS], 2.5],
]

export function growForest(random: Random = Math.random): Tree[] {
  const trees: Tree[] = []
  for (let tries = 0; trees.length < 90 && tries < 900; tries++) {
    const tree = { x: random() * 120 - 60, z: random() * 120 - 60, size: 0.7 + 0.6 * random() }
    if (isFree(tree)) trees.push(tree)
  }
  return trees
}

/** Off the roads and out of every clearing. */
export function isFree(spot: Point): boolean {
  const { x, z } = spot
  if (Math.abs(x) < 8 || Math.abs(z + 18) < 7) return false
  if (ROAD.some((stop, i) => i > 0 && distanceToRoad(spot, ROAD[i - 1]!, stop) < 3.5)) return false
  return CLEARINGS.every(([places, radius]) =>
    places.every(place => Math.hypot(place.x - x, place.z - z) >= radius),
  )
}

function distanceToRoad({ x, z }: Point, a: Point, b: Point): number {
  const dx = b.x - a.x
  const dz = b.z - a.z
  const along = ((x - a.x) * dx + (z - a.z) * dz) / (dx * dx + dz * dz)
  const t = Math.min(1, Math.max(0, along))
  return Math.hypot(a.x + t * dx - x, a.z + t * dz - z)
}
