/** Moves that strengthen, weaken and heal. */
import type { Grain } from '../../../engine/particles.ts'
import { SHOCK, type Strike } from './attack.ts'

const GREEN = 0x7aff9a

const RAY: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xffffff],
  size: [0.14, 0.05],
  life: 0.75,
  around: 1.1,
  out: 0,
  up: 5,
  stretch: 0.2,
}
const GLINT: Grain = {
  shape: 'star',
  colour: [0xffffff, 0xffffff],
  size: [0.38, 0.1],
  life: 1,
  around: 1,
  out: 0.4,
  up: 2.6,
  swirl: 2.5,
  spin: 3,
}

/** Light climbs around the creature in rings. */
export function strengthen({ scene: { fx }, from, fromFloor, colour }: Strike): void {
  const colours = [0xffffff, colour] as const
  fx.emit({ ...SHOCK, colour: colours, size: [3.4, 1.6], life: 0.7 }, fromFloor, 3, {
    over: 0.45,
    aim: from.clone().sub(fromFloor).multiplyScalar(2.4),
  })
  fx.emit({ ...RAY, colour: colours }, fromFloor, 34, { over: 0.4 })
}

export function heal({ scene: { fx }, fromFloor }: Strike): void {
  const colours = [0xe8ffe8, GREEN] as const
  fx.emit({ ...SHOCK, colour: colours, size: [1, 3.6], life: 0.9 }, fromFloor, 2, { over: 0.4 })
  fx.emit({ ...GLINT, colour: colours }, fromFloor, 34, { over: 0.5 })
  fx.emit({ ...RAY, colour: colours, up: 3 }, fromFloor, 16, { over: 0.5 })
}

/** Something heavy settles on the foe. */
export function weaken({ scene: { fx }, to, floor, colour }: Strike): void {
  const colours = [colour, 0x3a3050] as const
  fx.emit({ ...SHOCK, colour: [0xffffff, colour], size: [3.6, 1], life: 0.6 }, floor, 2, { over: 0.3 })
  fx.emit(
    { ...GLINT, shape: 'puff', colour: colours, size: [0.5, 1.2], glow: 0.2, up: -2, spin: 1 },
    to,
    20,
    {
      over: 0.3,
    },
  )
}
