/** Battles of two players, of whose devices the host's computes every turn. */
import type { BattleEvent, BattleState } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import type { Choice } from './menu.ts'
import { notBuilt } from './not-built.ts'
import type { BattleRequest } from './request.ts'

export type Opponent = NonNullable<BattleRequest['online']>
export type BattleLink = Opponent['link']

export async function onlineLoop(_scene: BattleScene, _b: BattleState, _opponent: Opponent): Promise<void> {
  notBuilt('onlineLoop')
}

export async function pickChoices(_scene: BattleScene, _b: BattleState): Promise<Choice[] | null> {
  return notBuilt('pickChoices')
}

export async function playOnline(_scene: BattleScene, _events: readonly BattleEvent[]): Promise<void> {
  notBuilt('playOnline')
}
