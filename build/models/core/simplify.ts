/** Brings a fine mesh down to its budget; borders between colours stay closed. */
import { MeshoptSimplifier } from 'meshoptimizer'
import { cornersOfBorders, type PaintedMesh } from './borders.ts'
import { pointAt } from './mesh.ts'
import { relax } from './relax.ts'
import { add, cross, dot, subtract } from './vector.ts'

await MeshoptSimplifier.ready

/** Stops earlier than at the budget where the surface would move too far; `error` is in figure heights. */
export function simplify(mesh: PaintedMesh, triangles: number, error: number): PaintedMesh {
  const [indices] = MeshoptSimplifier.simplifyWithAttributes(
    new Uint32Array(mesh.indices),
    new Float32Array(mesh.positions),
    3,
    new Float32Array(mesh.normals),
    3,
    [0.05, 0.05, 0.05],
    cornersOfBorders(mesh, 0.0022),
    triangles * 3,
    error,
    ['ErrorAbsolute', 'RegularizeLight'],
  )
  const light = compact(mesh, unfold(mesh, indices))
  relax(light)
  return light
}

/** Thin triangles may have been folded over; left so, the dark outline would show through them. */
function unfold({ positions, normals }: PaintedMesh, indices: Uint32Array): Uint32Array {
  for (let i = 0; i < indices.length; i += 3) {
    const [a, b, c] = [indices[i]!, indices[i + 1]!, indices[i + 2]!]
    const from = pointAt(positions, a)
    const face = cross(subtract(pointAt(positions, b), from), subtract(pointAt(positions, c), from))
    const normal = add(add(pointAt(normals, a), pointAt(normals, b)), pointAt(normals, c))
    if (dot(face, normal) < 0) indices.set([a, c, b], i)
  }
  return indices
}

/** Drops the points that no triangle uses. */
function compact(mesh: PaintedMesh, indices: Uint32Array): PaintedMesh {
  const out: PaintedMesh = { positions: [], normals: [], indices: [], paints: [] }
  const moved = new Map<number, number>()
  for (const index of indices) {
    let point = moved.get(index)
    if (point === undefined) {
      point = out.paints.length
      moved.set(index, point)
      out.positions.push(...mesh.positions.slice(index * 3, index * 3 + 3))
      out.normals.push(...mesh.normals.slice(index * 3, index * 3 + 3))
      out.paints.push(mesh.paints[index]!)
    }
    out.indices.push(point)
  }
  return out
}
