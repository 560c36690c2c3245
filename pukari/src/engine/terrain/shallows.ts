/** Water that shows its bed near the shore and breaks on it in foam. */
import { CELLS, HALF, type Layout, SIZE } from '../../logic/layout.ts'
import { patchMaterial } from '../materials/patch.ts'
import { THREE } from '../three.ts'

const SIDE = CELLS + 1

/** Heights of the ground, for shaders. It belongs to the caller. */
export function bedTexture({ heights }: Pick<Layout, 'heights'>): THREE.DataTexture {
  const values = Uint16Array.from(heights, THREE.DataUtils.toHalfFloat)
  const texture = new THREE.DataTexture(values, SIDE, SIDE, THREE.RedFormat, THREE.HalfFloatType)
  texture.minFilter = texture.magFilter = THREE.LinearFilter
  texture.needsUpdate = true
  return texture
}

/** Where the bed's texture shows the place `vPlace`. */
export const BED_AT = `(vPlace.xz + ${HALF.toFixed(1)}) / ${SIZE.toFixed(1)}`

/** For a water material, which hands the place in the world on as `vPlace`. `surf` is 1 where waves break. */
export function addShallows<T extends THREE.Material>(water: T, bed: THREE.Texture, surf = 1): T {
  return patchMaterial(water, {
    name: 'shallows',
    uniforms: () => ({ bed: { value: bed }, surf: { value: surf } }),
    fragment: {
      declare: `
        uniform sampler2D bed;
        uniform float surf;
        float depthAt(vec2 p) {
          return vPlace.y - texture2D(bed, (p + ${HALF.toFixed(1)}) / ${SIZE.toFixed(1)}).r;
        }`,
      diffuse: `{
        float depth = depthAt(vPlace.xz);
        float clear = 1.0 - smoothstep(0.0, 2.4, depth);
        diffuseColor.rgb = mix(diffuseColor.rgb, diffuseColor.rgb * 0.6 + vec3(0.3, 0.42, 0.38), 0.6 * clear);
        diffuseColor.a *= 1.0 - 0.72 * clear;
        float swash = 0.5 + 0.5 * sin(0.9 * uTime + 0.24 * vPlace.x - 0.19 * vPlace.z);
        float ragged = 0.5 + 0.3 * sin(2.1 * vPlace.x + 1.3 * sin(1.7 * vPlace.z)) + 0.2 * sin(4.7 * vPlace.z - 3.1 * vPlace.x);
        // metres to the shore: foam is as thin where the bed is flat as where it is steep
        vec2 step = vec2(1.25, 0.0);
        vec2 rise = vec2(depthAt(vPlace.xz + step.xy), depthAt(vPlace.xz + step.yx)) - depth;
        float off = depth / max(0.06, length(rise) / 1.25);
        float foam = 1.0 - smoothstep(0.15, 0.4 + 0.6 * swash * ragged, off);
        float breaker = (1.0 - smoothstep(0.0, 0.5, abs(off - 1.2 - 1.2 * swash - 0.9 * ragged))) * ragged;
        float white = (0.35 + 0.45 * surf) * foam + 0.3 * surf * breaker;
        diffuseColor = mix(diffuseColor, vec4(0.8, 0.86, 0.88, 0.85), clamp(white, 0.0, 1.0));
      }`,
    },
  })
}
