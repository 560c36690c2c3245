import { expect, test } from 'vitest'
import type { Rng } from '../core/rng.ts'
import { REGIONS } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import { campAction, campLeft, friendshipLabel } from './camp.ts'
import { dayKey, markRematch, outbreak, rematchReady, spinWheel, WHEEL, wheelReady } from './daily.ts'
import { regionPool } from './encounters.ts'
import { makeMonster } from './monster.ts'
import { newSave } from './save.ts'

const draw = (value: number) => ({ next: () => value }) as Rng

test('the day is that of the player’s calendar', () => {
  expect([dayKey(new Date(2026, 11, 20, 23, 59)), dayKey(new Date(2026, 0, 3, 0, 1))]).toEqual([
    '2026-12-20',
    '2026-01-03',
  ])
})

test('a trainer fights again once a day, with two badges', () => {
  const save = { ...newSave(), badges: 1, trainers: { leader_0: true as const } }
  expect(rematchReady(save, 'leader_0', 'today')).toBe(false)
  save.badges = 2
  expect(['leader_0', 'leader_1'].map(id => rematchReady(save, id, 'today'))).toEqual([true, false])
  markRematch(save, 'leader_0', 'today')
  expect(['today', 'tomorrow'].map(day => rematchReady(save, 'leader_0', day))).toEqual([false, true])
})

test('an outbreak comes to a place that was visited and stays all day', () => {
  const save = newSave()
  expect(outbreak(save, '2026-12-20')).toBeNull()
  save.flags.firstQuest = true
  const first = outbreak(save, '2026-12-20')!
  expect(first).toMatchObject({ region: 0, name: SPECIES[first.id].name, place: REGIONS[0]?.name })
  expect(regionPool(0).map(([id]) => id)).toContain(first.id)
  save.visited = { 0: true, 3: true, 9: true, 16: true }
  const days = Array.from({ length: 40 }, (_, day) => outbreak(save, `day ${day}`))
  expect(new Set(days.map(event => event?.region))).toEqual(new Set([0, 3, 9]))
  expect(outbreak(save, 'day 7')).toEqual(days[7])
  expect(outbreak({ ...save, visited: {} }, 'day 7')).toBeNull()
})

test('the wheel turns once a day', () => {
  expect(WHEEL.reduce((sum, { w }) => sum + w, 0)).toBe(100)
  const save = newSave()
  expect(spinWheel(save, draw(0.22), 'today')).toEqual({ index: 0, prize: WHEEL[0] })
  expect([save.coins, wheelReady(save, 'today'), spinWheel(save, draw(0), 'today')]).toEqual([
    500,
    false,
    null,
  ])
  expect(spinWheel(save, draw(0.995), 'tomorrow')?.index).toBe(9)
  expect([save.bag.sternball, save.coins]).toEqual([3, 500])
})

test('friendship grows by forty points a day', () => {
  const save = newSave()
  save.bag = { pukarikeks: 2 }
  const m = Object.assign(makeMonster('blitzi', 5), { uid: 'constructor', friendship: 208 })
  const act = (action: string, day = 'today') => campAction(save, m, action, day)
  expect(act('feed')).toEqual({
    ok: true,
    text: 'Zuckli knuspert den Keks mit leuchtenden Augen. Zuckli vertraut dir jetzt blind!',
    gain: 12,
    reached: true,
  })
  for (let i = 0; i < 5; i++) act('play')
  expect([campLeft(save, m, 'today'), m.friendship]).toEqual([3, 245])
  expect(act('feed')).toMatchObject({ gain: 3, reached: false })
  expect(act('pet').text).toBe('Zuckli ist für heute rundum glücklich. Morgen wieder!')
  expect(act('feed', 'tomorrow').text).toBe('Du hast keine Pukari-Kekse. Es gibt sie im Laden.')
  m.friendship = 253
  expect([act('play', 'tomorrow'), campLeft(save, m, 'tomorrow')]).toMatchObject([{ gain: 2 }, 35])
  save.bag = { pukarikeks: 1 }
  expect([act('feed', 'tomorrow').ok, save.bag.pukarikeks]).toEqual([false, 1])
  expect(act('toString').text).toBe('Unbekannt.')
  m.hp = 0
  expect(act('pet', 'tomorrow').text).toBe('Zuckli ist zu erschöpft zum Spielen.')
  expect([59, 60, 100, 150, 220].map(friendshipLabel)).toEqual([
    'Noch schüchtern',
    'Freundlich',
    'Vertraut ❤',
    'Sehr vertraut ❤❤',
    'Beste Freunde ❤❤❤',
  ])
})
