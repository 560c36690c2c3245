/** Whoever stands inside a wall, as ghosts do until their cheat ends, is put on ground from which one gets on. */
import { isOn } from '../../logic/cheats.ts'
import { FREE, reachability } from '../../logic/walkgrid.ts'
import type { World } from './base.ts'
import { standBehind } from './follower.ts'

/** Metres to the farthest place to look at, and from each one looked at to the next. */
const FARTHEST = 250
const APART = 0.5

export function rescue(world: World): void {
  const { current, player, mount, save } = world
  if (!player || current?.type !== 'region' || mount?.mode === 'surf') return
  const { position } = player.root
  const { grid } = current.map
  if (grid.at(position.x, position.z) === FREE || (!mount && isOn(save, 'ghost'))) return

  const { heal } = current.layout.spawn
  const reached = reachability(grid, heal.x, heal.z)
  const { x, z } = position
  for (let radius = APART; radius < FARTHEST; radius += APART) {
    const step = APART / radius
    for (let angle = 0; angle < 2 * Math.PI; angle += step) {
      const spot = { x: x + radius * Math.cos(angle), z: z + radius * Math.sin(angle) }
      if (!reached(spot.x, spot.z, 0) || world.blocked(spot.x, spot.z)) continue
      position.set(spot.x, world.height(spot.x, spot.z), spot.z)
      standBehind(world)
      return
    }
  }
}
