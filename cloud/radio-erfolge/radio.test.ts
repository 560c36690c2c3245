import { afterEach, expect, test, vi } from 'vitest'
import { evaluate } from './evaluate.ts'
import { statsFromDoc } from './stats.ts'
import { view } from './view.ts'

afterEach(() => vi.useRealTimers())

const entry = (value: unknown) => ({ v: JSON.stringify(value), t: 1 })
const device = (fields: object) => entry({ s: 0, st: {}, d: [], ...fields })

test('without any listening time the rank is the lowest, with 0 points', () => {
  const evaluation = evaluate(statsFromDoc({}))
  expect(evaluation).toMatchObject({
    points: 0,
    rank: 'Fuchswelpe',
    rankIndex: 1,
    toNext: 60,
    done: 0,
    total: 53,
  })
  expect(evaluation.items.find(({ id }) => id === 'nacht')).toMatchObject({
    fmtValue: 'noch nicht',
    fmtNext: 'geschafft',
  })
})

test('the listening times of all devices are added up', () => {
  const stats = statsFromDoc({
    sdx_mein_radio_dev_a: device({ s: 3600, st: { wald: 3600 }, d: ['2027-01-01'] }),
    sdx_mein_radio_dev_b: device({
      s: 7200,
      st: { wald: 100, see: 7100 },
      d: ['2027-01-01', '2027-01-02'],
      n: 1,
    }),
    sdx_mein_radio_dev_c: { v: 'kaputt', t: 1 },
    sdx_mein_radio_song_favs_v1: entry(Array(150).fill({ artist: 'a', title: 't' })),
    sdx_favorite_shows_v1: entry({ wald: [1, 2], see: 'x' }),
    sdx_mein_radio_sendercard_v1: { v: null, t: 1 },
  })
  expect(stats).toMatchObject({
    sec: 10_800,
    stations: 2,
    days: 2,
    night: 1,
    early: 0,
    stMap: { wald: 3700, see: 7100 },
    songs: 100,
    shows: 2,
    card: 0,
    level: 2,
  })
  const time = evaluate(stats).items[0]!
  expect(time).toMatchObject({ level: 1, name: 'Reingehört', pct: 50, fmtValue: '3 Std.', fmtNext: '5 Std.' })
})

test.each([
  [['2027-01-10', '2027-01-09'], 2],
  [['2027-01-09', '2027-01-08'], 2],
  [['2027-01-08'], 0],
])('on 10 January the days %j make a run of %i', (d, run) => {
  vi.useFakeTimers({ now: new Date(2027, 0, 10, 12) })
  expect(statsFromDoc({ sdx_mein_radio_dev_a: device({ d }) }).streak).toBe(run)
})

test('all achievements together give the highest rank, and names are escaped', () => {
  const all = {
    sec: 1e9,
    days: 999,
    streak: 999,
    stations: 99,
    night: 1,
    early: 1,
    favs: 99,
    shows: 99,
    songs: 100,
  }
  const evaluation = evaluate({ ...all, card: 1, articles: 99, published: 99, level: 5 })
  expect(evaluation).toMatchObject({
    points: 2470,
    rank: 'Fuchs-Legende',
    nextRank: '',
    rankPct: 100,
    done: 53,
  })
  expect(view({ ...evaluation, rank: '<i>Fuchs</i>' })).toContain('<b>&lt;i&gt;Fuchs&lt;/i&gt;</b>')
})
