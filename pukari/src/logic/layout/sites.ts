/** Chooses the places of a region's sights. */
import { type LandmarkKind, type Region, STATION_SITE } from '../../data/regions.ts'
import type { Layout, Spot } from './record.ts'
import { addBuilding } from './town.ts'
import { waterDistance } from './water.ts'

type DesignSpot = readonly [x: number, z: number]
/** Spots for an even region, the best one first. */
type Candidates = readonly [DesignSpot, ...DesignSpot[]]

// biome-ignore format: one site a line
const SITES = {
  camp: [[52, 46], [-52, 52], [46, 60], [-46, -64]],
  cave: [[-114, 34], [-114, -56], [114, -60]],
  shrine: [[66, -74], [-66, -74], [70, 20]],
  landmark: [[48, 18], [-50, 36], [52, 34]],
} satisfies Record<string, Candidates>

/** Landmarks that don't stand where others do. */
// biome-ignore format: one landmark a line
const LANDMARK: Partial<Record<LandmarkKind, Candidates>> = {
  mill: [[-46, 32], [-40, 52]],
  lighthouse: [[58, -16], [56, -2], [-58, 30]],
  windmills: [[46, 22], [-50, 34]],
  volcano: [[64, -66], [-64, -66]],
  bigtree: [[48, 18], [-50, 40]],
  frozenlake: [[44, 40], [-44, 40]],
  moonarch: [[54, 40], [44, 30]],
  suntemple: [[54, 16], [-54, 34]],
}

/** Where the guild camps unless there is water. */
export const CAMP: DesignSpot = SITES.camp[0]

const LANDMARK_RADIUS: Partial<Record<LandmarkKind, number>> = {
  volcano: 18,
  windmills: 10,
  bigtree: 9,
  suntemple: 9,
  crystalspires: 9,
  stormtowers: 9,
  observatory: 8,
}

export function chooseSites(layout: Layout, region: Region): void {
  if (region.guild !== undefined) {
    layout.guild = drySpot(layout, SITES.camp, 14)
    layout.areas.push({ kind: 'guild', ...layout.guild, r: 13 })
    if (region.guild === STATION_SITE) {
      const purpose = { label: 'Forschungsstation', enter: 'station' } as const
      addBuilding(layout, 'station', layout.guild.x, layout.guild.z - 18, 0, purpose)
    }
  }
  if (region.cave) layout.cave = { ...drySpot(layout, SITES.cave, 6), name: region.cave }
  if (region.legend) {
    layout.legend = drySpot(layout, SITES.shrine, 8)
    layout.areas.push({ kind: 'shrine', ...layout.legend, r: 6 })
  }
  const { kind, name } = region.landmark
  layout.landmark = { ...drySpot(layout, LANDMARK[kind] ?? SITES.landmark, 4), kind, name }
  layout.areas.push({
    kind: 'landmark',
    x: layout.landmark.x,
    z: layout.landmark.z,
    r: LANDMARK_RADIUS[kind] ?? 7,
  })
}

/** The first candidate that keeps `pad` metres from the water, else the first of all. */
function drySpot(layout: Layout, candidates: Candidates, pad: number): Spot {
  const [x, z] =
    candidates.find(([x, z]) => waterDistance(layout, layout.mirror * x, z) >= pad) ?? candidates[0]
  return { x: layout.mirror * x, z }
}
