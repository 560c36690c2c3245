/*
 * Checks distance and readingOrder on made-up boxes, with next standing in for the ring's choice
 * of the lowest score.
 */
import { expect, test } from 'vitest'
import { DIRECTIONS, type Direction, DOWN, LEFT, RIGHT, UP } from '../names.ts'
import { distance, readingOrder, type Spot } from './distance.ts'

const spot = (left: number, top: number, width = 80, height = 40): Spot => ({
  box: { left, top, right: left + width, bottom: top + height },
  x: left + width / 2,
  y: top + height / 2,
})

function next(spots: readonly Spot[], from: Spot, direction: Direction): Spot {
  const scores = spots.map(to => distance(from, to, direction))
  const best = Math.min(...scores)
  // The start itself scores infinity, being 0 ahead, so it is returned only when nothing lies that
  // way; ties go to the earlier spot.
  return best < Number.POSITIVE_INFINITY ? spots[scores.indexOf(best)]! : from
}

test('the ring goes to the neighbour, and stays where nothing is', () => {
  const [a, b, c, d] = [spot(0, 0), spot(100, 1), spot(0, 50), spot(100, 51)]
  const grid = [a, b, c, d]
  const ways = [RIGHT, DOWN, LEFT, UP] as const
  // From a to the right, b scores 20 + 0.05 * 1 = 20.05 and d 100 + 2.5 * 51 = 227.5.
  expect(ways.map(way => next(grid, a, way))).toEqual([b, c, a, a])
  expect(ways.map(way => next(grid, d, way))).toEqual([d, d, c, b])
})

test('whatever stands in rows can be reached', () => {
  // rows of different heights, in which buttons of different widths stand at the left or fill the row
  const spots = [1, 4, 2, 5, 1, 3, 1].flatMap((count, row) => {
    const width = row % 2 ? 90 + 30 * count : 1200 / count
    return Array.from({ length: count }, (_, at) =>
      spot(at * width, row * 100, width - 10, 40 + 10 * (row % 4)),
    )
  })
  const reached = new Set([spots[0]!])
  // A Set also iterates over what is added meanwhile, so this runs until no step finds a new spot.
  for (const from of reached) for (const way of DIRECTIONS) reached.add(next(spots, from, way))
  expect(reached.size).toBe(spots.length)
})

test('rows may be a little uneven', () => {
  const [right, left, below] = [spot(200, 100), spot(0, 102), spot(0, 120)]
  // Tops 100 and 102 both round to row 13, so left decides; 120 gives row 15.
  expect([right, below, left].sort((a, b) => readingOrder(a) - readingOrder(b))).toEqual([left, right, below])
})
