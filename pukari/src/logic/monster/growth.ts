/** Experience, levels and what comes with them. */
import type { MoveId } from '../../data/moves.ts'
import { learnset, type SpeciesId } from '../../data/species.ts'
import { evolutionTarget } from './evolution.ts'
import type { Monster, Potentials } from './monster.ts'
import { teachMove } from './moves.ts'
import { befriend, MAX_LEVEL, MAX_MOVES } from './record.ts'
import { maxHp, statOf, xpToNext } from './stats.ts'

export type GrowthEvent =
  | { type: 'levelup'; uid: string; level: number; gains: Gains }
  | { type: 'learn'; uid: string; move: MoveId }
  /** Four moves are known: the player decides. */
  | { type: 'learnFull'; uid: string; move: MoveId }
  | { type: 'evolve'; uid: string; to: SpeciesId }

/** What a level added to each stat. */
export type Gains = Potentials

interface GrowthContext {
  night?: boolean
}

/** An evolution is only reported, and again with the next experience when it was declined. */
export function gainXp(m: Monster, amount: number, ctx: GrowthContext = {}): GrowthEvent[] {
  if (m.lv >= MAX_LEVEL) return []
  const events: GrowthEvent[] = []
  m.xp += amount
  while (m.lv < MAX_LEVEL && m.xp >= xpToNext(m.lv)) {
    m.xp -= xpToNext(m.lv)
    events.push(rise(m), ...learnAtLevel(m))
  }
  if (m.lv >= MAX_LEVEL) m.xp = 0
  const to = evolutionTarget(m, ctx)
  if (to) events.push({ type: 'evolve', uid: m.uid, to })
  return events
}

/** Exactly one level. */
export function levelUp(m: Monster, ctx: GrowthContext = {}): GrowthEvent[] {
  return gainXp(m, Math.max(1, xpToNext(m.lv) - m.xp), ctx)
}

function rise(m: Monster): GrowthEvent {
  const before = statsOf(m)
  m.lv += 1
  const after = statsOf(m)
  const gains = {
    hp: after.hp - before.hp,
    atk: after.atk - before.atk,
    def: after.def - before.def,
    speed: after.speed - before.speed,
  }
  if (m.hp > 0) m.hp = Math.min(after.hp, m.hp + gains.hp)
  befriend(m, 2)
  return { type: 'levelup', uid: m.uid, level: m.lv, gains }
}

function statsOf(m: Monster): Potentials {
  return { hp: maxHp(m), atk: statOf(m, 'atk'), def: statOf(m, 'def'), speed: statOf(m, 'speed') }
}

function learnAtLevel(m: Monster): GrowthEvent[] {
  const events: GrowthEvent[] = []
  for (const [level, move] of learnset(m.id)) {
    if (level !== m.lv || m.moves.some(known => known.id === move)) continue
    const full = m.moves.length >= MAX_MOVES
    if (!full) teachMove(m, move)
    events.push({ type: full ? 'learnFull' : 'learn', uid: m.uid, move })
  }
  return events
}
