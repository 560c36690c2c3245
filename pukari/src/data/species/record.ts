/** The record of a species: values, evolution, look. */
import type { MoveId } from '../moves.ts'
import type { TypeId } from '../types.ts'
import type { BIOS } from './bios.ts'

type Digit = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9
/** The lineage and the place in it. */
export type RegionalFormId = `form_${Digit | 10 | 11}_${Digit | 10 | 11 | 12 | 13 | 14 | 15}`

export type SpeciesId = keyof typeof BIOS | RegionalFormId

/** How a creature roams: shy ones flee, aggressive ones charge, sleepy ones sleep, the others watch. */
export type Behavior = 'shy' | 'curious' | 'playful' | 'aggressive' | 'sleepy'

export interface Species {
  readonly id: SpeciesId
  /** Its place in the dex, from 1 on. */
  readonly dexNo: number
  readonly name: string
  readonly type: TypeId
  readonly type2?: TypeId
  /** Main colour, 0xRRGGBB. */
  readonly color: number
  readonly hp: number
  readonly atk: number
  readonly def: number
  readonly speed: number
  /** Base catch rate, 0.04 to 0.7. */
  readonly catch: number
  /** Start moves. */
  readonly moves: readonly MoveId[]
  readonly evo?: EvoRule
  readonly look: SpeciesLook
  readonly bio: string
  readonly behavior: Behavior
  /** Regional forms only: 0 to 11. */
  readonly lineage?: number
  /** Regional forms only: 0 to 71, six in each lineage. */
  readonly family?: number
  /** Regional forms only: 0 to 2, the place inside the family. */
  readonly stage?: number
  /** The four ancients and the guest fox. */
  readonly ancient?: true
  /** The guild's cat: it is never wild, and no team is drawn with it. */
  readonly story?: true
  /** Ancients only: the region whose shrine holds it. */
  readonly region?: number
  /** Where it is found, for a species that no region's wilds hold. */
  readonly origin?: string
}

/** A species before it has its place in the dex. */
export type SpeciesDraft = Omit<Species, 'dexNo'>

/** By level, by level at night only, or by the use of an item at any level. */
export type EvoRule =
  | { readonly to: SpeciesId; readonly level: number; readonly night?: true; readonly item?: never }
  | { readonly to: SpeciesId; readonly item: EvoItemId; readonly level?: never; readonly night?: never }

export type EvoItemId = 'kristallsplitter' | 'eiskristall'

export type SpeciesLook = FigureLook | ModelLook

interface Look {
  /** Main, accent and belly, each 0xRRGGBB. */
  readonly colors: LookColors
  readonly features: LookFeatures
  /** Relative size, 0.5 to 2; 1 is the reference. */
  readonly size: number
}

export type LookColors = readonly [main: number, accent: number, belly: number]

/** A body built from shapes; the plan `fenro` is the rig of the fox hero. */
export interface FigureLook extends Look {
  readonly plan: BodyPlan | 'fenro'
}

export type BodyPlan = 'biped' | 'quad' | 'sprout' | 'bird' | 'fish' | 'serpent' | 'golem' | 'insect' | 'wisp'

export interface ModelLook extends Look {
  readonly plan: 'model'
  /** Name of the model's file, without its ending. */
  readonly model: string
  /** Recolours a model that an earlier stage shows too. */
  readonly tint?: { readonly hue: number; readonly glow: boolean }
}

export interface LookFeatures {
  readonly ears?: 'tuft' | 'long' | 'pointy' | 'round'
  readonly crest?: Crest
  readonly tail?: 'thin' | 'bushy' | 'spike' | 'fin' | 'feather' | 'leaf' | 'flame' | 'wisp' | 'ringed'
  readonly eyes?: 'big' | 'sharp' | 'sleepy'
  readonly pattern?: 'stripes' | 'spots'
  readonly wings?: 'bat' | 'feather' | 'insect'
  readonly horns?: 2 | 4
  /** On the back. */
  readonly spikes?: 3 | 5
  readonly mane?: true
  readonly glow?: true
  readonly aura?: true
  readonly fangs?: true
  readonly crystal?: true
  readonly shell?: true
  readonly gills?: true
  readonly antennae?: true
  readonly longArms?: true
  readonly mask?: true
}

export type Crest =
  'spark' | 'flame' | 'leaf' | 'fin' | 'feather' | 'crystal' | 'halo' | 'horn' | 'tuft' | 'crown' | 'star'
