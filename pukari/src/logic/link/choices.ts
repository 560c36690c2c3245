/** Checks what the other player wants to do in a battle. */
import { usableMove } from '../battle/move.ts'
import type { BattleChoice, BattleState, SideIndex } from '../battle.ts'
import { activeMon } from '../battle.ts'
import { isRecord, listOf, numberOf, textOf } from '../save/read.ts'

/**
 * The other player's choices as the host plays them: one for each creature that can fight. What isn't
 * allowed becomes a move.
 */
export function cleanChoices(battle: BattleState, side: SideIndex, list: unknown): BattleChoice[] {
  const { team, active } = battle.sides[side]
  const choices = new Map<number, BattleChoice>()
  for (const entry of listOf(list).filter(isRecord)) {
    const slot = whole(entry.slot)
    const m = activeMon(battle, side, slot)
    if (!m || m.hp <= 0 || choices.has(slot)) continue
    const to = entry.type === 'switch' ? whole(entry.to, -1) : -1
    const next = team[to]
    if (next && next.hp > 0 && !active.includes(to)) {
      choices.set(slot, { slot, type: 'switch', to })
      continue
    }
    const wanted = entry.type === 'move' ? textOf(entry.move, '') : ''
    const move = usableMove(m, wanted)?.id ?? 'verzweiflung'
    choices.set(slot, { slot, type: 'move', move, target: whole(entry.target), star: entry.star === true })
  }
  return [...choices.values()]
}

function whole(value: unknown, fallback = 0): number {
  return Math.trunc(numberOf(value, fallback))
}
