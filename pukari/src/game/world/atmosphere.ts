/** What lies in the air of a place: fog, weather and the sky, which shows outdoors only. */

import type { Palette } from '../../data/land-colours.ts'
import type { SkyWeather } from '../../data/regions.ts'
import { REGIONS } from '../../data/regions.ts'
import { THREE } from '../../engine/three.ts'
import type { World } from './base.ts'
import { fitLens } from './cameras.ts'

/** Shares of the draw distance. */
const FOG = { near: 0.45, far: 1.15 }
const HORIZON = 2.5
const SUMMIT_WEATHER: readonly SkyWeather[] = ['stars', 'clear']
const DARKNESS = { colour: 0x0a0e18, near: 8, far: 34 }
/** Behind the walls of a room. */
const BEYOND_WALLS = { colour: 0x2a2f3a, near: 1e4, far: 2e4 }

export function applyAtmosphere(world: World, palette: Palette, fixedNight: boolean): void {
  const { scene, camera, current, game } = world
  const { drawDistance } = game.quality
  scene.fog = new THREE.Fog(palette.fog, FOG.near * drawDistance, FOG.far * drawDistance)
  camera.far = HORIZON * drawDistance
  fitLens(world)
  game.sky.setPalette(palette, fixedNight)

  const kinds = REGIONS[current?.region ?? 0]?.weather ?? SUMMIT_WEATHER
  setWeather(world, kinds[Math.floor(Math.random() * kinds.length)]!)
}

export function setWeather(world: World, weather: SkyWeather | null): void {
  world.weather = weather
  world.game.sky.setWeather(weather)
}

/** Indoors. The world keeps the region's weather for the way back. */
export function hideSky({ scene, game }: World, dark: boolean): void {
  const { sky } = game
  for (const part of [sky.dome, sky.stars, sky.clouds, sky.hemi, sky.sun]) part.visible = false
  sky.setWeather(null)
  const { colour, near, far } = dark ? DARKNESS : BEYOND_WALLS
  // in a room nobody sees it, but without it every shader would have to be built anew
  scene.fog = new THREE.Fog(colour, near, far)
  scene.background = new THREE.Color(colour)
}

export function showSky({ scene, game }: World): void {
  const { sky } = game
  for (const part of [sky.dome, sky.stars, sky.hemi, sky.sun]) part.visible = true
  // a photo of the sky has clouds of its own
  sky.clouds.visible = !sky.uniforms.tPano.value
  scene.background = null
}
