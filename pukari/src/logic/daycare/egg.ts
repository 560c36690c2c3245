/** How an egg comes about and when it hatches. */
import type { Rng } from '../../core/rng.ts'
import { MOVES, type MoveId } from '../../data/moves.ts'
import { learnset, SPECIES, type SpeciesId } from '../../data/species.ts'
import { evolutionChain, type Monster, type Potentials } from '../monster.ts'
import type { Egg } from '../save.ts'
import { NATURES } from '../traits.ts'

const STATS = ['hp', 'atk', 'def', 'speed'] as const satisfies readonly (keyof Potentials)[]
/** Potentials that come from a parent; the others are chance. */
const INHERITED = 3
const SHINY_CHANCE = 1 / 300
/** Once more, when both parents are shiny. */
const SHINY_HEIR_CHANCE = 0.1

/** The young is the first parent's kind, in its first form. */
export function layEgg(a: Monster, b: Monster, rng: Rng): Egg {
  const id = evolutionChain(a.id)[0] ?? a.id
  const steps = hatchSteps(id)
  return {
    id,
    iv: inheritPotentials(a, b, rng),
    nature: inheritNature(a, b, rng),
    eggMoves: inheritMoves(id, a, b),
    shiny: rng.next() < SHINY_CHANCE || Boolean(a.shiny && b.shiny && rng.next() < SHINY_HEIR_CHANCE),
    total: steps,
    left: steps,
  }
}

/** Strong kinds take longer: 700 to 2600 steps. */
export function hatchSteps(id: SpeciesId): number {
  const { hp, atk, def, speed } = SPECIES[id]
  return Math.round(Math.min(2600, Math.max(700, (hp + atk + def + speed) * 3.4)) / 50) * 50
}

function inheritPotentials(a: Monster, b: Monster, rng: Rng): Potentials {
  const inherited = new Set<string>()
  while (inherited.size < INHERITED) inherited.add(STATS[rng.int(0, 3)]!)
  const iv: Potentials = { hp: 0, atk: 0, def: 0, speed: 0 }
  for (const stat of STATS) {
    iv[stat] = inherited.has(stat) ? (rng.next() < 0.5 ? a : b).iv[stat] : rng.int(0, 15)
  }
  return iv
}

function inheritNature(a: Monster, b: Monster, rng: Rng): number {
  const parent = rng.next() < 0.5 ? (rng.next() < 0.5 ? a : b) : null
  return parent?.nature ?? rng.int(0, NATURES.length - 1)
}

/** Two at most: those that the young could learn itself, or that are of its types. */
function inheritMoves(id: SpeciesId, a: Monster, b: Monster): MoveId[] {
  const { type, type2 } = SPECIES[id]
  const learnable = new Set(learnset(id).map(([, move]) => move))
  const moves = new Set([...a.moves, ...b.moves].map(move => move.id))
  return [...moves]
    .filter(move => !MOVES[move].hidden)
    .filter(move => learnable.has(move) || MOVES[move].type === type || MOVES[move].type === type2)
    .slice(0, 2)
}
