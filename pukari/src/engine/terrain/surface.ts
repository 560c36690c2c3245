/** What the painted ground alone can't show: layers of rock in steep walls, and shores that the waves keep wet. */
import type { Layout } from '../../logic/layout.ts'
import { patchMaterial } from '../materials/patch.ts'
import { globalUniforms } from '../materials.ts'
import { photoDetail } from '../textures.ts'

/** For a material that shows the ground's detail, which hands the place in the world on as `vPlace`. */
export function weathered<T extends THREE.Material>(material: T, L: Layout): T {
  const still = L.water.some(({ kind }) => kind === 'lake' || kind === 'sea' || kind === 'bay')
  return patchMaterial(material, {
    name: 'weathered',
    uniforms: () => ({
      uTime: globalUniforms.uTime,
      rock: photoDetail('rock'),
      surf: { value: L.cfg.water === 'swamp' ? 0.1 : 0.8 },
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
        uniform float uTime, waterLevel, surf;
        uniform sampler2D rock;
        varying vec3 vLie;
        varying float vShore;`,
      diffuse: `{
        float rise = normalize(vLie).y;
        float wall = smoothstep(0.8, 0.6, rise);
        vec2 along = vec2(vPlace.x + vPlace.z, vPlace.y);
        float broad = texture2D(rock, 0.043 * along).r;
        float fine = texture2D(rock, vec2(0.21, 0.26) * along).r;
        float patches = texture2D(detailMap, 0.011 * along).r;
        float layer = smoothstep(0.3, 0.7, abs(fract(0.13 * vPlace.y + 0.9 * broad + 1.7 * patches) * 2.0 - 1.0));
        // seen from above, a wall is a line: its own colour is taken anew, without the grain that was drawn out on it
        vec3 stone = texture2D(map, vMapUv).rgb * (0.5 + 0.75 * fine) * (0.62 + 0.5 * broad) * (0.9 + 0.2 * layer);
        diffuseColor.rgb = mix(diffuseColor.rgb, stone, wall);

        float above = vPlace.y - waterLevel;
        float lap = 0.1 + 0.05 * sin(0.9 * uTime + 0.35 * along.x) + 0.04 * sin(0.21 * vPlace.x - 0.17 * vPlace.z);
        float beside = smoothstep(5.0, 3.0, vShore);
        float wet = max(smoothstep(0.5, 0.12, above) * beside, smoothstep(1.5, 0.4, vShore));
        diffuseColor.rgb *= mix(1.0, 0.68, wet);
        float foam = beside * smoothstep(0.07, 0.0, abs(above - lap)) * smoothstep(0.3, 0.6, fine);
        diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.95, 0.98, 1.0), surf * foam);
      }`,
    },
  })
}
