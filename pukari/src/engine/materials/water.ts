import { THREE } from '../three.ts'

export interface WaterOptions {
  opacity?: number
  /** Colour between the ripples; a darker shade of the colour when null. */
  deep?: THREE.ColorRepresentation | null
}

export function waterMaterial(
  color: THREE.ColorRepresentation,
  { opacity = 0.82 }: WaterOptions = {},
): THREE.MeshPhongMaterial {
  return new THREE.MeshPhongMaterial({
    color,
    opacity,
    transparent: true,
    depthWrite: false,
    shininess: 90,
    specular: 0xbfe8ff,
  })
}
