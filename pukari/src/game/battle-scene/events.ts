/** Plays what the rules say has happened. */
import type { BattleEvent } from '../../logic/battle.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

/** One after the other; then the camera returns to its usual place. */
export async function playEvents(_scene: BattleScene, _events: readonly BattleEvent[]): Promise<void> {
  notBuilt('playEvents')
}
