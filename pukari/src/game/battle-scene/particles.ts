/** Sparks, petals, drops and smoke. */
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

export type ParticleKind = 'soft' | 'star' | 'petal' | 'drop'

export interface ParticleBurst {
  pts: THREE.Points<THREE.BufferGeometry, THREE.PointsMaterial>
  /** Of each point, in metres per second. */
  v: THREE.Vector3[]
  /** Seconds. */
  life: number
  /** Age in seconds. */
  t: number
  gravity: number
}

/** `life` in seconds; `up` is how much of the spread goes upwards. */
export function burst(
  _scene: BattleScene,
  _position: THREE.Vector3,
  _color: number,
  _n = 24,
  _spread = 1.2,
  _kind: ParticleKind = 'soft',
  _life = 0.7,
  _up = 1,
): ParticleBurst {
  return notBuilt('burst')
}

/** Moves all bursts on and removes those that are over. */
export function moveBursts(_scene: BattleScene, _dt: number): void {
  notBuilt('moveBursts')
}
