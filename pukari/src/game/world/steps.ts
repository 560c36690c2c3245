/** The sound of the feet that carry the player. */
import type { World } from './base.ts'

export function hearSteps(world: World, speed: number): void {
  const { mount, player, follower, lift, game } = world
  const { stride = 0 } = (mount ? follower?.c : player) ?? {}
  const foot = stride < 0.5 ? 0 : 1
  if (foot === world.foot) return
  world.foot = foot
  const onGround = mount?.mode !== 'surf' && lift === undefined
  if (speed > 0 && onGround) game.audio.sfx('step')
}
