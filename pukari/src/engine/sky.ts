/** Lights the open world and paints its sky by the game's clock, with weather and a night full of stars. */
import type { GraphicsProfile } from '../core/profiles.ts'
import { createRng } from '../core/rng.ts'
import type { Palette } from '../data/land-colours.ts'
import { globalUniforms } from './materials/uniforms.ts'
import { makeClouds } from './sky/clouds.ts'
import {
  cloudDrift,
  daylight,
  duskDirection,
  duskGlow,
  lightDirection,
  MOONRISE,
  shine,
} from './sky/daylight.ts'
import { DOME_RADIUS, domeUniforms, makeDome } from './sky/dome.ts'
import { makeStars } from './sky/stars.ts'
import { makeWeather, moveParticles, type Weather } from './sky/weather.ts'
import { loadPhoto } from './textures/photos.ts'
import { THREE } from './three.ts'
import { setNightGlow } from './window-material.ts'

export { domeMaterial, PANO_GLSL } from './sky/dome.ts'

/** Metres from the player to each side that get shadows. */
const SHADOW_REACH = 38

const NIGHT_TOP = new THREE.Color(0x0d1636)
const NIGHT_BOTTOM = new THREE.Color(0x2a3566)
const DUSK = new THREE.Color(0xf29a6a)
const GREY_TOP = new THREE.Color(0x8a96a6)
const GREY_BOTTOM = new THREE.Color(0xb6bec8)
const FOG_GREY = new THREE.Color(0xc8d0d4)
const NIGHT_CLOUD = new THREE.Color(0x4a5580)
const PALE_EARTH = new THREE.Color(0xb0a696)
const DAY_AMBIENT = 0xe9f6ff
const NIGHT_AMBIENT = new THREE.Color(0x8090c8)
const SUNLIGHT = 0xfff0d0
const SUN_DISC = 0xfff2c0
const MOONLIGHT = 0x9fb4ff

const UP = new THREE.Vector3(0, 1, 0)

type SkyPalette = Pick<Palette, 'sky' | 'fog' | 'grass'>

export class Sky {
  readonly uniforms = domeUniforms()
  readonly dome = makeDome(this.uniforms)
  readonly stars = makeStars(this.uniforms)
  readonly clouds: THREE.Group
  readonly hemi = new THREE.HemisphereLight(DAY_AMBIENT, 0x6a7a55, 0.85)
  readonly sun = new THREE.DirectionalLight(SUNLIGHT, 1)
  palette: SkyPalette | null = null
  /** The land lies in lasting night. */
  fixedNight = false
  weather: Weather | null = null
  /** Seconds for which the present flash still lasts. */
  lightning = 0
  /** 0 by day to 1 at night, as of the last update. */
  night = 0
  /** Called with each flash. */
  onThunder: () => void = () => {}

  readonly #scene: THREE.Scene
  readonly #profile: GraphicsProfile
  readonly #cloudMaterial: THREE.SpriteMaterial
  readonly #towardsSun = new THREE.Vector3()
  readonly #across = new THREE.Vector3()
  readonly #along = new THREE.Vector3()
  readonly #air = { clear: new THREE.Vector2(), near: Number.NaN }
  readonly #focus = new THREE.Vector3()

  constructor(scene: THREE.Scene, profile: GraphicsProfile) {
    this.#scene = scene
    this.#profile = profile
    const { clouds, material } = makeClouds()
    this.clouds = clouds
    this.#cloudMaterial = material
    if (profile.shadows > 0) castShadows(this.sun, profile.shadows)
    scene.add(this.dome, this.stars, this.clouds, this.hemi, this.sun, this.sun.target)

    loadPhoto('textures/sky.jpg', photo => {
      photo.generateMipmaps = false
      photo.minFilter = THREE.LinearFilter
      photo.wrapS = THREE.RepeatWrapping
      this.uniforms.tPano.value = photo
      this.clouds.visible = false
    })
  }

  setPalette(palette: SkyPalette, fixedNight = false): void {
    this.palette = palette
    this.fixedNight = fixedNight
    // a land is known by its colours, and keeps its clouds
    const { next } = createRng(`day ${palette.fog} ${palette.grass}`)
    this.uniforms.uPanoBend.value.set(next() < 0.5 ? -1 : 1, (next() - 0.5) * 0.14)
  }

  /**
   * Moves everything on by `dt` seconds; `minutes` is the time of day. Shadows and weather follow `focus`, the sky
   * follows the camera. Returns the night factor.
   */
  update(
    dt: number,
    minutes: number,
    focus: THREE.Vector3,
    camera: THREE.PerspectiveCamera,
  ): number | undefined {
    if (!this.palette) return
    const hour = minutes / 60
    const day = daylight(hour, this.fixedNight)
    const night = 1 - day
    const dusk = duskGlow(hour)
    this.night = night

    this.#paintDome(this.palette, night, dusk)
    duskDirection(hour, this.uniforms.duskDir.value)
    lightDirection(hour, night, this.uniforms.sunDir.value)
    this.#turnClouds(hour)
    // shadows that moved in every frame would shimmer
    lightDirection(Math.round(minutes) / 60, night, this.#towardsSun)
    this.#placeSun(focus)
    this.#tintLights(this.palette, day, dusk)
    this.#flash(dt)
    this.stars.material.opacity = Math.max(0, night - 0.35) * 1.2 * (1 - 0.9 * this.uniforms.overcast.value)
    this.#cloudMaterial.color.set(0xffffff).lerp(NIGHT_CLOUD, 0.8 * night)
    this.#follow(dt, camera)
    this.#tintFog(this.palette, night, dusk)
    setNightGlow(Math.max(0, night - 0.25) * 1.3)
    this.#updateWeather(dt, focus)
    return night
  }

  setWeather(kind: string | null): void {
    const { particles } = this.weather ?? {}
    if (particles) {
      this.#scene.remove(particles)
      particles.geometry.dispose()
      particles.material.dispose()
    }
    this.weather = null
    const { uWind } = globalUniforms
    if (!kind || kind === 'clear' || kind === 'clouds') {
      uWind.value = kind === 'clouds' ? 1.2 : 1
      return
    }
    this.weather = makeWeather(kind, this.#profile.particles)
    if (!this.weather) return
    uWind.value = this.weather.wind ?? 1
    if (this.weather.particles) this.#scene.add(this.weather.particles)
  }

  dispose(): void {
    this.setWeather(null)
    this.#scene.remove(this.dome, this.stars, this.clouds, this.hemi, this.sun, this.sun.target)
    for (const { geometry, material } of [this.dome, this.stars]) {
      geometry.dispose()
      material.dispose()
    }
    this.#cloudMaterial.dispose()
    this.sun.dispose()
  }

  #paintDome({ sky: [zenith, horizon] }: SkyPalette, night: number, dusk: number): void {
    const { top, bottom } = this.uniforms
    top.value.set(zenith).lerp(NIGHT_TOP, 0.92 * night)
    bottom.value
      .set(horizon)
      .lerp(NIGHT_BOTTOM, 0.85 * night)
      .lerp(DUSK, Math.min(0.55, 0.5 * dusk) * (1 - 0.5 * night))
    if (this.weather?.overcast) {
      top.value.lerp(GREY_TOP, 0.45)
      bottom.value.lerp(GREY_BOTTOM, 0.45)
    }
    this.uniforms.sunColor.value
      .set(SUN_DISC)
      .lerp(DUSK, 0.8 * dusk)
      .multiplyScalar(shine(night))
    this.uniforms.night.value = night
    this.uniforms.overcast.value = this.weather?.overcast ?? 0
    this.uniforms.gloom.value = 0.35 + 0.75 * (this.weather?.dim ?? 1)
    this.uniforms.dusk.value = dusk * (this.weather?.overcast ? 0.3 : 1) * (1 - 0.4 * night)
  }

  /** The photo has a sun of its own, which must stand where the light comes from. */
  #turnClouds(hour: number): void {
    const { tPano, uPano, uPanoRot } = this.uniforms
    uPanoRot.value = 0.6 - cloudDrift(hour)
    uPano.value = tPano.value ? (this.weather?.overcast ? 0.55 : 1) : 0
  }

  /** The shadow map moves by whole texels only, or the shadows' edges would crawl as the player walks. */
  #placeSun(focus: THREE.Vector3): void {
    const direction = this.#towardsSun
    const centre = this.#focus.copy(focus)
    if (this.sun.castShadow) {
      const texel = (2 * SHADOW_REACH) / this.#profile.shadows
      const across = this.#across.crossVectors(UP, direction).normalize()
      const along = this.#along.crossVectors(direction, across)
      centre
        .copy(direction)
        .multiplyScalar(focus.dot(direction))
        .addScaledVector(across, Math.round(focus.dot(across) / texel) * texel)
        .addScaledVector(along, Math.round(focus.dot(along) / texel) * texel)
    }
    this.sun.target.position.copy(centre)
    this.sun.position.copy(centre).addScaledVector(direction, 70)
  }

  #tintLights({ grass }: SkyPalette, day: number, dusk: number): void {
    const night = 1 - day
    const moon = night > MOONRISE
    // clouds darken the day alone, and eyes get used to the dark, or the night would be black
    const clouds = THREE.MathUtils.lerp(this.weather?.dim ?? 1, 1, night)
    const level = clouds * (1 + 1.2 * night)
    this.sun.color.set(moon ? MOONLIGHT : SUNLIGHT).lerp(DUSK, Math.min(0.6, 0.5 * dusk))
    const shining = shine(night)
    this.sun.intensity = (moon ? 0.22 : 0.22 + 0.58 * day) * level * shining
    // the sky glows on while neither shines
    this.hemi.intensity = (0.3 + 0.42 * day + 0.08 * (1 - shining)) * level
    this.hemi.color
      .set(DAY_AMBIENT)
      .lerp(NIGHT_AMBIENT, 0.7 * night)
      .lerp(DUSK, 0.45 * dusk * (1 - 0.5 * night))
    // half of the ground's own colour: more would turn white walls green
    this.hemi.groundColor
      .set(grass)
      .lerp(PALE_EARTH, 0.5)
      .multiplyScalar(0.55 + 0.25 * day)
  }

  #flash(dt: number): void {
    if (this.lightning > 0) this.lightning -= dt
    const flash = 1.5 * Math.max(0, this.lightning)
    this.hemi.intensity += flash
    this.uniforms.flash.value = flash
  }

  #follow(dt: number, camera: THREE.PerspectiveCamera): void {
    const scale = Math.min(1, (0.8 * camera.far) / DOME_RADIUS)
    this.dome.position.copy(camera.position)
    this.stars.position.copy(camera.position)
    this.dome.scale.setScalar(scale)
    this.stars.scale.setScalar(scale)
    this.clouds.position.set(camera.position.x, 0, camera.position.z)
    this.clouds.rotation.y += 0.004 * dt
  }

  /** Where the dome is hidden, another place has set a fog of its own. */
  #tintFog({ fog }: SkyPalette, night: number, dusk: number): void {
    const air = this.#scene.fog
    if (!air || !this.dome.visible) return
    air.color
      .set(fog)
      .lerp(NIGHT_BOTTOM, 0.8 * night)
      .lerp(DUSK, 0.65 * dusk * (1 - 0.5 * night))
    if (this.weather?.overcast) air.color.lerp(GREY_BOTTOM, 0.45 * (1 - 0.8 * night))
    if (this.weather?.kind === 'fog') air.color.lerp(FOG_GREY, 0.5 * (1 - 0.8 * night))
    this.uniforms.haze.value.copy(air.color)
    this.#thickenAir(air as THREE.Fog)
  }

  /** Mist brings the fog closer. Whoever sets the fog's distances meanwhile sets those of clear air. */
  #thickenAir(air: THREE.Fog): void {
    const { clear, near } = this.#air
    if (air.near !== near) clear.set(air.near, air.far)
    const misty = this.weather?.kind === 'fog'
    air.near = clear.x * (misty ? 0.1 : 1)
    air.far = clear.y * (misty ? 0.6 : 1)
    this.#air.near = air.near
  }

  #updateWeather(dt: number, focus: THREE.Vector3): void {
    const { weather } = this
    if (!weather) return
    weather.t += dt
    if (weather.lightning && Math.random() < 0.08 * dt) {
      this.lightning = 0.25
      this.onThunder()
    }
    moveParticles(weather, dt, focus)
  }
}

function castShadows(sun: THREE.DirectionalLight, size: number): void {
  sun.castShadow = true
  sun.shadow.mapSize.set(size, size)
  sun.shadow.bias = -0.0008
  sun.shadow.normalBias = 0.04
  const { camera } = sun.shadow
  camera.left = camera.bottom = -SHADOW_REACH
  camera.right = camera.top = SHADOW_REACH
  camera.near = 1
  camera.far = 160
}
