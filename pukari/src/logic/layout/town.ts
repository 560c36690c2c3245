/** Places a town's buildings and the region's gates. */
import { REGIONS, type Region } from '../../data/regions.ts'
import { townOf } from '../../data/towns.ts'
import type { Building, BuildingKind, Layout } from './record.ts'

/** Width and depth in metres in the building's own frame; the door is on the +z side. */
export const BUILDING_SIZE: Readonly<Record<BuildingKind, readonly [w: number, d: number]>> = {
  heal: [12, 10],
  shop: [10, 8],
  lab: [12, 9],
  house: [8, 7],
  arena: [20, 16],
  pavilion: [10, 10],
  dome: [12, 12],
  station: [14, 10],
  league: [22, 18],
}

/** Distance of the gates, and of where one arrives through them, from the region's middle. */
export const GATE_Z = 122
export const SPAWN_Z = 114

const SOUTH = 0
const EAST = Math.PI / 2
const WEST = -Math.PI / 2
type Facing = typeof SOUTH | typeof EAST | typeof WEST

/** What a building has besides its place: the id is the kind unless another is given. */
type Purpose = Pick<Building, 'label'> & Partial<Pick<Building, 'id' | 'enter' | 'venue'>>

export function addBuilding(
  layout: Layout,
  kind: BuildingKind,
  x: number,
  z: number,
  yaw: number,
  purpose: Purpose,
): Building {
  const [w, d] = BUILDING_SIZE[kind]
  const step = d / 2 + 1.2
  const door = { x: x + Math.sin(yaw) * step, z: z + Math.cos(yaw) * step }
  const building: Building = { kind, id: kind, x, z, yaw, w, d, door, ...purpose }
  layout.buildings.push(building)
  return building
}

export function raiseTown(layout: Layout, region: Region): void {
  const side = layout.mirror
  const build = (kind: BuildingKind, x: number, z: number, facing: Facing, purpose: Purpose) =>
    addBuilding(layout, kind, side * x, z, facing === SOUTH ? SOUTH : side * facing, purpose)

  const heal = build('heal', -21, 18, EAST, { label: 'Heilzentrum', enter: 'heal' })
  build('shop', 21, 20, WEST, { label: 'Laden', enter: 'shop' })
  const [labX, labZ] = region.id === 0 ? [-30, -2] : [-20, -2]
  build('lab', labX, labZ, EAST, { label: `Labor ${region.professor.title}`, enter: 'lab' })
  if (region.id === 0) raiseDome(layout)
  build('house', 19, 1, WEST, { id: 'house0', label: 'Wohnhaus', enter: 'house' })
  build('house', -18, 39, EAST, { id: 'house1', label: 'Wohnhaus' })
  build('house', 19, 41, WEST, { id: 'house2', label: 'Wohnhaus' })
  build('house', 33, 6, WEST, { id: 'house3', label: 'Wohnhaus' })

  const arena = build('arena', -42, -34, SOUTH, { label: region.gym.theme, enter: 'arena' })
  for (const beside of [-8.2, 8.2]) {
    layout.props.push({ kind: 'rack', x: arena.x + beside, z: arena.z + arena.d / 2 + 3.4, r: 1.2, a: 0 })
  }
  // its seal opens the arena
  layout.puzzle = { x: side * -42, z: -12, size: 20, kind: region.puzzle.kind }
  layout.areas.push({ kind: 'puzzle', x: layout.puzzle.x, z: layout.puzzle.z, r: 13 })

  const { venue } = townOf(region.id)
  const champion = build('pavilion', 50, -36, SOUTH, { label: venue.name, venue: venue.kind })
  layout.pavilion = { x: champion.x, z: champion.z }
  if (venue.hill > 0) layout.areas.push({ kind: 'hill', ...layout.pavilion, r: 16, height: venue.hill })

  layout.spawn.heal = { x: heal.door.x + 1.5 * Math.sin(heal.yaw), z: heal.door.z, ry: heal.yaw }
}

/** The glass dome where the first creature is chosen; it opens towards the plaza. */
function raiseDome(layout: Layout): void {
  layout.dome = { x: -15, z: -2, r: 6.5, yaw: EAST, podium: { x: -15.5, z: -2 } }
  layout.areas.push({ kind: 'dome', x: layout.dome.x, z: layout.dome.z, r: 7.5 })
}

/** The ways to the neighbouring regions, and where one arrives by them. */
export function openGates(layout: Layout): void {
  const r = layout.region
  const before = REGIONS[r - 1]
  const next = REGIONS[r + 1]
  if (before) {
    layout.gates.push({ id: 'south', x: 0, z: GATE_Z, yaw: 0, to: r - 1, label: `Richtung ${before.name}` })
  }
  const label = next ? `Richtung ${next.name}` : 'Zum Sternengipfel'
  layout.gates.push({ id: 'north', x: 0, z: -GATE_Z, yaw: Math.PI, to: r + 1, label })

  layout.spawn.south = { x: 0, z: SPAWN_Z, ry: Math.PI }
  layout.spawn.north = { x: 0, z: -SPAWN_Z, ry: 0 }
  layout.spawn.start = r === 0 ? { x: 6, z: 10, ry: WEST } : layout.spawn.south
  if (r === 0) layout.ulme = { x: -6, z: 2.5 }
}
