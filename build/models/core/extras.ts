/** What lies on a body without melting into it: hard parts, and drawings that hug the skin. */
import { painted, type SkinnedMesh, sorted, stainedAt, volumesOf } from './body.ts'
import { type Field, fieldOf, mirrorField } from './field.ts'
import { type Mesh, mirrorMesh, pointAt } from './mesh.ts'
import { mirror } from './shapes.ts'
import { simplify } from './simplify.ts'
import type { Skeleton } from './skeleton.ts'
import type { BoneRecord, Skin } from './sketch.ts'
import type { Influence, InfluenceAt } from './skin.ts'
import { add, length, scale, subtract, type Vec } from './vector.ts'

/**
 * The modelled side comes first, so `slice(0, 1)` keeps a piece there alone and `slice(0, 2)` adds
 * its mirror image across x.
 */
const sides = [1, -1] as const

/**
 * Solids keep their mesh as it is, while parts are built from their shape once a side and then
 * simplified, so a paired part gets its triangle allowance twice. Both hang with full weight on
 * one joint and do not bend; other kinds of piece yield nothing here.
 */
export function partsOf(skin: Skin, { jointOf }: Skeleton): SkinnedMesh[] {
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
    // The thinnest place sets the cell, held between a sixtieth and a fourteenth of the reach.
    // With reach 0.3 and thin 0.02 the bounds are 0.005 and about 0.021, so 0.02 / 2.5 = 0.008
    // stands.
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

/**
 * For side −1 the mesh comes traced in the mirrored field, so its centre is turned back in x
 * before it is compared with layers on the real body. It needs at least one point, since `reduce`
 * has no start value.
 */
function layerOn(below: readonly Layer[], { positions }: Mesh, side: 1 | -1): Layer {
  const points = Array.from({ length: positions.length / 3 }, (_, i) => pointAt(positions, i))
  const [x, y, z] = scale(points.reduce(add), 1 / points.length)
  const centre: Vec = [x * side, y, z]
  const reach = Math.max(...points.map(point => length(subtract(point, [x, y, z]))))
  const covered = below.filter(layer => length(subtract(layer.centre, centre)) < layer.reach + reach)
  // One above the highest layer it overlaps: over levels 0 and 2 it becomes 3, and over nothing −1
  // + 1 = 0.
  return { centre, reach, level: Math.max(-1, ...covered.map(layer => layer.level)) + 1 }
}

const holdsSkin = (skin: Skin, bone: BoneRecord): boolean =>
  skin.pieces.some(piece => piece.bone === bone && (piece.kind === 'claim' || piece.kind === 'flesh'))

/** Whether a place lies on a hard part of the bone. */
function partTester(skin: Skin, bone: BoneRecord, side: 1 | -1): (at: Vec) => boolean {
  const near = 0.02
  const shapes = skin.pieces.flatMap(piece => {
    if (piece.kind !== 'part' || piece.bone !== bone) return []
    return [piece.both && side === -1 ? mirror(piece.shape) : piece.shape]
  })
  return at => shapes.some(shape => shape.distance(...at) < near)
}

/**
 * Drawings move with what lies under them: a hard part of their bone, or else the skin. A bone that has no skin of its
 * own, like an eye's, takes the place of the bone that it sits on.
 */
function followerOf(
  skin: Skin,
  bone: BoneRecord,
  side: 1 | -1,
  { jointOf }: Skeleton,
  influenceAt: InfluenceAt,
): InfluenceAt {
  const own = jointOf(bone, side)
  const isOnPart = partTester(skin, bone, side)
  if (holdsSkin(skin, bone)) return at => (isOnPart(at) ? [[own, 1]] : influenceAt(at))
  let host = bone.parent
  // Climbs to the nearest ancestor with skin. If there is none, `hosting` matches no joint and the
  // drawing hangs wholly on its own bone.
  while (host && !holdsSkin(skin, host)) host = host.parent
  const hosting = host && jointOf(host, side)
  return at => {
    const influence = influenceAt(at)
    const sits = !isOnPart(at) && influence.some(([joint]) => joint === hosting)
    // Only the host's share changes hands: host 0.7 and neighbour 0.3 become own 0.7 and neighbour
    // 0.3, so the sum of the weights stays.
    return sits ? influence.map(([joint, weight]) => [joint === hosting ? own : joint, weight]) : [[own, 1]]
  }
}

export function drawingsOf(skin: Skin, skeleton: Skeleton, influenceAt: InfluenceAt): SkinnedMesh[] {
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
      // The trace at level 0 measures how far the drawing spreads; when it overlaps earlier ones,
      // it is traced again at its own level. The order of the pieces therefore decides what covers
      // what.
      const flat = drawing.trace(fields[side], side, 0)
      const layer = layerOn(below, flat, side)
      const mesh = layer.level === 0 ? flat : drawing.trace(fields[side], side, layer.level)
      below.push(layer)
      // Both sides are traced in modelled space, so the mesh must be mirrored before `follow`
      // reads it: influences and parts are looked up at real places.
      const placed = side === 1 ? mesh : mirrorMesh(mesh)
      const follow = followerOf(skin, bone, side, skeleton, influenceAt)
      const influences = Array.from({ length: placed.positions.length / 3 }, (_, i) =>
        follow(pointAt(placed.positions, i)),
      )
      return { ...placed, skin: skin.name, paint: drawing.paint, influences }
    })
  })
}
