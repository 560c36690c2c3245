/** The picture below the world map's nodes: each region is a piece of land in its own colours. */
import { REGIONS } from '../../data/regions.ts'

/** Of the picture; nodes are placed in per cent of it. */
const WIDTH = 160
const HEIGHT = 100
const SNOW = '#f4f8ff'

interface Spot {
  readonly x: number
  readonly y: number
}

/** The spots are the regions', then the summit's. */
export function worldPicture(spots: readonly Spot[]): string {
  const lands = spots.map(({ x, y }, i) => ({
    x: (x / 100) * WIDTH,
    y: (y / 100) * HEIGHT,
    colour: REGIONS[i] ? hex(REGIONS[i].palette.grass) : SNOW,
    light: REGIONS[i] ? hex(REGIONS[i].palette.grass2) : '#d8e4f6',
    seed: i,
  }))
  const all = (radius: number, fill: string) =>
    lands.map(({ x, y, seed }) => blob(x, y, radius, seed, fill)).join('')
  const way = lands.map(({ x, y }) => `${x},${y}`).join(' ')
  return `<svg viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="none" aria-hidden="true">
    ${waves()}
    ${all(25, '#a8e2f0')}${all(22.5, '#f6e5b4')}
    ${lands.map(({ x, y, seed, colour }) => blob(x, y, 20.5, seed, colour)).join('')}
    ${lands.map(({ x, y, seed, light }) => blob(x - 7, y + 6, 6, seed + 40, light)).join('')}
    ${mountains(WIDTH / 2, 9)}
    <polyline points="${way}"/>
  </svg>`
}

const hex = (colour: number): string => `#${colour.toString(16).padStart(6, '0')}`

/** A round piece of land with an uneven shore. */
function blob(x: number, y: number, radius: number, seed: number, fill: string): string {
  const points = Array.from({ length: 28 }, (_, i) => {
    const angle = (i / 28) * 2 * Math.PI
    const r = radius * (1 + 0.07 * Math.sin(3 * angle + seed * 1.7) + 0.05 * Math.sin(5 * angle + seed * 2.9))
    return `${(x + r * Math.cos(angle)).toFixed(1)} ${(y + 0.72 * r * Math.sin(angle)).toFixed(1)}`
  })
  return `<path d="M${points.join('L')}Z" fill="${fill}"/>`
}

function mountains(x: number, y: number): string {
  const peak = (dx: number, height: number) => {
    const foot = y + 9
    const top = foot - height
    return `<path d="M${x + dx - 9} ${foot}L${x + dx} ${top}L${x + dx + 9} ${foot}Z" fill="#8fa3c8"/>
      <path d="M${x + dx - 4} ${top + height * 0.45}L${x + dx} ${top}L${x + dx + 4} ${top + height * 0.45}L${x + dx + 1} ${top + height * 0.36}L${x + dx - 1} ${top + height * 0.5}Z" fill="#fff"/>`
  }
  return peak(-15, 12) + peak(15, 13)
}

function waves(): string {
  const spots = [
    [8, 12],
    [28, 6],
    [128, 7],
    [150, 13],
    [3, 97],
    [154, 97],
  ]
  return spots
    .map(
      ([x, y]) =>
        `<path d="M${x} ${y}q2-2 4 0t4 0" fill="none" stroke="#fff" stroke-width=".8" opacity=".7"/>`,
    )
    .join('')
}
