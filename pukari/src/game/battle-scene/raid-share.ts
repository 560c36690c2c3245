/** Two friends fight the same giant, each on a device of their own. */
import type { BattleState } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

/** `before` is the giant's health before the turn. */
export async function raidShare(_scene: BattleScene, _b: BattleState, _before: number): Promise<void> {
  notBuilt('raidShare')
}
