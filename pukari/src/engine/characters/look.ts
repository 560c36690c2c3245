/** How a person looks: the small record that saves keep and that goes to the other device in online play. */

export const NIMBREL_MODELS = ['Knight', 'Barbarian', 'Ranger', 'Mage', 'Rogue', 'Rogue_Hooded'] as const
export type NimbrelModel = (typeof NIMBREL_MODELS)[number]

/** An adventurer, built from a model. Colours are 0xRRGGBB; null means that the thing is not worn. */
export interface NimbrelLook {
  nimbrel: NimbrelModel
  outfit: number
  accent: number
  /** Index into the skin tones. */
  skin: number
  cap: number | null
  lens?: number
  backpack: number | null
  belt: boolean
  glasses?: boolean
  apron?: number
  nursecap?: number
  cape?: boolean
  hood?: boolean
  /** Metres. */
  height?: number
  body?: string
  fenro?: never
}

export interface FenroLook {
  nimbrel?: never
  fenro: true
  body?: string
}

/** The procedural person. Every key may be missing; `resolveLook` completes it. */
export interface ClassicLook {
  nimbrel?: never
  fenro?: never
  body?: string
  skin?: number
  hair?: string
  hairColor?: number
  top?: string
  topColor?: number
  accent?: number
  bottom?: string
  bottomColor?: number
  shoes?: number
  hat?: string | null
  hatColor?: number
  capFront?: number
  glasses?: boolean
  goggles?: boolean
  mask?: boolean
  beard?: boolean | number
  beardColor?: number
  feather?: number | null
  backpack?: number | null
  bag?: number | null
  scarf?: number | null
  apron?: number | null
  gloves?: number | null
  belt?: number | null
  inner?: number
  lashes?: boolean
  eyeColor?: number | null
}

export type Look = NimbrelLook | FenroLook | ClassicLook
