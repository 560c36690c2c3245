/** How lightning attacks look. */
import type { Grain } from '../../../engine/particles.ts'
import { THREE } from '../../../engine/three.ts'
import { type Attack, between, FLASH, LINE, line, many, nearby, SHOCK, type Strike } from './attack.ts'

const BOLT: Grain = {
  shape: 'beam',
  colour: [0xfff6b0, 0xffd020],
  size: [0.34, 0.1],
  life: 0.12,
  even: true,
  stretch: LINE,
}
const HAZE: Grain = { ...BOLT, colour: [0xffc020, 0xff9a10], size: [1.1, 0.5], life: 0.16 }
const SPARK: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xffd020],
  size: [0.14, 0.04],
  life: 0.45,
  out: 7,
  up: 2,
  gravity: -9,
  drag: 1.5,
  stretch: 0.07,
}
const CHARGE: Grain = { ...SPARK, life: 0.22, around: 1.2, inward: true, gravity: 0 }
const RING: Grain = { ...SHOCK, colour: [0xfff8c0, 0xffd020], glow: 1 }

/** A jagged line from a to b with a branch or two. */
function bolt(strike: Strike, a: THREE.Vector3, b: THREE.Vector3, delay: number, scale: number): void {
  const joints = 8
  const bend = a.distanceTo(b) * 0.07
  let last = a
  for (let i = 1; i <= joints; i++) {
    const next = between(a, b, i / joints)
    if (i < joints) next.add(jitter(bend))
    line(strike, HAZE, last, next, delay, scale)
    line(strike, BOLT, last, next, delay, scale)
    if (i === 3 || i === 5) line(strike, BOLT, next, next.clone().add(jitter(bend * 3)), delay, scale * 0.5)
    last = next
  }
}

const jitter = (r: number): THREE.Vector3 =>
  new THREE.Vector3(Math.random() - 0.5, Math.random() - 0.5, Math.random() - 0.5).multiplyScalar(2 * r)

export const spark: Attack = {
  charge(strike) {
    const { scene, from } = strike
    scene.fx.emit(CHARGE, from, 20, { over: 0.2 })
    for (let i = 0; i < 3; i++) bolt(strike, from.clone().add(jitter(0.9)), from, i * 0.07, 0.35)
  },

  async travel(strike) {
    const { scene, from, to, floor, strong, force } = strike
    // the strongest come down from the sky
    const source = strong ? nearby(floor, 1.5).setY(floor.y + 11) : from
    for (let i = 0; i < 4; i++) bolt(strike, source, to, i * 0.07, force)
    if (strong) for (let i = 0; i < 3; i++) bolt(strike, source, nearby(floor, 2), 0.12 + i * 0.1, 0.8)
    await scene.clock.wait(90)
  },

  hit(strike) {
    const { scene, to, floor, force: scale } = strike
    scene.fx.emit(FLASH, to, 2, { over: 0.16, scale })
    scene.fx.emit(SPARK, to, many(44, strike), { over: 0.2, scale })
    scene.fx.emit(RING, floor, 2, { over: 0.2, scale })
    for (let i = 0; i < 6; i++) {
      bolt(strike, to.clone().add(jitter(1)), to.clone().add(jitter(1)), 0.15 + i * 0.08, 0.35 * scale)
    }
  },
}
