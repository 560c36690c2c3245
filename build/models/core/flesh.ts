/** Turns a sketch into skinned triangles, sorted by mesh and colour. */
import { cutByPaint, type PaintedMesh } from './borders.ts'
import { type Field, fieldOf, mirrorField, normalAt, snap, type Volume } from './field.ts'
import { type Mesh, mirrorMesh, pointAt } from './mesh.ts'
import { join, mirror, type Shape } from './shapes.ts'
import { simplify } from './simplify.ts'
import { type Skeleton, skeletonOf } from './skeleton.ts'
import type { BoneRecord, Paint, Sketch, Skin, Stain } from './sketch.ts'
import { type Hold, type Influence, skinning } from './skin.ts'
import { surfaceOf } from './surface.ts'
import { add, length, scale, subtract, type Vec } from './vector.ts'

export interface Detail {
  /** Triangles that the whole figure may have. */
  triangles: number
  /** Edge of the cells in which a body is first built; nothing thinner than this survives. */
  cell: number
  /** Width over which the skin passes from bone to bone. */
  soft: number
}

/** A piece of one colour. */
export interface SkinnedMesh extends Mesh {
  skin: string
  paint: Paint
  influences: Influence[]
}

export interface Body {
  skeleton: Skeleton
  meshes: SkinnedMesh[]
}

const sides = [1, -1] as const

export function fleshOut(sketch: Sketch, detail: Detail): Body {
  const skeleton = skeletonOf(sketch)
  const skins = sketch.skins.filter(skin => skin.pieces.length > 0)
  const influences = skins.map(skin => holdOf(skin, skeleton, detail.soft))
  const extras = skins.map((skin, i) => [
    ...partsOf(skin, skeleton),
    ...drawingsOf(skin, skeleton, influences[i]!),
  ])
  const bodies = skins.map(skin => fineBody(skin, detail.cell))
  const budgets = budgetsOf(skins, bodies, extras, detail.triangles)
  const meshes = skins.flatMap((skin, i) => {
    const body = bodies[i]
    if (!body) return extras[i]!
    const light = simplify(body, budgets[i]!, 0.02)
    return [...sorted(skin, light, influences[i]!), ...extras[i]!]
  })
  return { skeleton, meshes }
}

const trianglesOf = (meshes: readonly Mesh[]): number =>
  meshes.reduce((sum, mesh) => sum + mesh.indices.length / 3, 0)

/** What parts and drawings leave goes to the welded bodies: as much as they ask for, else by their surface. */
function budgetsOf(
  skins: readonly Skin[],
  bodies: readonly (PaintedMesh | null)[],
  extras: readonly SkinnedMesh[][],
  triangles: number,
): number[] {
  const asked = skins.map((skin, i) => skin.triangles && skin.triangles - trianglesOf(extras[i]!))
  const sharing = bodies.filter((body, i) => body && asked[i] === undefined) as PaintedMesh[]
  const given = asked.reduce<number>((sum, each) => sum + (each ?? 0), 0)
  const left = triangles - trianglesOf(extras.flat()) - given
  return bodies.map((body, i) => {
    const budget = asked[i] ?? (left * trianglesOf(body ? [body] : [])) / trianglesOf(sharing)
    if (body && budget < 60) throw new Error(`Parts and drawings leave no triangles for ${skins[i]!.name}.`)
    return Math.floor(budget)
  })
}

/** A volume and its twin: one shape where they touch, so that neither is melted before the other. */
function twins(shape: Shape, melt: number): Shape[] {
  const apart = Math.abs(shape.centre[0]) > shape.reach + melt
  return apart ? [shape, mirror(shape)] : [join(melt, shape, mirror(shape))]
}

function volumesOf(skin: Skin): Volume[] {
  return skin.pieces.flatMap(piece => {
    if (piece.kind !== 'flesh' && piece.kind !== 'hollow') return []
    const { shape, melt, paint, both } = piece
    const shapes = both ? twins(shape, melt) : [shape]
    return shapes.map(each => ({ shape: each, melt, paint, hollow: piece.kind === 'hollow' }))
  })
}

function fineBody(skin: Skin, cell: number): PaintedMesh | null {
  const volumes = volumesOf(skin)
  if (volumes.length === 0) return null
  return painted(volumes, cell, at => stainedAt(skin.stains, at, paintOf(volumes, at)))
}

function painted(volumes: readonly Volume[], cell: number, paint: (at: Vec) => Paint): PaintedMesh {
  const field = fieldOf(volumes)
  return cutByPaint(surfaceOf(volumes, cell), {
    snap: at => snap(field, at, 2),
    normal: at => normalAt(field, at),
    paint,
  })
}

/** The paint of the nearest volume, or that of a hole's wall. */
function paintOf(volumes: readonly Volume[], at: Vec): Paint {
  let nearest = Infinity
  let paint = 'main'
  for (const volume of volumes) {
    const d = volume.shape.distance(...at)
    if (volume.hollow ? Math.abs(d) < 0.003 : d < nearest) {
      nearest = volume.hollow ? -Infinity : d
      paint = volume.paint
    }
  }
  return paint
}

const stainedAt = (stains: readonly Stain[], [x, y, z]: Vec, bare: Paint): Paint =>
  stains.reduce((paint, { shape, paint: stain, on, both }) => {
    const isInside = () => shape.distance(x, y, z) < 0 || (both && shape.distance(-x, y, z) < 0)
    return (!on || on === paint) && isInside() ? stain : paint
  }, bare)

/** Splits a mesh by colour. */
function sorted(skin: Skin, body: PaintedMesh, influenceAt: (at: Vec) => Influence): SkinnedMesh[] {
  const meshes = new Map<Paint, SkinnedMesh>()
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
      mesh.influences.push(influenceAt(place))
    }
    mesh.indices.push(point)
  }
  return [...meshes.values()]
}

/** Which bones the welded skin follows. */
function holdOf(skin: Skin, { joints, jointOf }: Skeleton, soft: number): (at: Vec) => Influence {
  const holds: Hold[] = skin.pieces.flatMap(piece => {
    if (piece.kind !== 'claim' && !(piece.kind === 'flesh' && piece.holds)) return []
    const left = { joint: jointOf(piece.bone, 1), shape: piece.shape }
    return piece.both ? [left, { joint: jointOf(piece.bone, -1), shape: mirror(piece.shape) }] : [left]
  })
  return skinning(joints, holds, soft)
}

function partsOf(skin: Skin, { jointOf }: Skeleton): SkinnedMesh[] {
  const stains = skin.stains.filter(stain => stain.on)
  return skin.pieces.flatMap(piece => {
    if (piece.kind === 'solid') {
      const { mesh, paint, bone, both } = piece
      return sides.slice(0, both ? 2 : 1).map(side => ({
        ...(side === 1 ? mesh : mirrorMesh(mesh)),
        skin: skin.name,
        paint,
        influences: Array.from(
          { length: mesh.positions.length / 3 },
          () => [[jointOf(bone, side), 1]] as const,
        ),
      }))
    }
    if (piece.kind !== 'part') return []
    const { shape, paint, triangles, bone, both } = piece
    const cell = Math.max(shape.reach / 60, Math.min(shape.reach / 14, shape.thin / 2.5))
    return sides.slice(0, both ? 2 : 1).flatMap(side => {
      const volume = { shape: side === 1 ? shape : mirror(shape), paint, melt: 0, hollow: false }
      const fine = painted([volume], cell, at => stainedAt(stains, at, paint))
      const influence: Influence = [[jointOf(bone, side), 1]]
      return sorted(skin, simplify(fine, triangles, shape.reach / 10), () => influence)
    })
  })
}

/** A drawing's extent and how many others lie under it. */
interface Layer {
  centre: Vec
  reach: number
  level: number
}

function layerOn(below: readonly Layer[], { positions }: Mesh, side: 1 | -1): Layer {
  const points = Array.from({ length: positions.length / 3 }, (_, i) => pointAt(positions, i))
  const [x, y, z] = scale(points.reduce(add), 1 / points.length)
  const centre: Vec = [x * side, y, z]
  const reach = Math.max(...points.map(point => length(subtract(point, [x, y, z]))))
  const covered = below.filter(layer => length(subtract(layer.centre, centre)) < layer.reach + reach)
  return { centre, reach, level: Math.max(-1, ...covered.map(layer => layer.level)) + 1 }
}

type InfluenceAt = (at: Vec) => Influence

const holdsSkin = (skin: Skin, bone: BoneRecord): boolean =>
  skin.pieces.some(piece => piece.bone === bone && (piece.kind === 'claim' || piece.kind === 'flesh'))

/**
 * Drawings move with the skin under them. A bone that has no skin of its own, like an eye's, takes the place of the
 * bone that it sits on.
 */
function followerOf(
  skin: Skin,
  bone: BoneRecord,
  side: 1 | -1,
  { jointOf }: Skeleton,
  influenceAt: InfluenceAt,
): InfluenceAt {
  if (holdsSkin(skin, bone)) return influenceAt
  const own = jointOf(bone, side)
  let host = bone.parent
  while (host && !holdsSkin(skin, host)) host = host.parent
  const hosting = host && jointOf(host, side)
  return at => {
    const influence = influenceAt(at)
    const sits = influence.some(([joint]) => joint === hosting)
    return sits ? influence.map(([joint, weight]) => [joint === hosting ? own : joint, weight]) : [[own, 1]]
  }
}

function drawingsOf(skin: Skin, skeleton: Skeleton, influenceAt: InfluenceAt): SkinnedMesh[] {
  const field: Field = fieldOf([
    ...volumesOf(skin),
    ...skin.pieces.flatMap(piece =>
      piece.kind === 'part'
        ? (piece.both ? [piece.shape, mirror(piece.shape)] : [piece.shape]).map(shape => ({
            shape,
            paint: piece.paint,
            melt: 0,
            hollow: false,
          }))
        : [],
    ),
  ])
  const fields = { 1: field, [-1]: mirrorField(field) } as Record<1 | -1, Field>
  const below: Layer[] = []
  return skin.pieces.flatMap(piece => {
    if (piece.kind !== 'drawn') return []
    const { drawing, bone, both } = piece
    return sides.slice(0, both ? 2 : 1).map(side => {
      const flat = drawing.trace(fields[side], side, 0)
      const layer = layerOn(below, flat, side)
      const mesh = layer.level === 0 ? flat : drawing.trace(fields[side], side, layer.level)
      below.push(layer)
      const placed = side === 1 ? mesh : mirrorMesh(mesh)
      const follow = followerOf(skin, bone, side, skeleton, influenceAt)
      const influences = Array.from({ length: placed.positions.length / 3 }, (_, i) =>
        follow(pointAt(placed.positions, i)),
      )
      return { ...placed, skin: skin.name, paint: drawing.paint, influences }
    })
  })
}
