/** What callers of a battle may add to it. */
import type { Look } from '../engine/characters.ts'
import type { Monster } from '../logic/monster.ts'
import type { BattleRequest } from './battle-scene.ts'

/** What a caller lays over the battle that the trainer asks for. */
export type BattleExtra = Partial<BattleRequest> & {
  rematch?: boolean
  /** Books what else a victory brings, in the same step as all the rest. */
  won?: () => void
}

export interface RaidOptions {
  /** The partner of co-operative play. */
  friend?: { name: string; look: Look; mon: Monster }
  share?: BattleRequest['raidShare']
}
