/** The ground's own colour at each point: grass, sand, rock and snow, before anything is built on it. */
import { createNoise } from '../../core/noise.ts'
import type { Palette } from '../../data/land-colours.ts'
import { CELL, CELLS, HALF, heightAt, type Layout, SIZE } from '../../logic/layout.ts'
import { mix } from '../colour.ts'
import { atOnce, type Pace } from '../pace.ts'

/** Points along an edge at which the colour is worked out. */
export const SOIL_SIZE = 512
const ROWS_AT_ONCE = 16

/** The two colours that a region's ground varies between, and that of its shores. */
export function groundColors(ground: Layout['cfg']['ground'], palette: Palette) {
  const { grass, grass2, rock } = palette
  const sand = 0xe7d3a1
  switch (ground) {
    case 'forest':
      return { a: grass, b: mix(grass, 0x3d5a2e, 0.4), sand }
    case 'ash':
      return { a: grass, b: 0x6b5a50, sand: 0x5a4a44 }
    case 'swamp':
      return { a: grass, b: 0x5d6b4a, sand: 0x6a5a40 }
    case 'snow':
      return { a: 0xdde6ee, b: 0xbccddf, sand: 0xcdd8e2 }
    case 'rocky':
      return { a: grass, b: rock, sand }
    case 'summit':
      return { a: 0xc9c3d8, b: 0xa6a3c4, sand }
    default:
      return { a: grass, b: grass2, sand }
  }
}

/** A colour in progress, 0 to 255 a channel. */
type Tone = [r: number, g: number, b: number]

const toneOf = (colour: number): Tone => [colour >> 16, (colour >> 8) & 255, colour & 255]

/** Mixes `target`, made brighter or darker by `factor`, into the tone. */
function towards(tone: Tone, target: Tone, t: number, factor = 1): void {
  for (let i = 0; i < 3; i++) tone[i]! += (target[i]! * factor - tone[i]!) * t
}

function brighten(tone: Tone, factor: number): void {
  for (let i = 0; i < 3; i++) tone[i]! *= factor
}

/** White and pastel ground in full sunlight would be one sheet: what is brighter than this comes close to it. */
const PALE = 188

function soften(tone: Tone): void {
  const most = Math.max(...tone)
  const isPastel = Math.min(...tone) > 0.74 * most
  if (isPastel && most > PALE) brighten(tone, (PALE + 0.55 * (most - PALE)) / most)
}

const clamp = (x: number, low = 0, high = 1) => Math.min(high, Math.max(low, x))

/** RGBA bytes, from north-west to south-east. */
export async function colourSoil(
  L: Layout,
  palette: Palette,
  pace: Pace = atOnce,
): Promise<Uint8ClampedArray<ArrayBuffer>> {
  const noise = createNoise(`paint:${L.region}`)
  const { ground, water } = L.cfg
  const colours = groundColors(ground, palette)
  const [a, b, sand] = [toneOf(colours.a), toneOf(colours.b), toneOf(colours.sand)]
  const [dirt, rock, drift] = [toneOf(palette.dirt), toneOf(palette.rock), toneOf(0x9fb8d4)]
  /** Lies under the tall grass. */
  const undergrowth: Tone = ground === 'snow' ? [110, 140, 150] : [30, 70, 25]
  const beach = water === 'sea' || water === 'bay' ? 9 : 4
  const reach = 1.2
  const tone: Tone = [0, 0, 0]
  const pixels = new Uint8ClampedArray(SOIL_SIZE * SOIL_SIZE * 4)

  for (let row = 0, at = 0; row < SOIL_SIZE; row++) {
    if (row % ROWS_AT_ONCE === 0) await pace()
    const z = ((row + 0.5) / SOIL_SIZE) * SIZE - HALF
    for (let column = 0; column < SOIL_SIZE; column++, at += 4) {
      const x = ((column + 0.5) / SOIL_SIZE) * SIZE - HALF
      const height = heightAt(L, x, z)
      const slope =
        Math.hypot(
          heightAt(L, x + reach, z) - heightAt(L, x - reach, z),
          heightAt(L, x, z + reach) - heightAt(L, x, z - reach),
        ) /
        (2 * reach)
      const broad = noise.fbm(0.05 * x, 0.05 * z, 3)
      const fine = noise.fbm(0.21 * x + 9, 0.21 * z, 2)

      for (let i = 0; i < 3; i++) tone[i] = a[i]!
      towards(tone, b, clamp((broad - 0.35) * 2.2))
      brighten(tone, 0.9 + 0.2 * fine)
      if (ground === 'dry' || ground === 'ash') towards(tone, dirt, Math.max(0, fine - 0.55) * 1.5)
      if (ground === 'snow') towards(tone, drift, Math.max(0, 0.5 - broad) * 0.6)
      brighten(tone, 1 + clamp(0.012 * height, -0.12, 0.1))
      towards(tone, rock, clamp((slope - 0.55) * 2.2), 0.85 + 0.3 * fine)

      const shore = distanceToWater(L, x, z)
      if (water !== 'clouds') towards(tone, sand, clamp((beach * (0.6 + 0.8 * fine) - shore) / 3.2) * 0.9)
      if (slope < 0.7 && inMeadow(L, x, z)) towards(tone, undergrowth, 0.32)
      if (shore < 0.5) brighten(tone, 0.7)
      soften(tone)

      pixels[at] = tone[0]
      pixels[at + 1] = tone[1]
      pixels[at + 2] = tone[2]
      pixels[at + 3] = 255
    }
  }
  return pixels
}

/** Also where a road cuts through it, which is painted over this. */
function inMeadow({ grass }: Layout, x: number, z: number): boolean {
  for (const { x: centreX, z: centreZ, rx, rz, seed } of grass) {
    const dx = (x - centreX) / rx
    const dz = (z - centreZ) / rz
    const k = dx * dx + dz * dz
    if (k > 1.4) continue
    const angle = Math.atan2(dz, dx)
    const outline = 1 + 0.12 * Math.sin(3 * angle + seed) + 0.06 * Math.sin(7 * angle + 2 * seed)
    if (k < outline * outline) return true
  }
  return false
}

function distanceToWater({ waterDist }: Layout, x: number, z: number): number {
  const i = Math.round(clamp((x + HALF) / CELL, 0, CELLS))
  const j = Math.round(clamp((z + HALF) / CELL, 0, CELLS))
  return waterDist[j * (CELLS + 1) + i]!
}
