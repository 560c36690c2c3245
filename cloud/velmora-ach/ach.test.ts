import { beforeEach, expect, test, vi } from 'vitest'
import { REGIONS } from '../../pukari/src/data/regions.ts'
import { TYPES } from '../../pukari/src/data/types.ts'
import type { BoardScript } from '../shared/board.ts'
import '../velmora-gameach.ts'
import { RANKS } from './definitions.ts'
import { evaluate } from './evaluate.ts'
import { merge, streak } from './state.ts'
import { markChallenge, pushGame, sync } from './sync.ts'

let device = new Map<string, string>()
beforeEach(() => {
  device = new Map()
  const storage = {
    getItem: (key: string) => device.get(key) ?? null,
    setItem: (key: string, value: string) => void device.set(key, value),
  }
  vi.stubGlobal(
    'localStorage',
    new Proxy(storage, {
      ownKeys: () => [...device.keys()],
      getOwnPropertyDescriptor: () => ({ enumerable: true, configurable: true }),
    }),
  )
})

const wald = (vals: Record<string, number> = {}, played = true) => ({
  id: 'wald',
  multi: false,
  played,
  vals: Object.entries(vals).map(([id, v]) => ({ id, v })) as never,
})

test('whoever has played nothing is a beginner with everything ahead', () => {
  const { stats, items, rank, done, total } = evaluate({})
  expect(Object.values(stats).some(Boolean)).toBe(false)
  expect(items.every(item => item.level === 0 && item.pct === 0)).toBe(true)
  expect({ ...rank, done, total }).toMatchObject({
    name: 'Neuling',
    to: 105,
    nextName: 'Spielkind',
    total: 135,
  })
  expect(RANKS.map(([points]) => points)).toEqual([0, 105, 349, 768, 1396, 2164, 2967])
})

test('a level counts as new once and keeps the time when it was reached', () => {
  const games = [wald({ wins: 12 })]
  const first = evaluate({ games }, 1000)
  expect(first.fresh.map(({ key }) => key)).toContain('wins:2')
  const later = evaluate({ games, state: first.state }, 2000)
  expect(later.fresh).toEqual([])
  expect(later.items.find(({ id }) => id === 'wins')).toMatchObject({ level: 2, next: 50, at: 1000 })
})

test('medals come by the days on which a game was played', () => {
  const { perGame } = evaluate({
    games: [wald(), { ...wald({}, false), id: 'see' }],
    state: { n: { wald: 3 } },
  })
  expect(perGame).toEqual({ wald: { days: 3, got: [true, true, false, false] } })
})

test.each([
  [[20251230, 20251231, 20260101, 20260101], 3],
  [[20260101, 20260103], 1],
  [[], 0],
])('the longest row of %j is %i days', (days, longest) => {
  expect(streak(days)).toBe(longest)
})

test('merging the records of two devices keeps the best of each', () => {
  const phone = {
    u: { 'wins:1': 50 },
    d: [20260102],
    v: { wald: { time: 95.5, wins: 3 } },
    n: { wald: 1500 },
    m: 200,
  }
  const sofa = {
    u: { 'wins:1': 20, 'wins:2': 60 },
    d: [20260101, 19000101],
    v: { wald: { time: 88, wins: 7 }, see: { score: 0 } },
    t: { likes: 2.9 },
  }
  expect(merge(phone, sofa)).toMatchObject({
    u: { 'wins:1': 20, 'wins:2': 60 },
    d: [20260101, 20260102],
    v: { wald: { time: 88, wins: 7 } },
    n: { wald: 999 },
    m: 99,
    t: { likes: 2 },
  })
  expect(merge(phone, sofa)).toEqual(merge(sofa, phone))
})

test('the document in the cloud is merged, never written unread', async () => {
  markChallenge(20260131)
  expect(markChallenge(20260131)).toBe(1)
  const putUserDoc = vi.fn(() => Promise.resolve())
  const cloud = (getUserDoc: () => Promise<unknown>) => ({ getUserDoc, putUserDoc }) as unknown as BoardScript

  const offline = await sync(cloud(() => Promise.reject(new Error('net'))))
  expect([offline.saved, putUserDoc.mock.calls.length]).toEqual([false, 0])

  const { state } = await sync(cloud(() => Promise.resolve({ h: [20260130] })))
  expect(state.h).toEqual([20260130, 20260131])
  expect(putUserDoc).toHaveBeenCalledWith('ach', state)

  await sync(cloud(() => Promise.resolve(state)))
  expect(putUserDoc).toHaveBeenCalledTimes(1)
})

test('games push every quarter of an hour, also on a device whose clock was once ahead', async () => {
  const getUserDoc = vi.fn(async () => null)
  const board = { getUserDoc, putUserDoc: async () => {}, localPairs: () => [], values: () => [] }
  const push = () => pushGame('wald', board as unknown as BoardScript)
  await push()
  await push()
  expect(getUserDoc).toHaveBeenCalledTimes(1)
  device.set('velmora-ach-pushed', String(Date.now() + 365 * 86_400_000))
  await push()
  expect(getUserDoc).toHaveBeenCalledTimes(2)
})

const SLOT = 'ludovista.pukari.amberfold.v1.v2.slot'

test('seals and champions count over all save slots', () => {
  const game = globalThis.VelmoraGameAch!
  const save = (slot: number, value: unknown) => device.set(SLOT + slot, JSON.stringify(value))
  save(1, { badges: 4, champions: { 0: true, 1: false, 15: true, constructor: true } })
  save(2, { badges: '6', champions: [true, true] })
  device.set(`${SLOT}3`, 'kaputt')
  const { done, total, unlocked } = game.collectOne('pukari')!
  expect([done, total]).toEqual([8, 32])
  expect(Object.keys(unlocked)).toEqual(expect.arrayContaining(['siegel5', 'champ0', 'champ15']))
})

test('the seals are named as the game names them', () => {
  const { defs } = globalThis.VelmoraGameAch!.REG['pukari']!
  REGIONS.forEach(({ name, types, at, gym, champion }, i) => {
    expect(defs[i]).toMatchObject({ title: `Licht-Siegel: ${name}`, icon: TYPES[types[0]].icon })
    expect(defs[i]!.desc).toContain(`${gym.leader} (${gym.theme}) ${at} `)
    expect(defs[16 + i]!.desc).toContain(`${champion.name} ${at}.`)
  })
})

test('a game may bring its achievements along', () => {
  device.set(
    'velmora-gameach.wald',
    JSON.stringify({
      t: '',
      d: [
        { id: 'a', title: 'Erster Baum' },
        { id: 'a', title: 'Doppelt' },
        { id: 'b' },
        { id: 'c', title: 'Lichtung' },
      ],
      u: { a: true, c: 0, toString: true },
    }),
  )
  device.set('velmora-gameach.leer', '{"d":[]}')
  const results = globalThis.VelmoraGameAch!.collect()
  expect(results['wald']).toMatchObject({ title: 'wald', total: 2, unlocked: { a: 1 } })
  expect(results['wald']!.defs[0]).toEqual({ id: 'a', icon: '🏅', title: 'Erster Baum', desc: '' })
  expect(results['leer']).toBeUndefined()
})
