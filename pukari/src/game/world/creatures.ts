/** The creatures of the world: one follows the player, one may carry them, others live there. */
import type { Species, SpeciesId } from '../../data/species.ts'
import type { Creature } from '../../engine/creatures/creature.ts'
import type { Circle, Spot, Stance } from '../../logic/layout.ts'
import type { Monster } from '../../logic/monster.ts'

export interface Follower {
  /** Species id. */
  id: string
  shiny: boolean
  c: Creature
  rest?: Rest
}

/** How it waits while the player stands at `x`, `z`. */
interface Rest extends Spot {
  /** Seconds since it last looked for a better place to wait. */
  still: number
  /** Where it waits, if that isn't where it stopped. */
  spot: Spot | null
  /** Metres from its middle to its sides, 0 until it is needed. */
  girth: number
}

export interface Mount {
  mode: 'ride' | 'surf'
  uid: string
  /** Species id. */
  id: string
  /** Kept, so that it can be shown even when it has left the team. */
  m: Monster
  /** Where surfing began: a save made on the water returns there. */
  shore: Stance | null
  /** Height of the saddle above the ground in metres. */
  seat: number
}

export interface WildRoamer {
  id: SpeciesId
  c: Creature
  lv: number
  g: 'm' | 'w'
  /** Middle of its meadow, and how far it strolls from there. */
  home: Circle
  target: Spot | null
  /** Seconds until it strolls on. */
  wait: number
  behavior: Species['behavior']
  state: 'idle' | 'flee' | 'charge' | 'watch'
  /** Seconds until it notices the player again. */
  cooldown: number
}
