import { distToPolyline, type Noise, smoothstep } from '../../core/noise.ts'
import { distToBox } from './boxes.ts'
import { CELL, CELLS, HALF, VERTICES } from './grid.ts'
import type { Circle, Layout, Spot } from './record.ts'
import { distanceToBody, SKY_ROUTE, skyDistance } from './water.ts'

/** How far from roads and buildings the terrain has come back to its full height, in metres. */
const FLAT_REACH = 16

/** Shapes the ground: level where one walks and builds, hills around, cliffs at the border, beds for the water. */
export function shapeGround(L: Layout, noise: Noise): void {
  const flats = flatCircles(L)
  const hills = L.areas.filter(area => area.kind === 'hill')
  const skyIsland = L.water.some(body => body.kind === 'clouds')
  const openSea = L.water.some(body => (body.kind === 'sea' && !body.cliff) || body.kind === 'bay')
  const { landmark } = L
  const amplitude = L.cfg.hill

  for (let j = 0; j <= CELLS; j++) {
    for (let i = 0; i <= CELLS; i++) {
      const x = -HALF + CELL * i
      const z = -HALF + CELL * j
      const wild = smoothstep(0, FLAT_REACH, flatDistance(L, flats, x, z))

      let h = (noise.fbm(0.012 * x, 0.012 * z, 3) - 0.5) * 3
      if (wild > 0) h += wild * (noise.fbm(0.022 * x + 7, 0.022 * z + 3, 4) - 0.35) * amplitude * 2
      for (const hill of hills) {
        h += hill.height * (1 - smoothstep(0.55 * hill.r, 1.8 * hill.r, distance(hill, x, z)))
      }
      const inGateOpening = Math.abs(x) < 9 && Math.abs(z) > 80
      if (!skyIsland && !inGateOpening) {
        h += smoothstep(108, 126, Math.max(Math.abs(x), Math.abs(z))) * (14 + amplitude)
      }
      if (landmark.kind === 'volcano') {
        const d = distance(landmark, x, z)
        h += Math.max(0, 26 - 1.15 * d) - 1.2 * Math.max(0, 9 - d)
      }
      if (landmark.kind === 'crystalspires' || L.biome === 'crystal') {
        h += wild * smoothstep(40, 90, Math.sqrt(x * x + z * z)) * 6
      }

      let shore = Number.POSITIVE_INFINITY
      for (const body of L.water) {
        const edge = distanceToBody(body, x, z)
        shore = Math.min(shore, edge)
        if (body.kind === 'clouds' || edge >= 3) continue
        h = Math.min(h, h * smoothstep(-2, 3, edge) - body.depth * (1 - smoothstep(-3, 3, edge)))
      }
      if (skyIsland && Math.abs(x) >= SKY_ROUTE) h -= smoothstep(80, 92, skyDistance(x, z)) * 30
      // land away from the shore stays above the sea, whose surface goes on under it
      if (openSea && shore > 1.5) h = Math.max(h, -0.9 + 1.1 * smoothstep(1.5, 9, shore))

      const vertex = j * VERTICES + i
      L.heights[vertex] = h
      L.waterDist[vertex] = shore
    }
  }
}

function flatCircles(L: Layout): Circle[] {
  const { plaza } = L
  return [
    ...L.buildings.map(b => ({ x: b.x, z: b.z, r: Math.hypot(b.w, b.d) / 2 + 4 })),
    { x: plaza.x, z: plaza.z, r: plaza.r + 6 },
    ...L.areas.filter(area => area.kind !== 'hill').map(area => ({ x: area.x, z: area.z, r: area.r + 3 })),
  ]
}

/** Metres to the next road or level place, as far as that matters. */
function flatDistance(L: Layout, flats: Circle[], x: number, z: number): number {
  let nearest = FLAT_REACH
  for (const flat of flats) {
    const reach = flat.r + nearest
    const dx = x - flat.x
    const dz = z - flat.z
    const d2 = dx * dx + dz * dz
    if (d2 < reach * reach) nearest = Math.min(nearest, Math.sqrt(d2) - flat.r)
  }
  for (const road of L.roads) {
    const half = road.width / 2
    if (nearest <= 0) return 0
    if (distToBox(road.bb, x, z) - half < nearest) {
      nearest = Math.min(nearest, distToPolyline(x, z, road.pts) - half)
    }
  }
  return nearest
}

function distance(spot: Spot, x: number, z: number): number {
  return Math.sqrt((x - spot.x) ** 2 + (z - spot.z) ** 2)
}
