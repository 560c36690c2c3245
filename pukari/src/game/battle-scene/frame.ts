/** The battle moves on by one frame. */
import type { BattleScene } from '../battle-scene.ts'
import { moveCamera } from './camera.ts'
import { moveBursts } from './particles.ts'

export function update(scene: BattleScene, dt: number): void {
  if (!scene.active) return
  for (const { c } of scene.models.values()) c.update(dt)
  for (const { figure } of scene.trainers) figure.update(dt)
  moveBursts(scene, dt)
  moveCamera(scene, dt)
}
