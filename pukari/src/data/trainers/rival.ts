/** The rival's teams grow with every meeting; he is drawn up when he is met. */
import { own } from '../../core/lookup.ts'
import type { ItemId } from '../items.ts'
import type { SpeciesId } from '../species.ts'
import { RIVAL } from '../story.ts'
import { fitSpecies } from './line.ts'
import type { Trainer } from './trainer.ts'

export interface RivalStage {
  region: number
  level: number
  size: number
  ai: number
}

export const RIVAL_STAGES: readonly RivalStage[] = [
  { region: 1, level: 10, size: 2, ai: 1 },
  { region: 4, level: 20, size: 3, ai: 2 },
  { region: 8, level: 31, size: 4, ai: 2 },
  { region: 12, level: 40, size: 5, ai: 3 },
  { region: 15, level: 48, size: 6, ai: 3 },
]

/** By the player's starter, the one that beats it. */
const RIVAL_STARTER: Readonly<Record<string, SpeciesId>> = {
  glutzahn: 'plaetscher',
  plaetscher: 'samenling',
  samenling: 'glutzahn',
}

const RIVAL_PARTNERS: readonly SpeciesId[] = [
  'flatterling',
  'knister',
  'felsling',
  'laternchen',
  'floeckchen',
]

const MEDICINE: readonly Partial<Record<ItemId, number>>[] = [
  {},
  {},
  { supertrank: 1 },
  { supertrank: 1 },
  { supertrank: 2 },
]

/** Null when he is never met a stage further. `playerStarter` may be anything that a save holds. */
export function rivalTrainer(stage: number, playerStarter: unknown): Trainer | null {
  const meeting = RIVAL_STAGES[stage]
  if (!meeting) return null
  const { region, level, size, ai } = meeting
  const ace = own(RIVAL_STARTER, playerStarter) ?? 'samenling'
  const partners = RIVAL_PARTNERS.slice(0, size - 1).map((id, i) => {
    const lv = Math.max(3, level - 2 - ((size - 2 - i) % 3))
    return { id: fitSpecies(id, lv), lv }
  })
  return {
    id: `rival_${stage}`,
    region,
    kind: 'rival',
    cls: 'Rivale',
    name: RIVAL.name,
    team: [...partners, { id: fitSpecies(ace, level), lv: level }],
    ai,
    reward: 200 + 250 * stage,
    items: MEDICINE[stage]!,
    // his meetings have scenes of their own
    intro: '',
    defeat: '',
  }
}
