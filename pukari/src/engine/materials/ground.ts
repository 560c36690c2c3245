import { THREE } from '../three.ts'

/** For a region's ground, whose painted texture tells grass, paths and paving apart. */
export function terrainMaterial(map: THREE.Texture): THREE.MeshLambertMaterial {
  return new THREE.MeshLambertMaterial({ map })
}

/** For ground of one colour. */
export function groundMaterial(color: THREE.ColorRepresentation): THREE.MeshLambertMaterial {
  return new THREE.MeshLambertMaterial({ color })
}
