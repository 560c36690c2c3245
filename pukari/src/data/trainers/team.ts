/**
 * Draws the teams of trainers. Saves and players count on meeting the same opponents again, so the order of
 * the draws is as fixed as the generator's sequence.
 */
import { createRng } from '../../core/rng.ts'
import { SPECIES, type SpeciesId, speciesByType } from '../species.ts'
import { TYPE_IDS, type TypeId } from '../types.ts'
import { baseForm, fitSpecies } from './line.ts'
import type { TeamEntry } from './trainer.ts'

/** Place in the dex. Later species join a team only by name: drawn from more, every team would change. */
const LAST_DRAWN = 318

/** A type's lines by their first forms. Hundreds of draws at start-up look here. */
const BASES = new Map(TYPE_IDS.map(type => [type, [...new Set(drawable(type).map(baseForm))]]))

function drawable(type: TypeId): SpeciesId[] {
  return speciesByType(type).filter(id => SPECIES[id].dexNo <= LAST_DRAWN)
}

export interface TeamPlan {
  types: readonly TypeId[]
  size: number
  /** The ace's level; the others stay below it. */
  topLevel: number
  /** Comes last. Without one, nobody reaches the top level. */
  ace?: SpeciesId | undefined
}

/** The same key always gives the same team, with no two members of one line. */
export function buildTeam(key: string, { types, size, topLevel, ace }: TeamPlan): TeamEntry[] {
  const rng = createRng(`team:${key}`)
  let free = [...new Set(types.flatMap(type => BASES.get(type)!))]
  if (ace) free = free.filter(id => id !== baseForm(ace))

  const team = Array.from({ length: ace ? size - 1 : size }, (_, place) => {
    const early = size - place > 3 ? 1 : 0
    const lv = Math.max(2, topLevel - 1 - Math.floor(rng.next() * 3) - early)
    const drawn = rng.pick(free)
    free = free.filter(id => id !== drawn)
    return { id: fitSpecies(drawn, lv), lv }
  })
  return ace ? [...team, { id: fitSpecies(ace, topLevel), lv: topLevel }] : team
}
