import { beforeEach, expect, test, vi } from 'vitest'
import '../../cloud/velmora-chat.ts'
import type { BoardScript } from '../../cloud/shared/board.ts'
import type { Commit } from '../../cloud/shared/firestore.ts'
import { saveProfile } from '../../cloud/velmora-board/consent.ts'
import { submitGame } from '../../cloud/velmora-board/entries.ts'
import { putUserDoc } from '../../cloud/velmora-board/user-docs.ts'
import { removeAll } from '../../cloud/velmora-board/withdrawal.ts'
import { dayNum } from '../../cloud/velmora-engage/days.ts'
import { dailyBody, friendBody, profileBody } from '../../cloud/velmora-engage/records.ts'
import { statCommit } from '../../cloud/velmora-engage/stats.ts'
import { type FakeCloud, fakeCloud } from '../../local/fake-cloud.ts'
import { cleanUp } from './leftovers.ts'

const ida = { uid: 'ida', token: 'ida', name: '', project: 'test' }
const boards = () => cloud.documents().filter(path => path.startsWith('boards/'))

let cloud: FakeCloud
beforeEach(async () => {
  cloud = fakeCloud()
  cloud.catalog = [{ cloud: { game: 'wald', prefix: 'wald.' } }]
  vi.stubGlobal('VelmoraBoard', { removeAll } as Partial<BoardScript>)
  await saveProfile(true, 'Ida')
  await submitGame('wald', [['wald.highscore', '5']])
})

test('deleting an account deletes all that the player wrote into the database', async () => {
  const { FS } = VelmoraCloud!
  const played = { g: { wald: Date.UTC(2026, 0, 2) }, d: [20260102, 20260103] }
  await putUserDoc('ach', { ...played, h: [20260103] })
  const commits: Commit[] = [
    dailyBody(FS, 'ida', 20260103, 'Ida', 5, 'desc', 'wald'),
    friendBody(FS, 'ida', 'ben', 'Ben'),
    profileBody(FS, 'ida', { n: 'Ida' }),
    VelmoraChat!.sendBody(FS, 'g-wald', 'ida', 'Ida', 'Hallo').body,
    ...played.d.map(day => statCommit(FS, 'ida', 'wald', day, 60)),
  ]
  for (const body of commits) {
    const headers = { Authorization: 'Bearer ida' }
    const answer = await fetch(`${FS.slice(0, -1)}:commit`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    })
    expect(answer.ok).toBe(true)
  }
  // the account is deleted on another device than it was played on
  cloud.device = 'tablet'
  await cleanUp(ida)
  expect(cloud.documents()).toEqual(['chat_last/ida'])
})

test('play times go although the achievements have forgotten their days', async () => {
  const { FS } = VelmoraCloud!
  const d = Array.from({ length: 400 }, (_, day) => dayNum(new Date(2025, 5, 1 + day)))
  await putUserDoc('ach', { g: { wald: Date.UTC(2025, 0, 2) }, d })
  const body = JSON.stringify(statCommit(FS, 'ida', 'wald', 20250329, 60))
  const headers = { Authorization: 'Bearer ida' }
  expect((await fetch(`${FS.slice(0, -1)}:commit`, { method: 'POST', headers, body })).ok).toBe(true)
  await cleanUp(ida)
  expect(cloud.documents()).toEqual([])
})

test('a game that another device tried last goes, though the achievements have not heard of it', async () => {
  const { FS } = VelmoraCloud!
  cloud.catalog = [...cloud.catalog, { cloud: { game: 'see', prefix: 'see.' } }]
  await putUserDoc('ach', { g: { wald: Date.UTC(2026, 0, 2) }, d: [20260103] })
  const body = JSON.stringify(statCommit(FS, 'ida', 'see', 20260103, 60))
  const headers = { Authorization: 'Bearer ida' }
  expect((await fetch(`${FS.slice(0, -1)}:commit`, { method: 'POST', headers, body })).ok).toBe(true)
  await cleanUp(ida)
  expect(cloud.documents()).toEqual([])
})

test('a wrong clock or a first play of long ago costs few requests', async () => {
  const games = Array.from({ length: 50 }, (_, game) => [`g${game}`, 1])
  await putUserDoc('ach', { g: Object.fromEntries(games), d: [20260103] })
  const asking = vi.spyOn(globalThis, 'fetch')
  await cleanUp(ida)
  expect(asking.mock.calls.length).toBeLessThan(40)
  asking.mockRestore()
})

test('years of play go although a request gets lost on the way', async () => {
  await putUserDoc('ach', { g: { wald: Date.UTC(2026, 0, 2) }, d: [20260103] })
  const { fetch } = globalThis
  let lost = 0
  vi.stubGlobal('fetch', (url: string, options?: RequestInit) => {
    const loses = lost === 0 && String(options?.body).includes('/stats/')
    if (!loses) return fetch(url, options)
    lost++
    return Promise.reject(new TypeError('offline'))
  })
  await cleanUp(ida)
  expect(lost).toBe(1)
})

test.each([
  ['the boards', (url: string) => url.endsWith(':commit')],
  ['the games', (url: string) => url === 'sync/catalog.json'],
])('while %s are out of reach, the account has to stay', async (_, offline) => {
  cloud.offline = offline
  await expect(cleanUp(ida)).rejects.toThrow('deshalb besteht dein Konto noch')
  expect(boards()).toHaveLength(1)
  cloud.offline = () => false
  await cleanUp(ida)
  expect(boards()).toEqual([])
})
