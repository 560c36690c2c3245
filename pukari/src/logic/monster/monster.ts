/** A creature's record. */
import type { ItemId } from '../../data/items.ts'
import type { MoveId, StatusId } from '../../data/moves.ts'
import type { SpeciesId } from '../../data/species.ts'

/** One creature. Team, box and battles share the record itself: what a fight does to it stays. */
export interface Monster {
  uid: string
  id: SpeciesId
  /** 1 to `MAX_LEVEL` */
  lv: number
  /** Collected towards the next level. */
  xp: number
  /** 0: fainted. */
  hp: number
  /** Hidden potentials, 0 to 15. */
  iv: Potentials
  /** One to four. */
  moves: KnownMove[]
  status: StatusId | null
  /** Turns left to sleep. */
  statusTurns?: number
  /** 0 to 255 */
  friendship: number
  /** A place in `NATURES`; creatures of old saves have none and get theirs from the uid. */
  nature?: number
  nick?: string
  shiny?: true
  /** First trainer of a creature that came by online trade. */
  ot?: string
  /** Region in which it was caught. */
  caughtIn?: number
  /** Capsule with which it was caught. */
  ball?: ItemId
  held?: ItemId
  /** Gender that a roaming wild creature showed before it was caught. */
  g?: Gender
  /** A raid giant has this many times its normal HP. */
  boss?: number
  /** Raid helper who commands this creature. */
  ally?: string
}

export interface Potentials {
  hp: number
  atk: number
  def: number
  speed: number
}

export interface KnownMove {
  id: MoveId
  /** Uses left. */
  pp: number
}

export type Gender = 'm' | 'w'
