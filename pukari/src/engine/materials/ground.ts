/** Materials of the ground. */
import { THREE } from '../three.ts'
import { addDetail } from './detail.ts'

/** For a region's ground, whose painted texture tells grass, paths and paving apart. */
export function terrainMaterial(map: THREE.Texture): THREE.MeshLambertMaterial {
  return addDetail(new THREE.MeshLambertMaterial({ map }), 'terrain', 0.45, 0.62)
}

/** For ground of one colour. */
export function groundMaterial(color: THREE.ColorRepresentation): THREE.MeshLambertMaterial {
  return addDetail(new THREE.MeshLambertMaterial({ color }), 'terrain', 0.45, 0.62)
}
