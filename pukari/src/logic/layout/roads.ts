/** Adds roads to a plan, and says what lies on them. */
import { type Polyline, smoothPath } from '../../core/noise.ts'
import { courseThrough, distToCourse } from './course.ts'
import type { Layout, Road } from './record.ts'

export function addStreet(layout: Layout, kind: Road['kind'], width: number, pts: Polyline): void {
  layout.roads.push({ kind, width, ...courseThrough(pts.map(([x, z]) => [x, z])) })
}

/** A road that winds softly through its points. */
export function addPath(layout: Layout, kind: Road['kind'], width: number, pts: Polyline): void {
  layout.roads.push({ kind, width, ...courseThrough(smoothPath(pts, 3)) })
}

/** Whether the point lies on the road or closer than `pad` metres to its edge. */
export function roadWithin(road: Road, x: number, z: number, pad: number): boolean {
  const reach = road.width / 2 + pad
  return distToCourse(road, x, z, reach) < reach
}

/** Whether the point lies on a road, each being `pad` metres wider on both sides. */
export function onRoad(layout: Pick<Layout, 'roads'>, x: number, z: number, pad = 0): boolean {
  for (const road of layout.roads) if (roadWithin(road, x, z, pad)) return true
  return false
}
