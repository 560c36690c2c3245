/** Regional forms come in families: all of one line share colours around their type's hue, and a silhouette. */
import type { Rng } from '../../core/rng.ts'
import { SPECIES, type Species, type SpeciesId } from '../../data/species.ts'
import { TYPES, type TypeId } from '../../data/types.ts'
import type { Features } from './features.ts'
import { hsl, hueOf, isYellowish } from './tones.ts'

const CRESTS = {
  feuer: 'flame',
  pflanze: 'leaf',
  elektro: 'spark',
  wasser: 'fin',
  eis: 'crystal',
  gestein: 'crystal',
  flug: 'feather',
  geist: 'halo',
  erde: 'horn',
  normal: 'tuft',
} as const satisfies Record<TypeId, Features['crest']>

const TAILS = {
  feuer: 'flame',
  pflanze: 'leaf',
  elektro: 'spike',
  wasser: 'fin',
  eis: 'spike',
  gestein: 'spike',
  flug: 'feather',
  geist: 'wisp',
  erde: 'bushy',
  normal: 'bushy',
} as const satisfies Record<TypeId, Features['tail']>

const EARLESS = new Set(['fish', 'serpent', 'wisp', 'golem'])

/** How far a line's colours are from those of another that it would be taken for. */
const TWIN_HUE = 0.4

/** Of type and body like the first line of its region. */
function isTwin({ lineage, family = 0, type, look }: Species): boolean {
  const first = SPECIES[`form_${lineage}_0` as SpeciesId]
  return family !== first.family && type === first.type && look.plan === first.look.plan
}

export interface LineageLook {
  colors: readonly [main: number, accent: number, belly: number]
  features: Features
}

/** `rng` is seeded by the line's first form; the order of its draws keeps the members alike. */
export function lineageLook(species: Species, stage: number, rng: Rng): LineageLook {
  const { type, look } = species
  const features: Features = { ...look.features }
  const aside = isTwin(species) ? TWIN_HUE : 0
  const hue = (hueOf(TYPES[type].color) + aside + (rng.next() - 0.5) * 0.16 + 1) % 1
  const split = rng.pick([0.5, 0.42, 0.58, 0.12, -0.12])
  const colors = [
    hsl(hue, 0.46 + 0.2 * rng.next() + 0.04 * stage, 0.6 - 0.06 * stage + (rng.next() - 0.5) * 0.12),
    hsl((hue + split + 1) % 1, 0.55 + 0.2 * rng.next(), 0.42 + 0.12 * rng.next()),
    hsl((hue + 0.05) % 1, 0.35, 0.86),
  ] as const

  if (!EARLESS.has(look.plan)) {
    const ears =
      type === 'elektro'
        ? rng.pick(['pointy', 'round', 'tuft', undefined] as const)
        : rng.pick(['pointy', 'round', 'long', 'tuft', 'pointy', undefined] as const)
    features.ears = ears === 'long' && isYellowish(hue) ? 'round' : ears
  }
  if (look.plan !== 'fish' && look.plan !== 'bird') {
    features.tail = rng.pick([TAILS[type], 'bushy', 'thin', 'ringed', 'spike', 'fin'])
  }
  if (!features.crest || rng.next() < 0.5) {
    features.crest =
      rng.next() < 0.6 ? CRESTS[type] : rng.pick(['tuft', 'horn', 'star', 'feather', 'spark'] as const)
  }
  features.pattern = rng.pick(['stripes', 'spots', undefined, undefined] as const)
  if (stage >= 2 && rng.next() < 0.5) features.mane = true
  if (stage >= 3 && !features.horns && rng.next() < 0.5) features.horns = 2
  return { colors, features }
}
