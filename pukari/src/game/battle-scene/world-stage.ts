/** Battles on the very spot in the open world where they began. */
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'
import type { BattleRequest } from './request.ts'

export function buildWorldStage(_scene: BattleScene, _request: BattleRequest): void {
  notBuilt('buildWorldStage')
}

/** In world coordinates; water counts as ground. */
export function groundY(_scene: BattleScene, _x: number, _z: number): number {
  return notBuilt('groundY')
}

/** In stage coordinates. */
export function floorAt(_scene: BattleScene, _x: number, _z: number): number {
  return notBuilt('floorAt')
}

/** A copy of the point at that height above the floor. */
export function up(_scene: BattleScene, _point: THREE.Vector3, _height: number): THREE.Vector3 {
  return notBuilt('up')
}
