/** Every species as a figure. */
import { SPECIES, type SpeciesId } from '../data/species.ts'
import { type Creature, type CreatureOptions, creatureFactories } from './creatures/creature.ts'

export function createCreature(id: string, options: CreatureOptions = {}): Creature {
  const { plan } = SPECIES[id as SpeciesId].look
  const make = creatureFactories.get(plan)
  if (!make) throw new Error(`Nobody builds the plan ${plan} yet`)
  return make(id, options)
}

export function displayScale(_id: string, context = 'battle'): number {
  return context === 'battle' ? 1.2558 : 0.7415
}
