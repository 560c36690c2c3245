/** Big creatures carry their trainer: over land, across water, and through the air to places already seen. */
import { SPECIES, type Species } from '../data/species.ts'
import { isOn } from './cheats.ts'
import { isFainted, type Monster } from './monster.ts'
import type { Save } from './save.ts'

export const RIDE_BADGES = 1
export const SURF_BADGES = 3
export const FLY_BADGES = 5
/** Top speeds in metres a second. */
export const RIDE_SPEED = 10.5
export const SURF_SPEED = 6.5
/** Smallest sizes of a species' look. */
export const RIDE_MIN_SIZE = 1.15
export const SURF_MIN_SIZE = 0.9
export const FLY_MIN_SIZE = 0.85

const BROAD_BACKS: readonly Species['look']['plan'][] = ['quad', 'golem', 'serpent']

export function rideable(id: string): boolean {
  const look = SPECIES[id]?.look
  return look !== undefined && BROAD_BACKS.includes(look.plan) && look.size >= RIDE_MIN_SIZE
}

export function surfable(id: string): boolean {
  const kind = SPECIES[id]
  return kind !== undefined && isOfType(kind, 'wasser') && kind.look.size >= SURF_MIN_SIZE
}

export function flyable(id: string): boolean {
  const kind = SPECIES[id]
  if (!kind) return false
  const { plan, features, size } = kind.look
  return (isOfType(kind, 'flug') || plan === 'bird' || Boolean(features.wings)) && size >= FLY_MIN_SIZE
}

function isOfType({ type, type2 }: Species, wanted: Species['type']): boolean {
  return type === wanted || type2 === wanted
}

/** The creature that carries the player, or null. */
export function rideMount(save: Save): Monster | null {
  return save.badges >= RIDE_BADGES ? choose(save, rideable) : null
}

export function surfMount(save: Save): Monster | null {
  return save.badges >= SURF_BADGES ? choose(save, surfable) : null
}

export function flyMount(save: Save): Monster | null {
  if (isOn(save, 'fly')) return choose(save, flyable) ?? choose(save, () => true)
  return save.badges >= FLY_BADGES ? choose(save, flyable) : null
}

/** The follower if it can, else the first in the team. */
function choose({ team, companion }: Save, carries: (id: string) => boolean): Monster | null {
  const able = team.filter(m => !isFainted(m) && carries(m.id))
  return able.find(m => m.uid === companion) ?? able[0] ?? null
}

/** Why no creature carries the player. */
export function rideHint({ badges }: Save): string {
  if (badges < RIDE_BADGES) return 'Reiten lernst du mit dem ersten Licht-Siegel.'
  return 'Kein Pukari im Team ist groß genug zum Reiten (z. B. ein voll entwickeltes Vierbeiner-Pukari).'
}

export function surfHint({ badges }: Save): string {
  if (badges < SURF_BADGES) return 'Surfen kannst du ab dem dritten Licht-Siegel.'
  return 'Zum Surfen brauchst du ein kampffähiges Wasser-Pukari, das groß genug ist.'
}

export function flyHint({ badges }: Save): string {
  if (badges < FLY_BADGES) {
    return 'Fliegen lernst du mit dem fünften Licht-Siegel. Bis dahin hilft das Flugtaxi im Heilzentrum.'
  }
  return 'Zum Fliegen brauchst du ein kampffähiges Flug-Pukari, das groß genug ist (z. B. ein entwickeltes Vogel-Pukari).'
}
