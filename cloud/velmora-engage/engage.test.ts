import { expect, test } from 'vitest'
import type { CatalogEntry } from '../shared/catalog.ts'
import { parseDocs, rid, simple } from '../shared/firestore.ts'
import { dailyPick } from './daily-pick.ts'
import { dayIndex } from './days.ts'
import { EMOJIS, inviteBody, profileBody } from './records.ts'
import { aggregate, nextCounter, statId } from './stats.ts'

const FS = 'https://db.example/v1/projects/spiele/databases/(default)/documents/'
const game = (id: string): CatalogEntry =>
  ({
    id,
    title: id,
    desc: '',
    icon: '',
    img: '',
    path: '',
    cloud: { game: id, prefix: id },
  }) satisfies CatalogEntry

test('a visit counts once, and its time within reason', () => {
  expect(nextCounter(2)).toEqual({ s: 1, t: 5, a: 1 })
  expect(nextCounter(19.6, { s: 2, t: 100, a: 1 })).toEqual({ s: 3, t: 120, a: 1 })
  expect(nextCounter(9999).t).toBe(3600)
  expect(statId('Wald!', 20270101, 'uid_7')).toBe('wald_20270101_uid_7')
})

test('usage is summed for each game', () => {
  const row = (id: string, g: string, s: number, t: number, a: number) => ({ id, f: { g, s, t, a } })
  expect(
    aggregate([
      row('see_20270101_a', 'see', 1, 10, 1),
      row('wald_20270101_a', 'wald', 2, 100, 0),
      row('wald_20270102_a', 'wald', 1, 50, 1),
      row('wald_20270101_b', 'wald', 1, 50, 0),
    ]),
  ).toEqual([
    { g: 'wald', s: 4, t: 200, a: 1, days: 3, players: 2, avg: 50, abort: 25 },
    { g: 'see', s: 1, t: 10, a: 1, days: 1, players: 1, avg: 10, abort: 100 },
  ])
})

test('everybody gets the same game of the day, whatever the order of the catalog', () => {
  const games = ['wald', 'see', 'berg', 'tal'].map(game)
  const picks = Array.from({ length: 30 }, (_, i) => dailyPick(games, 20270101 + i)?.id)
  expect(picks).toEqual(Array.from({ length: 30 }, (_, i) => dailyPick(games.toReversed(), 20270101 + i)?.id))
  expect(new Set(picks).size).toBe(4)
  expect(dailyPick(games, 20270101, ({ id }) => id === 'tal')?.id).toBe('tal')
  expect(dailyPick([], 20270101)).toBeNull()
})

test("values are written in the database's typed form and read back as plain ones", () => {
  const [{ update }] = profileBody(FS, 'u1', { n: 'Ida', p: 0, r: '' }).writes as [
    { update: { name: string; fields: object } },
  ]
  expect(update.name).toBe('projects/spiele/databases/(default)/documents/profiles/u1')
  expect(simple(update.fields as never)).toEqual({ n: 'Ida', e: EMOJIS[0], p: 0 })
  expect(inviteBody(FS, 'a', 'Ida', 'b', 'wald').writes).toMatchObject([
    { currentDocument: { exists: false } },
    { update: { name: expect.stringMatching(/invite_last\/a$/), fields: {} } },
  ])
  expect(
    parseDocs([
      { readTime: '' },
      { document: { name: 'x/y/z', fields: { s: { integerValue: '42' }, m: { mapValue: {} } } } },
    ]),
  ).toEqual([{ id: 'z', f: { s: 42, m: '' } }])
  expect(parseDocs({ error: 1 })).toEqual([])
  expect(rid()).toMatch(/^[a-z0-9]{20}$/)
  expect(dayIndex(20270101) - dayIndex(20261231)).toBe(1)
})
