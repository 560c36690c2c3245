/** Turns a body's volumes into a fine mesh: surface nets whose points are then drawn onto the true surface. */
import { fieldOf, normalAt, snap, type Volume, volumesNear } from './field.ts'
import type { Mesh } from './mesh.ts'
import type { Vec } from './vector.ts'

/** Cells along the edge of a block; blocks far from the surface are never looked into. */
const blockCells = 8

interface Grid {
  origin: Vec
  cell: number
  size: readonly [number, number, number]
}

/**
 * The box covers only solid volumes of finite reach, so at least one is needed; with none the
 * bounds stay infinite and no grid can be allocated.
 */
function gridAround(volumes: readonly Volume[], cell: number): Grid {
  const low = [Infinity, Infinity, Infinity]
  const high = [-Infinity, -Infinity, -Infinity]
  for (const { shape, hollow } of volumes) {
    // A hollow only takes away, so it can't widen the figure, and an endless shape would make the
    // grid endless.
    if (hollow || !Number.isFinite(shape.reach)) continue
    for (let axis = 0; axis < 3; axis++) {
      low[axis] = Math.min(low[axis]!, shape.centre[axis]! - shape.reach)
      high[axis] = Math.max(high[axis]!, shape.centre[axis]! + shape.reach)
    }
  }
  // The size is rounded up to whole blocks, since sampling walks block by block. An extent of 1
  // with cells of 0.02 gives 1.08 / 0.16 = 6.75, hence 7 blocks or 56 cells. Two cells of the
  // margin lie below the low end, the rest above the high end.
  const blocks = low.map((from, axis) => Math.ceil((high[axis]! - from + 4 * cell) / (cell * blockCells)))
  return {
    origin: [low[0]! - 2 * cell, low[1]! - 2 * cell, low[2]! - 2 * cell],
    cell,
    size: [blocks[0]! * blockCells, blocks[1]! * blockCells, blocks[2]! * blockCells],
  }
}

/** Distances at the corners of all cells near the surface; everywhere else only the sign is right. */
function sample(volumes: readonly Volume[], { origin, cell, size }: Grid): [Float32Array, Vec[]] {
  const [nx, ny, nz] = [size[0] + 1, size[1] + 1, size[2] + 1]
  // Positive means outside, so blocks that are skipped below count as empty space.
  const distances = new Float32Array(nx * ny * nz).fill(1)
  const busy: Vec[] = []
  const span = blockCells * cell
  // Half the block's diagonal: the ball around the middle that just holds the whole block.
  const radius = (span * Math.sqrt(3)) / 2
  for (let bz = 0; bz < size[2]; bz += blockCells) {
    for (let by = 0; by < size[1]; by += blockCells) {
      for (let bx = 0; bx < size[0]; bx += blockCells) {
        const middle: Vec = [
          origin[0] + bx * cell + span / 2,
          origin[1] + by * cell + span / 2,
          origin[2] + bz * cell + span / 2,
        ]
        const near = volumesNear(volumes, middle, radius)
        // Where only hollows are near there is nothing to cut from, and the corners keep their 1.
        if (!near.some(volume => !volume.hollow)) continue
        const field = fieldOf(near)
        const d = field.distance(...middle)
        // distances of flat eggs are estimates, hence the wide margin
        const isBusy = Math.abs(d) < radius * 2.5
        if (isBusy) busy.push([bx, by, bz])
        // Eight cells have nine corners, so the loops include the far end. Neighbouring blocks
        // share those corners, and the later block writes them again.
        for (let k = 0; k <= blockCells; k++) {
          for (let j = 0; j <= blockCells; j++) {
            let at = bx + nx * (by + j + ny * (bz + k))
            const [y, z] = [origin[1] + (by + j) * cell, origin[2] + (bz + k) * cell]
            // x runs fastest in the array, so one step in x is one step of `at`; `stride` in
            // `surfaceOf` relies on this order.
            for (let i = 0; i <= blockCells; i++, at++) {
              distances[at] = isBusy ? field.distance(origin[0] + (bx + i) * cell, y, z) : d
            }
          }
        }
      }
    }
  }
  return [distances, busy]
}

/**
 * The bits of the index are the coordinates: corner 5 is (1, 0, 1).
 */
const corners = Array.from({ length: 8 }, (_, i) => [i & 1, (i >> 1) & 1, i >> 2] as const)
/**
 * Pairs of corners that differ in one coordinate, each taken once: the twelve edges of a cell.
 */
const edges = corners.flatMap((a, i) =>
  corners.flatMap((b, j) => {
    const apart = Math.abs(a[0] - b[0]) + Math.abs(a[1] - b[1]) + Math.abs(a[2] - b[2])
    return j > i && apart === 1 ? [[i, j] as const] : []
  }),
)

/**
 * Gives each busy cell that the surface crosses one point, then joins the points across the
 * crossed edges, and finally lets `settle` move them and add the normals.
 */
export function surfaceOf(volumes: readonly Volume[], cell: number): Mesh {
  const grid = gridAround(volumes, cell)
  const { origin, size } = grid
  const [distances, busy] = sample(volumes, grid)
  const stride = [1, size[0] + 1, (size[0] + 1) * (size[1] + 1)] as const
  const offsets = corners.map(([x, y, z]) => x * stride[0] + y * stride[1] + z * stride[2])
  const vertexOf = new Map<number, number>()
  const positions: number[] = []
  const indices: number[] = []

  for (const [bx, by, bz] of busy) {
    for (let z = bz; z < bz + blockCells; z++) {
      for (let y = by; y < by + blockCells; y++) {
        for (let x = bx; x < bx + blockCells; x++) {
          const at = x + y * stride[1] + z * stride[2]
          let [sx, sy, sz, crossings] = [0, 0, 0, 0]
          for (const [i, j] of edges) {
            const [a, b] = [distances[at + offsets[i]!]!, distances[at + offsets[j]!]!]
            // Zero counts as outside. Past this line the signs differ, so `a - b` below can't be
            // zero.
            if (a < 0 === b < 0) continue
            // The crossing by linear interpolation: -0.01 and 0.03 give t = 0.25, a quarter of the
            // way from the first corner.
            const t = a / (a - b)
            const [from, to] = [corners[i]!, corners[j]!]
            sx += from[0] + (to[0] - from[0]) * t
            sy += from[1] + (to[1] - from[1]) * t
            sz += from[2] + (to[2] - from[2]) * t
            crossings++
          }
          if (crossings === 0) continue
          // The key is the array index of the cell's lowest corner, so the pass below finds
          // neighbouring cells by subtracting strides.
          vertexOf.set(at, positions.length / 3)
          positions.push(
            origin[0] + (x + sx / crossings) * cell,
            origin[1] + (y + sy / crossings) * cell,
            origin[2] + (z + sz / crossings) * cell,
          )
        }
      }
    }
  }

  // every cell edge that crosses the surface joins the four cells around it
  for (const at of vertexOf.keys()) {
    // Only the three edges that leave the cell's lowest corner are looked at; the others belong to
    // neighbours, so no face is made twice.
    for (let axis = 0; axis < 3; axis++) {
      const [a, b] = [distances[at]!, distances[at + stride[axis]!]!]
      if (a < 0 === b < 0) continue
      const [u, v] = [stride[(axis + 1) % 3]!, stride[(axis + 2) % 3]!]
      const around = [vertexOf.get(at - u - v), vertexOf.get(at - v), vertexOf.get(at), vertexOf.get(at - u)]
      // A face needs the points of all four cells around the edge.
      if (around.includes(undefined)) continue
      const [p, q, r, s] = around as [number, number, number, number]
      // The four points run counter-clockwise seen from the positive end of the axis. That is the
      // outside when the lower end is inside; otherwise the order is reversed.
      if (a < 0) indices.push(p, q, r, p, r, s)
      else indices.push(p, r, q, p, s, r)
    }
  }
  return settle(volumes, { positions, normals: [], indices }, cell)
}

/** Draws the points onto the surface and gives them its normals. */
function settle(volumes: readonly Volume[], mesh: Mesh, cell: number): Mesh {
  const normals: number[] = []
  // Points of one block of space share a field built from nearby volumes only. These blocks are
  // counted from the space's zero, not from the grid's origin.
  const fields = new Map<string, ReturnType<typeof fieldOf>>()
  const span = cell * blockCells
  for (let i = 0; i < mesh.positions.length; i += 3) {
    const rough = mesh.positions.slice(i, i + 3) as unknown as Vec
    const [bx, by, bz] = [
      Math.floor(rough[0] / span),
      Math.floor(rough[1] / span),
      Math.floor(rough[2] / span),
    ]
    const key = `${bx},${by},${bz}`
    let field = fields.get(key)
    if (!field) {
      const middle: Vec = [(bx + 0.5) * span, (by + 0.5) * span, (bz + 0.5) * span]
      // A point is at most 0.87 spans from the middle of its block. The radius of a whole span
      // leaves about one cell over, as much as a point may move below.
      field = fieldOf(volumesNear(volumes, middle, span))
      fields.set(key, field)
    }
    const point = snap(field, rough, 3)
    const moved = Math.hypot(point[0] - rough[0], point[1] - rough[1], point[2] - rough[2])
    // A point that would travel a cell or more stays where it was, or it could tangle the
    // triangles around it.
    const settled = moved < cell ? point : rough
    for (let axis = 0; axis < 3; axis++) mesh.positions[i + axis] = settled[axis]!
    normals.push(...normalAt(field, settled))
  }
  return { ...mesh, normals }
}
