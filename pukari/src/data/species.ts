/** All kinds of creatures and what they learn. */
export { ANCIENT_IDS, SPECIES, SPECIES_IDS, STARTERS, speciesByType } from './species/dex.ts'
export { learnset, movesAtLevel } from './species/learnset.ts'
export type {
  Behavior,
  BodyPlan,
  EvoItemId,
  EvoRule,
  FigureLook,
  LookFeatures,
  ModelLook,
  Species,
  SpeciesId,
  SpeciesLook,
} from './species/record.ts'
export { LINEAGES } from './species/regional-forms.ts'
