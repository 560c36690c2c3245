/** Turns a sketch into skinned triangles, sorted by mesh and colour. */

import { fineBody, type SkinnedMesh, sorted } from './body.ts'
import type { PaintedMesh } from './borders.ts'
import { drawingsOf, partsOf } from './extras.ts'
import type { Mesh } from './mesh.ts'
import { mirror } from './shapes.ts'
import { simplify } from './simplify.ts'
import { type Skeleton, skeletonOf } from './skeleton.ts'
import type { Sketch, Skin } from './sketch.ts'
import { type Hold, type InfluenceAt, skinning } from './skin.ts'

export interface Detail {
  /** Triangles that the whole figure may have. */
  triangles: number
  /** Edge of the cells in which a body is first built; nothing thinner than this survives. */
  cell: number
  /** Width over which the skin passes from bone to bone. */
  soft: number
}

export interface Body {
  skeleton: Skeleton
  meshes: SkinnedMesh[]
}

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

/** Which bones the welded skin follows. */
function holdOf(skin: Skin, { joints, jointOf }: Skeleton, soft: number): InfluenceAt {
  const holds: Hold[] = skin.pieces.flatMap(piece => {
    if (piece.kind !== 'claim' && !(piece.kind === 'flesh' && piece.holds)) return []
    const left = { joint: jointOf(piece.bone, 1), shape: piece.shape }
    return piece.both ? [left, { joint: jointOf(piece.bone, -1), shape: mirror(piece.shape) }] : [left]
  })
  return skinning(joints, holds, soft)
}
