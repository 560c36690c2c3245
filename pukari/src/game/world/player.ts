/** The player's own figure. */
import type { World } from '../world.ts'
import { notBuilt, post } from './not-built.ts'

export function buildPlayer(world: World): void {
  notBuilt('buildPlayer')
  world.player = post()
  world.scene.add(world.player.root)
}
