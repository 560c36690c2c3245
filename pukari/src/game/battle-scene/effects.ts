/** What moves look like, and capsules in flight. */
import type { BattleEvent } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import type { StageModel } from './figures.ts'
import { notBuilt } from './not-built.ts'
import type { ParticleKind } from './particles.ts'

export type MoveEvent = Extract<BattleEvent, { t: 'move' }>
export type BallEvent = Extract<BattleEvent, { t: 'ball' }>

export async function moveFx(
  _scene: BattleScene,
  _event: MoveEvent,
  _attacker: StageModel,
  _target: StageModel | null,
): Promise<void> {
  notBuilt('moveFx')
}

/** Settles when it arrives, after `duration` ms; `size` in metres. */
export async function projectile(
  _scene: BattleScene,
  _from: THREE.Vector3,
  _to: THREE.Vector3,
  _color: number,
  _duration = 420,
  _kind: ParticleKind = 'soft',
  _size = 0.5,
): Promise<void> {
  notBuilt('projectile')
}

export async function throwBall(_scene: BattleScene, _event: BallEvent): Promise<void> {
  notBuilt('throwBall')
}
