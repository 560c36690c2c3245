/** Where the player comes back to: never on water, nor inside a building. */
import type { Location } from '../logic/save.ts'
import type { Game } from './base.ts'

export function whereabouts({ world }: Game): Location | null {
  const { current, player, mount } = world
  if (!current || !player) return null
  if (current.type === 'interior') {
    const { returnTo } = current
    return returnTo
      ? { map: `region:${returnTo.region}`, x: round(returnTo.x), z: round(returnTo.z), ry: returnTo.ry }
      : null
  }
  const { x, z } = (mount?.mode === 'surf' && mount.shore) || player.root.position
  return { map: `region:${current.region}`, x: round(x), z: round(z), ry: round(player.root.rotation.y) }
}

const round = (value: number): number => Math.round(value * 100) / 100
