/** Makes the creatures in a battle glow a little, so that they can be seen at night. */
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
