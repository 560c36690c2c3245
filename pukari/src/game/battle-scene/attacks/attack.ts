/** What an attack's family brings to the show. */
import type { Grain } from '../../../engine/particles.ts'
import { THREE } from '../../../engine/three.ts'
import type { BattleScene } from '../base.ts'

export interface Strike {
  readonly scene: BattleScene
  /** The attacker's chest, and the point that is hit. */
  readonly from: THREE.Vector3
  readonly to: THREE.Vector3
  /** The ground below both. */
  readonly fromFloor: THREE.Vector3
  readonly floor: THREE.Vector3
  /** Of the element. */
  readonly colour: number
  /** 1 is usual; of sizes, and of how much there is to see. */
  readonly force: number
  readonly strong: boolean
}

export interface Attack {
  /** While the attacker draws back. */
  charge?(strike: Strike): void
  /** From the attacker to the foe; settles when it hits. Without it the creature itself charges at the foe. */
  travel?(strike: Strike): Promise<void>
  hit(strike: Strike): void
}

export const many = (n: number, { force }: Strike): number => Math.round(n * force)

export const between = (a: THREE.Vector3, b: THREE.Vector3, u: number): THREE.Vector3 =>
  new THREE.Vector3().lerpVectors(a, b, u)

/** A random point within `r` metres, level. */
export function nearby(at: THREE.Vector3, r: number): THREE.Vector3 {
  const angle = Math.random() * 2 * Math.PI
  const off = r * Math.sqrt(Math.random())
  return new THREE.Vector3(at.x + Math.cos(angle) * off, at.y, at.z + Math.sin(angle) * off)
}

/** With it a grain's `stretch` makes a line out of a particle that hardly moves, see `line`. */
export const LINE = 100

/** Draws a straight line from a to b; `grain` stretches by LINE. */
export function line(
  { scene }: Strike,
  grain: Grain,
  a: THREE.Vector3,
  b: THREE.Vector3,
  delay = 0,
  scale = 1,
): void {
  scene.fx.emit(grain, between(a, b, 0.5), 1, {
    aim: b.clone().sub(a).divideScalar(LINE),
    delay,
    scale,
  })
}

/** A ring that runs over the ground. */
export const SHOCK: Grain = {
  shape: 'ring',
  colour: [0xffffff, 0xffffff],
  size: [0.6, 5.5],
  life: 0.42,
  even: true,
  flat: true,
  glow: 0.7,
}

export const DUST: Grain = {
  shape: 'puff',
  colour: [0xd8c8a8, 0xb8a888],
  size: [0.5, 1.5],
  life: 0.8,
  glow: 0,
  out: 2.4,
  up: 0.8,
  drag: 3,
  spin: 0.6,
}

/** One frame of white where a blow lands. */
export const FLASH: Grain = {
  shape: 'soft',
  colour: [0xffffff, 0xfff0c0],
  size: [2.6, 3.6],
  life: 0.13,
  even: true,
}
