/** What grows around the towns of the loading pictures. Numbers are units of a 1600 × 900 picture. */
import type { Biome, Palette } from '../../data/regions.ts'
import { css, mix } from '../../engine/colour.ts'
import { rnd } from './random.ts'

const CONIFERS: readonly Biome[] = ['forest', 'snow', 'cliffs', 'volcanic', 'crystal', 'grove']
const FOREST_SHADE = 0x0c2230

function tree(biome: Biome, x: number, y: number, size: number, leaf: number, trunk: number): string {
  const shade = css(mix(leaf, FOREST_SHADE, 0.25))
  const colour = css(leaf)
  const stem = `<rect x="${x - 0.06 * size}" y="${y - 0.4 * size}" width="${0.12 * size}" height="${0.42 * size}" fill="${css(trunk)}"/>`
  if (!CONIFERS.includes(biome)) {
    const crown = (dx: number, dy: number, r: number, fill: string) =>
      `<circle cx="${x + dx * size}" cy="${y - dy * size}" r="${r * size}" fill="${fill}"/>`
    return `${stem}${crown(0.16, 0.6, 0.3, shade)}${crown(-0.18, 0.58, 0.27, colour)}${crown(0, 0.82, 0.3, colour)}`
  }
  const tier = (from: number, to: number, half: number) =>
    `M${x - half * size} ${y - from * size}L${x} ${y - to * size}L${x + half * size} ${y - from * size}Z`
  const dark = `M${x} ${y - 1.35 * size}L${x + 0.4 * size} ${y - 0.2 * size}H${x}Z`
  return `${stem}<path d="${tier(0.2, 0.8, 0.4)}${tier(0.5, 1.08, 0.33)}${tier(0.8, 1.35, 0.25)}" fill="${colour}"/><path d="${dark}" fill="${shade}" opacity=".35"/>`
}

/** Trees on both sides of the houses. */
export function grove(biome: Biome, { grass, trim }: Palette): string {
  const r = rnd(5)
  const leaf = mix(grass, FOREST_SHADE, 0.3)
  return [150, 225, 300, 390, 465, 1215, 1460, 1530]
    .map(x => tree(biome, x, Math.round(728 + 14 * r()), Math.round(80 + 50 * r()), leaf, trim))
    .join('')
}

/** The way into town, through flowers. */
export function meadow({ dirt, accent }: Palette): string {
  const r = rnd(11)
  const flower = (i: number) => {
    const [x, y] = [Math.round(1600 * r()), Math.round(800 + 60 * r())]
    return `<circle cx="${x}" cy="${y}" r="${i % 3 ? 4 : 6}" fill="${i % 2 ? '#fff' : css(accent)}"/>`
  }
  return `<path d="M820 783Q900 800 840 822T700 900H980Q1010 850 960 820T866 783Z" fill="${css(dirt)}"/>
    <g opacity=".85">${Array.from({ length: 44 }, (_, i) => flower(i)).join('')}</g>`
}

/** Dark trees at the picture's edges draw the eye into it. */
export function frame(biome: Biome, { grass, trim }: Palette): string {
  const leaf = mix(grass, FOREST_SHADE, 0.62)
  const trunk = mix(trim, FOREST_SHADE, 0.6)
  return [
    [-10, 900, 330],
    [130, 930, 230],
    [1510, 940, 190],
    [1620, 910, 300],
  ]
    .map(([x, y, size]) => tree(biome, x!, y!, size!, leaf, trunk))
    .join('')
}
