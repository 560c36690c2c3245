/** How wind attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { type Attack, DUST, FLASH, LINE, line, many, nearby, SHOCK } from './attack.ts'

const GUST: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xc0e4ff],
  size: [0.16, 0.05],
  life: 0.4,
  even: true,
  glow: 0.45,
  around: 1,
  out: 0.4,
  stretch: 0.1,
}
const FEATHER: Grain = {
  shape: 'petal',
  colour: [0xffffff, 0xd0e4f4],
  size: [0.34, 0.28],
  life: 1.3,
  glow: 0.1,
  around: 0.8,
  out: 1.5,
  up: 2,
  gravity: -1.4,
  drag: 1.6,
  spin: 4,
}
/** Air that circles the foe and climbs. */
const TWISTER: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xb8dcf8],
  size: [0.24, 0.1],
  life: 0.75,
  glow: 0.4,
  around: 1.5,
  out: 0.8,
  up: 4.5,
  swirl: 9,
  drag: 0.8,
  stretch: 0.09,
}
const BLADE: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xa8dcff],
  size: [0.42, 0.06],
  life: 0.24,
  even: true,
  glow: 0.8,
  stretch: LINE,
}

const REACH = 0.34

export const wind: Attack = {
  charge({ scene: { fx }, fromFloor }) {
    fx.emit({ ...TWISTER, life: 0.4 }, fromFloor, 16, { over: 0.15, scale: 0.8 })
  },

  async travel(strike) {
    const { scene, from, to, force: scale } = strike
    const aim = speedTo(from, to, REACH)
    scene.fx.emit(GUST, from, many(40, strike), { aim, over: 0.3, scale })
    scene.fx.emit({ ...DUST, life: 0.5 }, strike.fromFloor, 10, { aim, over: 0.25, scale: 0.7 })
    await scene.clock.wait(REACH * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx } = scene
    fx.emit({ ...FLASH, colour: [0xffffff, 0xd8f0ff] }, to, 1, { scale: scale * 0.7 })
    fx.emit(TWISTER, floor, many(50, strike), { over: strong ? 0.6 : 0.35, scale })
    fx.emit(FEATHER, to, many(14, strike), { scale })
    fx.emit({ ...DUST, swirl: 6, around: 1, up: 2 }, floor, many(12, strike), { over: 0.3, scale })
    fx.emit({ ...SHOCK, colour: [0xffffff, 0xd8f0ff], glow: 0.4 }, floor, 1, { scale })
    for (let i = 0; i < (strong ? 6 : 3); i++) {
      const a = nearby(to, 1.2).setY(to.y + (Math.random() - 0.3) * scale)
      line(strike, BLADE, a, to.clone().multiplyScalar(2).sub(a), i * 0.07, scale)
    }
  },
}
