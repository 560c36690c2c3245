/** Who is met in the wild, and where. */
import type { TypeId } from '../data/moves.ts'
import type { Point } from '../data/places.ts'
import { REGIONS, type Region } from '../data/regions.ts'
import { SPECIES, SPECIES_IDS } from '../data/species.ts'
import type { Random } from './battle.ts'
import { type LegacyMonster, make } from './creature.ts'

export function regionAt({ x, z }: Point): Region {
  const distance = (region: Region) => Math.hypot(region.x - x, region.z - z)
  return REGIONS.reduce((best, region) => (distance(region) < distance(best) ? region : best))
}

/** A habitat's own type shows up now and then among those of the region. */
export function meetWild(
  { types, level }: Region,
  habitat: TypeId | null,
  random: Random = Math.random,
): LegacyMonster {
  const type = habitat && random() < 0.2 ? habitat : types[random() < 0.76 ? 0 : 1]
  const pool = SPECIES_IDS.filter(id => SPECIES[id]!.type === type && !SPECIES[id]!.ancient)
  const id = pool[Math.floor(random() * pool.length)]!
  const spread = Math.floor(random() * 5) - 2
  return make(id, Math.min(59, Math.max(3, level - 3 + spread)))
}
