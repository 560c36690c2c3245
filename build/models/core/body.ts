/** The welded skin of a body: volumes melted into one surface, cut where its colour changes. */
import { cutByPaint, type PaintedMesh } from './borders.ts'
import { fieldOf, normalAt, snap, type Volume } from './field.ts'
import { type Mesh, pointAt } from './mesh.ts'
import type { Paint } from './paint.ts'
import { join, mirror, type Shape } from './shapes.ts'
import type { Skin, Stain } from './sketch.ts'
import type { Influence, InfluenceAt } from './skin.ts'
import { surfaceOf } from './surface.ts'
import type { Vec } from './vector.ts'

/** A piece of one colour. */
export interface SkinnedMesh extends Mesh {
  skin: string
  paint: Paint
  influences: Influence[]
}

/** A volume and its twin: one shape where they touch, so that neither is melted before the other. */
function twins(shape: Shape, melt: number): Shape[] {
  // The twins stay separate only if neither can reach the plane x = 0, even with its melting. With
  // reach 0.1 and melt 0.05, a centre at x = 0.2 gives two volumes, one at x = 0.12 a single
  // joined shape.
  const apart = Math.abs(shape.centre[0]) > shape.reach + melt
  return apart ? [shape, mirror(shape)] : [join(melt, shape, mirror(shape))]
}

/**
 * Solid and drawn pieces yield no volume. The order of the pieces is kept, and it decides ties in
 * `paintOf`.
 */
export function volumesOf(skin: Skin): Volume[] {
  return skin.pieces.flatMap(piece => {
    if (piece.kind !== 'flesh' && piece.kind !== 'hollow') return []
    const { shape, melt, paint, both } = piece
    const shapes = both ? twins(shape, melt) : [shape]
    return shapes.map(each => ({ shape: each, melt, paint, hollow: piece.kind === 'hollow' }))
  })
}

/**
 * Gives null for a skin made only of solid or drawn pieces. Stains go over the paint of the
 * volumes, so they colour the surface without changing its form.
 */
export function fineBody(skin: Skin, cell: number): PaintedMesh | null {
  const volumes = volumesOf(skin)
  if (volumes.length === 0) return null
  return painted(volumes, cell, at => stainedAt(skin.stains, at, paintOf(volumes, at)))
}

export function painted(volumes: readonly Volume[], cell: number, paint: (at: Vec) => Paint): PaintedMesh {
  const field = fieldOf(volumes)
  return cutByPaint(surfaceOf(volumes, cell), {
    snap: at => snap(field, at, 2),
    normal: at => normalAt(field, at),
    paint,
  })
}

/** The paint of the nearest volume, or that of a hole's wall. */
function paintOf(volumes: readonly Volume[], at: Vec): Paint {
  // `main` is left only if no volume claims the place.
  let nearest = Infinity
  let paint = 'main'
  for (const volume of volumes) {
    const d = volume.shape.distance(...at)
    // A hollow counts only within 0.003 of its wall, but then it beats every solid: nearest drops
    // to -Infinity, which no later distance can undercut. Of several such walls the last one wins.
    if (volume.hollow ? Math.abs(d) < 0.003 : d < nearest) {
      nearest = volume.hollow ? -Infinity : d
      paint = volume.paint
    }
  }
  return paint
}

/**
 * Stains apply in order, each seeing the paint left by those before it. On a `main` body, a white
 * stain followed by a black one with `on` set to white shows black only where the two overlap. The
 * twin is tested by mirroring the point instead of the shape.
 */
export const stainedAt = (stains: readonly Stain[], [x, y, z]: Vec, bare: Paint): Paint =>
  stains.reduce((paint, { shape, paint: stain, on, both }) => {
    const isInside = () => shape.distance(x, y, z) < 0 || (both && shape.distance(-x, y, z) < 0)
    return (!on || on === paint) && isInside() ? stain : paint
  }, bare)

/** Splits a mesh by colour. */
export function sorted(skin: Skin, body: PaintedMesh, influenceAt: InfluenceAt): SkinnedMesh[] {
  const meshes = new Map<Paint, SkinnedMesh>()
  // From a point's index in the body to its index in its own colour's mesh. One map serves all
  // colours because a point of a painted mesh has just one paint.
  const moved = new Map<number, number>()
  for (const index of body.indices) {
    const paint = body.paints[index]!
    let mesh = meshes.get(paint)
    if (!mesh) {
      mesh = { skin: skin.name, paint, positions: [], normals: [], indices: [], influences: [] }
      meshes.set(paint, mesh)
    }
    let point = moved.get(index)
    if (point === undefined) {
      point = mesh.influences.length
      moved.set(index, point)
      const place = pointAt(body.positions, index)
      mesh.positions.push(...place)
      mesh.normals.push(...pointAt(body.normals, index))
      // Influences are asked for by place alone, not by paint, so both sides of a colour border
      // are looked up alike.
      mesh.influences.push(influenceAt(place))
    }
    mesh.indices.push(point)
  }
  return [...meshes.values()]
}
