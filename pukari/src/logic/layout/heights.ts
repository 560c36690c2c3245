/** Makes hills, valleys and cliffs. */
import { type Noise, smoothstep } from '../../core/noise.ts'
import { cutCourse, distToCourse } from './course.ts'
import { CELL, HALF, VERTICES } from './grid.ts'
import type { Circle, Layout, Road, Spot, Water } from './record.ts'
import { CONE, coneHeight } from './volcano.ts'
import { distanceToBody, SKY_ROUTE, skyDistance, waterDistance } from './water.ts'

/** How far from roads and buildings the terrain has come back to its full height, in metres. */
const FLAT_REACH = 16

/** Vertices along the edge of a tile. Each tile looks only at the roads and river bends around it. */
const TILE = 11
/** From a tile's middle to its corners, in metres. */
const TILE_RADIUS = (CELL * (TILE - 1)) / Math.SQRT2

/** What shapes the ground. */
interface Shapes {
  roads: Road[]
  water: Water[]
  /** Buildings and places on level ground. */
  flats: Circle[]
}

/** Shapes the ground: level where one walks and builds, hills around, cliffs at the border, beds for the water. */
export function shapeGround(layout: Layout, noise: Noise): void {
  const shapes: Shapes = { roads: layout.roads, water: layout.water, flats: flatCircles(layout) }
  for (let top = 0; top < VERTICES; top += TILE) {
    for (let left = 0; left < VERTICES; left += TILE) shapeTile(layout, noise, shapes, left, top)
  }
}

function shapeTile(layout: Layout, noise: Noise, shapes: Shapes, left: number, top: number): void {
  const skyIsland = layout.cfg.water === 'clouds'
  const hasBanks = layout.water.some(body => BANKED.has(body.kind))
  const openSea = layout.cfg.water === 'sea' || layout.cfg.water === 'bay'
  const middle = (TILE - 1) / 2
  const near = shapesAround(shapes, -HALF + CELL * (left + middle), -HALF + CELL * (top + middle))

  for (let j = top; j < Math.min(top + TILE, VERTICES); j++) {
    for (let i = left; i < Math.min(left + TILE, VERTICES); i++) {
      const x = -HALF + CELL * i
      const z = -HALF + CELL * j
      const shore = waterDistance(near, x, z)
      let h = landHeight(layout, noise, smoothstep(0, FLAT_REACH, flatDistance(near, x, z)), x, z)
      if (hasBanks) h = Math.max(h, bankHeight(shore))
      if (shore < 3) h = carveBeds(near, h, x, z)
      // the route runs on over the island's edge
      if (skyIsland && Math.abs(x) >= SKY_ROUTE) h -= smoothstep(80, 92, skyDistance(x, z)) * 30
      // the sea's surface goes on under the land, which has to stay above it
      if (openSea && shore > 1.5) h = Math.max(h, -0.9 + 1.1 * smoothstep(1.5, 9, shore))

      const vertex = j * VERTICES + i
      layout.heights[vertex] = h
      layout.waterDist[vertex] = shore
    }
  }
}

/** Waters that lie in a bed of their own. */
const BANKED: ReadonlySet<Water['kind']> = new Set(['lake', 'ice', 'river', 'lava'])

/** What keeps water in its bed where the land around lies lower than its surface. */
function bankHeight(shore: number): number {
  return -0.2 - 0.15 * Math.max(0, shore - 3)
}

/** Here the hills close behind a stream, which springs from them or vanishes in a cave. */
const STREAM_END = 128

function carveBeds({ water }: Shapes, land: number, x: number, z: number): number {
  let h = land
  const isBehind = Math.max(Math.abs(x), Math.abs(z)) > STREAM_END
  for (const body of water) {
    if (isBehind && (body.kind === 'river' || body.kind === 'lava')) continue
    const edge = distanceToBody(body, x, z)
    if (body.kind === 'clouds' || edge >= 3) continue
    h = Math.min(h, h * smoothstep(-2, 3, edge) - body.depth * (1 - smoothstep(-3, 3, edge)))
  }
  return h
}

/** The ground before any water; `wild` grows from 0 on roads and building ground to 1 in the open. */
function landHeight(layout: Layout, noise: Noise, wild: number, x: number, z: number): number {
  const amplitude = layout.cfg.hill
  let h = (noise.fbm(0.012 * x, 0.012 * z, 3) - 0.5) * 3
  if (wild > 0) h += wild * (noise.fbm(0.022 * x + 7, 0.022 * z + 3, 4) - 0.35) * amplitude * 2
  for (const area of layout.areas) {
    if (area.kind !== 'hill') continue
    h += area.height * (1 - smoothstep(0.55 * area.r, 1.8 * area.r, distance(area, x, z)))
  }
  const inGateOpening = Math.abs(x) < 9 && Math.abs(z) > 80
  if (layout.cfg.water !== 'clouds' && !inGateOpening) {
    h += smoothstep(108, 126, Math.max(Math.abs(x), Math.abs(z))) * (14 + amplitude)
  }
  if (layout.landmark.kind === 'volcano') {
    const d = distance(layout.landmark, x, z)
    h = h * smoothstep(CONE.foot - 6, CONE.foot + 4, d) + coneHeight(d)
  }
  if (layout.landmark.kind === 'crystalspires' || layout.biome === 'crystal') {
    h += wild * smoothstep(40, 90, Math.sqrt(x * x + z * z)) * 6
  }
  return h
}

function flatCircles(layout: Layout): Circle[] {
  const { plaza } = layout
  return [
    ...layout.buildings.map(b => ({ x: b.x, z: b.z, r: Math.hypot(b.w, b.d) / 2 + 4 })),
    { x: plaza.x, z: plaza.z, r: plaza.r + 6 },
    ...layout.areas
      .filter(area => area.kind !== 'hill')
      .map(area => ({ x: area.x, z: area.z, r: area.r + 3 })),
  ]
}

/** Leaves out what makes no difference to a tile with this middle. */
function shapesAround(shapes: Shapes, x: number, z: number): Shapes {
  const reach = TILE_RADIUS + FLAT_REACH
  return {
    roads: shapes.roads
      .map(road => cutCourse(road, x, z, reach + road.width / 2))
      .filter(road => road.stretches.length > 0),
    water: shapes.water.map(body => {
      if (body.kind !== 'river' && body.kind !== 'lava') return body
      return cutCourse(body, x, z, distToCourse(body, x, z) + 2 * TILE_RADIUS)
    }),
    flats: shapes.flats.filter(flat => distance(flat, x, z) < flat.r + reach),
  }
}

/** Metres to the next road or level place: 0 inside it, never more than matters. */
function flatDistance({ roads, flats }: Shapes, x: number, z: number): number {
  let nearest = FLAT_REACH
  for (const flat of flats) nearest = Math.min(nearest, distance(flat, x, z) - flat.r)
  for (const road of roads) {
    if (nearest <= 0) return 0
    const half = road.width / 2
    nearest = distToCourse(road, x, z, nearest + half) - half
  }
  return Math.max(0, nearest)
}

function distance(spot: Spot, x: number, z: number): number {
  return Math.sqrt((x - spot.x) ** 2 + (z - spot.z) ** 2)
}
