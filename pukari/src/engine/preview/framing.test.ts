import '../../../../lib/three.ts'
import { expect, test } from 'vitest'
import { createCreature } from '../creatures.ts'
import { THREE } from '../three.ts'
import { outlineOf, roomFor, standBack } from './framing.ts'
import { stageCamera } from './stage.ts'

/** The largest distance from the middle of the picture, where 1 is its edge, of all points of the figure's skin. */
function reachIn(camera: THREE.PerspectiveCamera, { root }: { root: THREE.Object3D }): number {
  let reach = 0
  camera.updateMatrixWorld(true)
  root.updateMatrixWorld(true)
  root.traverse(object => {
    if (!(object instanceof THREE.SkinnedMesh)) return
    for (let i = 0; i < object.geometry.getAttribute('position').count; i++) {
      const { x, y } = object
        .getVertexPosition(i, new THREE.Vector3())
        .applyMatrix4(object.matrixWorld)
        .project(camera)
      reach = Math.max(reach, Math.abs(x), Math.abs(y))
    }
  })
  return reach
}

test.each([
  ['a small fish in the air', 'troepfli', 1],
  ['a hovering creature with a halo', 'form_0_15', 1],
  ['long ears', 'form_1_0', 1],
  ['spread wings', 'auraflamme', 1],
  ['a serpent', 'form_9_10', 2],
  ['a person', 'fenro', 0.6],
])('%s is seen whole and fills its picture', (_, id, aspect) => {
  const camera = stageCamera()
  camera.aspect = aspect
  camera.updateProjectionMatrix()
  const creature = createCreature(id, { portrait: true })
  creature.root.rotation.y = 0.45
  creature.root.scale.setScalar(0.7)
  creature.update(0.01)
  standBack(camera, roomFor(camera, outlineOf(creature)))
  const reach = reachIn(camera, creature)
  expect(reach).toBeGreaterThan(0.85)
  expect(reach).toBeLessThan(0.98)
})
