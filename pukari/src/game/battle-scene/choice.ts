/** What a player can want of a creature in a turn. */
import type { BattleChoice } from '../../logic/battle.ts'

/** Only against another player one gives up. */
export type Choice = BattleChoice | { slot: number; type: 'forfeit' }
export type Answer = Choice | 'back' | 'cancel'
