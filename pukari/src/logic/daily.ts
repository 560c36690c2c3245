/** What happens once a day: rematches, an outbreak of one species, and the prize wheel. */
import { createRng, type Rng } from '../core/rng.ts'
import type { ItemId } from '../data/items.ts'
import { REGIONS } from '../data/regions.ts'
import { SPECIES, type SpeciesId } from '../data/species.ts'
import { regionPool } from './encounters.ts'
import { add } from './items.ts'
import { MAX_COINS, type Save } from './save.ts'

const REMATCH_BADGES = 2

/** The day on the player's own calendar: 2026-12-20. */
export function dayKey(date = new Date()): string {
  const twoDigits = (n: number) => String(n).padStart(2, '0')
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-')
}

export function rematchReady(save: Save, trainerId: string, today = dayKey()): boolean {
  const beaten = Boolean(save.trainers[trainerId])
  return save.badges >= REMATCH_BADGES && beaten && save.rematch[trainerId] !== today
}

/** After it was won. */
export function markRematch(save: Save, trainerId: string, today = dayKey()): void {
  save.rematch[trainerId] = today
}

export interface Outbreak {
  region: number
  id: SpeciesId
  /** Of the species. */
  name: string
  /** Name of the region. */
  place: string
}

/** In a region that the player knows; the same one all day, until a further region is visited. */
export function outbreak(save: Save, today = dayKey()): Outbreak | null {
  const visited = REGIONS.filter(({ id }) => String(id) in save.visited)
  if (visited.length === 0 || !save.flags.firstQuest) return null
  const rng = createRng(`outbreak:${today}:${visited.length}`)
  const region = rng.pick(visited)
  const [id] = rng.pick(regionPool(region.id, 'grass'))
  return { region: region.id, id, name: SPECIES[id].name, place: region.name }
}

interface Prize {
  readonly label: string
  /** The weights of the wheel add up to 100. */
  readonly w: number
}

export type WheelPrize = Prize &
  ({ readonly coins: number } | { readonly items: Readonly<Partial<Record<ItemId, number>>> })

export const WHEEL: readonly WheelPrize[] = [
  { label: '★ 200', coins: 200, w: 22 },
  { label: '3× Heiltropfen', items: { trank: 3 }, w: 18 },
  { label: '2× Plus-Kapsel', items: { superball: 2 }, w: 14 },
  { label: '★ 500', coins: 500, w: 10 },
  { label: 'Heilbeere', items: { heilbeere: 1 }, w: 10 },
  { label: '2× Klarbeere', items: { klarbeere: 2 }, w: 8 },
  { label: 'Stufenhonig', items: { levelbonbon: 1 }, w: 8 },
  { label: 'Sternsplitter', items: { sternsplitter: 1 }, w: 6 },
  { label: '★ 1500', coins: 1500, w: 3 },
  { label: 'Sternkapsel ×3', items: { sternball: 3 }, w: 1 },
]

export function wheelReady(save: Save, today = dayKey()): boolean {
  return save.daily.wheel !== today
}

/** Null when it was already spun today. */
export function spinWheel(
  save: Save,
  rng: Rng,
  today = dayKey(),
): { index: number; prize: WheelPrize } | null {
  if (!wheelReady(save, today)) return null
  save.daily.wheel = today
  let rest = rng.next() * 100
  const index = WHEEL.findIndex(({ w }) => {
    rest -= w
    return rest <= 0
  })
  const prize = WHEEL[index]!
  if ('coins' in prize) save.coins = Math.min(MAX_COINS, save.coins + prize.coins)
  else for (const [id, n] of Object.entries(prize.items)) add(save.bag, id, n)
  return { index, prize }
}
