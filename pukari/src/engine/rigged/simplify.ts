/** Draws a figure's surface with fewer triangles, for when it is far away. */
import { MeshoptSimplifier } from 'meshoptimizer/simplifier'

await MeshoptSimplifier.ready

export interface Surface {
  /** Three numbers a vertex, as in `looks`. */
  position: Float32Array
  /** What must stay apart: colours from 0 to 1. */
  looks: Float32Array
}

/** Answers with corners of the same vertices. Small things vanish first. */
export function simplify(
  triangles: Uint32Array<ArrayBuffer>,
  { position, looks }: Surface,
  count: number,
): Uint32Array<ArrayBuffer> {
  if (!MeshoptSimplifier.supported || triangles.length <= count * 3) return triangles
  const weights = [1.5, 1.5, 1.5]
  const [left] = MeshoptSimplifier.simplifyWithAttributes(
    triangles,
    position,
    3,
    looks,
    3,
    weights,
    null,
    count * 3,
    1,
    ['Prune', 'Permissive'],
  )
  return new Uint32Array(left)
}
