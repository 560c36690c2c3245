/** Which creatures live wild where, how strong they are, and what comes out of the grass or onto the hook. */
import { own } from '../core/lookup.ts'
import type { Rng } from '../core/rng.ts'
import { type Biome, REGIONS, type Region } from '../data/regions.ts'
import { SPECIES, SPECIES_IDS, type Species, type SpeciesId } from '../data/species.ts'
import { prevLevel } from '../data/trainers.ts'
import type { TypeId } from '../data/types.ts'
import { evolutionChain, type Monster, makeMonster } from './monster.ts'

export type Habitat = 'grass' | 'water' | 'cave' | 'flowers' | 'night'
const HABITATS: readonly Habitat[] = ['grass', 'water', 'cave', 'flowers', 'night']

/** The types at home there; in the grass these are the region's own two. */
export const HABITAT_TYPES: Readonly<Record<Exclude<Habitat, 'grass'>, readonly TypeId[]>> = {
  water: ['wasser', 'eis'],
  cave: ['gestein', 'erde', 'geist'],
  flowers: ['pflanze', 'flug'],
  night: ['geist'],
}

/** Guests in every habitat of a region, so that each type lives somewhere. */
export const BIOME_EXTRA: Readonly<Record<Biome, readonly TypeId[]>> = {
  valley: ['wasser'],
  coast: ['normal'],
  plains: ['flug'],
  grove: ['normal'],
  forest: ['geist'],
  cliffs: ['gestein'],
  volcanic: ['erde'],
  'meadow-night': ['elektro'],
  swamp: ['pflanze'],
  snow: ['wasser'],
  canopy: ['elektro'],
  savanna: ['erde'],
  crystal: ['erde', 'eis'],
  'bay-night': ['eis'],
  mesa: ['erde'],
  sky: ['elektro'],
}

/** Milliseconds in which the player must strike after a bite. */
export const BITE_WINDOW = 900

const MAX_WILD_LEVEL = 70
const SHINY_CHANCE = 1 / 400
const NIGHT_CHANCE = 0.25
const BIG_FISH_CHANCE = 0.15

interface WildForm {
  id: SpeciesId
  /** No base form. */
  grown: boolean
  /** It lives only where creatures reach this level: well past their line's first evolution. */
  minTop: number
}

const WILD_FORMS: readonly WildForm[] = SPECIES_IDS.flatMap((id): WildForm[] => {
  if (SPECIES[id].ancient || SPECIES[id].story) return []
  const line = evolutionChain(id)
  const stage = line.indexOf(id)
  if (stage === 0) return [{ id, grown: false, minTop: 0 }]
  const firstLevel = SPECIES[line[0]!].evo?.level
  const grewByItem = SPECIES[line[stage - 1]!].evo?.item
  return firstLevel && !grewByItem ? [{ id, grown: true, minTop: firstLevel + 4 }] : []
})

/** Species and their weights, in dex order. Shared: nobody changes it. */
export type Pool = readonly (readonly [id: SpeciesId, weight: number])[]

const POOLS = new Map<string, Pool>()

/** Empty for the summit, where nothing lives wild. */
export function regionPool(region: number, habitat: Habitat = 'grass'): Pool {
  const place = REGIONS[region]
  if (!place) return []
  const key = `${region}:${habitat}`
  const pool = POOLS.get(key) ?? stock(place, habitat)
  POOLS.set(key, pool)
  return pool
}

function stock(region: Region, habitat: Habitat): Pool {
  const [, top] = levelRange(region.id)
  const primary = own(HABITAT_TYPES, habitat) ?? region.types
  const extra = BIOME_EXTRA[region.biome]
  // two of the twelve lineages of regional forms are common here
  const common = [region.id % 12, (5 * region.id + 3) % 12]

  function weightOf({ type, type2, lineage }: Species, grown: boolean): number {
    let weight = 0
    if (primary.includes(type)) weight += 6
    if (type2 && primary.includes(type2)) weight += 3
    if (extra.includes(type)) weight += 1.5
    if (grown) weight *= 0.25
    if (lineage !== undefined && common.includes(lineage)) weight *= 1.8
    return weight
  }

  return WILD_FORMS.flatMap(({ id, grown, minTop }) => {
    const weight = weightOf(SPECIES[id], grown)
    return weight > 0 && top >= minTop ? [[id, weight] as const] : []
  })
}

/** The lowest and the highest wild level of a region, 0 to 15. */
export function levelRange(region: number): [lo: number, hi: number] {
  if (region === 0) return [2, 4]
  const easing = region <= 2 ? 1 : 0
  const lo = Math.max(2, prevLevel(region) - 2 - easing)
  return [lo, Math.max(lo + 2, REGIONS[region]!.gym.level - 3 - easing)]
}

interface Meeting {
  habitat?: Habitat
  night?: boolean
  levelBoost?: number
}

/** The region is one of 0 to 15. */
export function rollEncounter(region: number, rng: Rng, meeting: Meeting = {}): Monster {
  const { habitat = 'grass', night = false, levelBoost = 0 } = meeting
  const pool = regionPool(region, night && rng.next() < NIGHT_CHANCE ? 'night' : habitat)
  const id = draw(pool, rng)
  const lv = Math.min(MAX_WILD_LEVEL, rng.int(...levelRange(region)) + levelBoost)
  const m = makeMonster(id, lv, rng)
  if (rng.next() < SHINY_CHANCE) m.shiny = true
  return m
}

function draw(pool: Pool, rng: Rng): SpeciesId {
  let rest = rng.next() * pool.reduce((sum, [, weight]) => sum + weight, 0)
  const drawn = pool.find(([, weight]) => {
    rest -= weight
    return rest <= 0
  })
  // rounding may leave a rest
  return (drawn ?? pool[0]!)[0]
}

export function rollFishing(region: number, rng: Rng, { night = false } = {}): Monster {
  const levelBoost = rng.next() < BIG_FISH_CHANCE ? 3 : 0
  return rollEncounter(region, rng, { habitat: 'water', night, levelBoost })
}

/** Both times on the same clock, in milliseconds. */
export function judgeBite(pressAt: number, biteAt: number, window = BITE_WINDOW): 'early' | 'hit' | 'late' {
  if (pressAt < biteAt) return 'early'
  return pressAt - biteAt <= window ? 'hit' : 'late'
}

/** Each region has a pool for every habitat, but few have a cave, and two no water that anybody gets to. */
function exists(habitat: Habitat, { cave, biome }: Region): boolean {
  if (habitat === 'cave') return cave !== undefined
  return habitat !== 'water' || (biome !== 'cliffs' && biome !== 'volcanic')
}

const HOMES = REGIONS.flatMap(region =>
  HABITATS.filter(habitat => exists(habitat, region)).map(habitat => ({ region: region.id, habitat })),
)

/** Where the species can be met, itself or as the base form that it grows from. */
export function habitatsOf(id: SpeciesId): { region: number; habitat: Habitat }[] {
  const base = evolutionChain(id)[0]
  return HOMES.filter(({ region, habitat }) =>
    regionPool(region, habitat).some(([wild]) => wild === id || wild === base),
  )
}

/** All that live wild, and what they can grow into. */
export function obtainableSpecies(): Set<SpeciesId> {
  const wild = HOMES.flatMap(({ region, habitat }) => regionPool(region, habitat))
  return new Set(
    wild.flatMap(([id]) => {
      const line = evolutionChain(id)
      return line.slice(line.indexOf(id))
    }),
  )
}
