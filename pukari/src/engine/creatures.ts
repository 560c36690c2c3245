/** Every species as a figure that stands, moves and shows feelings. */
import { SPECIES, type SpeciesId } from '../data/species.ts'
import { type Creature, type CreatureOptions, creatureFactories } from './creatures/creature.ts'
import { buildCreature } from './creatures/procedural.ts'

export type { Creature, CreatureAction, CreatureOptions } from './creatures/creature.ts'
export { creatureFactories } from './creatures/creature.ts'
export { stageOf } from './creatures/evolution.ts'
export { displayScale } from './creatures/scale.ts'

/** Stands at the origin, facing +z, in metres. Its `root` belongs to the caller, who frees it with `freeFigure`. */
export function createCreature(id: string, options: CreatureOptions = {}): Creature {
  const { plan } = SPECIES[id as SpeciesId].look
  return (creatureFactories.get(plan) ?? buildCreature)(id, options)
}
