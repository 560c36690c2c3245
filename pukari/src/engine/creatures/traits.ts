/** What a species looks like before anything is built: its colours, proportions and features, always the same. */
import { createRng, type Rng } from '../../core/rng.ts'
import { SPECIES, type Species, type SpeciesId } from '../../data/species.ts'
import { TYPES } from '../../data/types.ts'
import { mix, times } from '../colour.ts'
import { placeInLine } from './evolution.ts'
import { type Features, withStageFeatures } from './features.ts'
import { lineageLook } from './lineage-look.ts'
import { hueOf, isYellowish, tamed } from './tones.ts'

export type FaceKind = 'muzzle' | 'small mouth' | 'smile' | 'snout'

export interface Proportions {
  head: number
  body: number
  leg: number
  /**
   * Used directly as the length `l` in the tails, whereas most other sizes there are fixed.
   */
  tail: number
  ear: number
  chunky: number
}

/** What all members of a line share. */
export interface Design {
  /** The head's width, height and depth. */
  head: readonly [x: number, y: number, z: number]
  face: FaceKind
  /**
   * Null means no blush at all.
   */
  cheeks: number | null
  iris: number
}

export interface Traits {
  readonly id: SpeciesId
  /** Of regional forms, whose names say what they look like. */
  readonly name: string | null
  readonly plan: string
  /**
   * Counts from 1, which proportionsOf relies on.
   */
  readonly stage: number
  readonly isLegendary: boolean
  readonly features: Features
  readonly main: number
  readonly accent: number
  readonly belly: number
  readonly feet: number
  readonly typeColour: number
  readonly proportions: Proportions
  readonly design: Design
}

/**
 * Width, height and depth. A line's seed picks from this list, so changing its order can give
 * existing species other heads.
 */
const HEADS = [
  [1.05, 0.97, 1],
  [1.22, 0.9, 1.02],
  [0.92, 1.14, 1],
  [1.12, 1.06, 1.08],
  [1.3, 0.84, 1],
] as const
const FACES = ['muzzle', 'small mouth', 'smile', 'snout'] as const
const IRISES = [0x2e4a8a, 0x3a3a5a, 0x7a4a22, 0x1e6a8a, 0x5a3a9a]

/** The young have big heads and short legs, the grown are long-legged and bulky. */
const GROWTH = [
  { head: 1.12, body: 0.92, leg: 0.88, chunky: 0.96 },
  { head: 1, body: 1, leg: 1, chunky: 1 },
  { head: 0.9, body: 1.1, leg: 1.14, chunky: 1.08 },
]

const GOLD = 0xffe080
/**
 * A catch value of exactly 0.08 doesn't count as legendary, as the comparison is strict.
 */
const LEGENDARY_CATCH = 0.08

/**
 * The same id gives the same traits, because each generator is seeded from the id or from the root
 * of its line. `id` must be a key of SPECIES: the cast doesn't check it.
 */
export function traitsOf(id: string, isShiny: boolean): Traits {
  const species: Species = SPECIES[id as SpeciesId]
  const { stage, root } = placeInLine(id)
  const { plan } = species.look
  // Seeding with the root starts all members of a line from the same sequence, and the stage tells
  // them apart.
  const look =
    species.lineage === undefined ? species.look : lineageLook(species, stage, createRng(`sig:${root}`))
  const [rawMain, rawAccent, rawBelly] = look.colors

  // Kept apart from `main` since the test for yellow needs the hue before gold is mixed in.
  // Otherwise being shiny could take away the blush.
  const tame = tamed(rawMain, 0.72, 0.32, 0.66)
  const main = isShiny ? mix(tame, GOLD, 0.45) : tame
  const accent = tamed(rawAccent, 0.8, 0.22, 0.7)
  // This generator is used up in order: the feet here, then head, face, blush, cheek colour and
  // iris in designOf. An extra draw in between would change everything after it.
  const kit = createRng(`design:${root}`)
  const feet = kit.next() < 0.4 ? accent : times(main, 0.82)
  return {
    id: species.id,
    name: species.lineage === undefined ? null : species.name,
    plan,
    stage,
    isLegendary: species.catch < LEGENDARY_CATCH,
    features: withStageFeatures(look.features, stage, plan),
    main,
    accent,
    belly: mix(rawBelly, 0xfff4e4, 0.55),
    feet,
    typeColour: Number.parseInt(TYPES[species.type].color.slice(1), 16),
    proportions: proportionsOf(createRng(`creature:${id}`), stage),
    design: designOf(kit, main, accent, isYellowish(hueOf(tame)) || species.type === 'elektro'),
  }
}

/**
 * The draws follow the order of the properties, so moving one reshapes every creature. Tail and
 * ear have no growth factor.
 */
function proportionsOf(rng: Rng, stage: number): Proportions {
  // Stages above 3 share the last row. For stage 1 the head factor starts at 0.85 * 1.12 = 0.952.
  const growth = GROWTH[Math.min(3, stage) - 1]!
  return {
    head: (0.85 + 0.4 * rng.next()) * growth.head,
    body: (0.85 + 0.4 * rng.next()) * growth.body,
    leg: (0.75 + 0.55 * rng.next()) * growth.leg,
    tail: 0.8 + 0.7 * rng.next(),
    ear: 0.75 + 0.8 * rng.next(),
    chunky: (0.8 + 0.5 * rng.next()) * growth.chunky,
  }
}

function designOf(kit: Rng, main: number, accent: number, neverBlushes: boolean): Design {
  const head = kit.pick(HEADS)
  const face = kit.pick(FACES)
  // each draw is made whatever comes of it, so that the next ones don't depend on it
  const blushes = kit.next() < 0.45
  // The choice is shared by the line, but the colours come from the species itself.
  const cheeks = kit.next() < 0.5 ? accent : mix(main, 0xff6a7a, 0.55)
  const iris = kit.pick(IRISES)
  return { head, face, cheeks: blushes && !neverBlushes ? cheeks : null, iris }
}
