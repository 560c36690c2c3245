/** Finds the stage of a species that fits a level, and its first stage. */
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../species.ts'

/** A form that needs an item is expected from this level on. */
const ITEM_FORM_LEVEL = 38

const EARLIER_FORM = new Map(
  SPECIES_IDS.flatMap(id => {
    const later = SPECIES[id].evo?.to
    return later ? [[later, id] as const] : []
  }),
)

/** What the species has grown into by this level. Forms that need the night count by their level alone. */
export function fitSpecies(id: SpeciesId, level: number): SpeciesId {
  const { evo } = SPECIES[id]
  return evo && level >= (evo.level ?? ITEM_FORM_LEVEL) ? fitSpecies(evo.to, level) : id
}

/** The first form of the species' line. */
export function baseForm(id: SpeciesId): SpeciesId {
  const earlier = EARLIER_FORM.get(id)
  return earlier ? baseForm(earlier) : id
}
