/** Creatures that carry the player over land, water and through the air. */
import type { Stance } from '../../logic/layout.ts'
import type { Monster } from '../../logic/monster.ts'
import type { World } from '../world.ts'
import { notBuilt } from './not-built.ts'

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

export function setMount(
  _world: World,
  _mode: Mount['mode'] | null,
  _m?: Monster | null,
  _shore?: Stance | null,
): void {
  notBuilt('setMount')
}

export function measureSeat(_world: World): void {
  notBuilt('measureSeat')
}

/** Holds the player at the height of a flight. Returns the speed to show. */
export function holdFlight(_world: World): number {
  notBuilt('holdFlight')
  return 0
}
