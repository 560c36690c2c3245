/** Every species as a figure that stands, moves and shows feelings. */
import { SPECIES, type SpeciesId } from '../data/species.ts'
import { type Creature, type CreatureOptions, creatureFactories } from './creatures/creature.ts'
import { createFenroCreature } from './creatures/fenro.ts'
import { buildCreature, figureMaterial } from './creatures/procedural.ts'
import { invisibleFigure } from './rigged/figure.ts'
import { skinMaterial } from './rigged/material.ts'

export type { Creature, CreatureAction, CreatureOptions } from './creatures/creature.ts'
export { creatureFactories } from './creatures/creature.ts'
export { stageOf } from './creatures/evolution.ts'
export { displayScale } from './creatures/scale.ts'

/** Stands at the origin, facing +z, in metres. Its `root` belongs to the caller, who frees it with `freeFigure`. */
export function createCreature(id: string, options: CreatureOptions = {}): Creature {
  const species = SPECIES[id as SpeciesId]
  const { plan } = species.look
  const factory = creatureFactories.get(plan)
  if (factory) return factory(id, options)
  if (plan === 'fenro') return createFenroCreature(species, options.outline ?? true)
  return buildCreature(id, options)
}

/** One of each surface that creatures have, those from model files last. */
export const invisibleCreatures = (): THREE.Object3D[] =>
  [figureMaterial(0), skinMaterial({ edge: 0 })].map(invisibleFigure)
