/** The sea of clouds around the highest places. */
import { patchMaterial } from '../materials/patch.ts'
import { globalUniforms } from '../materials.ts'
import { THREE } from '../three.ts'

/** Clouds seen from above, which drift and lose themselves in the sky far out. */
export function cloudSeaMaterial(): THREE.MeshLambertMaterial {
  const material = new THREE.MeshLambertMaterial({
    transparent: true,
    depthWrite: false,
    // it fades into the sky instead, whose colour changes from the horizon upwards
    fog: false,
  })
  return patchMaterial(material, {
    name: 'cloud sea',
    uniforms: () => ({ uTime: globalUniforms.uTime, uHorizon: globalUniforms.uHorizon }),
    vertex: {
      declare: 'varying vec3 vPlace;',
      position: 'vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;',
    },
    fragment: {
      declare: `
        uniform float uTime;
        uniform vec3 uHorizon;
        varying vec3 vPlace;
        float grain(vec2 p) {
          vec2 cell = floor(p);
          vec2 f = p - cell;
          f = f * f * (3.0 - 2.0 * f);
          vec4 corners = fract(sin(vec4(0.0, 1.0, 57.0, 58.0) + dot(cell, vec2(1.0, 57.0))) * 43758.5453);
          return mix(mix(corners.x, corners.y, f.x), mix(corners.z, corners.w, f.x), f.y);
        }
        /** Round heads, and valleys between them. */
        float heads(vec2 p) {
          return abs(2.0 * grain(p) - 1.0);
        }
        float billows(vec2 p) {
          // each layer is turned: in rows, they would show as a plaid
          mat2 turn = mat2(0.8, 0.6, -0.6, 0.8);
          vec2 q = turn * p;
          vec2 r = turn * turn * p;
          return 0.5 * grain(p) + 0.3 * heads(1.9 * q + 7.0) + 0.16 * grain(4.3 * r + 3.0) + 0.14 * heads(6.7 * turn * r);
        }`,
      diffuse: `{
        vec2 at = 0.032 * vPlace.xz + 0.012 * uTime;
        float height = billows(at);
        float lit = height - billows(at + vec2(0.06, 0.09));
        vec3 cloud = mix(vec3(0.42, 0.44, 0.66), vec3(0.72, 0.68, 0.74), smoothstep(0.25, 0.75, height));
        float far = length(vPlace.xz - cameraPosition.xz);
        diffuseColor.rgb = cloud * (1.0 + 1.3 * clamp(lit, -0.25, 0.25));
        diffuseColor.a = 1.0 - smoothstep(120.0, 330.0, far);
      }`,
    },
  })
}
