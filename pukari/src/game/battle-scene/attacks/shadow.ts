/** How shadow attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { type Attack, many, SHOCK } from './attack.ts'

const GLOOM: Grain = {
  shape: 'puff',
  colour: [0x4a2a78, 0x120a22],
  size: [0.5, 1.5],
  life: 0.8,
  glow: 0,
  out: 1.2,
  drag: 1.5,
  spin: 1.5,
}
const SPIRIT: Grain = {
  shape: 'ghost',
  colour: [0xd8b8ff, 0x8a4af0],
  size: [0.5, 0.9],
  life: 0.5,
  even: true,
  glow: 0.6,
  around: 0.6,
  out: 0.7,
}
const SOUL: Grain = { ...SPIRIT, life: 1.1, out: 1.1, up: 2.2, drag: 1.2, swirl: 2.5 }
const VIOLET: Grain = {
  shape: 'soft',
  colour: [0xc08aff, 0x5a20c0],
  size: [0.3, 0.06],
  life: 0.7,
  out: 3.2,
  drag: 1.6,
}
/** The light around the foe is drawn in and bursts. */
const MAW: Grain = { ...GLOOM, size: [1.3, 0.7], life: 0.5, around: 2.4, inward: true }
const RIM: Grain = { ...SHOCK, colour: [0xc090ff, 0x5a20c0], glow: 0.9 }
const HEART: Grain = {
  shape: 'soft',
  colour: [0x1a0a30, 0x1a0a30],
  size: [1, 4.2],
  life: 0.5,
  even: true,
  glow: 0,
}

const REACH = 0.46

export const shadow: Attack = {
  charge({ scene: { fx }, from }) {
    fx.emit({ ...MAW, around: 1.4, size: [0.8, 0.4], life: 0.36 }, from, 16, { over: 0.12 })
  },

  async travel(strike) {
    const { scene, from, to, force: scale } = strike
    const { fx } = scene
    const aim = speedTo(from, to, REACH)
    fx.emit(GLOOM, from, many(30, strike), { aim, over: 0.32, scale })
    fx.emit(SPIRIT, from, many(6, strike), { aim, over: 0.24, scale })
    fx.emit(MAW, to, many(20, strike), { over: 0.2, scale })
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx } = scene
    fx.emit(HEART, to, 1, { scale })
    fx.emit(RIM, floor, 2, { over: 0.18, scale })
    fx.emit(VIOLET, to, many(36, strike), { delay: 0.05, scale })
    fx.emit(GLOOM, to, many(14, strike), { over: 0.25, scale })
    fx.emit(SOUL, floor, strong ? 12 : 5, { over: 0.4, scale })
  },
}
