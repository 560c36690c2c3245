/** What a person can look like: the choices of the character creator and the players' first looks. */
import type { ClassicLook, NimbrelModel } from './look.ts'

export type Gender = 'm' | 'w' | 'd'

export const GENDERS: readonly (readonly [id: Gender, label: string])[] = [
  ['m', 'Männlich'],
  ['w', 'Weiblich'],
  ['d', 'Divers'],
]
/**
 * The values are keys of `BODY` in measures.ts; a name that is missing there would be measured as
 * an adult.
 */
export const BODY_FOR_GENDER = { m: 'teenM', w: 'teenF', d: 'teen' } as const satisfies Record<Gender, string>

/**
 * Looks keep the place in this list, not the colour, so a new order would recolour people already
 * saved. The five entries match the range 0 to 4 to which look-safe.ts holds an adventurer's skin.
 */
export const SKIN_TONES: readonly number[] = [0xf6d2b8, 0xeec09a, 0xd49a6a, 0xa86f48, 0x7a4a2e]
export const HAIR_COLORS: readonly number[] = [
  0x3b2a22, 0x6b4128, 0xa86a3a, 0xe0b35a, 0x1d1d26, 0xb83a2a, 0x8a96b8, 0xf2efe8, 0x5a3a8a, 0x2f7a6a,
]
/**
 * The length counts: a `topColor` of 7 means the last entry, 0xf2efe6, while 8 is already past the
 * end and is taken as a colour itself.
 */
export const OUTFIT_COLORS: readonly number[] = [
  0xd8483a, 0x3a7fd0, 0x2fa07a, 0xf0a030, 0x7d4fa3, 0xe86aa0, 0x3a4a5a, 0xf2efe6,
]
export const HAIR_STYLES = ['short', 'spiky', 'ponytail', 'long', 'bun', 'bob', 'curly', 'twin'] as const
export const EYE_COLORS: readonly number[] = [0x5a3a22, 0x2f6fb0, 0x3a8a5a, 0x8a5a2a, 0x5a4a8a, 0x2a7a8a]

/**
 * Holds every name of `NIMBREL_MODELS` once; the tests look up a model's gender here and would
 * fail on one without a row.
 */
export const TRAINER_MODELS: readonly (readonly [model: NimbrelModel, label: string, gender: 'm' | 'w'])[] = [
  ['Knight', 'Sportlich', 'm'],
  ['Barbarian', 'Kräftig', 'm'],
  ['Ranger', 'Abenteuerlich', 'm'],
  ['Mage', 'Gelehrt', 'w'],
  ['Rogue', 'Flink', 'w'],
  ['Rogue_Hooded', 'Kapuze', 'w'],
]
export const TRAINER_COLORS: readonly number[] = [
  0xd8483a, 0x3a7fd0, 0x2fa07a, 0xf0a030, 0x7d4fa3, 0xe86aa0, 0x3a4a5a, 0x2ab0c0,
]
/**
 * "d" has no rows of its own in `TRAINER_MODELS`, so it borrows Ranger, which is listed there
 * under "m".
 */
export const NIMBREL_DEFAULT = { m: 'Knight', w: 'Rogue', d: 'Ranger' } as const satisfies Record<
  Gender,
  NimbrelModel
>
export const NIMBREL_SKIN_SWATCH: readonly number[] = [0xf2c8a8, 0xe0ac88, 0xc08a68, 0x96684e, 0x6a4a3a]
export const NIMBREL_ACCENTS: readonly number[] = [0xf2efe6, 0xf5cd77, 0x2a2d36, 0xd8483a, 0x3a7fd0, 0x2fa07a]
export const NIMBREL_BAGS: readonly number[] = [0xf09a3a, 0x3a7fd0, 0x7d4fa3, 0x2fa07a, 0xd8483a]

/** A player's first look with the name that goes with it. The creator stores neither name nor gender in a look. */
export interface PlayerPreset extends ClassicLook {
  /**
   * A whole preset given to `safeLook` as its base passes name and gender on into the result,
   * because the base is copied before the table is read.
   */
  name: string
  gender: Gender
}

/**
 * Skin and hair colour are places in the lists above, the other colours are 0xRRGGBB: for "m",
 * skin 1 is 0xeec09a and hairColor 4 is 0x1d1d26.
 */
export const PLAYER_PRESETS: Readonly<Record<Gender, Readonly<PlayerPreset>>> = {
  m: {
    name: 'Rio',
    gender: 'm',
    body: 'teenM',
    skin: 1,
    hair: 'spiky',
    hairColor: 4,
    top: 'trainer',
    topColor: 0x2e6e78,
    accent: 0xf0a030,
    inner: 0x2a2d36,
    bottom: 'pants',
    bottomColor: 0x4a4a3a,
    hat: 'trainercap',
    hatColor: 0x2a2d36,
    capFront: 0x8ff0ff,
    gloves: 0x8a5a3a,
    belt: 0x5a4030,
    backpack: 0xd8642a,
    shoes: 0x5a4030,
  },
  w: {
    name: 'Mila',
    gender: 'w',
    body: 'teenF',
    skin: 0,
    hair: 'ponytail',
    hairColor: 2,
    top: 'trainer',
    topColor: 0xd9573f,
    accent: 0xf2e2c4,
    inner: 0x3a4a5a,
    bottom: 'pants',
    bottomColor: 0x3a3048,
    hat: 'trainercap',
    hatColor: 0xf2e2c4,
    capFront: 0xffc86a,
    gloves: 0x6a4a3a,
    belt: 0x3a3048,
    backpack: 0x2f8a7a,
    shoes: 0x6a4a3a,
    lashes: true,
  },
  d: {
    name: 'Juna',
    gender: 'd',
    body: 'teen',
    skin: 3,
    hair: 'bob',
    hairColor: 8,
    top: 'trainer',
    topColor: 0x6a7a3a,
    accent: 0xf0a030,
    inner: 0xf2efe6,
    bottom: 'shorts',
    bottomColor: 0x3a3048,
    hat: 'beanie',
    hatColor: 0xf0a030,
    gloves: 0x3a4a5a,
    belt: 0x4a3a2a,
    backpack: 0x3a7fd0,
    shoes: 0x3a3330,
  },
}
