/** Where the battle is seen from. */
import type { BattleScene } from '../battle-scene.ts'
import type { StageModel } from './figures.ts'
import { notBuilt } from './not-built.ts'

/** In stage coordinates. */
export interface CameraTarget {
  pos: THREE.Vector3
  look: THREE.Vector3
  /** Share of the way that it glides in a second. */
  speed: number
}

/** Glides on towards the target. */
export function moveCamera(_scene: BattleScene, _dt: number): void {
  notBuilt('moveCamera')
}

export function focusOn(_scene: BattleScene, _model: StageModel, _distance = 1): void {
  notBuilt('focusOn')
}

export function defaultCam(_scene: BattleScene): void {
  notBuilt('defaultCam')
}

/** In metres, and seconds until it is over. */
export function cameraShake(_scene: BattleScene, _strength: number): void {
  notBuilt('cameraShake')
}
