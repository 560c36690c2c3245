/** How leaf attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { type Attack, FLASH, LINE, line, many, nearby, SHOCK } from './attack.ts'

const LEAF: Grain = {
  shape: 'leaf',
  colour: [0x5cc43c, 0x1f7a30],
  size: [0.66, 0.54],
  life: 0.5,
  even: true,
  glow: 0,
  around: 0.7,
  out: 0.6,
  spin: 14,
}
const WHIRL: Grain = {
  ...LEAF,
  life: 1,
  around: 1.5,
  out: 0.5,
  up: 3.4,
  swirl: 8,
  drag: 1,
}
const BLOSSOM: Grain = {
  ...WHIRL,
  shape: 'petal',
  colour: [0xffe0f0, 0xff6aa8],
  size: [0.5, 0.42],
  swirl: 6,
  life: 1.4,
}
const POLLEN: Grain = {
  shape: 'soft',
  colour: [0xf0ff9a, 0x8ae05a],
  size: [0.26, 0.06],
  life: 0.8,
  out: 2.4,
  up: 1.5,
  drag: 2,
}
const CUT: Grain = {
  shape: 'streak',
  colour: [0xf4ffd0, 0x6ae05a],
  size: [0.3, 0.04],
  life: 0.22,
  even: true,
  stretch: LINE,
}
const GLEAM: Grain = { ...SHOCK, colour: [0xd8ffa0, 0x5ad06a] }

const REACH = 0.4

export const leaf: Attack = {
  charge({ scene: { fx }, fromFloor }) {
    fx.emit({ ...WHIRL, life: 0.5, swirl: 12 }, fromFloor, 18, { over: 0.15 })
  },

  async travel(strike) {
    const { scene, from, to } = strike
    scene.fx.emit(LEAF, from, many(34, strike), {
      aim: speedTo(from, to, REACH),
      over: 0.3,
      scale: strike.force,
    })
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx } = scene
    fx.emit({ ...FLASH, colour: [0xf8ffe0, 0x9af07a] }, to, 1, { scale: scale * 0.8 })
    fx.emit(GLEAM, floor, 1, { scale })
    fx.emit(WHIRL, floor, many(36, strike), { over: 0.3, scale })
    fx.emit(POLLEN, to, many(24, strike), { scale })
    for (let i = 0; i < 4; i++) {
      const a = nearby(to, 0.9).setY(to.y + 0.9 * scale)
      const b = to.clone().multiplyScalar(2).sub(a)
      line(strike, CUT, a, b, i * 0.06, scale)
    }
    if (strong) fx.emit(BLOSSOM, floor, 60, { delay: 0.1, over: 0.5, scale: scale * 1.1 })
  },
}
