/** The material of crystals. */
import { THREE } from '../three.ts'
import { cachedMaterial } from './cache.ts'
import { patchMaterial } from './patch.ts'

/** For crystals, which glow from within, most where one looks along their faces. */
export function crystalMaterial(): THREE.MeshLambertMaterial {
  return cachedMaterial('crystal', {}, () =>
    patchMaterial(new THREE.MeshLambertMaterial({ vertexColors: true }), {
      name: 'crystal',
      uniforms: () => ({}),
      fragment: {
        // the square of a colour is a deeper one
        diffuse: 'vec3 clear = diffuseColor.rgb; diffuseColor.rgb *= 0.55 * clear;',
        emissive: `
          float along = 1.0 - abs(dot(normalize(vViewPosition), normal));
          totalEmissiveRadiance += clear * clear * (0.3 + 0.25 * along) + clear * 0.6 * along * along;`,
      },
    }),
  )
}
