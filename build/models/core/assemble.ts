/** Puts skinned pieces into place and together into the meshes of a file. */
import type { SkinnedMesh } from './body.ts'
import { pointAt } from './mesh.ts'
import type { Influence } from './skin.ts'
import type { Vec } from './vector.ts'
import type { NamedMesh } from './write.ts'

/**
 * Limits along each axis, in whatever space the measured positions are in.
 */
export interface Box {
  low: Vec
  high: Vec
}

/**
 * Positions are flat runs of x, y, z, so `i % 3` picks the axis. Without a single point the box
 * stays inverted, low at Infinity and high at -Infinity, and a size or shift derived from it is
 * not finite.
 */
export function boxOf(meshes: readonly { positions: readonly number[] }[]): Box {
  const low: [number, number, number] = [Infinity, Infinity, Infinity]
  const high: [number, number, number] = [-Infinity, -Infinity, -Infinity]
  for (const { positions } of meshes) {
    for (const [i, value] of positions.entries()) {
      low[i % 3] = Math.min(low[i % 3]!, value)
      high[i % 3] = Math.max(high[i % 3]!, value)
    }
  }
  return { low, high }
}

/** What moves a box's bottom to the ground and its middle over the origin. */
export const toOrigin = ({ low, high }: Box): Vec => [
  -(low[0] + high[0]) / 2,
  -low[1],
  -(low[2] + high[2]) / 2,
]

/**
 * Only the positions are new; normals, indices and any other fields are shared with the input. So
 * `place` may shift or scale evenly, but a turn or a mirroring would leave the normals pointing
 * the wrong way.
 */
export const movedAll = <M extends { positions: number[] }>(
  meshes: readonly M[],
  place: (at: Vec) => Vec,
): M[] =>
  meshes.map(mesh => ({
    ...mesh,
    positions: Array.from({ length: mesh.positions.length / 3 }, (_, i) =>
      place(pointAt(mesh.positions, i)),
    ).flat(),
  }))

/** Joins the pieces of one name; each mesh costs the game two draw calls. */
export function joined(
  pieces: readonly SkinnedMesh[],
  describe: (piece: SkinnedMesh) => {
    name: string
    material: string
    coordinate?: (normal: Vec) => readonly [number, number]
  },
): (NamedMesh & { influences: Influence[] })[] {
  const meshes = new Map<string, NamedMesh & { influences: Influence[] }>()
  for (const piece of pieces) {
    const { name, material, coordinate } = describe(piece)
    let mesh = meshes.get(name)
    // The first piece of a name settles the material and whether there are coordinates; later
    // pieces of that name must agree.
    if (!mesh) {
      mesh = { name, material, positions: [], normals: [], indices: [], influences: [] }
      if (coordinate) mesh.coordinates = []
      meshes.set(name, mesh)
    }
    // There is one influence per point, so this is the number of points already joined. It has to
    // be read before the piece's own influences are added: with 40 points present, the piece's
    // index 3 becomes 43.
    const first = mesh.influences.length
    for (const index of piece.indices) mesh.indices.push(first + index)
    for (const value of piece.positions) mesh.positions.push(value)
    for (const value of piece.normals) mesh.normals.push(value)
    mesh.influences.push(...piece.influences)
    if (!coordinate) continue
    for (let i = 0; i < piece.influences.length; i++) {
      mesh.coordinates!.push(...coordinate(pointAt(piece.normals, i)))
    }
  }
  return [...meshes.values()]
}
