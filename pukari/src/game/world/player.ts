/** The player's own figure. */
import { createCharacter } from '../../engine/characters.ts'
import { freeFigure } from '../../engine/dispose.ts'
import type { World } from './base.ts'
import { refreshFollower } from './follower.ts'

/** Metres; the camera never steps back further from whom it looks at all the time. */
const IN_VIEW = 17

/** Also after a change of clothes, which happens where the player stands. */
export function buildPlayer(world: World): void {
  const { save, game, scene, player: before } = world
  const player = createCharacter(save.player.look, { outline: game.quality.outlines, near: IN_VIEW })
  if (before) {
    player.root.position.copy(before.root.position)
    player.root.rotation.y = before.root.rotation.y
    player.root.visible = before.root.visible
    freeFigure(before)
  }
  world.player = player
  scene.add(player.root)
  refreshFollower(world)
}
