/** The colours of the land in each region and on the summit. */
import { type Biome, REGIONS, type Palette as RegionPalette, SUMMIT } from './regions.ts'
import { townOf } from './towns.ts'

/** Colours as 0xRRGGBB. Builders have a colour of their own for each that is missing. */
export interface Palette extends RegionPalette {
  stone: number
  cobble?: number
  leaf?: number
  bark?: number
  blossom?: number
  berries?: number
  mushroom?: number
  shutter?: number
}

export const SUMMIT_PALETTE: RegionPalette = {
  grass: 0xb8b4d0,
  grass2: 0x9a98c0,
  dirt: 0xd8d0e8,
  rock: 0x8a88a8,
  sky: [0x2a3a8a, 0xf0c8e8],
  fog: 0xd8c8e8,
  water: 0xffffff,
  roof: 0x3c5fa8,
  wall: 0xf1eef8,
  trim: 0xd8b04a,
  accent: 0xffd27a,
}

/** Plinths, steps and walls. */
const STONE: Partial<Record<Biome, number>> = {
  volcanic: 0x5a5050,
  snow: 0xb8c4cc,
  crystal: 0x8a88a0,
  mesa: 0xc89a6a,
}

/** The air of white lands: deep enough for snow and clouds to stand out against it. */
const PALE_AIR: Partial<Record<Biome, Pick<RegionPalette, 'sky' | 'fog'>>> = {
  snow: { sky: [0x5f9fd8, 0xdcebf8], fog: 0xbdd2e6 },
  sky: { sky: [0x5f90e8, 0xf8d8e6], fog: 0xcdc6ea },
}

/** The colours of a region, 0 to 16. */
export function paletteFor(region: number): Palette {
  if (region === SUMMIT) return { ...SUMMIT_PALETTE, stone: 0xc8c4d8 }
  const { palette, biome } = REGIONS[region]!
  return {
    ...palette,
    ...PALE_AIR[biome],
    cobble: townOf(region).cobble,
    stone: STONE[biome] ?? 0xa8a296,
    blossom: biome === 'grove' ? 0xf7b3cc : 0xf5a9c6,
  }
}
