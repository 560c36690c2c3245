/*
 * Checks the type chart as a whole, then damage factors against two types, then labels. Names such
 * as `constructor` and `toString`, which plain objects inherit, must count as unknown types.
 */
import { expect, test } from 'vitest'
import { CHART, effectiveness, TYPE_IDS, TYPES, typeLabel } from './types.ts'

test('the chart, rows attacking and columns defending', () => {
  // Each row becomes one string, so a failure shows the whole row.
  const rows = TYPE_IDS.map(attack =>
    TYPE_IDS.map(defend => effectiveness(attack, { type: defend })).join(' '),
  )
  expect(rows).toEqual([
    '1 1 1 1 1 0.5 1 0 1 1',
    '1 0.5 0.5 2 1 0.5 1 1 2 1',
    '1 2 0.5 0.5 1 2 1 1 1 2',
    '1 0.5 2 0.5 1 2 0.5 1 1 2',
    '1 1 2 0.5 0.5 1 2 1 1 0',
    '1 2 1 1 1 1 2 1 2 0.5',
    '1 1 1 2 0.5 0.5 1 1 1 1',
    '0 1 1 1 1 1 1 2 1 1',
    '1 0.5 0.5 2 1 1 2 1 0.5 2',
    '1 2 1 0.5 2 2 0 1 1 1',
  ])
  // Compares the order as well, since rows and columns above are read by position.
  expect(Object.keys(CHART)).toEqual(TYPE_IDS)
})

test.each([
  ['elektro', 'wasser', 'flug', 4],
  ['feuer', 'wasser', 'gestein', 0.25],
  ['wasser', 'pflanze', 'erde', 1],
  ['erde', 'feuer', 'flug', 0],
  ['constructor', 'feuer', 'flug', 1],
] as const)('%s against %s and %s', (attack, type, type2, factor) => {
  expect(effectiveness(attack, { type, type2 })).toBe(factor)
})

test('labels show icon and name; unknown ids stay as they are', () => {
  expect(['feuer', 'foo', 'toString'].map(typeLabel)).toEqual(['🔥 Feuer', 'foo', 'toString'])
  // The variation selector asks for the coloured emoji instead of the plain text sign.
  expect(TYPES.erde.icon).toBe('⛰\u{fe0f}')
})
