/** Rain, snow, leaves and other things that fall or drift through the air. */
import { own } from '../../core/lookup.ts'
import type { SkyWeather } from '../../data/regions.ts'
import { patchMaterial } from '../materials/patch.ts'
import { type ParticleKind, particleTexture } from '../textures.ts'
import { THREE } from '../three.ts'

interface Fall {
  /** Particles on the best graphics profile. */
  n: number
  colour: number
  /** Metres. */
  size: number
  /** Metres per second downwards. */
  speed: number
  sprite?: ParticleKind
  /** Drawn as thin lines, as fast drops are seen. */
  streaks?: true
  /** How far from the player they reach, in metres: few are enough where they are seen. */
  spread: number
  /** How fast they sway, in metres per second. */
  drift?: number
  glow?: true
}

interface Effect {
  /** Factor on the daylight. */
  dim?: number
  /** How much of the sky lies behind rain clouds. */
  overcast?: number
  lightning?: true
  /** 1 when missing. */
  wind?: number
  fall?: Fall
}

type EffectKind = Exclude<SkyWeather, 'clear' | 'clouds'>

const EFFECTS: Readonly<Record<EffectKind, Effect>> = {
  rain: {
    dim: 0.75,
    overcast: 0.85,
    fall: { n: 3400, colour: 0xc4dcf2, size: 1.1, speed: 26, streaks: true, spread: 18 },
  },
  storm: {
    dim: 0.6,
    overcast: 1,
    lightning: true,
    wind: 2.2,
    fall: { n: 4400, colour: 0xc2d0e4, size: 1.3, speed: 34, streaks: true, spread: 18 },
  },
  snow: {
    dim: 0.85,
    overcast: 0.7,
    fall: { n: 1300, colour: 0xffffff, size: 0.35, speed: 2.4, sprite: 'soft', spread: 14, drift: 1.2 },
  },
  petals: {
    fall: { n: 260, colour: 0xf8b4cc, size: 0.32, speed: 1.4, sprite: 'petal', spread: 10, drift: 2 },
  },
  leaves: {
    fall: { n: 220, colour: 0xb6d46a, size: 0.32, speed: 1.6, sprite: 'petal', spread: 10, drift: 2.2 },
  },
  embers: {
    fall: {
      n: 300,
      colour: 0xffa040,
      size: 0.22,
      speed: -1.8,
      sprite: 'soft',
      spread: 10,
      drift: 1,
      glow: true,
    },
  },
  stars: {
    fall: {
      n: 240,
      colour: 0xfff6c0,
      size: 0.25,
      speed: 0.3,
      sprite: 'star',
      spread: 10,
      drift: 0.4,
      glow: true,
    },
  },
  sparkle: {
    fall: {
      n: 200,
      colour: 0xbff4ff,
      size: 0.22,
      speed: 0.4,
      sprite: 'star',
      spread: 14,
      drift: 0.3,
      glow: true,
    },
  },
  fog: { dim: 0.85, overcast: 0.8 },
  wind: {
    wind: 2.2,
    fall: { n: 120, colour: 0xe8eef0, size: 0.18, speed: 0.6, sprite: 'soft', spread: 10, drift: 6 },
  },
}

export interface Weather extends Effect {
  kind: EffectKind
  /** Seconds since it began. */
  t: number
  particles?: Particles
}

type Particles = THREE.Points<THREE.BufferGeometry, THREE.PointsMaterial>

/** `share` is the graphics profile's part of the particles. There is no weather of an unknown kind. */
export function makeWeather(kind: string, share: number): Weather | null {
  const effect = own(EFFECTS, kind)
  if (!effect) return null
  const weather: Weather = { ...effect, kind: kind as EffectKind, t: 0 }
  const count = Math.round((effect.fall?.n ?? 0) * share)
  if (effect.fall && count) weather.particles = makeParticles(effect.fall, count)
  return weather
}

/** Metres of air that the particles fill, from a little below the player's feet. */
const COLUMN = 22

function makeParticles({ colour, size, sprite, streaks, spread, glow }: Fall, count: number): Particles {
  const places = new Float32Array(count * 3)
  const seeds = new Float32Array(count)
  for (let i = 0; i < count; i++) {
    const across = () => (Math.random() * 2 - 1) * spread
    places.set([across(), Math.random() * COLUMN, across()], i * 3)
    seeds[i] = Math.random()
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.BufferAttribute(places, 3).setUsage(THREE.DynamicDrawUsage))
  geometry.setAttribute('seed', new THREE.BufferAttribute(seeds, 1))
  const material = new THREE.PointsMaterial({
    color: colour,
    size,
    map: sprite ? particleTexture(sprite) : null,
    transparent: true,
    opacity: 0.85,
    depthWrite: false,
    blending: glow ? THREE.AdditiveBlending : THREE.NormalBlending,
  })
  const particles = new THREE.Points(geometry, streaks ? drawnOut(material) : material)
  particles.frustumCulled = false
  return particles
}

/** Streaks as thin as a finger and never thinner than a pixel. Those before the eyes fade, or they would be bars. */
function drawnOut(material: THREE.PointsMaterial): THREE.PointsMaterial {
  return patchMaterial(material, {
    name: 'streaks',
    uniforms: () => ({}),
    vertex: {
      declare: 'varying float vPixels, vFar;',
      world: 'vPixels = gl_PointSize;\nvFar = smoothstep(1.2, 3.5, -mvPosition.z);',
    },
    fragment: {
      declare: 'varying float vPixels, vFar;',
      diffuse: `{
        float reach = max(0.007, 0.6 / vPixels);
        float line = 1.0 - smoothstep(0.3 * reach, reach, abs(gl_PointCoord.x - 0.5));
        float tail = smoothstep(0.0, 0.7, gl_PointCoord.y) * (1.0 - smoothstep(0.94, 1.0, gl_PointCoord.y));
        diffuseColor.a *= 0.75 * vFar * line * tail;
      }`,
    },
  })
}

/** Lets the particles fall and sway. They follow the player in steps, but none moves along: it turns up on the other side. */
export function moveParticles({ particles, fall, t }: Weather, dt: number, focus: THREE.Vector3): void {
  if (!particles || !fall) return
  const { speed, spread, drift = 0 } = fall
  const { position } = particles
  const x = Math.round(focus.x / 4) * 4
  const z = Math.round(focus.z / 4) * 4
  const shiftX = position.x - x
  const shiftZ = position.z - z
  position.set(x, focus.y - 4, z)

  const attribute = particles.geometry.getAttribute('position')
  const places = attribute.array
  const seeds = particles.geometry.getAttribute('seed').array
  for (let i = 0, at = 0; i < seeds.length; i++, at += 3) {
    const seed = seeds[i]!
    const swayX = Math.sin(0.8 * t + 20 * seed) * drift * dt
    const swayZ = Math.cos(0.6 * t + 13 * seed) * drift * dt * 0.6
    places[at] = within(places[at]! + shiftX + swayX, -spread, spread)
    places[at + 1] = within(places[at + 1]! - speed * dt * (0.7 + 0.6 * seed), 0, COLUMN)
    places[at + 2] = within(places[at + 2]! + shiftZ + swayZ, -spread, spread)
  }
  attribute.needsUpdate = true
}

/** What leaves the range on one side comes back on the other. */
function within(value: number, from: number, to: number): number {
  if (value >= from && value < to) return value
  const range = to - from
  return value - Math.floor((value - from) / range) * range
}
