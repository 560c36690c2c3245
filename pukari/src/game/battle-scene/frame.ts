/** The battle moves on by one frame. */
import type { BattleScene } from './base.ts'
import { moveCamera } from './camera.ts'

export function update(scene: BattleScene, dt: number): void {
  if (!scene.active) return
  const { clock, models, trainers, fx, solids } = scene
  const step = clock.advance(dt)
  for (const { c } of models.values()) c.update(step)
  for (const { figure } of trainers) figure.update(dt)
  if (scene.mounted) updateRider(scene, dt)
  fx.update(dt)
  solids.update(dt)
  moveCamera(scene, dt)
}

/** The world stands still meanwhile, but whoever sits in it is part of the battle. */
function updateRider({ game }: BattleScene, dt: number): void {
  const { player, follower } = game.world
  player?.update(dt)
  follower?.c.update(dt)
}
