/** Stepped shading for creatures and people. */
import { softToonGradient, toonGradient } from '../textures/gradients.ts'
import { THREE } from '../three.ts'
import { cachedMaterial } from './cache.ts'
import { limelit } from './limelight.ts'
import { patchMaterial } from './patch.ts'

export interface ToonLight {
  /** Strength of the warm light along the outline. */
  rim?: number
  /** Strength of the soft highlight. */
  sheen?: number
}

/** Gives a toon material softer steps, a rim light and a highlight. Returns the same material. */
export function modernToon<T extends THREE.MeshToonMaterial>(
  material: T,
  { rim = 0.26, sheen = 0.14 }: ToonLight = {},
): T {
  material.gradientMap = softToonGradient()
  return patchMaterial(limelit(material), {
    name: 'modern toon',
    uniforms: () => ({ rim: { value: rim }, sheen: { value: sheen } }),
    fragment: {
      declare: 'uniform float rim, sheen;',
      output: `
        vec3 eye = normalize(vViewPosition);
        float edge = 1.0 - clamp(dot(normal, eye), 0.0, 1.0);
        gl_FragColor.rgb += vec3(1.0, 0.97, 0.9) * smoothstep(0.55, 1.0, edge) * rim;
        vec3 halfway = normalize(normalize(vec3(0.35, 0.75, 0.55)) + eye);
        float shine = pow(max(dot(normal, halfway), 0.0), 48.0);
        gl_FragColor.rgb += smoothstep(0.35, 0.9, shine) * sheen;`,
    },
  })
}

/** The one material of all people built in code. */
export function characterMaterial(): THREE.MeshToonMaterial {
  return cachedMaterial('character', {}, () =>
    modernToon(new THREE.MeshToonMaterial({ vertexColors: true }), { rim: 0.2, sheen: 0.07 }),
  )
}

export function toonVertexMaterial(): THREE.MeshToonMaterial {
  return cachedMaterial('toon', {}, () => {
    return new THREE.MeshToonMaterial({ vertexColors: true, gradientMap: toonGradient() })
  })
}

/** For a slightly larger copy of a mesh, of which only the far side is seen. */
export function outlineMaterial(color = 0x1b2333): THREE.MeshBasicMaterial {
  return cachedMaterial('outline', { color }, () => {
    return new THREE.MeshBasicMaterial({ color, side: THREE.BackSide })
  })
}
