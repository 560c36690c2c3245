/** The scale at which a species is shown: on the battle stage and in menus, or smaller, out in the world. */
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { stageOf } from './evolution.ts'

const STAGE_FACTORS = [0.92, 1.03, 1.1] as const
/** Beyond this the largest would leave the picture. */
const LARGEST = 1.75

export function displayScale(id: string, context = 'battle'): number {
  const { plan, size } = SPECIES[id as SpeciesId].look
  const growth = plan === 'model' ? 1 : STAGE_FACTORS[Math.min(3, stageOf(id)) - 1]!
  const scale = Math.min(LARGEST, (0.75 + 0.55 * size) * growth)
  return scale * (context === 'battle' ? 1.05 : 0.62)
}
