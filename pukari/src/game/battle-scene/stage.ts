/** The stage of its own that a battle gets, and where everybody stands on a stage. */
import type { SideIndex } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

/** Indoors it looks like a hall. */
export function buildStage(_scene: BattleScene, _region: number, _indoor: boolean): void {
  notBuilt('buildStage')
}

export function slotPos(_scene: BattleScene, _side: SideIndex, _slot: number): THREE.Vector3 {
  return notBuilt('slotPos')
}
