/** Colours (0xRRGGBB) by hue, saturation and lightness, each 0 to 1. */
import { THREE } from '../three.ts'

const tone = new THREE.Color()
const parts = { h: 0, s: 0, l: 0 }

export const hsl = (h: number, s: number, l: number): number => tone.setHSL(h, s, l).getHex()

export const hueOf = (colour: THREE.ColorRepresentation): number => tone.set(colour).getHSL(parts).h

/** Neither glaring nor lost in light or shadow. */
export function tamed(colour: number, mostSaturation: number, darkest: number, lightest: number): number {
  const { h, s, l } = tone.set(colour).getHSL(parts)
  return hsl(h, Math.min(s, mostSaturation), Math.min(lightest, Math.max(darkest, l)))
}

/** Yellow creatures get neither pink cheeks nor long ears. */
export const isYellowish = (hue: number): boolean => hue > 0.07 && hue < 0.21
