/** Where small plants may grow. */
import { CELL, CELLS, HALF, type Layout, onRoad, slopeAt } from '../../logic/layout.ts'
import { footprint } from '../../logic/walkgrid.ts'

export function isOpen(L: Layout, x: number, z: number): boolean {
  if (Math.abs(x) > HALF - 4 || Math.abs(z) > HALF - 4) return false
  const { plaza } = L
  if (Math.hypot(x - plaza.x, z - plaza.z) <= plaza.r + 0.5) return false
  return !waterNear(L, x, z) && !isSteep(L, x, z) && !insideBuilding(L, x, z) && !onRoad(L, x, z, 0.4)
}

/** Bare rock, on which nobody can stand. */
export function isSteep(L: Layout, x: number, z: number): boolean {
  return slopeAt(L, x, z) > 0.95
}

/** Also within the puzzle's square and the glass dome. */
export function insideBuilding(L: Layout, x: number, z: number): boolean {
  for (const building of L.buildings) {
    const { hw, hd } = footprint(building)
    if (Math.abs(x - building.x) < hw + 0.5 && Math.abs(z - building.z) < hd + 0.5) return true
  }
  const { puzzle, dome } = L
  if (puzzle) {
    const reach = puzzle.size / 2 + 1
    if (Math.abs(x - puzzle.x) < reach && Math.abs(z - puzzle.z) < reach) return true
  }
  return dome !== undefined && Math.hypot(x - dome.x, z - dome.z) < dome.r
}

export function waterNear({ waterDist }: Layout, x: number, z: number): boolean {
  const i = Math.round((x + HALF) / CELL)
  const j = Math.round((z + HALF) / CELL)
  return (waterDist[j * (CELLS + 1) + i] ?? 10) < 1.2
}
