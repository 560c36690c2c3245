/** The houses of the towns, in twelve styles that differ in shape. */
import { own } from '../../core/lookup.ts'
import type { Palette } from '../../data/land-colours.ts'
import type { HouseStyle } from '../../data/towns.ts'
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { foliageMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { Plant } from '../vegetation/plant.ts'
import { finish, solid } from './finish.ts'
import { FLOOR, type Plan } from './house/plan.ts'
import { dome, dormer, gable, leaves, snowCap, terrace, thatch, tiers } from './house/roofs.ts'
import {
  beamEnds,
  buttresses,
  cornerStones,
  embers,
  logs,
  posts,
  ribbon,
  stilts,
  stones,
  timbers,
} from './house/walls.ts'
import { doorAt, lanternAt, windowAt } from './openings.ts'
import { REED, SHINGLES, SLATES, TILES } from './tiles.ts'

interface Style {
  wallHeight?: number
  /** Factor on the walls' brightness. */
  tone?: number
  /** How far doors and windows stand out of the walls, for walls that are thicker than they are built. */
  skin?: number
  /** An oval instead of four walls. */
  round?: true
  parts: readonly ((plan: Plan) => void)[]
}

const PLASTER: Style = { parts: [cornerStones, gable(2.6, TILES), dormer(TILES)] }

const STYLES: Readonly<Record<HouseStyle, Style>> = {
  timber: { parts: [timbers, gable(2.6, TILES), dormer(TILES)] },
  plaster: PLASTER,
  log: { skin: 0.2, parts: [logs(0x8a6040), gable(2.6, SHINGLES)] },
  treehouse: { skin: 0.2, parts: [logs(0x9a7048), gable(2.6, SHINGLES), leaves] },
  stone: { parts: [stones, gable(2.6, SLATES), dormer(SLATES)] },
  basalt: { tone: 0.55, parts: [stones, buttresses, gable(2.6, SLATES), embers] },
  stilts: { parts: [stilts, gable(2.6, REED)] },
  snow: { parts: [gable(3.2, SLATES), snowCap(3.2)] },
  hut: { round: true, parts: [ribbon, thatch] },
  pagoda: { parts: [posts, tiers] },
  adobe: { wallHeight: 3.4, parts: [beamEnds, terrace] },
  dome: { parts: [dome] },
}

/** `variant` counts the houses of a town, so that neighbours differ. */
export function house(pal: Palette, style = 'timber', variant = 0, w = 8, d = 7): THREE.Group {
  const { wallHeight = 3.2, tone = 1, skin = 0, round = false, parts } = own(STYLES, style) ?? PLASTER
  const plaster = variant % 2 ? mix(pal.wall, 0xffffff, 0.25) : pal.wall
  const plan: Plan = {
    b: new Builder(),
    glass: new Builder(),
    plant: new Plant(),
    pal,
    w,
    d,
    wallHeight,
    top: FLOOR + wallHeight,
    plaster,
    wall: times(plaster, tone),
    roof: variant % 3 === 2 ? times(pal.roof, 0.82) : pal.roof,
    variant,
  }
  const { b, glass, plant, wall } = plan

  const plinth = round
    ? new THREE.CylinderGeometry(w / 2 + 0.3, w / 2 + 0.4, 1.4, 20).scale(1, 1, d / w)
    : new THREE.BoxGeometry(w + 0.4, 1.4, d + 0.4)
  b.add(plinth, pal.stone, matrix(0, FLOOR - 0.7), { jitter: 0.06 })
  const walls = round
    ? new THREE.CylinderGeometry(w / 2, w / 2, wallHeight, 20).scale(1, 1, d / w)
    : new THREE.BoxGeometry(w, wallHeight, d)
  b.add(walls, wall, matrix(0, FLOOR + wallHeight / 2), { shade: 0.12 })
  for (const part of parts) part(plan)

  addOpenings(plan, skin, round)

  const group = finish(new THREE.Group(), b, glass)
  return plant.empty ? group : group.add(solid(plant, foliageMaterial({ sway: 0.25 })))
}

/** The door with its lantern, and a window or two in each wall. */
function addOpenings({ b, glass, pal, w, d }: Plan, skin: number, round: boolean): void {
  const front = d / 2 + skin
  doorAt(b, 0, round ? front - 0.05 : front, pal, { glass })
  for (const side of [-1, 1]) {
    const turn = (side * Math.PI) / 2
    // on an oval, the wall turns away from the front
    const z = round ? 0.8 * front : front
    windowAt(b, glass, side * 0.3 * w, 2.2, z, 1.1, 1, pal, { yaw: round ? 0.37 * turn : 0 })
    windowAt(b, glass, side * (w / 2 + skin), 2.2, 0, 1, 0.9, pal, { yaw: turn, box: false })
  }
  windowAt(b, glass, 0, 2.2, -front, 1.1, 0.9, pal, { yaw: Math.PI, shutters: false, box: false })
  lanternAt(b, glass, 1.15, 2.4, front + 0.25)
}
