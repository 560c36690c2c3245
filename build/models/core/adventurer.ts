/**
 * Adventurers share one skeleton, whose clips stand in files of their own. They are modelled one height tall like every
 * figure and written in metres; their paints are the dyes of the palette.
 */
import type { adventurers, rigs } from '../roster.ts'
import { boxOf, joined, movedAll } from './assemble.ts'
import { bake, looseOf, type Rig, standingPoints } from './bake.ts'
import type { Figure } from './figure.ts'
import { type Detail, fleshOut } from './flesh.ts'
import { palettePicture, placeInPalette } from './picture.ts'
import type { ClipSet } from './pose.ts'
import { Sketch } from './sketch.ts'
import { add, scale, type Vec } from './vector.ts'
import { documentOf, toBinary } from './write.ts'

const metres = 1.75
const usual: Detail = { triangles: 4900, cell: 0.008, soft: 0.05 }
const enlarged = (at: Vec): Vec => scale(at, metres)

function body(model: (figure: Sketch) => void, detail: Partial<Detail>) {
  const sketch = new Sketch()
  model(sketch)
  const { skeleton, meshes } = fleshOut(sketch, { ...usual, ...detail })
  return {
    joints: skeleton.joints.map(joint => ({ ...joint, at: enlarged(joint.at) })),
    /** Only for clips: not everybody wears something on every bone that swings. */
    loose: () => looseOf(sketch, skeleton).map(loose => ({ ...loose, tip: enlarged(loose.tip) })),
    meshes: movedAll(meshes, enlarged),
  }
}

/** Put each part into `figure.mesh('Knight_Head', …)` and so on: the game hides and measures them by these names. */
export const adventurer = (
  name: keyof typeof adventurers,
  model: (figure: Sketch) => void,
  detail: Partial<Detail> = {},
): Figure => ({
  name,
  path: `nimbrel/characters/${name}.glb`,
  async make() {
    const { joints, meshes } = body(model, detail)
    // bones keep their places, so that the common clips fit; only the whole figure moves, down to its soles
    const shift: Vec = [0, -boxOf(meshes).low[1], 0]
    const doc = documentOf({
      materials: [{ name: 'palette', colour: 0xffffff, picture: palettePicture() }],
      meshes: joined(
        movedAll(meshes, at => add(at, shift)),
        ({ skin, paint }) => ({
          name: skin,
          material: 'palette',
          coordinate: normal => placeInPalette(paint, normal),
        }),
      ),
      joints,
      clips: [],
      shift,
    })
    return toBinary(doc)
  },
})

/** Clips for all adventurers; `model` is any one of them, whose feet hold the clips on the ground. */
export const rig = (
  name: (typeof rigs)[number],
  clips: ClipSet,
  model: (figure: Sketch) => void,
): Figure => ({
  name,
  path: `nimbrel/characters/${name}.glb`,
  async make() {
    const { joints, loose, meshes } = body(model, { triangles: 1200 })
    const bones: Rig = {
      joints,
      loose: loose(),
      soles: standingPoints(meshes, 0.05),
      hull: standingPoints(meshes, Infinity),
      size: metres,
    }
    const doc = documentOf({
      materials: [],
      meshes: [],
      joints,
      clips: Object.entries(clips).map(([clip, moves]) => bake(clip, moves, bones)),
      shift: [0, 0, 0],
    })
    return toBinary(doc)
  },
})
