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
        diffuse: 'diffuseColor.rgb *= 0.6;',
        emissive: `
          float along = 1.0 - abs(dot(normalize(vViewPosition), normal));
          totalEmissiveRadiance += diffuseColor.rgb * (0.55 + 0.6 * along) + 0.3 * along * along * along;`,
      },
    }),
  )
}
