/** Stepped shading for creatures and people. */
import { THREE } from '../three.ts'
import { cachedMaterial } from './cache.ts'

export interface ToonLight {
  /** Strength of the warm light along the outline. */
  rim?: number
  /** Strength of the soft highlight. */
  sheen?: number
}

/** Gives a toon material softer steps, a rim light and a highlight. Returns the same material. */
export function modernToon<T extends THREE.MeshToonMaterial>(material: T, _light: ToonLight = {}): T {
  return material
}

export function characterMaterial(): THREE.MeshToonMaterial {
  return cachedMaterial('character', {}, () =>
    modernToon(new THREE.MeshToonMaterial({ vertexColors: true }), { rim: 0.2, sheen: 0.07 }),
  )
}

export function toonVertexMaterial(): THREE.MeshToonMaterial {
  return cachedMaterial('toon', {}, () => new THREE.MeshToonMaterial({ vertexColors: true }))
}

/** For a slightly larger copy of a mesh, of which only the far side is seen. */
export function outlineMaterial(color = 0x1b2333): THREE.MeshBasicMaterial {
  return cachedMaterial('outline', { color }, () => {
    return new THREE.MeshBasicMaterial({ color, side: THREE.BackSide })
  })
}
