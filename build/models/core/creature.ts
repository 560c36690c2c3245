/** A creature: one soft body in a few plain colours, scaled to height 1, standing in the middle of its ground. */
import { type CreatureName, creatures } from '../roster.ts'
import { boxOf, joined, movedAll, toOrigin } from './assemble.ts'
import { bake, looseOf, type Rig, standingPoints } from './bake.ts'
import type { Figure } from './figure.ts'
import { type Detail, fleshOut } from './flesh.ts'
import type { ClipSet } from './pose.ts'
import { Sketch } from './sketch.ts'
import { add, scale, type Vec } from './vector.ts'
import { documentOf, toBinary } from './write.ts'

export interface CreatureOptions extends Partial<Detail> {
  /** Colours beside the main one, black and white. One is the rule: every colour costs draw calls. */
  paints?: Record<string, number>
  clips: ClipSet
}

/**
 * Lengths here are in the sketch's own units, since the flesh is made before the figure is scaled.
 */
const usual: Detail = { triangles: 3950, cell: 0.011, soft: 0.07 }

export function creature(
  name: CreatureName,
  { paints = {}, clips, ...detail }: CreatureOptions,
  model: (figure: Sketch) => void,
): Figure {
  // Nothing is modelled until `make` is called.
  return {
    name,
    path: `models/${name}.glb`,
    async make() {
      const sketch = new Sketch()
      model(sketch)
      const { skeleton, meshes: pieces } = fleshOut(sketch, { ...usual, ...detail })
      const box = boxOf(pieces)
      // The shift comes before the scaling, as it is measured in unscaled units. A model reaching
      // from -0.1 to 1.5 gets size 0.625; its bottom lands on 0 and its top on 1.
      const size = 1 / (box.high[1] - box.low[1])
      const place = (at: Vec): Vec => scale(add(at, toOrigin(box)), size)
      const meshes = movedAll(pieces, place)
      // The root joint keeps its place while all others move with the mesh. Soles are picked after
      // scaling, so 0.03 is a share of the height. Hovering creatures have none and `bake` leaves
      // their height alone, except in limp clips, which rest on the hull.
      const rig: Rig = {
        joints: skeleton.joints.map(joint => (joint.parent < 0 ? joint : { ...joint, at: place(joint.at) })),
        loose: looseOf(sketch, skeleton).map(loose => ({ ...loose, tip: place(loose.tip) })),
        soles: 'hovers' in creatures[name] ? [] : standingPoints(meshes, 0.03),
        hull: standingPoints(meshes, Infinity),
        size,
      }
      // Later entries win: `paints` may replace the main colour, but black and white are fixed.
      const colours: Record<string, number> = {
        main: creatures[name].colour,
        ...paints,
        black: 0x000000,
        white: 0xffffff,
      }
      const doc = documentOf({
        materials: Object.entries(colours).map(([paint, colour]) => ({ name: paint, colour })),
        meshes: joined(meshes, ({ paint }) => {
          // Testing for the key and not the value matters, because black is 0 and would count as
          // absent.
          if (!Object.hasOwn(colours, paint)) throw new Error(`${name} has no colour for the paint ${paint}.`)
          // Pieces are grouped by paint alone, so those of different skins share a mesh if their
          // paint is the same; `main` becomes the mesh `Main`.
          return { name: `${paint[0]!.toUpperCase()}${paint.slice(1)}`, material: paint }
        }),
        joints: rig.joints,
        clips: Object.entries(clips).map(([clip, moves]) => bake(clip, moves, rig)),
        shift: [0, 0, 0],
      })
      return toBinary(doc)
    },
  }
}
