/** Finds out whether a spot is still free. */
import type { Layout, Spot } from './record.ts'
import { onRoad } from './roads.ts'
import { waterWithin } from './water.ts'

/** Whether the point keeps `pad` metres from everything that was placed so far. */
export function clearOf(layout: Layout, x: number, z: number, pad: number): boolean {
  const close = (spot: Spot, reach: number) => {
    const dx = x - spot.x
    const dz = z - spot.z
    return dx * dx + dz * dz < (reach + pad) ** 2
  }
  if (Math.abs(x) > 127 || Math.abs(z) > 127) return false
  if (close(layout.plaza, layout.plaza.r + 1)) return false
  for (const b of layout.buildings) {
    if (Math.abs(x - b.x) < b.w / 2 + pad + 1.5 && Math.abs(z - b.z) < b.d / 2 + pad + 1.5) return false
    if (close(b.door, 4)) return false
  }
  for (const area of layout.areas) if (close(area, area.r)) return false
  for (const m of layout.grass) {
    if (Math.abs(x - m.x) < m.w / 2 + pad / 2 && Math.abs(z - m.z) < m.d / 2 + pad / 2) return false
  }
  for (const post of layout.trainers) if (close(post, 3)) return false
  for (const item of layout.items) if (close(item, 2.5)) return false
  for (const resident of layout.npcs) if (close(resident, 2)) return false
  for (const sign of layout.signs) if (close(sign, 2)) return false
  for (const bridge of layout.bridges) if (close(bridge, bridge.len / 2 + 2)) return false
  for (const gate of layout.gates) if (close(gate, 12)) return false
  if (layout.chest && close(layout.chest, 3)) return false
  if (layout.nest && close(layout.nest, 3)) return false
  if (layout.cave && close(layout.cave, 8)) return false
  if (layout.obstacle && (close(layout.obstacle, 4) || close(layout.obstacle.reward, 3))) return false
  return !onRoad(layout, x, z, pad) && !waterWithin(layout, x, z, 0.6 * pad)
}
