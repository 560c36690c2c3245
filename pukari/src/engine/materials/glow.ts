/** The material of what shines: lamps, halos, beams. */
import { THREE } from '../three.ts'

/** Light that is added to what lies behind it. */
export function glowMaterial(color: THREE.ColorRepresentation, opacity = 0.8): THREE.MeshBasicMaterial {
  return new THREE.MeshBasicMaterial({
    color,
    opacity,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
    // light adds up in any order: no need to draw the far faces first
    forceSinglePass: true,
  })
}
