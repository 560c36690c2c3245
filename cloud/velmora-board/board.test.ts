import { expect, test } from 'vitest'
import { makeMonster } from '../../pukari/src/logic/monster.ts'
import { newSave, serialize } from '../../pukari/src/logic/save.ts'
import { detect } from './detect.ts'
import { berlinDay, cleanName, fmt, isCurrent } from './format.ts'
import { readValue } from './read-value.ts'
import { better, boardId } from './registry.ts'

test.each([
  [' 42 ', '', undefined, 42],
  ['"42"', '', undefined, 42],
  ['{"a":1}', '', undefined, null],
  ['kein JSON', 'a', undefined, null],
  ['{"a":{"b":[3,7]}}', 'a.b.1', undefined, 7],
  ['{"a":[5]}', 'a.*', undefined, null],
  ['{"l":[{"s":100},{"s":250},{"s":"7"},{"s":-5},{"s":2e12}]}', 'l.*.s', 'sum', 357],
  ['{"l":[9,4]}', 'l.*', 'min', 4],
  ['{"a":1}', 'constructor.name', 'max', null],
] as const)('reads %s by %s', (raw, path, agg, value) => {
  expect(readValue(raw, path, agg)).toBe(value)
})

test.each([
  [{ best: [100, 200, 0] }, { sum: 300 }],
  [{ stats: { wins: 12 } }, { wins: 12 }],
  [{ lastRun: { time: 31.5 } }, {}],
  [{ records: { level2: { time: 31.5 }, level3: { time: 40 } } }, { time: 31.5 }],
  [
    {
      highscores: [
        ['Ida', 500],
        ['Ben', 900],
      ],
    },
    { hi: 900 },
  ],
  [{ top: [{ name: 'Ida', punkte: 70 }, { name: 'Ben' }, 99] }, { hi: 70 }],
])('finds the values in %j', (save, found) => {
  expect(detect([['spiel', JSON.stringify(save)]])).toEqual(found)
})

test('a stored number is a high score if its key says so', () => {
  expect(
    detect([
      ['meinHighscore', '1200'],
      ['level', '7'],
      ['leer', null],
    ]),
  ).toEqual({ hi: 1200 })
})

test('wins are found in a large save with 1500 creatures too', () => {
  const save = newSave()
  save.stats['wins'] = 77
  save.box = Array.from({ length: 1500 }, () => makeMonster('fellino', 5))
  expect(detect([['pukari', serialize(save)]]).wins).toBe(77)
})

test.each([
  ['sec', 9.5, '9,50 s'],
  ['sec', 59.5, '59,50 s'],
  ['sec', 59.996, '1:00,0'],
  ['sec', 75.25, '1:15,3'],
  ['sec', 119.97, '2:00,0'],
  ['ms', 61_500, '1:01,5'],
  ['daily', 20_000 * 100_000 + 12_345, '12.345 Punkte'],
  ['int', 1_234_567, '1.234.567'],
])('%s %d reads %s', (kind, value, text) => {
  expect(fmt(kind, value)).toBe(text)
})

test('days and weeks are those of Berlin', () => {
  const lateInBerlin = new Date('2027-01-03T23:30:00Z')
  const day = berlinDay(lateInBerlin)
  expect(day).toBe(berlinDay(new Date('2027-01-04T12:00:00Z')))
  expect(isCurrent('daily', day * 100_000 + 5, lateInBerlin)).toBe(true)
  expect(isCurrent('daily', (day - 1) * 100_000 + 5, lateInBerlin)).toBe(false)
})

test("names and board ids are cleaned, and scores compared in the board's order", () => {
  expect(cleanName(' Held<b>  Ida ')).toBe('Heldb Ida')
  expect([cleanName('x'), cleanName('x'.repeat(21)), cleanName(undefined)]).toEqual(['', '', ''])
  expect(boardId('wald', { id: 'main' })).toBe('wald')
  expect(boardId('wald spiel', { id: 'hi.ü' })).toBe('waldspiel__hi')
  expect([better('asc', 52.1, 53), better('desc', 5, 5), better('desc', 1, null)]).toEqual([
    true,
    false,
    true,
  ])
})
