import { expect, test } from 'vitest'
import { MOVES } from '../moves.ts'
import { learnset, movesAtLevel, SPECIES_IDS } from '../species.ts'

const typesAt = (id: string, level: number) =>
  learnset(id).flatMap(([at, move]) => (at === level ? [MOVES[move].type] : []))

test('a learnset joins start moves, type and temperament, in ascending level', () => {
  const steps = learnset('blitzi')
  expect(steps).toEqual(
    expect.arrayContaining([
      [1, 'stoss'],
      [1, 'funken'],
      [9, 'blitzsprung'],
      [13, 'hieb'],
      [17, 'donnerkeil'],
    ]),
  )
  expect(steps).toEqual(steps.toSorted(([one], [two]) => one - two))
  expect(learnset('blitzi')).toBe(steps)
})

test.each([
  ['whoever has one type learns from another on the side', 'blitzi', 'eis', [21, 33]],
  ['a second type adds its moves', 'florakron', 'erde', [15, 27, 39]],
] as const)('%s', (_, id, type, levels) => {
  for (const level of levels) expect(typesAt(id, level)).toContain(type)
})

test('special cases of learnsets', () => {
  expect(learnset('ninjo').slice(0, 2)).toEqual([
    [1, 'stoss'],
    [1, 'kratzer'],
  ])
  const atTwelve = SPECIES_IDS.filter(id =>
    learnset(id).some(([level, move]) => level === 12 && move === 'krallenfinte'),
  )
  expect(atTwelve).toEqual(['schnurrik'])
})

test('a creature knows up to four moves: its newest attacks, then its newest support move', () => {
  for (const id of SPECIES_IDS) {
    for (const level of [1, 20, 50]) {
      const learned = learnset(id).filter(([at]) => at <= level)
      const attacks = learned.filter(([, move]) => MOVES[move].power > 0)
      const support = learned.findLast(([, move]) => MOVES[move].power === 0)
      const moves = movesAtLevel(id, level)
      if (support) expect(moves.pop()).toBe(support[1])
      expect(moves).toHaveLength(Math.min(support ? 3 : 4, attacks.length))
      const [oldest] = attacks.find(([, move]) => moves.includes(move))!
      for (const [at, move] of attacks) if (at > oldest) expect(moves).toContain(move)
    }
  }
})

test.each([
  ['blitzi', 0],
  ['constructor', 50],
  ['form_12_0', 50],
])('%s at level %i knows nothing', (id, level) => {
  expect(movesAtLevel(id, level)).toEqual([])
})

test('every species can attack from its first level on and never learns the last resort', () => {
  for (const id of SPECIES_IDS) {
    expect(movesAtLevel(id, 1).some(move => MOVES[move].power > 0)).toBe(true)
    expect(learnset(id).some(([, move]) => move === 'verzweiflung')).toBe(false)
  }
})
