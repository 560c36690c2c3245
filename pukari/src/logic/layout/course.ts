/** Centre lines of roads and rivers, made for quick questions about distances. */
import { distToPolyline, type Point, type Polyline } from '../../core/noise.ts'

export type Box = [minX: number, maxX: number, minZ: number, maxZ: number]

/** The centre line of a road or a river, which is asked for its distance at every spot of the ground. */
export interface Course {
  pts: Point[]
  /** Around all points. */
  bb: Box
  /** The same line in short pieces, most of which a glance at their box rules out. */
  stretches: { pts: Point[]; bb: Box }[]
}

/** Segments in a stretch. */
const STRETCH = 6

export function courseThrough(pts: Point[]): Course {
  const stretches = []
  for (let i = 0; i < pts.length - 1; i += STRETCH) {
    const part = pts.slice(i, i + STRETCH + 1)
    stretches.push({ pts: part, bb: boxAround(part) })
  }
  return { pts, bb: boxAround(pts), stretches }
}

function boxAround(pts: Polyline): Box {
  const xs = pts.map(([x]) => x)
  const zs = pts.map(([, z]) => z)
  return [Math.min(...xs), Math.max(...xs), Math.min(...zs), Math.max(...zs)]
}

/** 0 inside the box. */
function distToBox(box: Box, x: number, z: number): number {
  const dx = Math.max(0, box[0] - x, x - box[1])
  const dz = Math.max(0, box[2] - z, z - box[3])
  return Math.sqrt(dx * dx + dz * dz)
}

/** The line without the stretches that lie more than `reach` metres from the point. */
export function cutCourse<C extends Course>(course: C, x: number, z: number, reach: number): C {
  return { ...course, stretches: course.stretches.filter(({ bb }) => distToBox(bb, x, z) <= reach) }
}

/** Metres to the centre line, or `limit` when that is farther than the limit. */
export function distToCourse(course: Course, x: number, z: number, limit = Number.POSITIVE_INFINITY): number {
  if (distToBox(course.bb, x, z) >= limit) return limit
  let nearest = limit
  for (const { pts, bb } of course.stretches) {
    if (distToBox(bb, x, z) < nearest) nearest = Math.min(nearest, distToPolyline(x, z, pts))
  }
  return nearest
}
