/** Draws a whole quarter of the town at once: merges what stands still and looks alike. */
import { mergeGeometries } from '../../engine/geometry.ts'
import type { Pace } from '../../engine/pace.ts'
import { THREE } from '../../engine/three.ts'

/** Edge of the squares that are merged, in metres: whole ones drop out of view. */
const QUARTER = 48

interface Quarter {
  sample: THREE.Mesh
  meshes: THREE.Mesh[]
}

export async function mergeStill(still: THREE.Group, pace: Pace): Promise<void> {
  still.updateMatrixWorld(true)
  for (const { sample, meshes } of sortMeshes(still)) {
    await pace()
    const parts = meshes.map(mesh => mesh.geometry.clone().applyMatrix4(mesh.matrixWorld))
    const merged = new THREE.Mesh(mergeGeometries(parts), sample.material)
    merged.castShadow = sample.castShadow
    merged.receiveShadow = sample.receiveShadow
    for (const mesh of meshes) {
      mesh.geometry.dispose()
      mesh.removeFromParent()
    }
    still.add(merged)
  }
  still.traverse(object => {
    object.matrixAutoUpdate = false
  })
}

/** Whatever brings a texture or a material of its own, as signs do, stays a mesh of its own. */
function sortMeshes(still: THREE.Group): Iterable<Quarter> {
  const quarters = new Map<string, Quarter>()
  const centre = new THREE.Vector3()
  still.traverse(object => {
    if (!(object instanceof THREE.Mesh) || !object.material.userData['shared']) return
    const mesh: THREE.Mesh<THREE.BufferGeometry, THREE.Material> = object
    if (mesh.geometry.hasAttribute('uv')) return
    mesh.geometry.computeBoundingSphere()
    centre.copy(mesh.geometry.boundingSphere!.center).applyMatrix4(mesh.matrixWorld)
    const place = `${Math.floor(centre.x / QUARTER)},${Math.floor(centre.z / QUARTER)}`
    const key = `${place} ${mesh.material.uuid} ${mesh.castShadow} ${mesh.receiveShadow}`
    const quarter = quarters.get(key) ?? { sample: mesh, meshes: [] }
    quarters.set(key, quarter)
    quarter.meshes.push(mesh)
  })
  return quarters.values()
}
