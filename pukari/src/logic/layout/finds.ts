/** Hides what can be found: chests, items and what quests ask for. */
import type { Region } from '../../data/regions.ts'
import { clearOf } from './clear.ts'
import type { Layout, Obstacle, Spot } from './record.ts'
import { addPath } from './roads.ts'
import { waterDistance } from './water.ts'

/** The order never changes: saves know what lies where. */
const LOOT = [
  'trank',
  'netzball',
  'heilkraut',
  'superball',
  'flinkball',
  'supertrank',
  'daemmerball',
  'sternsplitter',
  'timerball',
  'aetherperle',
  'levelbonbon',
] as const

// biome-ignore format: one list a line
const LOOT_SPOTS = [[-70, -40], [72, 10], [-30, 72], [60, 76], [-74, -80]] as const
// biome-ignore format: one list a line
const NOTE_SPOTS = [[-74, -80], [76, -84], [-82, 62], [84, 44], [-60, 90]] as const

export function hideFinds(layout: Layout, region: Region): void {
  const r = layout.region
  const { landmark } = layout
  // which way leads on from the landmark, away from the town
  const outward = landmark.x > 0 ? 1 : -1
  const mirrored = ([x, z]: readonly [number, number]): Spot => ({ x: layout.mirror * x, z })

  LOOT_SPOTS.map(mirrored)
    .filter(({ x, z }) => waterDistance(layout, x, z) >= 3)
    .slice(0, 4)
    .forEach((spot, i) => {
      const item = LOOT[(r + 3 * i) % LOOT.length]!
      layout.items.push({ id: `hidden:${r}:${i}`, ...spot, item, count: 1 + (i % 2) })
    })

  const searches = region.quests.filter(quest => quest.kind === 'find')
  searches.forEach((search, i) => {
    const spot = landNear(layout, landmark.x - 7 * outward, landmark.z + 6 + 3 * i)
    const id = `lost:${search.id}`
    layout.items.push({ id, ...spot, quest: search.id, flag: id, label: search.thing ?? search.title })
  })

  const noteSpot =
    NOTE_SPOTS.map(mirrored).find(
      ({ x, z }) => waterDistance(layout, x, z) >= 4 && clearOf(layout, x, z, 2),
    ) ?? landNear(layout, layout.mirror * -60, -70)
  const noteId = `lost:clue_${r}`
  layout.items.push({ id: noteId, ...noteSpot, quest: `clue_${r}`, flag: noteId, label: 'Gildennotiz' })

  layout.chest = landNear(layout, landmark.x + 6 * outward, landmark.z - 4)
  layout.nest = placeNest(layout, outward)
  layout.obstacle = placeObstacle(layout)
  addPath(layout, 'dirt', 3, [
    [layout.mirror * -42, -11],
    [0.8 * layout.obstacle.x, layout.obstacle.z + 2],
    [layout.obstacle.x, layout.obstacle.z],
  ])
}

/** Winds round the landmark in ever wider turns until the star nest has room. */
function placeNest(layout: Layout, outward: number): Spot {
  const { landmark } = layout
  let nest = landNear(layout, landmark.x + 14 * outward, landmark.z - 12)
  for (let k = 0; k < 24 && !clearOf(layout, nest.x, nest.z, 3.5); k++) {
    const distance = 6 + 1.5 * k
    nest = landNear(
      layout,
      landmark.x + distance * Math.cos(2.4 * k),
      landmark.z + distance * Math.sin(2.4 * k),
    )
  }
  return nest
}

/** What bars the way needs a creature's help; what lies behind it is the reward. */
function placeObstacle(layout: Layout): Obstacle {
  const r = layout.region
  const kind = r % 2 === 0 ? 'boulder' : 'thorns'
  const prize = { item: r < 8 ? 'supertrank' : 'vitaltrank', id: `gated:${r}` }
  const side = layout.mirror
  if (waterDistance(layout, side * -72, -20) >= 6) {
    return { kind, x: side * -72, z: -20, reward: { x: side * -80, z: -26, ...prize } }
  }
  return { kind, x: side * 74, z: -6, reward: { x: side * 82, z: -2, ...prize } }
}

/** The wished point, drawn towards the town until it lies on dry land. */
function landNear(layout: Layout, x: number, z: number): Spot {
  const spot = { x, z }
  for (let i = 0; i < 40 && !isLand(layout, spot); i++) {
    spot.x -= 0.08 * spot.x
    spot.z += 0.08 * (10 - spot.z)
  }
  return spot
}

function isLand(layout: Layout, { x, z }: Spot): boolean {
  if (Math.abs(x) >= 108 || Math.abs(z) >= 108) return false
  const { landmark } = layout
  if (landmark.kind === 'volcano' && Math.hypot(x - landmark.x, z - landmark.z) <= 24) return false
  return waterDistance(layout, x, z) > 3
}
