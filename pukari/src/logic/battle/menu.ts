/** What the menus of a battle offer, and what stays of it when it is over. */
import { ITEM_ORDER, type ItemId } from '../../data/items.ts'
import { MOVES, type Move, type MoveId } from '../../data/moves.ts'
import type { SpeciesId } from '../../data/species.ts'
import { count, usableInBattle } from '../items.ts'
import { type Monster, maxPP } from '../monster.ts'
import { activeMon, type BattleState, bench, type Outcome, PLAYER } from './state.ts'

export interface MoveOption {
  id: MoveId
  pp: number
  max: number
  disabled: boolean
  move: Move
}

export interface PlayerOptions {
  moves: MoveOption[]
  /** No move has uses left. */
  struggle: boolean
  /** With their places in the team. */
  switchTargets: { i: number; m: Monster }[]
  canRun: boolean
  canCatch: boolean
  canStar: boolean
  /** As the shop and the bag list them. */
  items: ItemId[]
}

/**
 * Null when the slot is empty. A fainted creature that still holds its slot gets options, since
 * activeMon doesn't look at health.
 */
export function playerOptions(battle: BattleState, slot: number): PlayerOptions | null {
  const m = activeMon(battle, PLAYER, slot)
  if (!m) return null
  // Moves without uses stay in the list, marked as disabled, so that a menu can still show them.
  const moves = m.moves.map(({ id, pp }) => ({
    id,
    pp,
    max: maxPP(id),
    disabled: pp <= 0,
    move: MOVES[id],
  }))
  // Catching needs the single format besides the battle's own permission, and the star stage is
  // offered until the side has used it. Items must be usable in battle and in stock.
  return {
    moves,
    struggle: moves.every(({ disabled }) => disabled),
    switchTargets: bench(battle.sides[PLAYER]),
    canRun: battle.canRun,
    canCatch: battle.canCatch && battle.format === 1,
    canStar: battle.starUnlocked && !battle.star[PLAYER],
    items: ITEM_ORDER.filter(id => usableInBattle(id) && count(battle.bag, id) > 0),
  }
}

export interface BattleSummary {
  outcome: Outcome | null
  caught: Monster | null
  evolutions: { uid: string; to: SpeciesId }[]
  learnRequests: { uid: string; move: MoveId }[]
}

/**
 * The two lists are cloned, so later changes to the battle don't reach the summary. The caught
 * creature is handed over as the same object. While the battle runs, the outcome is null.
 */
export function battleSummary({ result, pendingEvolutions, learnRequests }: BattleState): BattleSummary {
  return {
    outcome: result?.outcome ?? null,
    caught: result?.outcome === 'caught' ? result.caught : null,
    evolutions: structuredClone(pendingEvolutions),
    learnRequests: structuredClone(learnRequests),
  }
}
