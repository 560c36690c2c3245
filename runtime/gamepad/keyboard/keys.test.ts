import { expect, test } from 'vitest'
import { DOWN, LEFT, RIGHT, UP } from '../names.ts'
import { keyAt, oskKeys, oskMove } from './keys.ts'

test('every row fills the same eleven columns', () => {
  for (const row of [...oskKeys('abc'), ...oskKeys('sym')]) {
    expect(row.map(({ column }) => column)).toEqual(
      row.map((_, at) => row.slice(0, at).reduce((sum, { width }) => sum + width, 0)),
    )
    expect(row.reduce((sum, { width }) => sum + width, 0)).toBe(11)
  }
})

test.each([
  ['✓ Fertig', { row: 4, at: 4 }, UP, '.'],
  ['s', { row: 2, at: 1 }, UP, 'w'],
  ['y', { row: 3, at: 1 }, DOWN, '&123'],
  ['Leerzeichen', { row: 4, at: 1 }, DOWN, '5'],
  ['1', { row: 0, at: 0 }, UP, '&123'],
  ['ä', { row: 2, at: 10 }, RIGHT, 'a'],
  ['⇧', { row: 3, at: 0 }, LEFT, '⌫'],
] as const)('from %s', (from, place, direction, to) => {
  expect(keyAt('abc', place).label).toBe(from)
  expect(keyAt('abc', oskMove('abc', place, direction)).label).toBe(to)
})
