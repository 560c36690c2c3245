/** Where feet stand: on the ground, a bridge, a boardwalk or ice. */
import { heightAt } from './grid.ts'
import type { Bridge, Layout } from './record.ts'
import { roadWithin } from './roads.ts'
import { bodyWithin } from './water.ts'

/** How far a bridge's deck rises towards its middle, in metres. */
const ARCH = 0.6
/** Top of a boardwalk's planks above what it lies on. */
const PLANKS = 0.3
/** Height of a frozen lake's surface. */
const ICE = -0.25

/**
 * Height of what one stands on at a point: the ground, or the bridge, boardwalk or ice above it. The ground
 * itself runs on as the bed of the water.
 */
export function footingAt(layout: Layout, x: number, z: number): number {
  const ground = heightAt(layout, x, z)
  for (const bridge of layout.bridges) {
    const { across, along } = onDeck(bridge, x, z)
    if (Math.abs(across) > bridge.width / 2 || Math.abs(along) > bridge.len / 2) continue
    return Math.max(ground, bridge.y + ARCH * Math.cos((Math.PI * along) / bridge.len))
  }
  if (layout.roads.some(road => road.kind === 'boardwalk' && roadWithin(road, x, z, 0))) {
    return Math.max(ground, layout.waterLevel + 0.15) + PLANKS
  }
  const frozen = layout.water.some(body => body.kind === 'ice' && bodyWithin(body, x, z, 0))
  return frozen ? Math.max(ground, ICE) : ground
}

/** Lays every bridge so that its ends are level with the banks. */
export function restBridges(layout: Layout): void {
  for (const bridge of layout.bridges) {
    const dx = (Math.sin(bridge.yaw) * bridge.len) / 2
    const dz = (Math.cos(bridge.yaw) * bridge.len) / 2
    const ends = [-1, 1].map(end => heightAt(layout, bridge.x + end * dx, bridge.z + end * dz))
    bridge.y = Math.max(...ends)
  }
}

/** The point as seen from the bridge's middle. */
export function onDeck(bridge: Bridge, x: number, z: number): { across: number; along: number } {
  const dx = x - bridge.x
  const dz = z - bridge.z
  const cos = Math.cos(bridge.yaw)
  const sin = Math.sin(bridge.yaw)
  return { across: dx * cos - dz * sin, along: dx * sin + dz * cos }
}
