import { THREE } from '../three.ts'
import { cachedMaterial } from './cache.ts'

/** For trees and bushes: their crowns sway in the wind. */
export function foliageMaterial({ sway = 1, detail = true } = {}): THREE.MeshLambertMaterial {
  return cachedMaterial('foliage', { sway, detail }, () => {
    return new THREE.MeshLambertMaterial({ vertexColors: true, side: THREE.DoubleSide })
  })
}

/** For grass and flowers. A carpet's blades carry upward normals and are lit like the ground from both sides. */
export function grassMaterial({ carpet = false } = {}): THREE.MeshLambertMaterial {
  return cachedMaterial('grass', { carpet }, () => {
    return new THREE.MeshLambertMaterial({ vertexColors: true, side: THREE.DoubleSide })
  })
}
