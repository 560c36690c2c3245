/**
 * Breaks flat colours up with textures that are laid over the world by position, so that no model needs texture
 * coordinates. All of them are grey and only make a colour lighter or darker.
 */
import { detailTexture } from '../textures/detail.ts'
import { type PhotoName, photoDetail } from '../textures/photos.ts'
import { patchMaterial } from './patch.ts'

export type DetailKind = 'noise' | 'terrain' | 'rock' | 'foliage'

const PHOTOS: Readonly<Record<DetailKind, readonly PhotoName[]>> = {
  noise: [],
  terrain: ['grass', 'ground', 'paving'],
  rock: ['rock'],
  foliage: ['bark'],
}

/** Each changes the colour `c` at the place `p`; `a` is the painted opacity. */
const CODE: Readonly<Record<DetailKind, string>> = {
  noise: `
    c *= mix(1.0, 1.28 * speckle(p), detailStrength);`,

  // green is grass; paving is painted a little less opaque than the rest, which is bare earth. Ground of one colour
  // is paved when it is grey, but not as bright as snow
  terrain: `
    float most = max(c.r, max(c.g, c.b));
    #ifdef USE_MAP
      float paving = 1.0 - smoothstep(0.93, 0.97, a);
    #else
      float hue = (most - min(c.r, min(c.g, c.b))) / max(most, 0.02);
      float paving = (1.0 - smoothstep(0.1, 0.24, hue)) * (1.0 - smoothstep(0.8, 0.88, most));
    #endif
    float grass = (1.0 - paving) * smoothstep(0.0, 0.05, c.g - max(c.r, c.b));
    // snow, which is blue in the shade, and dry sand are smooth
    float snow = smoothstep(0.0, 0.025, c.g - c.r) * smoothstep(0.0, 0.025, c.b - c.g) * smoothstep(0.5, 0.62, most);
    float earth = max(0.0, 1.0 - grass - paving) * (1.0 - 0.8 * max(snow, smoothstep(0.8, 0.9, most)));
    float patches = smoothstep(0.4, 0.6, texture2D(detailMap, 0.013 * p.xz).r);
    float photo = scattered(photo0, 0.42 * p.xz, patches) * grass + scattered(photo1, 0.3 * p.xz, patches) * earth
      + texture2D(photo2, 0.36 * p.xz).r * paving + 0.5 * (1.0 - grass - earth - paving);
    float broad = texture2D(detailMap, p.xz * detailScale * 0.23).r;
    c *= mix(1.0, 2.0 * photo, detailStrength * mix(0.85, 1.3, paving)) * mix(1.0, 1.28 * broad, 0.35);
    // it lies open to the whole sky and would outshine all that stands on it
    c *= 0.8;`,

  // laid on from above and from both sides: each surface shows the one that it faces
  rock: `
    vec3 faces = pow(abs(normalize(vFace)), vec3(6.0));
    faces /= faces.x + faces.y + faces.z;
    float photo = texture2D(photo0, 0.31 * p.zy).r * faces.x + texture2D(photo0, 0.31 * p.xz).r * faces.y
      + texture2D(photo0, 0.31 * p.xy).r * faces.z;
    c *= mix(1.0, 2.0 * photo, 1.6 * detailStrength);`,

  // dark brown is bark, unlike red and pink
  foliage: `
    float bark = smoothstep(1.08, 1.3, c.r / max(c.g, 0.02)) * smoothstep(1.1, 1.4, c.r / max(c.b, 0.02))
      * (1.0 - smoothstep(0.6, 0.72, c.r)) * (1.0 - smoothstep(1.7, 2.1, c.r / max(c.g, 0.02)));
    float grain = texture2D(photo0, vec2(1.1 * (p.x + p.z), 0.5 * p.y)).r;
    c *= mix(mix(1.0, 1.28 * speckle(p), detailStrength), mix(1.0, 2.0 * grain, 0.75), bark);`,
}

/** Over wide land a photo would be seen to repeat. So another cut of it, turned and larger, takes over in patches. */
const SCATTERED = `
  float scattered(sampler2D photo, vec2 at, float patches) {
    vec2 other = 0.71 * mat2(0.8, 0.6, -0.6, 0.8) * at + 0.37;
    return mix(texture2D(photo, at).r, texture2D(photo, other).r, patches);
  }`

/** `scale` counts for the painted texture only: its repeats for each metre. */
export function addDetail<T extends THREE.Material>(
  material: T,
  kind: DetailKind,
  scale: number,
  strength: number,
): T {
  return patchMaterial(material, {
    name: `detail-${kind}`,
    uniforms: () => ({
      detailMap: { value: detailTexture() },
      detailScale: { value: scale },
      detailStrength: { value: strength },
      ...Object.fromEntries(PHOTOS[kind].map((name, i) => [`photo${i}`, photoDetail(name)])),
    }),
    vertex: kind === 'rock' ? { ...worldPlace, ...worldFace } : worldPlace,
    fragment: {
      declare: `
        varying vec3 vPlace;
        ${kind === 'rock' ? 'varying vec3 vFace;' : ''}
        uniform sampler2D detailMap;
        uniform float detailScale;
        uniform float detailStrength;
        ${PHOTOS[kind].map((_, i) => `uniform sampler2D photo${i};`).join('\n')}
        float speckle(vec3 p) {
          return 0.6 * texture2D(detailMap, p.xz * detailScale).r
            + 0.4 * texture2D(detailMap, p.xz * detailScale * 0.23 + 0.05 * p.y).r;
        }
        ${kind === 'terrain' ? SCATTERED : ''}
        void addDetail(inout vec3 c, float a, vec3 p) {${CODE[kind]}
        }`,
      diffuse: 'addDetail(diffuseColor.rgb, diffuseColor.a, vPlace);',
    },
  })
}

/** Hands the vertex's place in the world on as `vPlace`. */
const worldPlace = {
  declare: 'varying vec3 vPlace;',
  world: `
    vec4 place = vec4(transformed, 1.0);
    #ifdef USE_INSTANCING
      place = instanceMatrix * place;
    #endif
    vPlace = (modelMatrix * place).xyz;`,
}

/** Also the way that the surface faces there, as `vFace`. */
const worldFace = {
  declare: 'varying vec3 vPlace;\nvarying vec3 vFace;',
  normal: `
    vFace = objectNormal;
    #ifdef USE_INSTANCING
      vFace = mat3(instanceMatrix) * vFace;
    #endif
    vFace = mat3(modelMatrix) * vFace;`,
}
