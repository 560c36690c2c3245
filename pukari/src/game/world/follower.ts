/** The creature that walks behind the player, or carries them. */
import type { Creature } from '../../engine/creatures/creature.ts'
import type { World } from '../world.ts'
import { notBuilt } from './not-built.ts'

export interface Follower {
  /** Species id. */
  id: string
  shiny: boolean
  c: Creature
}

/** Makes it match the companion or the mount. */
export function refreshFollower(_world: World): void {
  notBuilt('refreshFollower')
}

/** Moves and animates it; `speed` is the player's. */
export function updateFollower(_world: World, _dt: number, _speed: number): void {
  notBuilt('updateFollower')
}
