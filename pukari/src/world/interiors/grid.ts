/** Where one can walk in a room. */
import type { RectGrid } from '../types.ts'

/** How close one gets to a wall, in metres. */
const WALL_MARGIN = 0.6

export function rectGrid(w: number, d: number): RectGrid {
  const blocks: RectGrid['blocks'] = []
  const dyn: RectGrid['dyn'] = []
  return {
    w,
    d,
    blocks,
    dyn,
    block(x, z, halfWidth, halfDepth) {
      blocks.push([x - halfWidth, z - halfDepth, x + halfWidth, z + halfDepth])
    },
    at(x, z) {
      if (Math.abs(x) > w / 2 - WALL_MARGIN || Math.abs(z) > d / 2 - WALL_MARGIN) return 1
      if (blocks.some(([x0, z0, x1, z1]) => x > x0 && x < x1 && z > z0 && z < z1)) return 1
      return dyn.some(blocks => blocks(x, z)) ? 1 : 0
    },
  }
}
