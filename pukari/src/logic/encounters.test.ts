import { expect, test } from 'vitest'
import { createRng, type Rng } from '../core/rng.ts'
import { REGIONS } from '../data/regions.ts'
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../data/species.ts'
import {
  type Habitat,
  habitatsOf,
  judgeBite,
  levelRange,
  obtainableSpecies,
  regionPool,
  rollEncounter,
  rollFishing,
} from './encounters.ts'
import { evolutionChain } from './monster.ts'

const HABITATS: Habitat[] = ['grass', 'water', 'cave', 'flowers', 'night']
const weightIn = (region: number, id: SpeciesId, habitat?: Habitat) =>
  regionPool(region, habitat).find(([wild]) => wild === id)?.[1]

/** Draws the given numbers first. */
function fixed(draws: number[], rng = createRng('fixed')): Rng {
  return { ...rng, next: () => draws.shift() ?? rng.next() }
}

test('wild levels rise from region to region', () => {
  expect(REGIONS.map(({ id }) => levelRange(id).join('–')).join(' ')).toBe(
    '2–4 5–7 8–10 12–14 15–17 17–19 19–21 22–24 25–27 28–30 30–32 32–34 34–36 36–38 38–40 40–42',
  )
})

test('how common a creature is follows from its types, its stage and its lineage', () => {
  expect(weightIn(0, 'fellino')).toBe(6)
  // at home by the second type, by both, and as a guest too
  expect([weightIn(0, 'brummsel'), weightIn(4, 'brummsel'), weightIn(0, 'quakon')]).toEqual([3, 9, 4.5])
  expect([weightIn(6, 'blitzor'), weightIn(7, 'blitzi'), weightIn(7, 'blitzor')]).toEqual([
    undefined,
    1.5,
    0.375,
  ])
  expect(weightIn(12, 'form_0_12')).toBe(1.5 * 1.8)
})

test("evolved forms appear only where levels are high enough, legends and the story's cat never", () => {
  for (const { id: region } of REGIONS) {
    const [, top] = levelRange(region)
    for (const habitat of HABITATS) {
      const pool = regionPool(region, habitat)
      expect(pool.length).toBeGreaterThan(0)
      for (const [id] of pool) {
        expect(SPECIES[id].ancient || id === 'schnurrik').toBeFalsy()
        const line = evolutionChain(id)
        const before = line[line.indexOf(id) - 1]
        if (!before) continue
        expect(SPECIES[before].evo?.item).toBeUndefined()
        expect(top).toBeGreaterThanOrEqual(SPECIES[line[0]!].evo!.level! + 4)
      }
    }
  }
  expect(regionPool(16)).toEqual([])
})

test("all species but the legends and the story's cat can be obtained", () => {
  const obtainable = obtainableSpecies()
  const story = SPECIES_IDS.filter(id => SPECIES[id].ancient || id === 'schnurrik')
  expect(SPECIES_IDS.filter(id => !obtainable.has(id))).toEqual(story)
})

test('creatures turn up as often as their weights say', () => {
  const rng = createRng('weights')
  const rolls = 20_000
  const met = new Map<string, number>()
  for (let i = 0; i < rolls; i++) {
    const { id, lv } = rollEncounter(8, rng)
    met.set(id, (met.get(id) ?? 0) + 1)
    expect(lv >= 25 && lv <= 27).toBe(true)
  }
  const pool = regionPool(8)
  const total = pool.reduce((sum, [, weight]) => sum + weight, 0)
  expect(met.size).toBe(pool.length)
  for (const [id, weight] of pool) {
    const expected = (rolls * weight) / total
    expect(Math.abs(met.get(id)! - expected)).toBeLessThan(5 * Math.sqrt(expected))
  }
})

test('at night a quarter of the creatures are ghosts; by day nothing is drawn for it', () => {
  const first = regionPool(0)[0]![0]
  const firstGhost = regionPool(0, 'night')[0]![0]
  expect(rollEncounter(0, fixed([0])).id).toBe(first)
  expect(rollEncounter(0, fixed([0.25, 0]), { night: true }).id).toBe(first)
  expect(rollEncounter(0, fixed([0.24, 0]), { night: true }).id).toBe(firstGhost)
})

test('some are stronger, none is beyond level 70, and one in 400 shines', () => {
  const rng = createRng('strong')
  const levels = (levelBoost: number) =>
    new Set(Array.from({ length: 60 }, () => rollEncounter(15, rng, { levelBoost }).lv))
  expect([...levels(5)].sort()).toEqual([45, 46, 47])
  expect([...levels(40)]).toEqual([70])
  const shiny = Array.from({ length: 20_000 }, () => rollEncounter(0, rng)).filter(m => m.shiny).length
  expect(shiny).toBeGreaterThan(25)
  expect(shiny).toBeLessThan(80)
})

test('the hook brings up what lives in the water, sometimes a big one', () => {
  const rng = createRng('hook')
  const water = regionPool(3, 'water').map(([id]) => id)
  const caught = Array.from({ length: 400 }, () => rollFishing(3, rng))
  expect(caught.every(({ id }) => water.includes(id))).toBe(true)
  const big = caught.filter(({ lv }) => lv > 14).length
  expect(big).toBeGreaterThan(30)
  expect(big).toBeLessThan(90)
})

test.each([
  [999, 'early'],
  [1000, 'hit'],
  [1900, 'hit'],
  [1901, 'late'],
])('a bite at 1000 and a pull at %i: %s', (pressAt, verdict) => {
  expect(judgeBite(pressAt, 1000)).toBe(verdict)
})

test('the book lists a grown form where its base form lives', () => {
  const homes = habitatsOf('glutdrach')
  expect(homes).toEqual(habitatsOf(evolutionChain('glutdrach')[0]!))
  expect(homes).toContainEqual({ region: 6, habitat: 'grass' })
  expect(habitatsOf('tiefenlied')).toEqual([])
})

test('the book sends nobody to a cave or a shore that a region lacks', () => {
  const regions = (id: SpeciesId, where: Habitat) =>
    habitatsOf(id).flatMap(({ region, habitat }) => (habitat === where ? [region] : []))
  expect(regions('felsling', 'cave')).toEqual([4, 6, 12, 13])
  const inland = REGIONS.map(({ id }) => id).filter(id => !regions('troepfli', 'water').includes(id))
  expect(inland).toEqual([5, 6])
})
