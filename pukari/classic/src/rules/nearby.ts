/** Everything that can be used in the world, and which of it is nearest. */
import {
  BUILDING_RADIUS,
  BUILDINGS,
  type Building,
  CAVE_HALL,
  CAVE_RADIUS,
  CAVES,
  type Cave,
  MARKERS,
  type Marker,
  type Point,
  PROFESSOR,
  RESIDENTS,
  type Resident,
  SIGNPOSTS,
  STARTERS,
  TRAINERS,
  type Trainer,
  VILLAGES,
  type Village,
} from '../data/places.ts'
import { GUILD_SITES, REGIONS, type Region } from '../data/regions.ts'

export type Thing = Point & { action: string } & (
    | { t: 'building'; building: Building }
    | { t: 'arena'; region: Region }
    | { t: 'cave'; cave: Cave }
    | { t: 'village'; village: Village }
    | { t: 'trainer'; trainer: Trainer }
    | { t: 'signpost'; route: number }
    | { t: 'marker'; marker: Marker }
    | { t: 'resident'; resident: Resident }
    | { t: 'starter'; species: string }
    | { t: 'professor' }
    | { t: 'guild'; site: number }
    | { t: 'exit' }
    | { t: 'crystal'; crystal: number }
  )

const at = ({ x, z }: Point) => ({ x, z })
const BUILDING_ACTIONS = { lab: 'Reden', heal: 'Heilen', shop: 'Shop' }
const MARKER_ACTIONS = { heal: 'Heilen', chest: 'Truhe', puzzle: 'Rätsel' }

/** Of two at the same distance the earlier one is meant. */
export const OUTSIDE: readonly Thing[] = [
  ...BUILDINGS.map(building => ({
    t: 'building' as const,
    building,
    ...at(building),
    action: BUILDING_ACTIONS[building.use],
  })),
  ...REGIONS.map(region => ({ t: 'arena' as const, region, ...at(region), action: 'Arena' })),
  ...CAVES.map(cave => ({ t: 'cave' as const, cave, ...at(cave), action: 'Höhle' })),
  ...VILLAGES.map(village => ({ t: 'village' as const, village, ...at(village), action: 'Dorf' })),
  ...TRAINERS.map(trainer => ({ t: 'trainer' as const, trainer, ...at(trainer), action: 'Trainer' })),
  ...SIGNPOSTS.map(post => ({ t: 'signpost' as const, ...post, action: 'Wegweiser' })),
  ...MARKERS.map(marker => ({
    t: 'marker' as const,
    marker,
    ...at(marker),
    action: MARKER_ACTIONS[marker.kind],
  })),
  ...RESIDENTS.map(resident => ({ t: 'resident' as const, resident, ...at(resident), action: 'Sprechen' })),
  ...STARTERS.map(ball => ({ t: 'starter' as const, ...ball, action: 'Ball wählen' })),
  { t: 'professor', ...PROFESSOR, action: 'Professor' },
  ...GUILD_SITES.map(site => ({ t: 'guild' as const, site: site.id, ...at(site), action: 'Schattengilde' })),
]

const IN_CAVE: readonly Thing[] = [
  { t: 'exit', ...CAVE_HALL.exit, action: 'Verlassen' },
  ...CAVE_HALL.crystals.map((place, crystal) => ({
    t: 'crystal' as const,
    crystal,
    ...place,
    action: 'Kristall',
  })),
]

const REACH = 9

/** Whoever stands at a wall is as near to what is behind it as can be. */
const WALLS: Partial<Record<Thing['t'], number>> = { building: BUILDING_RADIUS, cave: CAVE_RADIUS }

function distanceTo(thing: Thing, { x, z }: Point): number {
  return Math.max(0, Math.hypot(thing.x - x, thing.z - z) - (WALLS[thing.t] ?? 0))
}

export function nearest(player: Point, inCave: boolean): Thing | null {
  let best: Thing | null = null
  let least = REACH
  for (const thing of inCave ? IN_CAVE : OUTSIDE) {
    const distance = distanceTo(thing, player)
    if (best ? distance < least : distance <= least) {
      best = thing
      least = distance
    }
  }
  return best
}
