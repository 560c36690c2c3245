/** What can hide people from the camera: all that stands on the ground of a region, but neither ground nor water. */
import { Covers } from '../../engine/covers.ts'
import type { Pace } from '../../engine/pace.ts'
import { THREE } from '../../engine/three.ts'
import type { InstanceField } from '../../engine/vegetation.ts'
import type { Site } from './site.ts'

export async function findCovers(
  { root, still, surfaces, houses }: Site,
  terrain: THREE.Object3D,
  field: InstanceField,
  pace: Pace,
): Promise<Covers> {
  const things: THREE.Mesh[] = []
  root.updateMatrixWorld(true)
  for (const part of root.children) {
    if (part === terrain || surfaces.some(surface => surface === part)) continue
    part.traverse(object => {
      if (object instanceof THREE.Mesh && !(object instanceof THREE.InstancedMesh)) things.push(object)
    })
  }
  const covers = new Covers(root, houses)
  for (const mesh of things) {
    await pace()
    covers.add(mesh, mesh.parent === still)
  }
  for (const mesh of field.near) covers.addPlants(mesh)
  return covers
}
