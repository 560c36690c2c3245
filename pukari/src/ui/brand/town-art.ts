/** A painted scene of each region with its landmark and its town. Numbers are units of a 1600 × 900 picture. */
import { type Biome, type Palette, REGIONS, SUMMIT } from '../../data/regions.ts'
import { css, mix } from '../../engine/colour.ts'
import { landmarkSVG } from './landmarks.ts'
import { rnd } from './random.ts'
import { frame, grove, meadow } from './scenery.ts'

type Draw = () => number

const WIDTH = 1600
const HEIGHT = 900
const NIGHT_SKY = [0x0d1638, 0x3a3f7a] as const
const NIGHT_FOG = 0x5560a0

const each = (count: number, draw: (k: number) => string): string =>
  Array.from({ length: count }, (_, k) => draw(k)).join('')

const whole = Math.round

/** Region 0 to 15; 16 is the summit. */
export function townArt(region: number): string {
  const { biome, landmark, palette: day } = REGIONS[Math.min(REGIONS.length - 1, region)]!
  const r = rnd(31 + 97 * region)
  const night = region === SUMMIT || biome === 'meadow-night' || biome === 'bay-night'
  const palette = night ? moonlit(day) : day
  const [top, bottom] = night ? NIGHT_SKY : palette.sky
  const fog = css(night ? NIGHT_FOG : palette.fog)

  // in the order in which the generator is asked
  const country = biomeLayer(biome, palette, r)
  const heavens = night ? nightSky(r) : daySky(r)
  const far = summits(r, 470, 150, 9)
  const middle = summits(r, 560, 120, 12)
  const town = townRow(palette, r, 735)

  return `<svg class="townart" viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
    <defs>
      <linearGradient id="tsky${region}" x2="0" y2="1"><stop stop-color="${css(top)}"/><stop offset=".75" stop-color="${css(bottom)}"/></linearGradient>
      <linearGradient id="tfog${region}" x2="0" y2="1"><stop stop-color="${fog}" stop-opacity="0"/><stop offset="1" stop-color="${fog}" stop-opacity=".7"/></linearGradient>
    </defs>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#tsky${region})"/>
    ${heavens}
    <g opacity=".8"><path d="${ridge(far, 470)}" fill="${css(mix(palette.rock, bottom, 0.55))}"/><path d="${slopes(far)}" fill="#1a2333" opacity=".12"/></g>
    <rect y="300" width="${WIDTH}" height="300" fill="url(#tfog${region})"/>
    <g opacity=".85"><path d="${ridge(middle, 560)}" fill="${css(mix(palette.rock, 0x1a2333, 0.15))}"/><path d="${slopes(middle)}" fill="#1a2333" opacity=".18"/></g>
    <rect y="420" width="${WIDTH}" height="300" fill="url(#tfog${region})"/>
    ${country}
    ${landmarkSVG(landmark.kind, palette, 1320, 700)}
    <path d="${hill(720, 60)}" fill="${css(palette.grass2)}"/>
    ${grove(biome, palette)}
    ${town}
    <path d="${hill(800, 40)}" fill="${css(palette.grass)}"/>
    ${meadow(palette)}
    <path d="M0 830Q800 770 ${WIDTH} 840V${HEIGHT}H0Z" fill="${css(mix(palette.grass, 0x0a1a10, 0.35))}"/>
    ${frame(biome, palette)}
  </svg>`
}

/** By night only windows and lamps keep their colours. */
function moonlit(palette: Palette): Palette {
  const dim = (colour: number) => mix(colour, 0x141a4a, 0.5)
  const { grass, grass2, dirt, rock, water, roof, wall, trim } = palette
  return {
    ...palette,
    grass: dim(grass),
    grass2: dim(grass2),
    dirt: dim(dirt),
    rock: dim(rock),
    water: dim(water),
    roof: dim(roof),
    wall: mix(wall, 0x141a4a, 0.35),
    trim: dim(trim),
  }
}

type Point = readonly [x: number, y: number]

const summits = (r: Draw, y: number, amplitude: number, steps: number): Point[] =>
  Array.from({ length: steps + 1 }, (_, j) => [whole((WIDTH * j) / steps), whole(y - amplitude * r())])

const ridge = (points: readonly Point[], y: number): string =>
  `M0 ${HEIGHT}L0 ${y}${points.map(([x, top]) => `L${x} ${top}`).join('')}L${WIDTH} ${HEIGHT}Z`

/** The sides of the mountains that the light doesn't reach. */
const slopes = (points: readonly Point[]): string =>
  points
    .slice(1)
    .map(([x, y], j) => {
      const [fromX, fromY] = points[j]!
      return fromY < y ? `M${fromX} ${fromY}L${x} ${y}L${whole(fromX + 0.3 * (x - fromX))} ${y + 60}Z` : ''
    })
    .join('')

const hill = (y: number, a: number): string =>
  `M0 ${HEIGHT}L0 ${y}Q400 ${y - a} 800 ${y - 0.4 * a}T${WIDTH} ${y - 0.2 * a}L${WIDTH} ${HEIGHT}Z`

const snowRidge = (points: readonly Point[]): string =>
  `<path d="${ridge(points, 470)}" fill="#eef7ff"/><path d="${slopes(points)}" fill="#7fa4d0" opacity=".3"/>`

function nightSky(r: Draw): string {
  const star = () => {
    const [x, y, radius, glow] = [WIDTH * r(), 420 * r(), 1 + 2 * r(), 0.4 + 0.6 * r()]
    return `<circle cx="${whole(x)}" cy="${whole(y)}" r="${radius.toFixed(1)}" fill="#fff" opacity="${glow.toFixed(2)}"/>`
  }
  return `${each(50, star)}<path d="M950 127A64 64 0 1 0 1015 223A58 58 0 0 1 950 127Z" fill="#f4f1ff"/>`
}

function daySky(r: Draw): string {
  const cloud = () => {
    const [x, y, rx, ry] = [WIDTH * r(), 90 + 200 * r(), 90 + 120 * r(), 20 + 16 * r()]
    return `<g opacity=".55">${ellipse(x, y, rx, ry, 1)}${ellipse(x - 0.3 * rx, y - 0.7 * ry, 0.36 * rx, 1.1 * ry, 1)}${ellipse(x + 0.2 * rx, y - ry, 0.44 * rx, 1.5 * ry, 1)}</g>`
  }
  return `<circle cx="960" cy="200" r="110" fill="#fff6d0" opacity=".3"/><circle cx="960" cy="200" r="150" fill="#fff6d0" opacity=".35"/><circle cx="960" cy="200" r="70" fill="#fff8e0"/>${each(4, cloud)}`
}

const ellipse = (x: number, y: number, rx: number, ry: number, opacity: number): string =>
  `<ellipse cx="${whole(x)}" cy="${whole(y)}" rx="${whole(rx)}" ry="${whole(ry)}" fill="#fff" opacity="${opacity}"/>`

/** What grows or lies between the mountains and the hills. */
function biomeLayer(biome: Biome, { water, grass, accent, rock, dirt }: Palette, r: Draw): string {
  switch (biome) {
    case 'coast':
    case 'bay-night':
      return `<rect y="600" width="${WIDTH}" height="300" fill="${css(water)}"/>
        <path d="M0 640H${WIDTH}" stroke="#fff" stroke-width="5" stroke-dasharray="60 90" opacity=".35"/>`
    case 'snow':
      return `${snowRidge(summits(r, 470, 200, 7))}`
    case 'volcanic':
      return `<rect y="560" width="${WIDTH}" height="340" fill="#ff6a2a" opacity=".25"/>`
    case 'forest':
    case 'canopy':
    case 'grove':
      return each(22, k => {
        const x = whole(76 * k + 30 * r())
        const height = whole(140 + 120 * r())
        const colour = css(mix(grass, 0x10301a, 0.45 + 0.15 * r()))
        return `<path d="M${x} 640l50 ${-height} 50 ${height}Z" fill="${colour}"/>`
      })
    case 'crystal':
      return each(10, k => {
        const height = whole(80 + 160 * r())
        return `<path d="M${60 + 160 * k} 620l30 ${-height} 30 ${height}Z" fill="${css(accent)}" opacity=".55"/>`
      })
    case 'sky':
      return each(8, k => {
        const [x, y, rx] = [220 * k + 80 * r(), 640 + 60 * r(), 160 + 80 * r()]
        return ellipse(x, y, rx, 46, 0.85)
      })
    case 'swamp':
      return `<rect y="580" width="${WIDTH}" height="320" fill="${css(water)}" opacity=".6"/>`
    case 'savanna':
    case 'plains':
    case 'mesa':
      return `<path d="M60 600L100 520H360L410 600ZM1100 600L1150 480H1470L1530 600Z" fill="${css(mix(rock, dirt, 0.5))}"/>`
    case 'valley':
    case 'cliffs':
    case 'meadow-night':
      return ''
  }
}

function townRow({ wall, roof, trim }: Palette, r: Draw, y: number, scale = 1): string {
  const door = css(mix(trim, 0x101828, 0.25))
  let houses = ''
  for (let x = 520; x < 1180; ) {
    const width = (70 + 70 * r()) * scale
    const height = (60 + 70 * r()) * scale
    const roofHeight = (40 + 30 * r()) * scale
    const front = css(mix(wall, 0xffffff, 0.2 * r()))
    const tiles = css(mix(roof, 0x000000, 0.25 * r()))
    const pane = (at: number) =>
      `<rect x="${whole(x + at * width)}" y="${whole(y - 0.62 * height)}" width="${whole(0.2 * width)}" height="${whole(0.24 * height)}" rx="3" fill="#ffe08a"/>`
    houses += `<rect x="${whole(x)}" y="${whole(y - height)}" width="${whole(width)}" height="${whole(height)}" fill="${front}"/>
      <path d="M${whole(x - 10)} ${whole(y - height)}L${whole(x + width / 2)} ${whole(y - height - roofHeight)}L${whole(x + width + 10)} ${whole(y - height)}Z" fill="${tiles}"/>
      <path d="M${whole(x)} ${whole(y - height)}h${whole(width)}v7h${-whole(width)}z" fill="#101828" opacity=".2"/>
      <path d="M${whole(x + 0.41 * width)} ${y}v${-whole(0.3 * height)}a${whole(0.09 * width)} ${whole(0.09 * width)} 0 0 1 ${whole(0.18 * width)} 0v${whole(0.3 * height)}z" fill="${door}"/>
      ${pane(0.2)}${pane(0.62)}`
    x += width + (14 + 26 * r()) * scale
  }
  return houses
}
