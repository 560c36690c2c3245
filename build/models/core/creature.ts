/** A creature: one soft body in a few plain colours, scaled to height 1, standing in the middle of its ground. */
import { type CreatureName, creatures } from '../roster.ts'
import { bake, looseOf, type Rig, standingPoints } from './bake.ts'
import type { Figure } from './figure.ts'
import { type Detail, fleshOut, type SkinnedMesh } from './flesh.ts'
import { pointAt } from './mesh.ts'
import type { ClipSet } from './pose.ts'
import { Sketch } from './sketch.ts'
import type { Influence } from './skin.ts'
import type { Vec } from './vector.ts'
import { documentOf, type NamedMesh, toBinary } from './write.ts'

export interface CreatureOptions extends Partial<Detail> {
  /** Colours beside the main one, black and white. One is the rule: every colour costs draw calls. */
  paints?: Record<string, number>
  clips: ClipSet
}

const usual: Detail = { triangles: 3950, cell: 0.011, soft: 0.07 }

export function creature(
  name: CreatureName,
  { paints = {}, clips, ...detail }: CreatureOptions,
  model: (figure: Sketch) => void,
): Figure {
  return {
    name,
    path: `models/${name}.glb`,
    async make() {
      const sketch = new Sketch()
      model(sketch)
      const body = fleshOut(sketch, { ...usual, ...detail })
      const fit = fitting(body.meshes)
      const joints = body.skeleton.joints.map(joint =>
        joint.parent < 0 ? joint : { ...joint, at: fit.place(joint.at) },
      )
      const meshes = body.meshes.map(mesh => ({ ...mesh, positions: placeAll(mesh.positions, fit.place) }))
      const rig: Rig = {
        joints,
        loose: looseOf(sketch, body.skeleton).map(loose => ({ ...loose, tip: fit.place(loose.tip) })),
        soles: 'hovers' in creatures[name] ? [] : standingPoints(meshes, 0.03),
        hull: standingPoints(meshes, Infinity),
        size: fit.scale,
      }
      const colours = { main: creatures[name].colour, ...paints, black: 0x000000, white: 0xffffff }
      const doc = documentOf({
        materials: Object.entries(colours).map(([paint, colour]) => ({ name: paint, colour })),
        meshes: byPaint(meshes, colours),
        joints,
        clips: Object.entries(clips).map(([clip, moves]) => bake(clip, moves, rig)),
        shift: [0, 0, 0],
      })
      return toBinary(doc)
    },
  }
}

/** Brings the figure to height 1, its soles to the ground and the middle of its box over the origin. */
function fitting(meshes: readonly SkinnedMesh[]) {
  const low = [Infinity, Infinity, Infinity]
  const high = [-Infinity, -Infinity, -Infinity]
  for (const { positions } of meshes) {
    for (const [i, value] of positions.entries()) {
      low[i % 3] = Math.min(low[i % 3]!, value)
      high[i % 3] = Math.max(high[i % 3]!, value)
    }
  }
  const size = 1 / (high[1]! - low[1]!)
  const [x, z] = [(low[0]! + high[0]!) / 2, (low[2]! + high[2]!) / 2]
  return {
    scale: size,
    place: (at: Vec): Vec => [(at[0] - x) * size, (at[1] - low[1]!) * size, (at[2] - z) * size],
  }
}

const placeAll = (positions: readonly number[], place: (at: Vec) => Vec): number[] =>
  Array.from({ length: positions.length / 3 }, (_, i) => place(pointAt(positions, i))).flat()

/** One mesh a colour, whatever it is made of: each costs the game two draw calls. */
function byPaint(meshes: readonly SkinnedMesh[], colours: Record<string, number>): NamedMesh[] {
  const merged = new Map<string, NamedMesh & { influences: Influence[] }>()
  for (const { paint, positions, normals, indices, influences } of meshes) {
    if (!Object.hasOwn(colours, paint)) throw new Error(`No colour is given for the paint ${paint}.`)
    let mesh = merged.get(paint)
    if (!mesh) {
      const name = `${paint[0]!.toUpperCase()}${paint.slice(1)}`
      mesh = { name, material: paint, positions: [], normals: [], indices: [], influences: [] }
      merged.set(paint, mesh)
    }
    const first = mesh.influences.length
    for (const index of indices) mesh.indices.push(first + index)
    for (const value of positions) mesh.positions.push(value)
    for (const value of normals) mesh.normals.push(value)
    mesh.influences.push(...influences)
  }
  return [...merged.values()]
}
