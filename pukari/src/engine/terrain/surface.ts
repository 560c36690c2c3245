/** What the painted ground alone can't show: ledges in steep walls, and shores that the waves keep wet. */

import type { Palette } from '../../data/land-colours.ts'
import type { Layout } from '../../logic/layout.ts'
import { patchMaterial } from '../materials/patch.ts'
import { globalUniforms } from '../materials.ts'
import { photoDetail } from '../textures.ts'
import { THREE } from '../three.ts'
import { groundColors } from './soil.ts'

/** For a material that shows the ground's detail, which hands the place in the world on as `vPlace`. */
export function weathered<T extends THREE.Material>(material: T, L: Layout, palette: Palette): T {
  const still = L.water.some(({ kind }) => kind === 'lake' || kind === 'sea' || kind === 'bay')
  return patchMaterial(material, {
    name: 'weathered',
    uniforms: () => ({
      uTime: globalUniforms.uTime,
      rock: photoDetail('rock'),
      cover: { value: new THREE.Color(groundColors(L.cfg.ground, palette).a).multiplyScalar(0.68) },
      drifts: { value: L.cfg.ground === 'snow' ? 1 : 0 },
      surf: { value: L.water.some(({ kind }) => kind === 'sea' || kind === 'bay') ? 0.8 : 0 },
      waterLevel: { value: still ? L.waterLevel : -1000 },
    }),
    vertex: {
      declare: `
        attribute float shore;
        varying vec3 vLie;
        varying float vShore;`,
      normal: `
        vLie = objectNormal;
        vShore = shore;`,
    },
    fragment: {
      declare: `
        uniform float uTime, waterLevel, surf, drifts;
        uniform sampler2D rock;
        uniform vec3 cover;
        varying vec3 vLie;
        varying float vShore;
        /** Height of the snow that the wind has heaped up in long waves. */
        float drift(vec2 p) {
          return texture2D(rock, vec2(0.021, 0.052) * p, 2.5).r + 0.4 * texture2D(rock, vec2(0.09, 0.2) * p, 1.5).r;
        }`,
      diffuse: `
        float ledge, hollow;
        vec2 heaped;
        {
        float rise = normalize(vLie).y;
        float wall = 1.0 - smoothstep(0.62, 0.8, rise);
        vec2 along = vec2(vPlace.x + vPlace.z, vPlace.y);
        float broad = texture2D(rock, 0.043 * along).r;
        float fine = texture2D(rock, vec2(0.17, 0.2) * along).r;
        // beds of rock: each one's top lies open to the sky, and its foot in the shade of the one below
        vec2 far = vec2(0.007, 0.005) * along;
        float bed = vPlace.y / 3.6 + 1.3 * texture2D(rock, far + 0.3, 3.0).r + 0.2 * broad;
        float up = fract(bed) + 0.1 * (fine - 0.5);
        float tone = fract(sin(floor(bed) * 12.9898) * 43758.5453);
        float open = smoothstep(0.5, 0.6, texture2D(rock, vec2(0.013, 0.0) * along + 0.41 * floor(bed), 2.0).r);
        ledge = wall * open * smoothstep(1.5, 5.0, vShore) * smoothstep(0.7, 0.84, up);
        hollow = wall * (0.4 + 0.6 * open) * (1.0 - smoothstep(0.0, 0.3, up));
        // seen from above, a wall is a line: its own colour is taken anew, without the grain that was drawn out on it
        vec3 stone = texture2D(map, vMapUv).rgb * (0.42 + 0.9 * fine) * (0.66 + 0.5 * broad) * (0.9 + 0.3 * tone);
        stone = mix(stone * (1.0 - 0.5 * hollow), cover * (0.5 + fine), ledge);
        diffuseColor.rgb = mix(diffuseColor.rgb, stone, wall);

        heaped = vec2(0.0);
        // paving is swept
        if (drifts > 0.0 && diffuseColor.a > 0.97) {
          float here = drift(vPlace.xz);
          heaped = vec2(drift(vPlace.xz + vec2(0.7, 0.0)), drift(vPlace.xz + vec2(0.0, 0.7))) - here;
          float lee = 0.6 * smoothstep(0.0, 0.2, heaped.x + heaped.y) + 0.5 * (1.0 - smoothstep(0.5, 0.75, here));
          diffuseColor.rgb *= mix(vec3(1.03), vec3(0.8, 0.89, 1.0), lee * (1.0 - wall));
        }
        float above = vPlace.y - waterLevel;
        float lap = 0.1 + 0.05 * sin(0.9 * uTime + 0.35 * along.x) + 0.04 * sin(0.21 * vPlace.x - 0.17 * vPlace.z);
        float beside = 1.0 - smoothstep(3.0, 5.0, vShore);
        float wet = max((1.0 - smoothstep(0.12, 0.5, above)) * beside, 1.0 - smoothstep(0.4, 1.5, vShore));
        diffuseColor.rgb *= mix(1.0, 0.68, wet);
        // as thin on a flat shore as on a steep one
        float slope = max(0.04, sqrt(1.0 - rise * rise));
        float foam = beside * (1.0 - smoothstep(0.0, 0.2, abs(above - lap) / slope)) * smoothstep(0.42, 0.62, fine);
        diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.78, 0.84, 0.86), surf * foam);
      }`,
      normal:
        'normal = normalize(normal + mat3(viewMatrix) * vec3(-1.2 * heaped.x, 1.3 * ledge - 0.5 * hollow, -1.2 * heaped.y));',
    },
  })
}
