/** Turns edges between triangles where that gives rounder ones: slivers shade badly and let the outline through. */
import type { PaintedMesh } from './borders.ts'
import { pointAt } from './mesh.ts'
import { add, cross, dot, length, subtract, unit, type Vec } from './vector.ts'

/** Changes the mesh's triangles in place. */
export function relax(mesh: PaintedMesh, rounds = 4): void {
  const { indices } = mesh
  const places = mesh.paints.map((_, i) => pointAt(mesh.positions, i))
  const normals = mesh.paints.map((_, i) => pointAt(mesh.normals, i))
  const count = places.length

  /** 1 for an even triangle that faces as its points say, 0 for a sliver or a fold. */
  const worth = (a: number, b: number, c: number): number => {
    const [ab, bc, ca] = [
      subtract(places[b]!, places[a]!),
      subtract(places[c]!, places[b]!),
      subtract(places[a]!, places[c]!),
    ]
    const face: Vec = cross(ab, subtract([0, 0, 0], ca))
    const twiceArea = length(face)
    // A triangle without area has no direction to divide out.
    if (twiceArea < 1e-12) return 0
    const agreement = dot(face, unit(add(add(normals[a]!, normals[b]!), normals[c]!))) / twiceArea
    // The first factor is 1 for equal sides: with side 1 it is 2√3 · √3/2 = 3, over 3. A face
    // tilted 60 degrees keeps only 0.5 ** 6, about 0.016.
    return (
      ((2 * Math.sqrt(3) * twiceArea) / (dot(ab, ab) + dot(bc, bc) + dot(ca, ca))) *
      Math.max(0, agreement) ** 6
    )
  }

  for (let round = 0; round < rounds; round++) {
    const cornerOf = new Map<number, number>()
    for (let i = 0; i < indices.length; i++) {
      // Keys an edge by its direction: with 100 points, 3 to 7 is 307, and a neighbour wound alike
      // holds 703.
      cornerOf.set(indices[i]! * count + indices[i % 3 === 2 ? i - 2 : i + 1]!, i)
    }
    const touched = new Set<number>()
    let turned = 0
    for (const [edge, corner] of cornerOf) {
      const [a, b] = [Math.floor(edge / count), edge % count]
      const opposite = cornerOf.get(b * count + a)
      if (a > b || opposite === undefined) continue
      const [first, second] = [Math.floor(corner / 3), Math.floor(opposite / 3)]
      // The map keeps the corners from the start of the round, so a rewritten triangle waits for
      // the next.
      if (touched.has(first) || touched.has(second)) continue
      const c = indices[first * 3 + ((corner + 2) % 3)]!
      const d = indices[second * 3 + ((opposite + 2) % 3)]!
      // Turning would double an edge that already joins c and d.
      if (c === d || cornerOf.has(c * count + d) || cornerOf.has(d * count + c)) continue
      const now = Math.min(worth(a, b, c), worth(b, a, d))
      // The worse triangle must gain clearly, from 0.5 to at least 0.551, so that an edge doesn't
      // turn back and forth.
      if (Math.min(worth(a, d, c), worth(b, c, d)) < now * 1.1 + 1e-3) continue
      // Both new triangles keep the winding of the old pair.
      indices.splice(first * 3, 3, a, d, c)
      indices.splice(second * 3, 3, b, c, d)
      touched.add(first).add(second)
      turned++
    }
    if (turned === 0) return
  }
}
