/** How water attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { type Attack, FLASH, many, nearby, SHOCK } from './attack.ts'

const JET: Grain = {
  shape: 'soft',
  colour: [0x7ad0ff, 0x1668dc],
  size: [0.5, 0.62],
  life: 0.4,
  even: true,
  glow: 0.1,
  out: 0.45,
  gravity: -5,
  stretch: 0.07,
}
const BUBBLE: Grain = {
  shape: 'bubble',
  colour: [0xe8fbff, 0x9adcff],
  size: [0.2, 0.5],
  life: 0.75,
  glow: 0.5,
  out: 2.2,
  up: 1.6,
  gravity: 1,
  drag: 2,
}
const DROP: Grain = {
  shape: 'soft',
  colour: [0xbfe9ff, 0x2a84ec],
  size: [0.34, 0.16],
  life: 0.85,
  glow: 0.1,
  out: 3.4,
  up: 6.5,
  gravity: -13,
  stretch: 0.05,
}
const MIST: Grain = {
  shape: 'puff',
  colour: [0xd8f2ff, 0x8ccaf2],
  size: [0.6, 1.7],
  life: 0.6,
  glow: 0,
  out: 2,
  up: 1,
  drag: 2.5,
}
/** A column of water that shoots out of the ground. */
const GEYSER: Grain = {
  ...JET,
  size: [0.9, 0.5],
  life: 0.75,
  around: 0.7,
  out: 0.6,
  up: 11,
  gravity: -17,
  stretch: 0.09,
}
const RIPPLE: Grain = { ...SHOCK, colour: [0xe0f8ff, 0x4aa8ff], life: 0.6 }

const REACH = 0.38

export const water: Attack = {
  charge({ scene: { fx }, from }) {
    fx.emit({ ...BUBBLE, around: 1.1, inward: true, life: 0.35 }, from, 14, { over: 0.15 })
  },

  async travel(strike) {
    const { scene, from, to, force: scale, strong } = strike
    const aim = speedTo(from, to, REACH, JET)
    scene.fx.emit(JET, from, many(48, strike), { aim, over: 0.34, scale })
    scene.fx.emit(BUBBLE, from, 14, { aim: aim.multiplyScalar(0.9), over: 0.3 })
    if (strong) scene.fx.emit(RIPPLE, strike.floor, 3, { over: 0.36, scale: 0.7 })
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx } = scene
    fx.emit({ ...FLASH, colour: [0xffffff, 0xa0dcff] }, to, 1, { scale: scale * 0.8 })
    fx.emit(DROP, to, many(46, strike), { over: 0.12, scale })
    fx.emit(MIST, to, many(10, strike), { scale })
    fx.emit(BUBBLE, to, many(12, strike), { over: 0.3, scale })
    fx.emit(RIPPLE, floor, 3, { over: 0.4, scale })
    if (!strong) return
    for (let i = 0; i < 4; i++) {
      fx.emit(GEYSER, nearby(floor, i === 0 ? 0 : 1.6), 20, { delay: i * 0.07, over: 0.22, scale })
    }
  },
}
