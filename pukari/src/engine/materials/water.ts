/** The material of seas, lakes, rivers and basins. */
import { photoDetail } from '../textures/photos.ts'
import { THREE } from '../three.ts'
import { patchMaterial } from './patch.ts'
import { globalUniforms } from './uniforms.ts'

export interface WaterOptions {
  opacity?: number
  /** Colour between the ripples; a darker shade of the colour when null. */
  deep?: THREE.ColorRepresentation | null
}

/** Waves run through the world, not through the mesh, so that they match wherever two pieces of water meet. */
export function waterMaterial(
  color: THREE.ColorRepresentation,
  { opacity = 0.82, deep = null }: WaterOptions = {},
): THREE.MeshPhongMaterial {
  const deepColour = deep === null ? new THREE.Color(color).multiplyScalar(0.55) : new THREE.Color(deep)
  const material = new THREE.MeshPhongMaterial({
    color,
    opacity,
    transparent: true,
    depthWrite: false,
    shininess: 90,
    specular: 0x9cc4d8,
  })
  return patchMaterial(material, {
    name: 'water',
    uniforms: () => ({
      uTime: globalUniforms.uTime,
      deepColour: { value: deepColour },
      uHorizon: globalUniforms.uHorizon,
      swells: photoDetail('rock'),
    }),
    vertex: {
      declare: 'uniform float uTime;\nvarying vec3 vPlace;',
      // the mesh may lie turned and stretched: its own frame is asked for the way up
      position: `
        vPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;
        float wave = 0.06 * sin(0.35 * vPlace.x + 1.2 * uTime) + 0.05 * sin(0.5 * vPlace.z + 0.9 * uTime);
        transformed += inverse(mat3(modelMatrix)) * vec3(0.0, wave, 0.0);`,
    },
    fragment: {
      declare: `
        uniform float uTime;
        uniform vec3 deepColour, uHorizon;
        uniform sampler2D swells;
        varying vec3 vPlace;`,
      diffuse: `
        float ripple = sin(1.3 * vPlace.x + 1.6 * uTime) * sin(1.1 * vPlace.z - 1.2 * uTime);
        // bent out of its rows
        vec2 glint = vPlace.xz + 1.7 * sin(0.31 * vPlace.zx + 0.1 * uTime) + 0.7 * sin(1.3 * vPlace.zx);
        float sparkle = smoothstep(0.93, 1.0, sin(3.7 * glint.x + 2.0 * uTime) * sin(3.1 * glint.y + 1.7 * uTime));
        // a breath of wind here and there
        float gust = sin(0.11 * glint.x + 0.23 * uTime) * sin(0.13 * glint.y - 0.17 * uTime + 1.0);
        sparkle *= smoothstep(0.45, 0.9, gust);
        float swell = texture2D(swells, 0.018 * vPlace.xz + 0.004 * uTime).r + texture2D(swells, 0.047 * vPlace.zx - 0.006 * uTime).r;
        diffuseColor.rgb = mix(deepColour, diffuseColor.rgb, 0.62 + 0.08 * ripple + 0.5 * (swell - 1.0));
        diffuseColor.rgb += 0.3 * sparkle * uHorizon;`,
      // for each pixel, since a lake has corners at its shore only
      normal: `
        vec3 surface = vec3(-0.02 * cos(0.35 * vPlace.x + 1.2 * uTime), 1.0, -0.025 * cos(0.5 * vPlace.z + 0.9 * uTime));
        // ripples break the sun's image into glitter
        vec2 drift = vec2(0.03, 0.021) * uTime;
        surface.x += 0.34 * (texture2D(swells, 0.23 * vPlace.xz + drift).r - 0.5);
        surface.z += 0.34 * (texture2D(swells, 0.19 * vPlace.zx - drift).r - 0.5);
        normal = normalize((viewMatrix * vec4(surface, 0.0)).xyz);`,
      emissive: `
        float grazing = pow(1.0 - clamp(dot(normalize(vViewPosition), normal), 0.0, 1.0), 3.0);
        totalEmissiveRadiance += uHorizon * grazing * 0.55;
        diffuseColor.a = mix(diffuseColor.a, 1.0, 0.6 * grazing);
        // from above one sees into the water: else all of it would be white in the noon sun
        specularStrength = mix(0.04, 1.0, grazing);`,
    },
  })
}
