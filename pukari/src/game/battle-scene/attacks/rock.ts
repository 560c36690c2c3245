/** How rock attacks look. */
import { type Grain, speedTo } from '../../../engine/particles.ts'
import { THREE } from '../../../engine/three.ts'
import { type Attack, DUST, many, nearby, SHOCK } from './attack.ts'

const CHIP: Grain = {
  shape: 'chip',
  colour: [0xc8b08a, 0x8a7458],
  size: [0.3, 0.2],
  life: 0.9,
  glow: 0,
  out: 4.5,
  up: 5,
  gravity: -14,
  spin: 10,
}
const TONES = [0x9a8468, 0x8a7a6a, 0xb09a78]
const FALL = 0.34
const still = new THREE.Vector3()

export const rock: Attack = {
  charge({ scene: { fx, solids }, fromFloor, strong }) {
    fx.emit(DUST, fromFloor, 8)
    for (let i = 0; i < (strong ? 6 : 3); i++) {
      const speed = new THREE.Vector3(0, 4.5 + Math.random(), 0)
      const size = 0.25 + Math.random() * 0.2
      solids.fling(nearby(fromFloor, 1.2), {
        speed,
        size,
        colour: TONES[i % 3]!,
        floor: fromFloor.y,
        life: 0.6,
      })
    }
  },

  /** They come from above, the largest last. */
  async travel({ scene, to, floor, force, strong }) {
    const boulders = strong ? 7 : 4
    for (let i = 0; i < boulders; i++) {
      const last = i === boulders - 1
      const target = last ? to : nearby(to, 1.1)
      const from = target.clone().add({ x: -1.2, y: 5, z: 1 })
      const speed = speedTo(from, target, FALL, { gravity: -14 })
      const size = (last ? 1.25 : 0.5 + Math.random() * 0.35) * force
      const delay = i * 0.06
      scene.solids.fling(from, {
        speed,
        size,
        colour: TONES[i % 3]!,
        floor: floor.y,
        life: 1.25 + Math.random() * 0.3,
        delay,
      })
    }
    await scene.clock.wait((FALL + (boulders - 1) * 0.06) * 1000)
  },

  hit(strike) {
    const { scene, to, floor, force: scale, strong } = strike
    const { fx, solids } = scene
    fx.emit(CHIP, to, many(26, strike), { scale })
    fx.emit(DUST, floor, many(18, strike), { scale })
    fx.emit({ ...SHOCK, colour: [0xf0e0c0, 0xb89a6a], glow: 0.3 }, floor, 1, { scale })
    for (let i = 0; i < 7; i++) {
      const speed = still.clone().randomDirection().multiplyScalar(3.5)
      speed.y = 3 + Math.random() * 3
      const size = 0.18 + Math.random() * 0.2
      solids.fling(to, { speed, size, colour: TONES[i % 3]!, floor: floor.y, life: 1 })
    }
    scene.cameraShake(strong ? 0.4 : 0.22)
  },
}
