/** The houses of the towns, in twelve styles that differ in shape. */
import { own } from '../../core/lookup.ts'
import type { HouseStyle } from '../../data/towns.ts'
import type { Palette } from '../../world/types.ts'
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { finish } from './finish.ts'
import { FLOOR, type Plan } from './house/plan.ts'
import { dome, gable, leaves, snowCap, terrace, thatch, tiers } from './house/roofs.ts'
import { beamEnds, embers, logs, posts, stilts, stones, timbers } from './house/walls.ts'
import { doorAt, lanternAt, windowAt } from './openings.ts'
import { REED, SHINGLES, SLATES, TILES } from './tiles.ts'

interface Style {
  wallHeight?: number
  /** Factor on the walls' brightness. */
  tone?: number
  /** An oval instead of four walls. */
  round?: true
  parts: readonly ((plan: Plan) => void)[]
}

const PLASTER: Style = { parts: [gable(2.6, TILES)] }

const STYLES: Readonly<Record<HouseStyle, Style>> = {
  timber: { parts: [timbers, gable(2.6, TILES)] },
  plaster: PLASTER,
  log: { parts: [logs(0x8a6040), gable(2.6, SHINGLES)] },
  treehouse: { parts: [logs(0x9a7048), gable(2.6, SHINGLES), leaves] },
  stone: { parts: [stones, gable(2.6, SLATES)] },
  basalt: { tone: 0.55, parts: [stones, gable(2.6, SLATES), embers] },
  stilts: { parts: [stilts, gable(2.6, REED)] },
  snow: { parts: [gable(3.2, TILES), snowCap(3.2)] },
  hut: { round: true, parts: [thatch] },
  pagoda: { parts: [posts, tiers] },
  adobe: { wallHeight: 3.4, parts: [beamEnds, terrace] },
  dome: { parts: [dome] },
}

/** `variant` counts the houses of a town, so that neighbours differ. */
export function house(pal: Palette, style = 'timber', variant = 0, w = 8, d = 7): THREE.Group {
  const { wallHeight = 3.2, tone = 1, round = false, parts } = own(STYLES, style) ?? PLASTER
  const plan: Plan = {
    b: new Builder(),
    glass: new Builder(),
    pal,
    w,
    d,
    wallHeight,
    top: FLOOR + wallHeight,
    wall: times(variant % 2 ? mix(pal.wall, 0xffffff, 0.25) : pal.wall, tone),
    roof: variant % 3 === 2 ? times(pal.roof, 0.82) : pal.roof,
    variant,
  }
  const { b, glass, wall } = plan

  b.box(w + 0.4, 1.4, d + 0.4, pal.stone, 0, FLOOR - 0.7, 0, 0, { jitter: 0.06 })
  const walls = round
    ? new THREE.CylinderGeometry(1, 1, wallHeight, 20).scale(w / 2, 1, d / 2)
    : new THREE.BoxGeometry(w, wallHeight, d)
  b.add(walls, wall, matrix(0, FLOOR + wallHeight / 2), { shade: 0.12 })
  for (const part of parts) part(plan)

  doorAt(b, 0, d / 2 - (round ? 0.05 : 0), pal, { glass })
  for (const side of [-1, 1]) {
    windowAt(b, glass, side * 0.3 * w, 2.2, (round ? 0.8 : 1) * (d / 2), 1.1, 1, pal)
    windowAt(b, glass, (side * w) / 2, 2.2, 0, 1, 0.9, pal, { yaw: (side * Math.PI) / 2, box: false })
  }
  windowAt(b, glass, 0, 2.2, -d / 2, 1.1, 0.9, pal, { yaw: Math.PI, shutters: false, box: false })
  lanternAt(b, glass, 1.15, 2.4, d / 2 + 0.25)
  return finish(new THREE.Group(), b, glass)
}
