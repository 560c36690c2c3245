/** Where the player is. */
import { SUMMIT } from '../data/regions.ts'
import type { Location } from '../logic/save.ts'
import type { Game } from './base.ts'

/** Metres around the plaza that count as town. */
const TOWN = 42

export function inTown({ world }: Game): boolean {
  const { current, player } = world
  if (current?.type !== 'region' || current.region === SUMMIT || !player) return true
  const { plaza } = current.layout
  return Math.hypot(player.root.position.x - plaza.x, player.root.position.z - plaza.z) < TOWN
}

/** Where the player comes back to: never on water, nor inside a building. */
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
