/** When and into what creatures evolve. */
import { a } from '../../core/german.ts'
import { ITEMS } from '../../data/items.ts'
import { MOVES, type MoveId } from '../../data/moves.ts'
import { learnset, SPECIES, type SpeciesId } from '../../data/species.ts'
import { baseForm } from '../../data/trainers/line.ts'
import type { Monster } from './monster.ts'
import { befriend, freshMove, MAX_MOVES } from './record.ts'
import { maxHp } from './stats.ts'

interface Occasion {
  night?: boolean
  /** Evolution item that is being used on the creature. */
  item?: string
}

/** The species into which the creature may turn now. */
export function evolutionTarget(m: Monster, { night = false, item }: Occasion = {}): SpeciesId | null {
  const rule = SPECIES[m.id].evo
  if (!rule) return null
  if (rule.item) return item === rule.item ? rule.to : null
  if (m.lv < rule.level || (rule.night && !night)) return null
  return rule.to
}

export interface Evolved {
  m: Monster
  learned: MoveId[]
  /** Four moves are known: the player decides. */
  offers: MoveId[]
}

export function evolve(m: Monster, to: SpeciesId): Evolved {
  const oldMoves = new Set(learnset(m.id).map(([, id]) => id))
  const oldMax = maxHp(m)
  m.id = to
  const max = maxHp(m)
  m.hp = Math.min(max, Math.max(1, m.hp + max - oldMax))
  befriend(m, 10)

  const gained = learnset(to)
    .filter(([level, id]) => level <= m.lv && !oldMoves.has(id) && !m.moves.some(move => move.id === id))
    .map(([, id]) => id)
  const move = gained.findLast(id => MOVES[id].power > 0) ?? gained.at(-1)
  if (!move) return { m, learned: [], offers: [] }
  if (m.moves.length >= MAX_MOVES) return { m, learned: [], offers: [move] }
  m.moves.push(freshMove(move))
  return { m, learned: [move], offers: [] }
}

/** The whole line of a species, its base form first. */
export function evolutionChain(id: SpeciesId): SpeciesId[] {
  const chain = [baseForm(id)]
  for (let { evo } = SPECIES[chain[0]!]; evo; evo = SPECIES[evo.to].evo) chain.push(evo.to)
  return chain
}

/** The condition in words. */
export function describeEvolution(id: string): string | null {
  const rule = SPECIES[id]?.evo
  if (!rule) return null
  if (rule.item) return `mit ${a(ITEMS[rule.item], 'dative')}`
  return `ab Lv ${rule.level}${rule.night ? ' bei Nacht' : ''}`
}
