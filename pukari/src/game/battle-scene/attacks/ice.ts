/** How ice attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { type Attack, FLASH, many, SHOCK } from './attack.ts'

const SHARD: Grain = {
  shape: 'chip',
  colour: [0xf4feff, 0x8adcf4],
  size: [0.34, 0.3],
  life: 0.34,
  even: true,
  glow: 0.35,
  out: 0.8,
  stretch: 0.05,
}
const FLAKE: Grain = {
  shape: 'flake',
  colour: [0xffffff, 0xbff0ff],
  size: [0.34, 0.22],
  life: 1.2,
  glow: 0.5,
  out: 2.6,
  up: 1.2,
  gravity: -1.6,
  drag: 2.2,
  spin: 2,
}
const COLD: Grain = {
  shape: 'puff',
  colour: [0xa8e2fa, 0x5fb2e2],
  size: [0.6, 1.9],
  life: 1,
  glow: 0,
  out: 2.3,
  drag: 2.2,
  gravity: -0.5,
  spin: 0.4,
}
const SPLINTER: Grain = { ...SHARD, life: 0.7, out: 5, up: 3, gravity: -10, stretch: 0, spin: 9 }
const FROST: Grain = { ...SHOCK, colour: [0xffffff, 0xa8f0ff], life: 0.7 }

const REACH = 0.34

export const ice: Attack = {
  charge({ scene: { fx }, from }) {
    fx.emit({ ...FLAKE, around: 1.4, inward: true, life: 0.36, gravity: 0 }, from, 18, { over: 0.15 })
  },

  async travel(strike) {
    const { scene, from, to, force: scale } = strike
    const aim = speedTo(from, to, REACH)
    scene.fx.emit(SHARD, from, many(26, strike), { aim, over: 0.28, scale })
    scene.fx.emit({ ...COLD, life: 0.5, out: 0.8 }, from, many(7, strike), { aim, over: 0.3, scale: 0.7 })
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx, solids } = scene
    fx.emit({ ...FLASH, colour: [0xffffff, 0xb0f0ff] }, to, 1, { scale: scale * 0.8 })
    fx.emit(SPLINTER, to, many(18, strike), { scale })
    fx.emit(FLAKE, to, many(26, strike), { over: 0.25, scale })
    fx.emit(COLD, floor, many(12, strike), { over: 0.3, scale })
    fx.emit(FROST, floor, 1, { scale })
    const spikes = strong ? 13 : 7
    for (let i = 0; i < spikes; i++) {
      const angle = (i / spikes) * 2 * Math.PI + Math.random() * 0.4
      const r = (0.9 + Math.random() * 0.5) * scale
      const x = Math.cos(angle)
      const z = Math.sin(angle)
      const at = floor.clone().add({ x: x * r, y: -0.1, z: z * r })
      const colour = i % 3 === 0 ? 0xd8faff : 0x8adcf6
      solids.raise(at, (0.7 + Math.random() * 0.9) * scale, colour, [z * 0.5, -x * 0.5], 1.15, i * 0.018)
    }
  },
}
