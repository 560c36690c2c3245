/** What follows a battle, until nothing of it is left. */
import type { BattleResult } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

export async function finish(_scene: BattleScene, _result: BattleResult): Promise<void> {
  notBuilt('finish')
}

/** Works at every moment of a battle, also of one that failed. */
export function cleanup(_scene: BattleScene): void {
  notBuilt('cleanup')
}
