import { describe, expect, test } from 'vitest'
import { createNoise } from '../core/noise.ts'
import { createRng, hashString } from '../core/rng.ts'
import { REGIONS } from '../data/regions.ts'
import { layOut } from './layout/build.ts'
import {
  buildLayout,
  CELL,
  CELLS,
  fishingWater,
  footingAt,
  grassAt,
  HALF,
  heightAt,
  type Layout,
  onRoad,
  type Spot,
  waterDistance,
} from './layout.ts'
import { BLOCK, buildWalkGrid, reachability } from './walkgrid.ts'

const SUMMIT = 16
const layouts = Array.from({ length: SUMMIT + 1 }, (_, id) => buildLayout(id))
const [valley, coast] = layouts as [Layout, Layout]

type Goal = [name: string, spot: Spot | undefined, reach?: number]

/** What a player has to reach to see the story through. */
const mainGoals = (layout: Layout): Goal[] => [
  ...layout.buildings.filter(b => b.kind !== 'pavilion').map((b): Goal => [`door of ${b.id}`, b.door]),
  // the champion stands a little behind the middle
  ['champion', layout.pavilion && { x: layout.pavilion.x, z: layout.pavilion.z - 1.5 }],
  ...layout.gates.map((gate): Goal => [`${gate.id} gate`, gate]),
  ['puzzle', layout.puzzle],
]

const sideGoals = (layout: Layout): Goal[] => [
  ...Object.entries(layout.spawn).map(([name, spot]): Goal => [`spawn ${name}`, spot]),
  ...[...layout.items, ...layout.trainers].map((thing): Goal => [thing.id, thing]),
  ...layout.npcs.flatMap(({ name, schedule }) => schedule.map(({ at }): Goal => [name, at, 1.5])),
  ...layout.signs.map((sign): Goal => [sign.text, sign, 1]),
  ['reward', layout.obstacle?.reward],
  ['obstacle', layout.obstacle, 2],
  ['chest', layout.chest, 1.5],
  ['star nest', layout.nest, 2],
  ['guild', layout.guild && { x: layout.guild.x, z: layout.guild.z + 3 }],
  ['shrine', layout.legend, 3],
  ['cave', layout.cave, 5],
  ['healing spring', layout.healStation, 2.5],
]

function unreachable(layout: Layout, goals: Goal[]): string[] {
  const { heal } = layout.spawn
  const reached = reachability(buildWalkGrid(layout), heal.x, heal.z)
  return goals
    .filter(([, spot, reach = 0]) => spot && !reached(spot.x, spot.z, reach))
    .map(([name]) => `${layout.region}: ${name}`)
}

describe('a region', () => {
  test('lets one walk from its healing centre to everything in it', () => {
    expect(
      layouts.flatMap(layout => unreachable(layout, [...mainGoals(layout), ...sideGoals(layout)])),
    ).toEqual([])
  })

  test('stays playable whatever the generator draws', () => {
    const drawn = REGIONS.flatMap(region =>
      ['a', 'b'].map(seed => layOut(region, createRng(seed + region.id), createNoise(seed + region.id))),
    )
    expect(drawn.flatMap(layout => unreachable(layout, mainGoals(layout)))).toEqual([])
  })

  test("can't be crossed around its gates", () => {
    for (const layout of layouts.slice(0, SUMMIT)) {
      const grid = buildWalkGrid(layout)
      for (const { x, z } of layout.gates)
        for (let dx = -3.5; dx < 4; dx++) grid.g[grid.idx(x + dx, z)] = BLOCK
      const reached = reachability(grid, layout.spawn.heal.x, layout.spawn.heal.z)
      for (const { x, z } of layout.gates) {
        for (let dx = -30; dx <= 30; dx++)
          expect(reached(x + dx, z * 1.02, 0), `region ${layout.region}`).toBe(false)
      }
    }
  })

  test('keeps every place where released saves expect it', () => {
    const places = (layout: Layout) => {
      // residents and what quests ask for may be added, and plants and rocks make room for it; saves know none of
      // them by its place
      const { cfg, heights, waterDist, npcs, items, trees, bushes, rocks, ...land } = layout
      const placed = { ...land, items: items.filter(item => !('quest' in item)) }
      // to the centimetre, since browsers differ in the last digits of a sine; texts may change
      const numbers = JSON.stringify(placed, (_, value) => {
        if (typeof value === 'number') return Math.round(value * 100) + 0
        return typeof value === 'string' ? '' : value
      })
      return hashString(numbers)
    }
    expect(layouts.map(places)).toMatchInlineSnapshot(`
      [
        2444789292,
        653241567,
        3278710569,
        1015276598,
        4263472292,
        2763123614,
        4006565372,
        4277055449,
        1641540891,
        3114398011,
        4087992430,
        865747486,
        1300154702,
        3694782990,
        3289518214,
        1169521536,
        81837903,
      ]
    `)
  })

  test('has level ground without planks for its puzzle', () => {
    for (const layout of layouts) {
      if (!layout.puzzle) continue
      const { x, z } = layout.puzzle
      const floor = [-9.3, 0, 9.3].flatMap(dx => [-9.3, 0, 9.3].map(dz => footingAt(layout, x + dx, z + dz)))
      for (const height of floor)
        expect(height, `region ${layout.region}`).toBeCloseTo(heightAt(layout, x, z), 1)
    }
  })

  test('has banks that are higher than its lakes', () => {
    for (const layout of layouts) {
      if (!layout.water.some(body => body.kind === 'lake' || body.kind === 'ice')) continue
      const banks = layout.heights.filter(
        (_, vertex) => layout.waterDist[vertex]! > 3 && layout.waterDist[vertex]! < 5,
      )
      expect(Math.min(...banks), `region ${layout.region}`).toBeGreaterThan(layout.waterLevel)
    }
  })
})

test('odd regions are laid out the other way round', () => {
  const heal = (layout: Layout) => {
    const { x, z, door } = layout.buildings.find(b => b.kind === 'heal')!
    return [x, z, door.x, layout.spawn.heal.x, layout.spawn.heal.ry].map(value => +value.toFixed(3))
  }
  expect(heal(valley)).toEqual([-21, 18, -14.8, -13.3, 1.571])
  expect(heal(coast)).toEqual([21, 18, 14.8, 13.3, -1.571])
})

test('the journey begins in the first region and ends above the last', () => {
  expect(valley.gates.map(gate => gate.to)).toEqual([1])
  expect(valley.spawn.start).toEqual({ x: 6, z: 10, ry: -Math.PI / 2 })
  expect(coast.gates.map(gate => gate.to)).toEqual([0, 2])
  expect(layouts[15]!.gates.at(-1)).toMatchObject({ to: SUMMIT, label: 'Zum Sternengipfel' })
  expect(layouts[SUMMIT]!.gates.map(gate => gate.to)).toEqual([15])
})

test('signposts stand beside the roads', () => {
  const inTheWay = layouts.flatMap(layout =>
    layout.signs.filter(({ x, z }) => onRoad(layout, x, z)).map(({ text }) => text),
  )
  expect(inTheWay).toEqual([])
})

test('from the plaza, signposts point to the arena and to the champion', () => {
  for (const { signs, buildings, pavilion } of layouts.slice(0, SUMMIT)) {
    const pointing = signs.filter(({ text }) => /^[←→]/.test(text))
    expect(pointing).toHaveLength(2)
    const [arena, champion] = [buildings.find(({ kind }) => kind === 'arena')!, pavilion!]
    for (const [i, goal] of [arena, champion].entries()) {
      const { x, text } = pointing[i]!
      expect(text[0]).toBe(goal.x < x ? '←' : '→')
    }
  }
})

test('tall grass leaves out roads and water, but not in the meadow of the first battle', () => {
  for (const layout of layouts) {
    for (const meadow of layout.grass) {
      for (let angle = 0; angle < 6; angle += 0.3) {
        const x = meadow.x + 0.8 * meadow.rx * Math.cos(angle)
        const z = meadow.z + 0.8 * meadow.rz * Math.sin(angle)
        const cut = onRoad(layout, x, z, 0.4) || waterDistance(layout, x, z) < 0.8
        if (meadow.nocut) expect(grassAt(layout, x, z)).not.toBeNull()
        else if (cut) expect(grassAt(layout, x, z)).toBeNull()
      }
    }
  }
  expect(grassAt(valley, valley.plaza.x, valley.plaza.z)).toBeNull()
})

test('one fishes in rivers, lakes and the sea, not in lava, ice or clouds', () => {
  const fishable = layouts.map(layout =>
    layout.waterDist.some((distance, vertex) => {
      const x = -HALF + CELL * (vertex % (CELLS + 1))
      const z = -HALF + CELL * Math.floor(vertex / (CELLS + 1))
      return distance < -1 && fishingWater(layout, x, z)
    }),
  )
  expect(fishable.flatMap((yes, id) => (yes ? [] : [id]))).toEqual([6, 9, 15, SUMMIT])
  expect(waterDistance({ water: [] }, 0, 0)).toBe(Number.POSITIVE_INFINITY)
})

test("the ground's height is interpolated between vertices and continues beyond the edge", () => {
  const at = (i: number, j: number) => heightAt(valley, -HALF + CELL * i, -HALF + CELL * j)
  const vertex = (i: number, j: number) => valley.heights[j * (CELLS + 1) + i]!
  expect(at(17, 90)).toBeCloseTo(vertex(17, 90), 5)
  expect(at(17.5, 90.5)).toBeCloseTo((vertex(18, 90) + vertex(17, 91)) / 2, 5)
  expect(at(CELLS, CELLS)).toBeCloseTo(vertex(CELLS, CELLS), 5)
  expect(at(CELLS + 9, 40)).toBe(at(CELLS, 40))
  expect(at(-900, -900)).toBe(vertex(0, 0))
})

test('bridges, boardwalks and ice carry above the bed of the water', () => {
  const forest = layouts[4]!
  const [bridge] = forest.bridges
  expect(footingAt(forest, bridge!.x, bridge!.z)).toBeGreaterThan(
    heightAt(forest, bridge!.x, bridge!.z) + 1.5,
  )
  expect(footingAt(forest, 0, 16)).toBe(heightAt(forest, 0, 16))

  const snow = layouts[9]!
  const [ice] = snow.water
  if (ice?.kind !== 'ice') throw new Error('no frozen lake')
  expect(footingAt(snow, ice.cx, ice.cz)).toBe(-0.25)
})
