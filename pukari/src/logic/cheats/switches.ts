/** Says which cheats are on. */
import { own } from '../../core/lookup.ts'
import { isRecord } from '../save/read.ts'
import type { CheatState, Save } from '../save.ts'
import { type BattleCheatId, CHEAT, CHEATS } from './table.ts'

/** The save's own record, made or repaired where it must be. */
export function ensure(save: Save): CheatState {
  if (!isRecord(save.cheats)) save.cheats = { on: {}, undo: {} }
  const { cheats } = save
  if (!isRecord(cheats.on)) cheats.on = {}
  if (!isRecord(cheats.undo)) cheats.undo = {}
  for (const [id, on] of Object.entries(cheats.on)) {
    if (on !== true || !CHEAT[id]) delete cheats.on[id]
  }
  return cheats
}

export function isOn(save: Save, id: string): boolean {
  return own(save.cheats?.on ?? {}, id) === true
}

export function anyOn(save: Save): boolean {
  return CHEATS.some(({ id }) => isOn(save, id))
}

const BATTLE_CHEATS: readonly BattleCheatId[] = ['god', 'ohko', 'pp', 'catch', 'xp']

/** Null when a battle goes by the rules. */
export function battleFlags(save: Save): Partial<Record<BattleCheatId, true>> | null {
  const on = BATTLE_CHEATS.filter(id => isOn(save, id))
  return on.length > 0 ? Object.fromEntries(on.map(id => [id, true])) : null
}
