/** Scatters trees, bushes and rocks over the land. */
import type { Noise } from '../../core/noise.ts'
import type { Rng } from '../../core/rng.ts'
import type { TreeType } from './biomes.ts'
import { clearOf } from './clear.ts'
import { heightAt, slopeAt } from './grid.ts'
import type { Layout, Rock, Spot } from './record.ts'

/** Woods stand in clusters: between them most plants are left out. */
export function scatterPlants(layout: Layout, rng: Rng, noise: Noise): void {
  const { density, trees } = layout.cfg
  const target = Math.round(600 * density)
  const types = Object.entries(trees) as [TreeType | 'bush', number][]
  const total = types.reduce((sum, [, weight]) => sum + weight, 0)
  const pickType = () => {
    let left = rng.next() * total
    for (const [type, weight] of types) {
      left -= weight
      if (left <= 0) return type
    }
    return types[0]![0]
  }

  for (let tries = 12 * target; tries > 0 && layout.trees.length + layout.bushes.length < target; tries--) {
    const x = (rng.next() - 0.5) * 252
    const z = (rng.next() - 0.5) * 252
    const cluster = noise.fbm(0.03 * x + 50, 0.03 * z - 20, 3)
    if (cluster < 0.47 - 0.06 * density && rng.next() < 0.75) continue
    const type = pickType()
    const room = ROOM[type] ?? { pad: 2, apart: 3.2 }
    const neighbours: readonly Spot[] = type === 'bush' ? layout.bushes : layout.trees
    if (!clearOf(layout, x, z, room.pad) || slopeAt(layout, x, z) > 1.1) continue
    if (neighbours.some(n => Math.abs(n.x - x) < room.apart && Math.abs(n.z - z) < room.apart)) continue
    const s = type === 'giant' ? 1.4 + 0.4 * rng.next() : 0.8 + 0.55 * rng.next()
    const plant = { x, z, s, ry: 2 * Math.PI * rng.next(), y: heightAt(layout, x, z) }
    if (type === 'bush') layout.bushes.push({ type, ...plant })
    else layout.trees.push({ type, ...plant })
  }
}

/** Metres kept from everything that was placed, and from plants of the same list. */
const ROOM: Partial<Record<TreeType | 'bush', { pad: number; apart: number }>> = {
  bush: { pad: 0.8, apart: 1.6 },
  giant: { pad: 6, apart: 14 },
}

export function scatterRocks(layout: Layout, rng: Rng): void {
  const target = Math.round(100 * layout.cfg.rocks)
  for (let tries = 15 * target; tries > 0 && layout.rocks.length < target; tries--) {
    const x = (rng.next() - 0.5) * 254
    const z = (rng.next() - 0.5) * 254
    if (!clearOf(layout, x, z, 1)) continue
    if (layout.trees.some(tree => (tree.x - x) ** 2 + (tree.z - z) ** 2 < 9)) continue
    const s = 0.5 + 1.5 * rng.next()
    const ry = 6 * rng.next()
    layout.rocks.push({ x, z, s, ry, y: heightAt(layout, x, z), kind: rng.next() < 0.3 ? 'flat' : 'round' })
  }
  layout.rocks = layout.rocks.filter(rock => restsOn(layout, rock))
}

/** Whatever lies on a wall or over an edge has rolled down. */
function restsOn(layout: Layout, { x, y, z, s }: Rock): boolean {
  for (let angle = 0; angle < 6; angle += Math.PI / 4) {
    const rise = heightAt(layout, x + s * Math.cos(angle), z + s * Math.sin(angle)) - y
    if (Math.abs(rise) > 0.75 * s) return false
  }
  return true
}
