/** What a figure looks like, and how its colours are read. */
import type { Color, ColorRepresentation } from 'three'
import type { Three } from './three.ts'

export interface FigureLook {
  body?: 'm' | 'w'
  skin?: ColorRepresentation
  top?: ColorRepresentation
  topStyle?: 'none' | 'tank' | 'tee' | 'long'
  bottom?: ColorRepresentation
  /** "none" leaves the legs bare. */
  bottomStyle?: 'none' | 'shorts' | 'pants'
  shoes?: ColorRepresentation
  /** White ones, unless this is false. */
  socks?: boolean
  /** Its colour; without one there is no beard. */
  beard?: ColorRepresentation | null
  hair?: { style?: string; color?: ColorRepresentation } | null
  hat?: { type?: string; color?: ColorRepresentation } | null
  size?: number
  /** Width against the usual, 0.85 to 1.35. */
  bulk?: number
  /** The same as `bulk`. */
  build?: number
}

export const usualLook = {
  body: 'm',
  skin: '#e0ac80',
  top: '#5b6cff',
  topStyle: 'tee',
  bottom: '#2c3554',
  bottomStyle: 'shorts',
  shoes: '#f4f4f8',
  size: 1,
} as const satisfies FigureLook

/** Lays a look over another one; fields that it leaves open change nothing. */
export const dressed = (look: FigureLook, over: FigureLook = {}): FigureLook => ({
  ...look,
  ...Object.fromEntries(Object.entries(over).filter(([, value]) => value !== undefined)),
})

export type ReadColour = (colour: ColorRepresentation | null | undefined, usual?: string) => Color

/**
 * Games of the collection draw colours as they are written, unless they ask for `srgb`. Newer versions of the library
 * convert every colour by themselves, which is then taken back.
 */
export function colourReader(three: Three, srgb: boolean): ReadColour {
  return (colour, usual = '#888888') => {
    const read = new three.Color(colour ?? usual)
    const isConverted = three.ColorManagement?.enabled === true
    if (srgb && !isConverted) read.convertSRGBToLinear()
    if (!srgb && isConverted) read.convertLinearToSRGB()
    return read
  }
}

/** How other games of the collection note their players' looks. */
export interface RosterLook
  extends Pick<FigureLook, 'skin' | 'hair' | 'top' | 'bottom' | 'shoes' | 'beard' | 'hat'> {
  kind?: string
  body?: 'm' | 'w'
  sleeves?: boolean
  bulk?: number
  size?: number
}

const longStyles = ['long', 'pony', 'bun', 'bob']

/** Null for whoever is no human. */
export function fromRoster(roster: RosterLook): FigureLook | null {
  const { kind, body, sleeves, bulk = 1, skin, hair, top, bottom, shoes, beard, hat, size } = roster
  if (kind && kind !== 'human') return null
  const isWoman = longStyles.includes(hair?.style ?? '') && bulk < 1.2
  const look: { [field in keyof FigureLook]: FigureLook[field] | undefined } = {
    body: body || (isWoman ? 'w' : 'm'),
    topStyle: sleeves === false ? 'tank' : 'tee',
    bottomStyle: 'shorts',
    bulk: roster.bulk,
    ...{ skin, hair, top, bottom, shoes, beard, hat, size },
  }
  return dressed({}, look as FigureLook)
}
