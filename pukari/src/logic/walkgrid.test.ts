import { expect, test } from 'vitest'
import { courseThrough } from './layout/course.ts'
import { blankLayout } from './layout/record.ts'
import { BIOMES, buildLayout, type Layout } from './layout.ts'
import { BLOCK, buildWalkGrid, FREE, footprint, reachability, WATER } from './walkgrid.ts'

/** Flat, dry and empty but for what a test puts there; the landmark's foot covers the middle. */
function plainWith(things: Partial<Layout>): Layout {
  return { ...blankLayout(16, 'summit', BIOMES.plains), ...things }
}

test("the region's edge and all beyond it is blocked", () => {
  const grid = buildWalkGrid(plainWith({}))
  expect([grid.at(130, 0), grid.at(0, -130.1), grid.at(500, 500)]).toEqual([BLOCK, BLOCK, BLOCK])
  expect(grid.idx(130, 0)).toBe(-1)
  expect([grid.at(127.5, 60), grid.at(128.5, 60), grid.at(60, -128.5)]).toEqual([FREE, BLOCK, BLOCK])
})

test('decks, boardwalks and ice carry over the water, and a deck over the steep banks too', () => {
  const canyon = {
    kind: 'river',
    width: 8,
    depth: 6,
    ...courseThrough([
      [-60, -130],
      [-60, 130],
    ]),
  } as const
  const pond = { kind: 'lake', cx: 60, cz: 60, rx: 12, rz: 12, depth: 2 } as const
  const frozen = { ...pond, kind: 'ice', cz: -60 } as const
  const layout = plainWith({
    water: [canyon, pond, frozen],
    bridges: [{ x: -60, z: 20, y: 0, yaw: Math.PI / 2, len: 14, width: 4 }],
    roads: [
      {
        kind: 'boardwalk',
        width: 3,
        ...courseThrough([
          [40, 60],
          [80, 60],
        ]),
      },
    ],
  })
  // a wall along the eastern bank
  for (let vertex = 0; vertex < layout.heights.length; vertex++) {
    if (vertex % 209 > 60) layout.heights[vertex] = 5
  }
  const grid = buildWalkGrid(layout)
  const values = (...spots: [number, number][]) => spots.map(([x, z]) => grid.at(x, z))
  expect(values([-60, 20], [-60, 21.5], [-60, 23], [-60, -20])).toEqual([FREE, FREE, WATER, WATER])
  expect(values([-54.5, 20], [-54.5, 40])).toEqual([FREE, BLOCK])
  expect(values([60, 60.5], [60, 62.5], [60, -60])).toEqual([FREE, WATER, FREE])
})

test('solid things block every cell they touch', () => {
  const oak = { type: 'oak', x: 40.5, z: 40.5, s: 1, ry: 0, y: 0 } as const
  const grid = buildWalkGrid(
    plainWith({
      signs: [{ x: 20, z: 20, text: '' }],
      trees: [oak, { ...oak, type: 'giant', x: 60.5 }, { ...oak, x: 80.5, hidden: true }],
      gates: [{ id: 'north', x: 0, z: -100, yaw: 0, to: 1, label: '' }],
    }),
  )
  const aroundSign = [grid.at(19.5, 19.5), grid.at(20.5, 19.5), grid.at(19.5, 20.5), grid.at(20.5, 20.5)]
  expect(aroundSign).toEqual([BLOCK, BLOCK, BLOCK, BLOCK])
  expect([grid.at(40.5, 40.5), grid.at(63.5, 40.5), grid.at(80.5, 40.5)]).toEqual([BLOCK, BLOCK, FREE])
  expect([-11.5, -10.5, -3.5, -2.5, 2.5, 3.5].map(x => grid.at(x, -100))).toEqual([
    FREE,
    BLOCK,
    BLOCK,
    FREE,
    FREE,
    BLOCK,
  ])
})

test('buildings cover their ground as they are turned; the champion stands in the open', () => {
  expect(footprint({ w: 12, d: 10, yaw: 0 })).toEqual({ hw: 6, hd: 5 })
  expect(footprint({ w: 12, d: 10, yaw: -Math.PI / 2 })).toEqual({ hw: 5, hd: 6 })

  const valley = buildLayout(0)
  const grid = buildWalkGrid(valley)
  const { x, z } = valley.pavilion!
  expect([grid.at(x, z), grid.at(x + 4.2, z + 4.2)]).toEqual([FREE, BLOCK])
  // one enters the glass dome from the plaza's side only
  const dome = valley.dome!
  expect([grid.at(dome.x + dome.r, dome.z), grid.at(dome.x - dome.r, dome.z)]).toEqual([FREE, BLOCK])
})

test('only ground that is joined on foot can be reached', () => {
  const walledIn = [-1, 1].flatMap(side => [
    { kind: 'camp', x: 60.5 + side, z: 80.5, r: 0.4 } as const,
    { kind: 'camp', x: 60.5, z: 80.5 + side, r: 0.4 } as const,
  ])
  const grid = buildWalkGrid(plainWith({ props: walledIn }))
  const reached = reachability(grid, 60, 45)
  expect([reached(60, 95, 0), reached(60.5, 80.5, 0), reached(60.5, 80.5)]).toEqual([true, false, true])

  const fromCell = reachability(grid, 60.5, 80.5)
  expect([fromCell(60.5, 80.5, 0), fromCell(62, 80.5), fromCell(70, 80.5)]).toEqual([true, true, false])
  expect(reachability(grid, 200, 0)(0, 20)).toBe(false)
})
