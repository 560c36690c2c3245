/** Counts the species that the player knows. */
import { ANCIENT_IDS, SPECIES } from '../../data/species.ts'
import type { TypeId } from '../../data/types.ts'
import type { Save } from '../save.ts'

export function caughtCount(save: Save): number {
  return Object.values(save.dex).filter(mark => mark === 2).length
}

/** Seen or caught. */
export function seenCount(save: Save): number {
  return Object.keys(save.dex).length
}

/** How many of the ancient guardians the player has yet to catch. */
export function guardiansLeft({ dex, legends }: Save): number {
  return ANCIENT_IDS.filter(id => dex[id] !== 2 && legends[id] !== 'caught').length
}

/** How many known species have one of the types; a species of two of them counts once. */
export function countOfTypes(save: Save, types: readonly TypeId[], { caught }: { caught: boolean }): number {
  return Object.entries(save.dex).filter(([id, mark]) => {
    const species = SPECIES[id]
    if (!species || (caught && mark !== 2)) return false
    return types.includes(species.type) || (species.type2 !== undefined && types.includes(species.type2))
  }).length
}
