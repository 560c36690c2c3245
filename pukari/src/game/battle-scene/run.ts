/** A whole battle, from the first look at the stage to its end. */
import type { BattleResult } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'
import type { BattleRequest } from './request.ts'

export async function run(_scene: BattleScene, _request: BattleRequest): Promise<BattleResult> {
  return notBuilt('run')
}
