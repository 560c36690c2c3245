/** Puts up signs, lamps, benches and what else stands about. */
import { distToPolyline } from '../../core/noise.ts'
import { REGIONS, type Region } from '../../data/regions.ts'
import { townOf } from '../../data/towns.ts'
import type { Layout, Prop, Sign } from './record.ts'
import { onRoad } from './roads.ts'

export function putUpSigns(layout: Layout, region: Region): void {
  const r = layout.region
  const side = layout.mirror
  const puzzle = layout.puzzle!
  const before = REGIONS[r - 1]
  // for whoever comes from the plaza
  const [toArena, toChampion] = side > 0 ? ['←', '→'] : ['→', '←']
  putUpSign(layout, { x: side * 4, z: 46, text: `${region.town} · ${region.name}` })
  if (before) putUpSign(layout, { x: side * 4, z: 108, text: `↓ ${before.name}` })
  putUpSign(layout, { x: side * 5, z: -108, text: `↑ ${REGIONS[r + 1]?.name ?? 'Sternengipfel'}` })
  // the first region's glass dome stands on this side of the road
  putUpSign(layout, { x: side * -14, z: layout.dome ? -13 : -6, text: `${toArena} ${region.gym.theme}` })
  putUpSign(layout, {
    x: puzzle.x + side * 4.5,
    z: puzzle.z + puzzle.size / 2 + 2.5,
    text: `Rätsel: ${region.puzzle.name}`,
    hint: true,
  })
  putUpSign(layout, { x: side * 10, z: -45, text: `${toChampion} ${townOf(r).venue.name}` })
}

/** Beside the road: the routes wind differently in every region. */
export function putUpSign(layout: Layout, sign: Sign): void {
  let { x } = sign
  while (onRoad(layout, x, sign.z, 0.4)) x += x < 0 ? -0.5 : 0.5
  layout.signs.push({ ...sign, x })
}

export function furnish(layout: Layout): void {
  furnishPlaza(layout)
  const { cave, legend, guild } = layout
  if (cave) {
    // the boulders on both sides of the mouth, which looks at the region's middle
    const heading = Math.atan2(-cave.x, -cave.z)
    const ahead = 3.2
    for (const across of [-4.3, 4.3]) {
      layout.props.push({
        kind: 'caveRock',
        x: cave.x + ahead * Math.sin(heading) + across * Math.cos(heading),
        z: cave.z + ahead * Math.cos(heading) - across * Math.sin(heading),
        r: 1.8,
      })
    }
  }
  if (legend) layout.props.push({ kind: 'shrine', ...legend, r: 2 })
  if (guild) {
    for (const [x, z, r] of CAMP) layout.props.push({ kind: 'camp', x: guild.x + x, z: guild.z + z, r })
  }
}

/** Tents, cages, crates and the capture device, measured from the camp's middle. */
const CAMP = [
  [-5, 2, 1.8],
  [5, 1, 1.8],
  [-3, 5.5, 0.9],
  [0, 5.5, 0.9],
  [3, 5.5, 0.9],
  [6.5, -2.2, 0.9],
  [-6, -3, 0.8],
] as const

function furnishPlaza(layout: Layout): void {
  const { plaza } = layout
  const around = (angle: number, distance: number) => ({
    x: plaza.x + Math.cos(angle) * distance,
    z: plaza.z + Math.sin(angle) * distance,
  })
  layout.props.push({ kind: 'fountain', x: plaza.x, z: plaza.z, r: 3.4 })
  for (let i = 0; i < 6; i++) {
    const lamp = (2 * Math.PI * i) / 6 + 0.26
    const bench = lamp + Math.PI / 6
    layout.props.push({ kind: 'lamp', ...around(lamp, plaza.r - 0.8), r: 0.3 })
    layout.props.push({ kind: 'bench', ...around(bench, plaza.r - 2.2), r: 0.9, a: bench })
  }
  for (let i = 0; i < 8; i++) {
    const angle = (2 * Math.PI * i) / 8 + 0.6
    const bed: Prop = { kind: 'flowerbed', ...around(angle, plaza.r + 2.2), r: 1.1, a: angle }
    const inTheWay = layout.roads.some(road => distToPolyline(bed.x, bed.z, road.pts) < road.width / 2 + 1.2)
    if (!inTheWay) layout.props.push(bed)
  }
}
