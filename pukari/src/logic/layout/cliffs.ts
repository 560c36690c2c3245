/** Gives the cliffs around a region their final shape. */
import { type Noise, smoothstep } from '../../core/noise.ts'
import { CELL, CELLS, HALF, VERTICES } from './grid.ts'
import type { Layout } from './record.ts'

/** Half the width of the level ground between the cliffs at a gate, in metres. */
const FLOOR = 8.75
/** Rows of the height grid, from the region's edge, in which the cliffs stand. */
const DEPTH = 21

/**
 * Lets the cliffs that close a region lean back at the gates and towards the sea, as weather leaves them; they stay too
 * steep to climb. It comes after all that grows, whose places hang on the ground that it found.
 */
export function weatherCliffs(layout: Layout, noise: Noise): void {
  if (layout.cfg.water === 'clouds') return
  openGorges(layout, noise)
  if (layout.water.some(body => body.kind === 'bay' || (body.kind === 'sea' && !body.cliff)))
    slopeToSea(layout)
}

function slopeToSea({ heights, waterDist }: Layout): void {
  for (let vertex = 0; vertex < heights.length; vertex++) {
    const shore = waterDist[vertex]!
    const [column, row] = [vertex % VERTICES, Math.floor(vertex / VERTICES)]
    const inwards = Math.min(column, row, CELLS - column, CELLS - row)
    if (shore < -3 || shore > 24 || inwards > DEPTH) continue
    const inland = Math.max(0, shore - 2)
    const lean = 0.6 + 1.2 * inland + 0.02 * inland ** 2
    const height = heights[vertex]!
    // the shore within the region stays as it is
    if (height > lean) heights[vertex] = height + (lean - height) * smoothstep(DEPTH, DEPTH - 5, inwards)
  }
}

function openGorges({ gates, heights }: Layout, noise: Noise): void {
  for (const { z: gate } of gates) {
    const end = Math.sign(gate)
    for (let inwards = 0; inwards <= DEPTH; inwards++) {
      const z = end * (HALF - inwards * CELL)
      const row = (end > 0 ? CELLS - inwards : inwards) * VERTICES
      const floor = heights[row + (VERTICES >> 1)]!
      for (let column = 0; column < VERTICES; column++) {
        const x = column * CELL - HALF
        const out = Math.abs(x) - FLOOR
        if (out <= 0 || out > 20) continue
        const bulge = 1 + 1.1 * (noise.fbm(0.09 * x + 31, 0.09 * z, 2) - 0.5)
        heights[row + column] = Math.min(
          heights[row + column]!,
          floor + (1.5 * out + 0.09 * out * out) * bulge,
        )
      }
    }
  }
}
