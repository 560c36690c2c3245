/** Draws the roads and their bridges. */
import { distToPolyline, type Point, type Polyline } from '../../core/noise.ts'
import type { Rng } from '../../core/rng.ts'
import { AMBUSHES } from '../../data/adventure.ts'
import { sway } from './lay-water.ts'
import type { Layout, Spot, Stream } from './record.ts'
import { addPath, addStreet } from './roads.ts'

/** The buildings with a paved path to the plaza. */
const PAVED = new Set(['heal', 'shop', 'lab', 'house'])

export function layRoads(layout: Layout, rng: Rng): void {
  layRoutes(layout, rng)
  paveTown(layout)
  layBranches(layout)
}

/** The two routes from the gates to the town. */
function layRoutes(layout: Layout, rng: Rng): void {
  const X = (x: number) => layout.mirror * x
  const south: Point[] = [
    [0, 134],
    [X(-5), 112],
    [sway(rng, 4), 86],
    [X(6 + sway(rng, 6)), 64],
    [X(sway(rng, 3)), 42],
    [0, 28],
  ]
  const north: Point[] = [
    [0, 4],
    [X(4), -6],
    [X(10 + sway(rng, 5)), -26],
    [X(-6 + sway(rng, 6)), -54],
    [X(4 + sway(rng, 5)), -76],
    [X(-7), -100],
    [0, -134],
  ]
  // nobody comes to the first region from the south
  addPath(layout, 'dirt', 5, layout.region === 0 ? south.slice(1) : south)
  addPath(layout, 'dirt', 5, north)
  if (AMBUSHES[layout.region]) {
    const [x, z] = south[3]!
    layout.ambush = { x, z, r: 9 }
  }
}

// biome-ignore format: one road a line
function paveTown(layout: Layout): void {
  const { plaza, dome } = layout
  addStreet(layout, 'cobble', 5.2, [[0, 29], [0, 44]])
  addStreet(layout, 'cobble', 5.2, [[0, 3], [layout.mirror * 3, -4]])
  for (const { kind, door } of layout.buildings) {
    if (!PAVED.has(kind)) continue
    const path: Point[] = [[door.x, door.z], between(door, plaza, 0.45), between(plaza, door, 0.3)]
    // the first region's glass dome stands between its lab and the plaza
    if (kind === 'lab' && dome) path.splice(1, 0, [-21.5, 5])
    addPath(layout, 'cobble', 3.4, path)
  }
  if (dome) addPath(layout, 'cobble', 3.6, [[dome.x + 6 * Math.sin(dome.yaw), dome.z], [-4, 6], [-2, 10]])
}

/** The ways to everything outside the town. */
// biome-ignore format: one road a line
function layBranches(layout: Layout): void {
  const X = (x: number) => layout.mirror * x
  const { guild, cave, legend, landmark } = layout
  const { x: sealX, z: sealZ } = layout.puzzle!
  const champion = layout.pavilion!
  const arena = layout.buildings.find(b => b.kind === 'arena')!

  addPath(layout, 'dirt', 4, [[X(3), -2], [X(-16), -10], [X(-30), -11], [sealX, sealZ + 9], [sealX, sealZ]])
  addStreet(layout, 'cobble', 4.4, [[sealX, sealZ - 9], [arena.door.x, arena.door.z]])
  addPath(layout, 'dirt', 3.8, [[X(-5), -52], [X(20), -46], [X(36), -40], [champion.x, champion.z + 6]])
  if (guild) {
    const halfway: Point = [(guild.x + X(4)) / 2, (guild.z + 52) / 2 + 4]
    addPath(layout, 'dirt', 3.4, [[X(4), 52], halfway, [guild.x, guild.z]])
  }
  if (cave) {
    const halfway: Point = [(cave.x + X(-34)) / 2, (cave.z + 26) / 2]
    addPath(layout, 'dirt', 3.4, [[X(-10), 22], [X(-34), 26], halfway, [0.94 * cave.x, cave.z]])
  }
  if (legend) {
    const halfway: Point = [(champion.x + legend.x) / 2 + X(6), (champion.z + legend.z) / 2]
    addPath(layout, 'dirt', 3, [[champion.x, champion.z - 5], halfway, [legend.x, legend.z + 4]])
  }
  addStreet(layout, 'dirt', 4, [[0, 44], [X(6), 52]])
  const toLandmark: Point = [0.55 * landmark.x, 0.55 * landmark.z + 8]
  addPath(layout, 'dirt', 3.2, [toLandmark, [landmark.x, landmark.z]])
  if (layout.region === 0) addPath(layout, 'dirt', 3.2, [[-10, 8], toLandmark])
}

function between(from: Spot, to: Spot, share: number): Point {
  return [from.x + (to.x - from.x) * share, from.z + (to.z - from.z) * share]
}

/** Puts a bridge where a road first meets a river on each of its stretches. */
export function spanBridges(layout: Layout): void {
  for (const body of layout.water) {
    if (body.kind !== 'river' && body.kind !== 'lava') continue
    for (const road of layout.roads) {
      for (let i = 1; i < road.pts.length; i++) {
        const crossing = findCrossing(body, road.pts[i - 1]!, road.pts[i]!)
        if (!crossing) continue
        // two roads side by side share their bridge
        if (layout.bridges.some(b => Math.hypot(b.x - crossing.x, b.z - crossing.z) < 10)) continue
        const yaw = headingAt(road.pts, i)
        layout.bridges.push({ ...crossing, y: 0, yaw, len: body.width + 6, width: road.width + 1 })
      }
    }
  }
}

function findCrossing(body: Stream, a: Point, b: Point): Spot | undefined {
  const steps = Math.max(1, Math.ceil(Math.hypot(b[0] - a[0], b[1] - a[1])))
  for (let k = 1; k <= steps; k++) {
    const x = a[0] + ((b[0] - a[0]) * k) / steps
    const z = a[1] + ((b[1] - a[1]) * k) / steps
    if (distToPolyline(x, z, body.pts) < 1.2) return { x, z }
  }
  return undefined
}

function headingAt(pts: Polyline, i: number): number {
  const from = pts[Math.max(0, i - 3)]!
  const to = pts[Math.min(pts.length - 1, i + 3)]!
  return Math.atan2(to[0] - from[0], to[1] - from[1])
}
