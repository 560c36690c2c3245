/** How ground attacks look. */
import type { Grain } from '../../../engine/particles.ts'
import { type Attack, between, DUST, many, nearby, SHOCK } from './attack.ts'

const SOIL: Grain = {
  shape: 'chip',
  colour: [0x9a6a3a, 0x5a3c22],
  size: [0.28, 0.2],
  life: 0.9,
  glow: 0,
  out: 2.2,
  up: 7,
  gravity: -14,
  spin: 8,
}
const SAND: Grain = { ...DUST, colour: [0xd0a468, 0xa88250], size: [0.6, 1.9], life: 1 }
const WAVE: Grain = { ...SHOCK, colour: [0xe8c088, 0xa87038], glow: 0.2, life: 0.6 }
const TONES = [0x8a6038, 0xa07444, 0x6e4c2c]

const STEPS = 7
const REACH = 0.36

export const quake: Attack = {
  charge({ scene: { fx }, fromFloor }) {
    fx.emit(SAND, fromFloor, 8)
  },

  /** The ground breaks open towards the foe. */
  async travel(strike) {
    const { scene, fromFloor, floor, force } = strike
    const { fx, solids } = scene
    fx.emit(WAVE, fromFloor, 1)
    scene.cameraShake(0.3)
    for (let i = 1; i < STEPS; i++) {
      const u = i / STEPS
      const at = scene.up(nearby(between(fromFloor, floor, u), 0.25), 0)
      const delay = u * REACH
      fx.emit(SOIL, at, many(7, strike), { delay, scale: 0.7 * force })
      fx.emit(SAND, at, 3, { delay, scale: 0.6 })
      const lean = [(Math.random() - 0.5) * 0.9, (Math.random() - 0.5) * 0.9] as const
      solids.raise(at, (0.35 + 0.5 * u) * force, TONES[i % 3]!, lean, 0.7, delay)
    }
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, floor, force: scale, strong } = strike
    const { fx, solids } = scene
    fx.emit(SOIL, floor, many(40, strike), { over: 0.15, scale })
    fx.emit(SAND, floor, many(22, strike), { over: 0.25, scale })
    fx.emit(WAVE, floor, 2, { over: 0.2, scale })
    const spikes = strong ? 12 : 6
    for (let i = 0; i < spikes; i++) {
      const angle = (i / spikes) * 2 * Math.PI
      const r = (0.8 + (i % 2) * 0.6) * scale
      const x = Math.cos(angle)
      const z = Math.sin(angle)
      const at = floor.clone().add({ x: x * r, y: -0.1, z: z * r })
      solids.raise(
        at,
        (0.7 + 0.6 * Math.random()) * scale,
        TONES[i % 3]!,
        [z * 0.45, -x * 0.45],
        1,
        i * 0.015,
      )
    }
    scene.cameraShake(strong ? 0.6 : 0.5)
  },
}
