import { patchMaterial } from '../materials/patch.ts'
import { globalUniforms } from '../materials.ts'
import { THREE } from '../three.ts'

/** Clouds seen from above, which drift and lose themselves in the sky far out. */
export function cloudSeaMaterial(): THREE.MeshLambertMaterial {
  const material = new THREE.MeshLambertMaterial({
    color: 0xfaf4ff,
    emissive: 0x6a6080,
    emissiveIntensity: 0.25,
    transparent: true,
    depthWrite: false,
    // it fades into the sky instead, whose colour changes from the horizon upwards
    fog: false,
  })
  return patchMaterial(material, {
    name: 'cloud sea',
    uniforms: () => ({ uTime: globalUniforms.uTime }),
    vertex: {
      declare: 'varying vec3 vPlace;',
      position: 'vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;',
    },
    fragment: {
      declare: `
        uniform float uTime;
        varying vec3 vPlace;
        float grain(vec2 p) {
          vec2 cell = floor(p);
          vec2 f = p - cell;
          f = f * f * (3.0 - 2.0 * f);
          vec4 corners = fract(sin(vec4(0.0, 1.0, 57.0, 58.0) + dot(cell, vec2(1.0, 57.0))) * 43758.5453);
          return mix(mix(corners.x, corners.y, f.x), mix(corners.z, corners.w, f.x), f.y);
        }
        float billows(vec2 p) {
          return 0.55 * grain(p) + 0.28 * grain(2.1 * p + 7.0) + 0.17 * grain(4.7 * p + 3.0);
        }`,
      diffuse: `{
        vec2 at = 0.045 * vPlace.xz + 0.02 * uTime;
        float height = billows(at);
        float lit = height - billows(at + vec2(0.16, 0.24));
        diffuseColor.rgb *= clamp(0.5 + 0.26 * height + 0.8 * lit, 0.46, 0.8);
        float far = length(vPlace.xz - cameraPosition.xz);
        diffuseColor.a = smoothstep(0.18, 0.42, height + 0.35) * smoothstep(330.0, 90.0, far);
      }`,
    },
  })
}
