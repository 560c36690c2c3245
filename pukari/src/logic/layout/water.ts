/** Answers questions about the nearest water. */
import { distToCourse } from './course.ts'
import type { Layout, Stream, Water } from './record.ts'

type Waters = Pick<Layout, 'water'>

/** Half the width of the strip that carries the route over a sky island's edge. */
export const SKY_ROUTE = 7

/** How far out a point of a sky island lies; the island is a little shorter than it is wide. */
export function skyDistance(x: number, z: number): number {
  return Math.sqrt(x * x + (1.04 * z) ** 2)
}

/** Metres from the point to the water's edge, negative inside the water. */
export function distanceToBody(body: Water, x: number, z: number): number {
  switch (body.kind) {
    case 'river':
    case 'lava':
      return distToCourse(body, x, z) - body.width / 2
    case 'lake':
    case 'ice': {
      const nx = (x - body.cx) / body.rx
      const nz = (z - body.cz) / body.rz
      return (Math.sqrt(nx * nx + nz * nz) - 1) * Math.min(body.rx, body.rz)
    }
    case 'sea': {
      const shore = body.line + body.wobble * Math.sin(0.06 * z)
      return shore - body.side * x
    }
    case 'bay':
      return Math.sqrt((x - body.cx) ** 2 + (z - body.cz) ** 2) - body.r
    case 'clouds':
      return Math.abs(x) < SKY_ROUTE ? 50 : body.radius - skyDistance(x, z)
  }
}

/** Metres that a stream falls on its way through the region. */
const FALL = 0.4

/** Height of a stream's surface at one of its points. It springs at the last one and leaves by the first. */
export function streamLevel(layout: Pick<Layout, 'waterLevel'>, { pts }: Stream, point: number): number {
  return layout.waterLevel - FALL * (1 - point / (pts.length - 1))
}

/** Metres to the nearest water, negative inside it, infinity where there is none. */
export function waterDistance(layout: Waters, x: number, z: number): number {
  let nearest = Number.POSITIVE_INFINITY
  for (const body of layout.water) nearest = Math.min(nearest, distanceToBody(body, x, z))
  return nearest
}

/** Whether water is closer than `reach` metres: the same as asking for the distance, but quick far from rivers. */
export function waterWithin(layout: Waters, x: number, z: number, reach: number): boolean {
  for (const body of layout.water) if (bodyWithin(body, x, z, reach)) return true
  return false
}

export function bodyWithin(body: Water, x: number, z: number, reach: number): boolean {
  if (body.kind !== 'river' && body.kind !== 'lava') return distanceToBody(body, x, z) < reach
  const limit = body.width / 2 + reach
  return distToCourse(body, x, z, limit) < limit
}

/** Whether one can fish and swim here: more than 0.6 m inside a lake, river, sea or bay. */
export function fishingWater(layout: Waters, x: number, z: number): boolean {
  for (const body of layout.water) {
    if (body.kind === 'lava' || body.kind === 'ice' || body.kind === 'clouds') continue
    if (bodyWithin(body, x, z, -0.6)) return true
  }
  return false
}
