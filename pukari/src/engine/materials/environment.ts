/** The material of buildings, props and rocks. */
import { THREE } from '../three.ts'
import { cachedMaterial } from './cache.ts'
import { addDetail } from './detail.ts'

export interface EnvOptions {
  /** Breaks the flat colours up with a texture laid over the world. */
  detail?: boolean
  scale?: number
  strength?: number
  side?: THREE.Side
  kind?: 'noise' | 'rock'
}

/** For what stands still and carries vertex colours: buildings, props, rocks. */
export function envMaterial({
  detail = true,
  scale = 0.6,
  strength = 0.35,
  side = THREE.FrontSide,
  kind = 'noise',
}: EnvOptions = {}): THREE.MeshLambertMaterial {
  return cachedMaterial('env', { detail, scale, strength, side, kind }, () => {
    const material = new THREE.MeshLambertMaterial({ vertexColors: true, side })
    return detail ? addDetail(material, kind, scale, strength) : material
  })
}
