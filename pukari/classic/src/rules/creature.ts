/** A creature as saves hold it, and what its level makes of it. */
import { MOVES, type MoveId } from '../data/moves.ts'
import { speciesOf } from '../data/species.ts'

export interface LegacyMonster {
  id: string
  lv: number
  /** Collected towards the next level. */
  xp: number
  hp: number
  /** Uses left of each move. Moves that aren't named have all of them. */
  pp: Partial<Record<MoveId, number>>
}

export const MAX_LEVEL = 60

export function maxHp(m: Pick<LegacyMonster, 'id' | 'lv'>): number {
  return Math.floor((speciesOf(m).hp * 2 * m.lv) / 100) + m.lv + 10
}

export const maxPP = (move: MoveId): number => (MOVES[move].power >= 60 ? 12 : 20)

export const pointsLeft = (m: LegacyMonster, move: MoveId): number => m.pp[move] ?? maxPP(move)

export function spendPoint(m: LegacyMonster, move: MoveId): void {
  m.pp[move] = pointsLeft(m, move) - 1
}

/** Whether it has any move left to use. */
export const canAct = (m: LegacyMonster): boolean => speciesOf(m).moves.some(move => pointsLeft(m, move) > 0)

export function make(id: string, lv: number): LegacyMonster {
  const m: LegacyMonster = { id, lv, xp: 0, hp: 0, pp: {} }
  restore([m])
  return m
}

/** Full health and all uses of every move. */
export function restore(team: readonly LegacyMonster[]): void {
  for (const m of team) {
    m.hp = maxHp(m)
    for (const move of speciesOf(m).moves) m.pp[move] = maxPP(move)
  }
}

/** Whoever fights: the first one that still can. */
export const first = (team: readonly LegacyMonster[]): LegacyMonster | undefined => team.find(m => m.hp > 0)

export function moveToFront(team: LegacyMonster[], place: number): void {
  team.unshift(...team.splice(place, 1))
}
