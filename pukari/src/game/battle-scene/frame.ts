/** The battle moves on by one frame. */
import type { BattleScene } from '../battle-scene.ts'
import { moveCamera } from './camera.ts'
import { moveBursts } from './particles.ts'

export function update(scene: BattleScene, dt: number): void {
  if (!scene.active) return
  for (const { c } of scene.models.values()) c.update(dt)
  for (const { figure } of scene.trainers) figure.update(dt)
  if (scene.mounted) updateRider(scene, dt)
  moveBursts(scene, dt)
  moveCamera(scene, dt)
}

/** The world stands still meanwhile, but whoever sits in it is part of the battle. */
function updateRider({ game }: BattleScene, dt: number): void {
  const { player, follower } = game.world
  player?.update(dt)
  follower?.c.update(dt)
}
