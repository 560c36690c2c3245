/** The mountain that is a landmark: the ground rises to it, and its model fills the crater. */
import { courseThrough } from './course.ts'
import type { Layout } from './record.ts'

/** Metres from the middle to the crater's rim and to the foot, and the rim's height. */
export const CONE = { rim: 8, foot: 22.6, height: 20 } as const

/** Height of the mountain at a distance from its middle. It is too steep to climb. */
export function coneHeight(distance: number): number {
  const { rim, foot, height } = CONE
  if (distance < rim) return height - 1.2 * (rim - distance)
  return Math.max(0, (height * (foot - distance)) / (foot - rim))
}

/** The road to the mountain ends at its foot. Comes last, since the places of plants hang on the roads. */
export function clearCone({ landmark, roads }: Layout): void {
  if (landmark.kind !== 'volcano') return
  const { x, z } = landmark
  for (const road of roads) {
    const way = road.pts.filter(([px, pz]) => Math.hypot(px - x, pz - z) > CONE.foot)
    if (way.length === road.pts.length) continue
    const [px, pz] = way.at(-1)!
    const share = CONE.foot / Math.hypot(px - x, pz - z)
    Object.assign(road, courseThrough([...way, [x + (px - x) * share, z + (pz - z) * share]]))
  }
}
