/** The move tutor: what a creature forgets, remembers and learns. */
import { MOVES, type MoveId } from '../../data/moves.ts'
import { learnset } from '../../data/species.ts'
import { evolutionChain } from './evolution.ts'
import type { Monster } from './monster.ts'
import { freshMove, MAX_MOVES } from './record.ts'

export function knows(m: Monster, moveId: string): boolean {
  return m.moves.some(move => move.id === moveId)
}

/** Learns a move; when four are known it takes the place of the one in `slot`. */
export function teachMove(m: Monster, moveId: string, slot: number | null = null): boolean {
  const move = MOVES[moveId]
  if (!move || knows(m, moveId)) return false
  if (m.moves.length >= MAX_MOVES) return slot !== null && replaceMove(m, slot, move.id)
  m.moves.push(freshMove(move.id))
  return true
}

export function replaceMove(m: Monster, slot: number, moveId: MoveId): boolean {
  if (!m.moves[slot]) return false
  m.moves[slot] = freshMove(moveId)
  return true
}

/** A creature always keeps one move. */
export function forgetMove(m: Monster, slot: number): boolean {
  if (m.moves.length <= 1 || !m.moves[slot]) return false
  m.moves.splice(slot, 1)
  return true
}

/** What it or an earlier form could have learned by now. */
export function relearnableMoves(m: Monster): MoveId[] {
  const chain = evolutionChain(m.id)
  const forms = chain.slice(0, chain.indexOf(m.id) + 1)
  const learnable = forms
    .flatMap(learnset)
    .filter(([level, id]) => level <= m.lv && !knows(m, id))
    .map(([, id]) => id)
  return [...new Set(learnable)]
}
