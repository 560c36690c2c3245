/** Turns collected parts into meshes: one for all that is solid, one for all that glows at night. */
import type { Builder } from '../geometry.ts'
import { envMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { inOwnColour, windowMaterial } from '../window-material.ts'

/** A mesh that casts and receives shadows. */
export function solid(b: Builder, material: THREE.Material = envMaterial()): THREE.Mesh {
  const mesh = new THREE.Mesh(b.build(), material)
  mesh.castShadow = true
  mesh.receiveShadow = true
  return mesh
}

/** Window panes and the lanterns on walls, which light up with all others of the town. */
export function lit(glass: Builder): THREE.Mesh {
  return new THREE.Mesh(glass.build(), windowMaterial)
}

/** What lights up with them, but in its own colours: street lamps, fireflies, crystals. */
export function lampLight(lamps: Builder): THREE.Mesh {
  return new THREE.Mesh(inOwnColour(lamps.build()), windowMaterial)
}

/** Adds the two meshes of a building, whose surfaces are a little smoother than the world's. */
export function finish(group: THREE.Group, b: Builder, glass?: Builder): THREE.Group {
  group.add(solid(b, envMaterial({ scale: 0.7, strength: 0.32 })))
  if (glass && !glass.empty) group.add(lit(glass))
  return group
}
