/** Frozen lakes. */
import { patchMaterial } from '../materials/patch.ts'
import { photoDetail } from '../textures.ts'
import { THREE } from '../three.ts'
import { BED_AT } from './shallows.ts'

/** A frozen lake: clear and cracked in the middle, under snow along the shore. */
export function iceMaterial(bed: THREE.Texture): THREE.MeshPhongMaterial {
  const material = new THREE.MeshPhongMaterial({
    color: 0xd8f0fa,
    shininess: 120,
    specular: 0x667788,
    transparent: true,
    opacity: 0.92,
  })
  return patchMaterial(material, {
    name: 'ice',
    uniforms: () => ({ bed: { value: bed }, rock: photoDetail('rock') }),
    vertex: {
      declare: 'varying vec3 vPlace;',
      position: 'vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;',
    },
    fragment: {
      declare: `
        uniform sampler2D bed, rock;
        varying vec3 vPlace;`,
      diffuse: `{
        float depth = vPlace.y - texture2D(bed, ${BED_AT}).r;
        float broad = texture2D(rock, 0.035 * vPlace.xz).r;
        float fine = texture2D(rock, 0.11 * vPlace.xz + 0.3).r;
        vec3 clear = mix(vec3(0.3, 0.52, 0.64), vec3(0.5, 0.72, 0.8), broad);
        float crack = (1.0 - smoothstep(0.0, 0.035, abs(broad - 0.5))) + 0.5 * (1.0 - smoothstep(0.0, 0.03, abs(fine - 0.46)));
        float snow = (1.0 - smoothstep(0.2, 1.5, depth + 1.6 * (fine - 0.5))) + 0.7 * smoothstep(0.56, 0.66, broad);
        diffuseColor.rgb *= mix(clear, vec3(0.8), clamp(0.5 * crack + snow, 0.0, 1.0));
      }`,
    },
  })
}
