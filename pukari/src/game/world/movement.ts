/** How the player walks, runs, rides and swims. */
import type { World } from '../world.ts'
import type { WorldInput } from './game.ts'
import { notBuilt } from './not-built.ts'

export function groundAt(world: World, x: number, z: number): number {
  notBuilt('groundAt on water')
  return world.height(x, z)
}

export function waterAt(_world: World, _x: number, _z: number): number | null {
  notBuilt('waterAt')
  return null
}

export function movePlayer(_world: World, _dt: number, _input: WorldInput): number {
  notBuilt('movePlayer')
  return 0
}
