/** Blows with head, body and claws. */
import type { Grain } from '../../../engine/particles.ts'
import { THREE } from '../../../engine/three.ts'
import { type Attack, DUST, FLASH, LINE, line, many, SHOCK } from './attack.ts'

const STAR: Grain = {
  shape: 'star',
  colour: [0xffffff, 0xffd860],
  size: [0.55, 0.2],
  life: 0.5,
  out: 5,
  drag: 3,
  spin: 6,
  glow: 0.75,
}
/** Lines that shoot out of the point of impact. */
const DASH: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xffe9a0],
  size: [0.2, 0.04],
  life: 0.26,
  out: 14,
  drag: 4,
  stretch: 0.1,
}
const CLAW: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xffe0a0],
  size: [0.42, 0.05],
  life: 0.3,
  even: true,
  glow: 0.85,
  stretch: LINE,
}

export const impact: Attack = {
  hit(strike) {
    const { scene, to, floor, force: scale } = strike
    const { fx } = scene
    fx.emit(FLASH, to, 1, { scale })
    fx.emit(DASH, to, many(22, strike), { scale })
    fx.emit(STAR, to, many(12, strike), { scale })
    fx.emit(DUST, floor, many(12, strike), { scale })
    fx.emit(SHOCK, floor, 1, { scale })
  },
}

export const slash: Attack = {
  hit(strike) {
    const { scene, from, to, floor, force: scale } = strike
    const { fx } = scene
    // across the foe, as the attacker sees it
    const across = new THREE.Vector3().subVectors(to, from).setY(0).normalize()
    const side = new THREE.Vector3(-across.z, 0, across.x)
    for (let i = -1; i <= 1; i++) {
      const at = to.clone().addScaledVector(side, i * 0.38 * scale)
      const reach = side
        .clone()
        .multiplyScalar(0.75 * scale)
        .setY(1.15 * scale)
      line(strike, CLAW, at.clone().add(reach), at.clone().sub(reach), 0.03 * (i + 1), scale)
    }
    fx.emit(FLASH, to, 1, { scale: scale * 0.7 })
    fx.emit(DASH, to, many(14, strike), { delay: 0.04, scale })
    fx.emit(STAR, to, many(8, strike), { delay: 0.04, scale: scale * 0.7 })
    fx.emit(DUST, floor, many(6, strike), { scale: scale * 0.8 })
  },
}
