/** A little light of their own for those who fight at night, so that nobody misses them. */
import { patchMaterial } from './patch.ts'
import { globalUniforms } from './uniforms.ts'

export function limelit<T extends THREE.Material>(material: T): T {
  return patchMaterial(material, {
    name: 'limelight',
    uniforms: () => ({ uLimelight: globalUniforms.uLimelight }),
    fragment: {
      declare: 'uniform float uLimelight;',
      emissive: 'totalEmissiveRadiance += diffuseColor.rgb * uLimelight;',
    },
  })
}
