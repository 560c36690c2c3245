/** Finds out whether a spot is still free. */
import type { Layout, Spot } from './record.ts'
import { onRoad } from './roads.ts'
import { waterWithin } from './water.ts'

/** Whether the point keeps `pad` metres from everything that was placed so far. */
export function clearOf(L: Layout, x: number, z: number, pad: number): boolean {
  const close = (spot: Spot, reach: number) => {
    const dx = x - spot.x
    const dz = z - spot.z
    return dx * dx + dz * dz < (reach + pad) ** 2
  }
  if (Math.abs(x) > 127 || Math.abs(z) > 127) return false
  if (close(L.plaza, L.plaza.r + 1)) return false
  for (const b of L.buildings) {
    if (Math.abs(x - b.x) < b.w / 2 + pad + 1.5 && Math.abs(z - b.z) < b.d / 2 + pad + 1.5) return false
    if (close(b.door, 4)) return false
  }
  for (const area of L.areas) if (close(area, area.r)) return false
  for (const m of L.grass) {
    if (Math.abs(x - m.x) < m.w / 2 + pad / 2 && Math.abs(z - m.z) < m.d / 2 + pad / 2) return false
  }
  for (const post of L.trainers) if (close(post, 3)) return false
  for (const item of L.items) if (close(item, 2.5)) return false
  for (const resident of L.npcs) if (close(resident, 2)) return false
  for (const sign of L.signs) if (close(sign, 2)) return false
  for (const bridge of L.bridges) if (close(bridge, bridge.len / 2 + 2)) return false
  for (const gate of L.gates) if (close(gate, 12)) return false
  if (L.chest && close(L.chest, 3)) return false
  if (L.nest && close(L.nest, 3)) return false
  if (L.cave && close(L.cave, 8)) return false
  if (L.obstacle && (close(L.obstacle, 4) || close(L.obstacle.reward, 3))) return false
  return !onRoad(L, x, z, pad) && !waterWithin(L, x, z, 0.6 * pad)
}
