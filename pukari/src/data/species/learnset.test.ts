import { expect, test } from 'vitest'
import { MOVES } from '../moves.ts'
import { learnset, movesAtLevel, SPECIES_IDS } from '../species.ts'

test('a learnset joins start moves, type, coverage and temperament', () => {
  expect(learnset('blitzi')).toEqual([
    [1, 'stoss'],
    [1, 'funken'],
    [6, 'spannungsfeld'],
    [9, 'blitzsprung'],
    [10, 'funkenbiss'],
    [13, 'hieb'],
    [17, 'donnerkeil'],
    [21, 'eiszahn'],
    [26, 'magnetfeld'],
    [32, 'gewitterzorn'],
    [33, 'gletscherhieb'],
  ])
  expect(learnset('blitzi')).toBe(learnset('blitzi'))
})

test('a second type adds its moves at 15, 27 and 39', () => {
  expect(learnset('florakron')).toEqual(
    expect.arrayContaining([
      [15, 'sandwirbel'],
      [27, 'erdstoss'],
      [39, 'beben'],
    ]),
  )
  // fire has no attack of medium strength
  expect(learnset('laternchen').filter(([level]) => level === 27)).toEqual([])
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

test.each([
  ['blitzi', 0, []],
  ['blitzi', 5, ['stoss', 'funken']],
  ['blitzi', 20, ['funkenbiss', 'hieb', 'donnerkeil', 'spannungsfeld']],
  ['blitzi', 50, ['eiszahn', 'gewitterzorn', 'gletscherhieb', 'magnetfeld']],
  ['fenro', 1, ['hieb', 'glut', 'lichtklinge', 'kratzer']],
  ['constructor', 50, []],
  ['form_12_0', 50, []],
])('%s at level %i', (id, level, moves) => {
  expect(movesAtLevel(id, level)).toEqual(moves)
})

test('every species can attack from its first level on and never learns the last resort', () => {
  for (const id of SPECIES_IDS) {
    expect(movesAtLevel(id, 1).some(move => MOVES[move].power > 0)).toBe(true)
    expect(learnset(id).some(([, move]) => move === 'verzweiflung')).toBe(false)
  }
})
