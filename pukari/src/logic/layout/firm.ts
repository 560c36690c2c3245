/** Moves a thing that lies in water or on a steep slope to the nearest firm ground within 14 m. */
import { slopeAt } from './grid.ts'
import type { Layout, Spot } from './record.ts'
import { waterWithin } from './water.ts'

export function settle(layout: Layout, thing: Spot): void {
  if (isFirm(layout, thing.x, thing.z)) return
  for (let distance = 1; distance <= 14; distance++) {
    for (let k = 0; k < 12; k++) {
      const angle = (2 * Math.PI * k) / 12
      const x = thing.x + Math.cos(angle) * distance
      const z = thing.z + Math.sin(angle) * distance
      if (!isFirm(layout, x, z)) continue
      thing.x = x
      thing.z = z
      return
    }
  }
}

function isFirm(layout: Layout, x: number, z: number): boolean {
  if (Math.abs(x) >= 122 || Math.abs(z) >= 122 || waterWithin(layout, x, z, 2.5)) return false
  const even = (dx: number, dz: number) => slopeAt(layout, x + dx, z + dz) < 0.6
  return even(0, 0) && even(1, 0) && even(-1, 0) && even(0, 1) && even(0, -1)
}
