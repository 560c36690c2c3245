/** All species in dex order. Saves hold their ids and places: the dex only grows at its end. */
import { type Catalogue, catalogueOf } from '../catalogue.ts'
import { TYPE_IDS } from '../types.ts'
import { ancients, coreSpecies, expansion, guestFox, guildCat } from './handmade.ts'
import { modelSpecies } from './models.ts'
import type { Species, SpeciesId } from './record.ts'
import { regionalForms } from './regional-forms.ts'

const DEX: readonly Species[] = [
  ...coreSpecies,
  ...regionalForms,
  ...ancients,
  guildCat,
  ...expansion,
  guestFox,
  ...modelSpecies,
].map((draft, at) => ({ ...draft, dexNo: at + 1 }))

export const SPECIES: Catalogue<SpeciesId, Species> = catalogueOf(
  DEX.map(species => [species.id, species] as const),
)

export const SPECIES_IDS: readonly SpeciesId[] = DEX.map(species => species.id)

/** Fire, water, plant, in the order in which they are offered. */
export const STARTERS = ['glutzahn', 'plaetscher', 'samenling'] as const satisfies readonly SpeciesId[]

export const ANCIENT_IDS: readonly SpeciesId[] = ancients.map(species => species.id)

/** By first or second type, without what belongs to the story. */
const BY_TYPE = catalogueOf(
  TYPE_IDS.map(id => [id, DEX.filter(({ type, type2, story }) => (type === id || type2 === id) && !story)]),
)

/** In dex order: the species that wild creatures and trainers' teams are drawn from. */
export function speciesByType(type: string, { includeAncient = false } = {}): SpeciesId[] {
  const species = BY_TYPE[type] ?? []
  return species.filter(({ ancient }) => includeAncient || !ancient).map(({ id }) => id)
}
