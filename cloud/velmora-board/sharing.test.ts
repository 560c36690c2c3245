import { beforeEach, expect, test, vi } from 'vitest'
import { type FakeCloud, fakeCloud } from '../../local/fake-cloud.ts'
import type { SavedPair } from '../shared/board.ts'
import type { CatalogEntry } from '../shared/catalog.ts'
import { loadProfile, nick, saveProfile, shared } from './consent.ts'
import { query, submitGame } from './entries.ts'
import { leftOf } from './left.ts'
import { SLOTS } from './registry.ts'
import { removeAll } from './withdrawal.ts'

const HIGHSCORE = SLOTS[0]!

let cloud: FakeCloud
beforeEach(() => {
  cloud = fakeCloud()
})

const score = (points: number): SavedPair[] => [['wald.highscore', String(points)]]
const board = async () => (await query('wald', HIGHSCORE)).map(({ n, s }) => `${n} ${s}`)

async function play(as: string, points: number): Promise<void> {
  cloud.uid = as
  await loadProfile(true)
  await submitGame('wald', score(points))
}

test('only shared values are seen, and only better ones replace them', async () => {
  await play('ida', 500)
  expect(await board()).toEqual([])
  await saveProfile(true, 'Ida')
  await play('ida', 500)
  await play('ida', 300)
  expect(await board()).toEqual(['Ida 500'])
  await saveProfile(true, 'Ida B.')
  await play('ida', 300)
  expect(await board()).toEqual(['Ida B. 500'])
})

test('whoever signs in on the same device shares nothing under the name of the one before', async () => {
  await saveProfile(true, 'Ida')
  await play('ida', 500)
  await play('ben', 900)
  expect([shared(), nick()]).toEqual([false, ''])
  expect(await board()).toEqual(['Ida 500'])
  // and Ida's consent waits for her
  await play('ida', 700)
  expect(await board()).toEqual(['Ida 700'])
})

test('a withdrawal that did not reach the cloud is sent again', async () => {
  await saveProfile(true, 'Ida')
  await play('ida', 500)
  cloud.offline = (_, method) => method === 'PATCH'
  await expect(saveProfile(false, '')).rejects.toThrow('Keine Verbindung')
  cloud.offline = () => false
  expect(await loadProfile(true)).toBe(false)
  await removeAll([])
  expect(await board()).toEqual([])

  // sharing again sends even what was sent before
  await saveProfile(true, 'Ida')
  await play('ida', 500)
  expect(await board()).toEqual(['Ida 500'])
})

test('an answer that comes after a withdrawal does not bring the consent back', async () => {
  await saveProfile(true, 'Ida')
  const late = loadProfile(true)
  await saveProfile(false, '')
  expect([await late, shared()]).toEqual([false, false])
})

test('a withdrawal that did not reach the cloud is sent again even after another player has signed in', async () => {
  await saveProfile(true, 'Ida')
  cloud.offline = (_, method) => method === 'PATCH'
  await expect(saveProfile(false, '')).rejects.toThrow('Keine Verbindung')
  cloud.offline = () => false
  cloud.uid = 'ben'
  await saveProfile(true, 'Ben')
  cloud.uid = 'ida'
  expect(await loadProfile(true)).toBe(false)
})

const deletes = (url: string) => url.endsWith(':commit')

test('entries that could not be deleted are no success, and go at the next visit', async () => {
  await saveProfile(true, 'Ida')
  await play('ida', 500)
  cloud.offline = deletes
  await expect(removeAll([])).rejects.toThrow('Nicht alle Einträge konnten gelöscht werden.')
  expect(leftOf('ida')).toContain('boards/wald__hi/e/ida')
  cloud.offline = () => false
  await loadProfile(true)
  expect([await board(), leftOf('ida')]).toEqual([[], []])
})

test('a withdrawal is final, also while another device still plays', async () => {
  await saveProfile(true, 'Ida')
  cloud.device = 'tablet'
  await play('ida', 500)

  // the phone has sent nothing itself, and loses its network half way
  cloud.device = 'phone'
  cloud.offline = deletes
  await expect(removeAll([])).rejects.toThrow()
  cloud.offline = () => false

  cloud.device = 'tablet'
  await submitGame('wald', score(900))
  expect(await board()).toEqual(['Ida 500'])
  await loadProfile()
  expect([await board(), shared()]).toEqual([[], false])
  await submitGame('wald', score(999))
  expect(await board()).toEqual([])
})

test('what the cloud has refused is not sent again and again, but under a new consent', async () => {
  await saveProfile(true, 'Ida')
  cloud.device = 'tablet'
  await play('ida', 500)
  cloud.device = 'phone'
  await removeAll([])

  cloud.device = 'tablet'
  await submitGame('wald', score(900))
  const requests = vi.spyOn(globalThis, 'fetch')
  for (const points of [901, 902]) await submitGame('wald', score(points))
  expect(requests).not.toHaveBeenCalled()

  cloud.device = 'phone'
  await saveProfile(true, 'Ida')
  cloud.device = 'tablet'
  await play('ida', 903)
  expect(await board()).toEqual(['Ida 903'])
})

test('a consent that the cloud never heard of does not undo a later withdrawal elsewhere', async () => {
  cloud.offline = (_, method) => method === 'PATCH'
  await expect(saveProfile(true, 'Ida')).rejects.toThrow('Keine Verbindung')
  cloud.offline = () => false
  cloud.device = 'tablet'
  await saveProfile(false, '')
  cloud.device = 'phone'
  expect(await loadProfile(true)).toBe(false)
})

test('whoever shares anew finds the values of all devices on the board again', async () => {
  await saveProfile(true, 'Ida')
  cloud.device = 'tablet'
  await play('ida', 500)
  cloud.device = 'phone'
  await removeAll([])
  await saveProfile(true, 'Ida')
  expect(await board()).toEqual([])
  cloud.device = 'tablet'
  await play('ida', 500)
  expect(await board()).toEqual(['Ida 500'])
})

test('withdrawing from many games takes few requests and reports its progress', async () => {
  const games = Array.from({ length: 89 }, (_, i) => ({ cloud: { game: `spiel${i}`, prefix: '' } }))
  await saveProfile(true, 'Ida')
  await submitGame('spiel88', [['spiel88.highscore', '7']])
  const heard: number[] = []
  const requests = vi.spyOn(globalThis, 'fetch')
  await removeAll(games as CatalogEntry[], share => heard.push(share))
  expect(requests.mock.calls.length).toBeLessThan(20)
  expect(heard.at(-1)).toBe(1)
  expect(heard).toEqual([...new Set(heard)].sort())
  expect(await query('spiel88', HIGHSCORE)).toEqual([])
})

test('a clock that was once a year ahead keeps nobody from reading the consent', async () => {
  await saveProfile(true, 'Ida')
  cloud.device = 'tablet'
  vi.useFakeTimers({ now: Date.now() + 365 * 86_400_000, toFake: ['Date'] })
  await loadProfile()
  vi.useRealTimers()
  cloud.device = 'phone'
  await saveProfile(false, '')
  cloud.device = 'tablet'
  expect([shared(), await loadProfile()]).toEqual([true, false])
})
