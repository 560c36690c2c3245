/** What the player's creatures shall do. */
import type { BattleChoice } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

export type Choice = BattleChoice | { slot: number; type: 'forfeit' }

export async function chooseAction(
  _scene: BattleScene,
  _slot: number,
  _canBack: boolean,
): Promise<Choice | 'back' | 'cancel'> {
  return notBuilt('chooseAction')
}

/** A place in the team, −1 when the menu was cancelled. */
export async function chooseSwitch(_scene: BattleScene): Promise<number> {
  return notBuilt('chooseSwitch')
}
