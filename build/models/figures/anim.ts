/** The movements that fit both people of the shared figures. */
import { bake } from '../core/bake.ts'
import type { Figure } from '../core/figure.ts'
import { documentOf, toBinary } from '../core/write.ts'
import { moves } from './humans/moves.ts'
import { joints, namedForFile } from './humans/skeleton.ts'

/**
 * Writes a file of movement alone: the joints and one baked clip for each entry in moves, without
 * meshes or materials.
 */
export const anim: Figure = {
  name: 'anim',
  path: 'figuren/anim.glb',
  async make() {
    // The clips are baked on the joints as they are; the renamed ones go to the file.
    const rig = { joints, loose: [], soles: [], hull: [], size: 1 }
    const doc = documentOf({
      materials: [],
      meshes: [],
      joints: namedForFile(joints),
      clips: Object.entries(moves).map(([name, clip]) => bake(name, clip, rig)),
      shift: [0, 0, 0],
    })
    return toBinary(doc)
  },
}
