/** The height grid of a region. */

/** Edge of the square region in metres; its middle is the origin. */
export const SIZE = 260
export const HALF = SIZE / 2
/** Cells of the height grid along an edge; it has one vertex more. */
export const CELLS = 208
export const CELL = SIZE / CELLS

export const VERTICES = CELLS + 1

interface Ground {
  /** Of all vertices, row by row. */
  heights: Float32Array
}

/**
 * Height of the ground. Inside a cell it lies on the same two triangles as the terrain's mesh, which cuts
 * cells from their north-east to their south-west corner, so that things stand on the ground that is drawn.
 * Outside the region the height of its edge goes on.
 */
export function heightAt(layout: Ground, x: number, z: number): number {
  const gx = Math.min(CELLS, Math.max(0, (x + HALF) / CELL))
  const gz = Math.min(CELLS, Math.max(0, (z + HALF) / CELL))
  const i = Math.min(CELLS - 1, Math.floor(gx))
  const j = Math.min(CELLS - 1, Math.floor(gz))
  const u = gx - i
  const v = gz - j
  const corner = j * VERTICES + i
  const northEast = layout.heights[corner + 1]!
  const southWest = layout.heights[corner + VERTICES]!
  if (u + v <= 1) {
    const northWest = layout.heights[corner]!
    return northWest + (northEast - northWest) * u + (southWest - northWest) * v
  }
  const southEast = layout.heights[corner + VERTICES + 1]!
  return southEast + (southWest - southEast) * (1 - u) + (northEast - southEast) * (1 - v)
}

/** Steepness of the ground: metres of rise for each metre. */
export function slopeAt(layout: Ground, x: number, z: number): number {
  const reach = 0.8
  const dx = heightAt(layout, x + reach, z) - heightAt(layout, x - reach, z)
  const dz = heightAt(layout, x, z + reach) - heightAt(layout, x, z - reach)
  return Math.sqrt(dx * dx + dz * dz) / (2 * reach)
}
