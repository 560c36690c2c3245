/** Waterfalls. */
import { patchMaterial } from '../materials/patch.ts'
import { globalUniforms } from '../materials.ts'
import { photoDetail } from '../textures.ts'
import { THREE } from '../three.ts'

/** Water that falls down a wall in strands and turns to spray at its foot, `foot` metres high. */
export function waterfallMaterial(foot: number): THREE.MeshLambertMaterial {
  const material = new THREE.MeshLambertMaterial({
    color: 0xdff4ff,
    transparent: true,
    depthWrite: false,
    side: THREE.DoubleSide,
    forceSinglePass: true,
  })
  return patchMaterial(material, {
    name: 'waterfall',
    uniforms: () => ({
      uTime: globalUniforms.uTime,
      uHorizon: globalUniforms.uHorizon,
      rock: photoDetail('rock'),
      foot: { value: foot },
    }),
    vertex: {
      declare: 'varying vec3 vPlace;\nvarying float vAcross;',
      position: `
        vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;
        vAcross = uv.x;`,
    },
    fragment: {
      declare: `
        uniform float uTime, foot;
        uniform vec3 uHorizon;
        uniform sampler2D rock;
        varying vec3 vPlace;
        varying float vAcross;`,
      diffuse: `{
        float along = vPlace.x + vPlace.z;
        float strands = texture2D(rock, vec2(0.23 * along, 0.018 * vPlace.y + 0.16 * uTime)).r;
        float drops = texture2D(rock, vec2(0.61 * along, 0.05 * vPlace.y + 0.31 * uTime)).r;
        float spray = 1.0 - smoothstep(0.0, 2.6, vPlace.y - foot);
        float edge = smoothstep(0.0, 0.22, 0.5 - abs(vAcross - 0.5) + 0.3 * (strands - 0.5));
        diffuseColor.rgb *= 0.72 + 0.5 * strands + 0.3 * spray;
        diffuseColor.a = edge * clamp(0.35 + 1.1 * (strands + 0.5 * drops - 0.5) + 0.4 * spray, 0.0, 0.96);
      }`,
      // the spray scatters the light of the sky, also in the shade of a gorge
      emissive: 'totalEmissiveRadiance += 0.45 * uHorizon * diffuseColor.rgb;',
    },
  })
}
