/** The tall grass in which wild creatures live. */
import { HALF } from './grid.ts'
import type { Layout, Meadow } from './record.ts'
import { onRoad } from './roads.ts'
import { waterDistance, waterWithin } from './water.ts'

// biome-ignore format: a table reads best with one meadow a line
const MEADOWS: readonly (readonly [x: number, z: number, rx: number, rz: number, habitat?: 'flowers'])[] = [
  [14, 98, 15, 10],
  [-17, 112, 13, 8],
  [14, 68, 9, 13],
  [-14, 58, 9, 12],
  [18, -104, 15, 10],
  [-20, -114, 13, 7],
  [18, -64, 10, 12],
  [-17, -80, 10, 9],
  [-102, 8, 13, 24],
  [102, -22, 13, 24],
  [96, 72, 15, 12, 'flowers'],
  [-96, -92, 13, 13, 'flowers'],
  [34, -58, 9, 7, 'flowers'],
  [-32, 72, 10, 9, 'flowers'],
  [78, -96, 12, 9],
  [-78, 100, 12, 9],
]

/** Grows tall grass wherever one of the meadows fits between water, buildings and what else needs its ground. */
export function growMeadows(layout: Layout): void {
  for (const [designX, z, rx, rz, habitat] of MEADOWS) {
    const x = layout.mirror * designX
    if (!isFree(layout, x, z, rx, rz)) continue
    // reeds on the shore
    const wet = waterDistance(layout, x, z) < Math.max(rx, rz) + 5
    addMeadow(layout, { x, z, rx, rz, habitat: habitat ?? (wet ? 'water' : 'grass') })
  }
  // beside the professor's dome, for the very first battle
  if (layout.region === 0)
    addMeadow(layout, { x: -6, z: -8, rx: 3.6, rz: 2.6, habitat: 'grass', nocut: true })
}

function addMeadow(layout: Layout, meadow: Omit<Meadow, 'w' | 'd' | 'seed'>): void {
  layout.grass.push({
    ...meadow,
    w: 2 * meadow.rx,
    d: 2 * meadow.rz,
    seed: layout.grass.length * 1.7 + layout.region,
  })
}

function isFree(layout: Layout, x: number, z: number, rx: number, rz: number): boolean {
  const near = 0.6 * Math.min(rx, rz)
  if (waterDistance(layout, x, z) < near + 2) return false
  if (Math.abs(x) + rx > HALF - 18 || Math.abs(z) + rz > HALF - 12) return false
  for (const b of layout.buildings) {
    if (Math.abs(x - b.x) < b.w / 2 + rx + 3 && Math.abs(z - b.z) < b.d / 2 + rz + 3) return false
  }
  for (const area of layout.areas) if (Math.hypot(x - area.x, z - area.z) < area.r + near) return false
  return Math.hypot(x - layout.plaza.x, z - layout.plaza.z) >= layout.plaza.r + Math.max(rx, rz)
}

/**
 * The meadow that covers a point, if any. Wild creatures are met exactly where this answers, and the scene
 * grows its tall grass by it.
 */
export function grassAt(
  layout: Pick<Layout, 'grass' | 'roads' | 'water'>,
  x: number,
  z: number,
): Meadow | null {
  for (const meadow of layout.grass) {
    if (!covers(meadow, x, z)) continue
    if (meadow.nocut) return meadow
    return onRoad(layout, x, z, 0.4) || waterWithin(layout, x, z, 0.8) ? null : meadow
  }
  return null
}

function covers(meadow: Meadow, x: number, z: number): boolean {
  const dx = (x - meadow.x) / meadow.rx
  const dz = (z - meadow.z) / meadow.rz
  const k = dx * dx + dz * dz
  if (k > 1.3) return false
  const angle = Math.atan2(dz, dx)
  const outline = 1 + 0.12 * Math.sin(3 * angle + meadow.seed) + 0.06 * Math.sin(7 * angle + 2 * meadow.seed)
  return k <= outline * outline
}
