/** What lies next to something, seen from the sofa. */
import { type Direction, DOWN, LEFT, RIGHT, UP } from '../names.ts'

export interface Point {
  readonly x: number
  readonly y: number
}

export interface Spot extends Point {
  readonly box: {
    readonly left: number
    readonly top: number
    readonly right: number
    readonly bottom: number
  }
}

/** Anything less far ahead lies beside it. */
const AHEAD = 2

/** How much more a step to the side counts than one ahead, and how little if it lies straight ahead anyway. */
const ASIDE = 2.5
const WITHIN = 0.05

/**
 * Infinite for what doesn't lie in that direction. What lies straight ahead is measured from edge to edge, or else
 * something wide would be passed over, its middle being far away.
 */
export function distance(from: Spot, to: Spot, direction: Direction): number {
  const upright = direction === UP || direction === DOWN
  const sign = direction === DOWN || direction === RIGHT ? 1 : -1
  const [dx, dy] = [to.x - from.x, to.y - from.y]
  const along = sign * (upright ? dy : dx)
  if (along <= AHEAD) return Number.POSITIVE_INFINITY
  const across = Math.abs(upright ? dx : dy)
  const gap = gapTo(from.box, to.box, direction)
  const overlaps = upright
    ? to.box.left < from.box.right && from.box.left < to.box.right
    : to.box.top < from.box.bottom && from.box.top < to.box.bottom
  return overlaps && gap >= -AHEAD ? Math.max(0, gap) + WITHIN * across : along + ASIDE * across
}

function gapTo(from: Spot['box'], to: Spot['box'], direction: Direction): number {
  if (direction === UP) return from.top - to.bottom
  if (direction === DOWN) return to.top - from.bottom
  return direction === LEFT ? from.left - to.right : to.left - from.right
}

/** As one reads: by rows, which may be a little uneven, and then from the left. */
export const readingOrder = ({ box }: Spot): number => Math.round(box.top / 8) * 100_000 + box.left

export const aside = (from: Point, to: Point): number => Math.abs(to.x - from.x)

export const closeness = (from: Point, to: Point): number => Math.abs(to.x - from.x) + Math.abs(to.y - from.y)
