/** Ends a battle. */
import type { BattleEvent } from './event.ts'
import type { BattleResult, BattleState } from './state.ts'

/**
 * Result, phase and end event are set together; without a text the event has no such field at all.
 */
export function endBattle(
  battle: BattleState,
  result: BattleResult,
  events: BattleEvent[],
  text?: string,
): void {
  battle.result = result
  battle.phase = 'end'
  events.push({ t: 'end', outcome: result.outcome, ...(text !== undefined && { text }) })
}
