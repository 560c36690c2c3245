/** The swamp's lakes lie anywhere: moves each that would flood the town or its sights to the nearest free ground. */
import type { Circle, Lake, Layout } from './record.ts'
import { CAMP } from './sites.ts'
import { distanceToBody } from './water.ts'

/** How far the town reaches around the middle of its plaza, in metres. */
const TOWN_RADIUS = 42

export function keepTownDry(layout: Layout): void {
  const [campX, campZ] = CAMP
  const dry: Circle[] = [
    { ...layout.plaza, r: TOWN_RADIUS },
    { x: layout.mirror * campX, z: campZ, r: 15 },
    // the signpost where the way to the champion turns off
    { x: layout.mirror * 10, z: -45, r: 3 },
    ...layout.buildings.map(({ x, z, w, d }) => ({ x, z, r: Math.hypot(w, d) / 2 + 4 })),
    ...layout.areas.map(({ x, z, r }) => ({ x, z, r: r + 3 })),
  ]
  for (const body of layout.water) if (body.kind === 'lake') moveOff(body, dry)
}

function moveOff(lake: Lake, dry: Circle[]): void {
  const { cx, cz } = lake
  const floods = () => dry.some(({ x, z, r }) => distanceToBody(lake, x, z) < r)
  for (let distance = 1; floods() && distance <= 80; distance++) {
    for (let k = 0; k < 12 && floods(); k++) {
      const angle = (2 * Math.PI * k) / 12
      lake.cx = cx + Math.cos(angle) * distance
      lake.cz = cz + Math.sin(angle) * distance
    }
  }
}
