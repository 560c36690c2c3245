/** Lava. */
import { patchMaterial } from '../materials/patch.ts'
import { globalUniforms } from '../materials.ts'
import { photoDetail } from '../textures.ts'
import { THREE } from '../three.ts'

/** Molten rock under a broken crust that drifts along. Its colour is that of the heat. */
export function lavaMaterial(): THREE.MeshBasicMaterial {
  return patchMaterial(new THREE.MeshBasicMaterial(), {
    name: 'lava',
    uniforms: () => ({ uTime: globalUniforms.uTime, rock: photoDetail('rock') }),
    vertex: {
      declare: 'varying vec3 vPlace;',
      position: 'vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;',
    },
    fragment: {
      declare: `
        uniform float uTime;
        uniform sampler2D rock;
        varying vec3 vPlace;`,
      diffuse: `{
        vec2 at = vPlace.xz + 0.5 * sin(0.7 * vPlace.zx + 0.3 * uTime);
        float plates = texture2D(rock, 0.06 * at + vec2(0.0, 0.006 * uTime)).r;
        float grain = texture2D(rock, 0.21 * at - vec2(0.008 * uTime, 0.0)).r;
        float heat = 0.6 * plates + 0.4 * grain;
        float crust = smoothstep(0.47, 0.56, heat);
        vec3 glow = mix(diffuseColor.rgb, vec3(1.0, 0.86, 0.4), 1.0 - smoothstep(0.3, 0.46, heat));
        diffuseColor.rgb = mix(glow, vec3(0.2, 0.07, 0.05) + 0.25 * diffuseColor.rgb * grain, crust);
      }`,
    },
  })
}
