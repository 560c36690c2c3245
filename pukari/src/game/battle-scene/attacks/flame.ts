/** How fire attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { type Attack, DUST, FLASH, LINE, line, many, SHOCK } from './attack.ts'

const EMBER: Grain = {
  shape: 'soft',
  colour: [0xffd060, 0xff4a10],
  size: [0.22, 0.05],
  life: 0.5,
  out: 3.5,
  up: 4.5,
  gravity: -5,
  drag: 0.6,
  stretch: 0.05,
}
const GATHER: Grain = { ...EMBER, size: [0.1, 0.35], life: 0.36, around: 1.5, inward: true, gravity: 0 }
const BREATH: Grain = {
  shape: 'flame',
  colour: [0xffc838, 0xe03008],
  size: [0.45, 1.5],
  life: 0.42,
  even: true,
  glow: 0.25,
  out: 0.9,
  gravity: 2,
  stretch: 0.04,
}
/** Around the bright heart. */
const BLAZE: Grain = { ...BREATH, colour: [0xf06a10, 0x9a1a04], size: [0.7, 2], glow: 0, out: 1.8 }
const TONGUE: Grain = {
  shape: 'flame',
  colour: [0xffb428, 0xc82404],
  size: [1.2, 0.35],
  life: 0.62,
  glow: 0.2,
  around: 0.6,
  out: 1.7,
  up: 3.4,
  gravity: 2.5,
  drag: 1.5,
  stretch: 0.07,
}
const WHIRL: Grain = { ...TONGUE, size: [0.8, 0.5], life: 0.8, around: 1.1, out: 0.3, swirl: 7 }
const SMOKE: Grain = {
  ...DUST,
  colour: [0x6a4a40, 0x383034],
  size: [0.5, 1.7],
  life: 1.2,
  out: 1.4,
  up: 4,
  gravity: 1.5,
}

const REACH = 0.38

export const flame: Attack = {
  charge({ scene: { fx }, from }) {
    fx.emit(GATHER, from, 22, { over: 0.2 })
  },

  async travel(strike) {
    const { scene, from, to, force } = strike
    const aim = speedTo(from, to, REACH, BREATH)
    // in turns, so that they mix
    for (let i = 0; i < 6; i++) {
      const now = { aim, delay: i * 0.06, over: 0.06, scale: force * 0.8 }
      scene.fx.emit(BLAZE, from, many(4, strike), now)
      scene.fx.emit(BREATH, from, many(5, strike), now)
    }
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx } = scene
    fx.emit(FLASH, to, 1, { scale })
    fx.emit(TONGUE, to, many(40, strike), { over: 0.35, scale })
    fx.emit(EMBER, to, many(26, strike), { scale })
    fx.emit(SMOKE, to, many(9, strike), { delay: 0.18, over: 0.3, scale })
    fx.emit(SCORCH, floor, 1, { scale })
    if (strong) fx.emit(WHIRL, floor, 60, { over: 0.5, scale })
  },
}

const SCORCH: Grain = { ...SHOCK, colour: [0xffb050, 0xff4a10] }

const RAY: Grain = {
  shape: 'beam',
  colour: [0xffe9a0, 0xff8a2a],
  size: [1.1, 0.2],
  life: 0.5,
  even: true,
  glow: 0.55,
  stretch: LINE,
}
const SUN: Grain = { shape: 'soft', colour: [0xffe070, 0xffb040], size: [0.4, 2.4], life: 0.4, even: true }

/** The sun's own light, drawn together and let go in one ray. */
export const beam: Attack = {
  charge({ scene: { fx }, from }) {
    fx.emit({ ...GATHER, colour: [0xfff0a0, 0xffd050], around: 2.6 }, from, 50, { over: 0.3 })
    fx.emit(SUN, from, 1)
  },

  async travel(strike) {
    const { scene, from, to } = strike
    for (let i = 0; i < 5; i++) line(strike, RAY, from, to, i * 0.07, 1 - i * 0.12)
    line(strike, { ...RAY, shape: 'streak', size: [2.6, 0.6], colour: [0xff9a30, 0xff5a10] }, from, to)
    scene.fx.emit(SUN, from, 3, { over: 0.25, scale: 0.8 })
    await scene.clock.wait(110)
  },

  hit: flame.hit,
}
