import { own } from '../../core/lookup.ts'
import type { Weather as WeatherKind } from '../../data/regions.ts'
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
  sprite: ParticleKind
  /** How far from the player they reach, in metres. */
  spread: number
  /** How fast they sway, in metres per second. */
  drift?: number
  glow?: true
}

interface Effect {
  /** Factor on the daylight. */
  dim?: number
  /** The sky turns grey. */
  grey?: true
  lightning?: true
  /** 1 when missing. */
  wind?: number
  fall?: Fall
}

type EffectKind = Exclude<WeatherKind, 'clear' | 'clouds'>

const EFFECTS: Readonly<Record<EffectKind, Effect>> = {
  rain: {
    dim: 0.75,
    grey: true,
    fall: { n: 1400, colour: 0xaecbe8, size: 0.5, speed: 26, sprite: 'drop', spread: 40 },
  },
  storm: {
    dim: 0.6,
    grey: true,
    lightning: true,
    wind: 2.2,
    fall: { n: 1800, colour: 0xb6c6dc, size: 0.55, speed: 34, sprite: 'drop', spread: 40 },
  },
  snow: {
    dim: 0.85,
    grey: true,
    fall: { n: 1300, colour: 0xffffff, size: 0.35, speed: 2.4, sprite: 'soft', spread: 36, drift: 1.2 },
  },
  petals: {
    fall: { n: 260, colour: 0xf8b4cc, size: 0.32, speed: 1.4, sprite: 'petal', spread: 30, drift: 2 },
  },
  leaves: {
    fall: { n: 220, colour: 0xb6d46a, size: 0.32, speed: 1.6, sprite: 'petal', spread: 30, drift: 2.2 },
  },
  embers: {
    fall: {
      n: 300,
      colour: 0xffa040,
      size: 0.22,
      speed: -1.8,
      sprite: 'soft',
      spread: 30,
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
      spread: 28,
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
      spread: 26,
      drift: 0.3,
      glow: true,
    },
  },
  fog: { dim: 0.85, grey: true },
  wind: {
    wind: 2.2,
    fall: { n: 120, colour: 0xe8eef0, size: 0.18, speed: 0.6, sprite: 'soft', spread: 30, drift: 6 },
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

function makeParticles({ colour, size, sprite, spread, glow }: Fall, count: number): Particles {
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
    map: particleTexture(sprite),
    transparent: true,
    opacity: 0.85,
    depthWrite: false,
    blending: glow ? THREE.AdditiveBlending : THREE.NormalBlending,
  })
  const particles = new THREE.Points(geometry, material)
  particles.frustumCulled = false
  return particles
}

/** Lets the particles fall and sway around the player. */
export function moveParticles({ particles, fall, t }: Weather, dt: number, focus: THREE.Vector3): void {
  if (!particles || !fall) return
  const { speed, drift = 0 } = fall
  const position = particles.geometry.getAttribute('position')
  const places = position.array
  const seeds = particles.geometry.getAttribute('seed').array
  for (let i = 0, at = 0; i < seeds.length; i++, at += 3) {
    const seed = seeds[i]!
    let y = places[at + 1]! - speed * dt * (0.7 + 0.6 * seed)
    if (y < 0) y += COLUMN
    else if (y > COLUMN) y -= COLUMN
    places[at + 1] = y
    if (!drift) continue
    places[at]! += Math.sin(0.8 * t + 20 * seed) * drift * dt
    places[at + 2]! += Math.cos(0.6 * t + 13 * seed) * drift * dt * 0.6
  }
  position.needsUpdate = true
  // in steps, or rain would seem to run along with the player
  particles.position.set(Math.round(focus.x / 4) * 4, focus.y - 4, Math.round(focus.z / 4) * 4)
}
