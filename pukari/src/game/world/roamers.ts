/** Wild creatures that roam their meadows in plain sight. */
import type { Species, SpeciesId } from '../../data/species.ts'
import type { Creature } from '../../engine/creatures/creature.ts'
import type { Circle, Layout, Spot } from '../../logic/layout.ts'
import type { World } from '../world.ts'
import { notBuilt } from './not-built.ts'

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

export function spawnWild(_world: World, _region: number, _layout: Layout): void {
  notBuilt('spawnWild')
}

export function updateWild(_world: World, _dt: number, _active: boolean): void {
  notBuilt('updateWild')
}

/** After its battle. */
export function removeWild(_world: World, _roamer: WildRoamer): void {
  notBuilt('removeWild')
}
