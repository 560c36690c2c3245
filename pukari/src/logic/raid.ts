/** The giant that waits in a region's star nest each day, who helps against it, and what beating it brings. */
import { createRng, type Rng } from '../core/rng.ts'
import type { Reward } from '../data/regions.ts'
import type { SpeciesId } from '../data/species.ts'
import { dayKey } from './daily.ts'
import { regionPool } from './encounters.ts'
import { evolutionChain, type Monster, makeMonster } from './monster.ts'
import type { Save } from './save.ts'

/** How many times its normal HP a giant has, by stars. */
export const RAID_HP: Readonly<Record<number, number>> = { 1: 3, 2: 3.5, 3: 4, 4: 5, 5: 6 }

export const HELPERS = ['Ranger Mika', 'Rangerin Juna', 'Ranger Tomek', 'Rangerin Ivy'] as const

export interface DailyRaid {
  /** 0 to 15 */
  region: number
  id: SpeciesId
  /** 1 to 5 */
  stars: number
  /** Up to 90; the giant itself stops at the highest level there is. */
  lv: number
  shiny: boolean
  /** Day and region. */
  key: string
}

export function finalForm(id: SpeciesId): SpeciesId {
  return evolutionChain(id).at(-1) ?? id
}

export function raidStars({ badges }: Save): number {
  return 1 + [1, 4, 8, 12].filter(needed => badges >= needed).length
}

/** All players meet the same giant; how strong it is depends on their seals. */
export function raidOf(save: Save, region: number, today = dayKey()): DailyRaid {
  const key = `${today}:${region}`
  const rng = createRng(`raid:${key}`)
  const habitat = rng.next() < 0.3 ? 'water' : 'grass'
  const [id] = rng.pick(regionPool(region, habitat))
  const stars = raidStars(save)
  const lv = Math.min(90, 12 + 12 * stars + Math.floor(region / 2))
  return { region, id: finalForm(id), stars, lv, shiny: rng.next() < 0.02, key }
}

export function raidDone({ daily }: Save, { region, key }: DailyRaid): boolean {
  return daily[`raid:${region}`] === key
}

/** After it was won. The giant stays until the player has decided about it. */
export function markRaid({ daily }: Save, { region, key }: DailyRaid): void {
  daily[`raid:${region}`] = daily[`giant:${region}`] = key
}

/** The beaten giant that waits in the region, also one from before midnight. */
export function waitingGiant(save: Save, region: number): DailyRaid | null {
  const key = save.daily[`giant:${region}`]
  return typeof key === 'string' ? raidOf(save, region, key.split(':')[0]) : null
}

export function dismissGiant({ daily }: Save, { region }: DailyRaid): void {
  delete daily[`giant:${region}`]
}

export function makeBoss({ id, lv, stars, shiny }: DailyRaid, rng: Rng): Monster {
  const boss = RAID_HP[stars] ?? 3
  return makeMonster(id, lv, rng, { boss, ...(shiny && { shiny }) })
}

export interface RaidHelper {
  name: string
  m: Monster
}

/** A ranger with a grown creature of the region, a little stronger than the player's best. */
export function makeHelper({ region, id, stars, lv }: DailyRaid, { team }: Save, rng: Rng): RaidHelper {
  const name = HELPERS[(region + stars) % HELPERS.length]!
  const strongest = team.length > 0 ? Math.max(...team.map(m => m.lv)) : 10
  const level = Math.max(5, Math.min(lv, strongest + 2))
  const candidates = regionPool(region)
    .map(([candidate]) => finalForm(candidate))
    .filter(candidate => candidate !== id)
  const helper = candidates[Math.floor(rng.next() * candidates.length)] ?? 'fellisto'
  return { name, m: makeMonster(helper, level, rng, { ally: name }) }
}

export function raidReward(stars: number): Reward {
  return {
    coins: 150 * stars,
    items: {
      superball: 1 + stars,
      trank: 2,
      ...(stars >= 2 && { levelbonbon: stars - 1 }),
      ...(stars >= 3 && { sternsplitter: 1 }),
      ...(stars >= 4 && { supertrank: 2 }),
    },
  }
}
