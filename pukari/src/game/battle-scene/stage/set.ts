/** What every stage begins with: its colours, its sky and its light. */
import { createRng, type Rng } from '../../../core/rng.ts'
import type { Palette } from '../../../data/land-colours.ts'
import { paletteFor } from '../../../data/land-colours.ts'
import { type Biome, REGIONS, SUMMIT } from '../../../data/regions.ts'
import { mix, times } from '../../../engine/colour.ts'
import { domeMaterial, PANO_GLSL } from '../../../engine/sky.ts'
import { THREE } from '../../../engine/three.ts'
import type { BattleScene } from '../base.ts'

export interface StageSet {
  root: THREE.Group
  /** 0 to 16. */
  region: number
  /** The summit has none of the regions' own. */
  biome: Biome | undefined
  palette: Palette
  quality: BattleScene['game']['quality']
  /** 0 by day to 1 at night. */
  night: number
  /** The scenery of a stage is the same every time. */
  draw: Rng['next']
}

const NIGHT_TOP = 0x0d1636
const NIGHT_BOTTOM = 0x2a3566
const HALL = { top: 0x2a2f3a, bottom: 0x4a4f5a }
/** Metres. */
const FOG = { near: 30, far: 120 }
const DOME = 180
const SHADOWS = { size: 1024, reach: 12, far: 50 }
/** Where the sun stands, or a hall's lamp. */
export const SUN = new THREE.Vector3(-8, 16, 10)

export function setOf(scene: BattleScene, wanted: number, indoor: boolean): StageSet {
  const { sky, quality } = scene.game
  const region = Math.min(SUMMIT, wanted)
  const palette = paletteFor(region)
  const night = indoor ? 0 : (sky?.night ?? 0)
  const top = indoor ? HALL.top : mix(palette.sky[0], NIGHT_TOP, 0.85 * night)
  const bottom = indoor ? HALL.bottom : mix(palette.sky[1], NIGHT_BOTTOM, 0.8 * night)
  scene.scene.fog = new THREE.Fog(bottom, FOG.near, FOG.far)

  const { root } = scene
  root.add(dome(top, bottom, night, indoor ? null : (sky?.uniforms.tPano.value ?? null)))
  light(root, palette.grass, night, quality.shadows > 0)
  const { next: draw } = createRng(`stage:${region}${indoor}`)
  return { root, region, biome: REGIONS[region]?.biome, palette, quality, night, draw }
}

/** `clouds` is the photo of the sky. */
function dome(top: number, bottom: number, night: number, clouds: THREE.Texture | null): THREE.Mesh {
  const material = domeMaterial({
    uniforms: {
      top: { value: new THREE.Color(top) },
      bottom: { value: new THREE.Color(bottom) },
      night: { value: night },
      tPano: { value: clouds },
    },
    defines: clouds ? { CLOUDS: '' } : {},
    fragmentShader: `
      uniform vec3 top, bottom;
      uniform float night;
      uniform sampler2D tPano;
      varying vec3 vDirection;
      ${PANO_GLSL}
      void main() {
        vec3 d = normalize(vDirection);
        vec3 c = mix(bottom, top, clamp(1.6 * d.y + 0.2, 0.0, 1.0));
        #ifdef CLOUDS
          if (d.y > 0.0) c = panoClouds(c, bottom, d, 0.3, night, 1.0);
        #endif
        // far hills fade into the fog, which the sky takes up low over them
        c = mix(bottom, c, smoothstep(0.02, 0.16, d.y));
        gl_FragColor = vec4(c, 1.0);
      }`,
  })
  const mesh = new THREE.Mesh(new THREE.SphereGeometry(DOME, 24, 12), material)
  mesh.renderOrder = -10
  return mesh
}

function light(root: THREE.Group, grass: number, night: number, shadows: boolean): void {
  const day = 1 - 0.6 * night
  const sky = new THREE.HemisphereLight(0xf2f8ff, times(grass, 0.6), 0.55 * day + 0.2)
  const sun = new THREE.DirectionalLight(night > 0.6 ? 0xa8b8ff : 0xfff2d8, 0.6 * day + 0.15)
  sun.position.copy(SUN)
  if (shadows) {
    sun.castShadow = true
    sun.shadow.mapSize.set(SHADOWS.size, SHADOWS.size)
    sun.shadow.bias = -0.001
    const { camera } = sun.shadow
    camera.left = camera.bottom = -SHADOWS.reach
    camera.right = camera.top = SHADOWS.reach
    camera.far = SHADOWS.far
  }
  root.add(sky, sun, sun.target)
}
