/** The cloud client against the local services, whose access rules are those that go live. */
import { mkdtempSync, rmSync } from 'node:fs'
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { createServices, type Services } from '../../local/services.ts'
import { startServer } from '../../pukari/tools/serve.ts'
import { fakeStorage } from '../velmora-cloud/fakes.ts'
import { createCloud } from './cloud.ts'

const id = 'pukari-ABCDE'

let folder: string
let services: Services
let server: Server
/** The requests so far, each as its last word. */
let asked: string[]

beforeEach(async () => {
  // Only `Date` is faked: it stands still until `pass` moves it, while timers and HTTP requests
  // run for real.
  vi.useFakeTimers({ toFake: ['Date'] })
  asked = []
  folder = mkdtempSync(join(tmpdir(), 'peer-'))
  services = createServices({ folder, site: folder })
  server = await startServer(0, folder, (request, response) => {
    // The path without its query ends in the word that tells requests apart: `/v1/accounts:signUp`
    // gives `signUp`, `/v1/token` gives `token`.
    asked.push(/\w+$/.exec(request.url!.split('?')[0]!)![0])
    return services.handler(request, response)
  })
  const address = `http://localhost:${(server.address() as AddressInfo).port}`
  vi.stubGlobal('FIRE_PEER_EMU', { auth: address, fs: address })
})
afterEach(async () => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // `close` calls back only when the last connection has ended, and fetch may keep some open for
  // reuse.
  server.closeAllConnections()
  await new Promise(done => server.close(done))
  services.close()
  rmSync(folder, { recursive: true })
})

const pass = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000)

/**
 * Replaces fetch itself, so these requests reach neither the server nor `asked`.
 */
const refuseAll = (status: number, message: string) =>
  vi.stubGlobal('fetch', async () => Response.json({ error: { message } }, { status }))

/** A page of the device with this storage; without one, the page is a device of its own. */
async function openPage(storage?: Storage) {
  vi.stubGlobal('localStorage', storage)
  const cloud = createCloud()
  const uid = await cloud.identity.uid()
  return { ...cloud, uid, claim: () => cloud.claims.claim(id, uid) }
}

describe('a device', () => {
  test('keeps its identity for all its pages, and signs in once for all who ask', async () => {
    const storage = fakeStorage()
    const [first, second] = [await openPage(storage), await openPage(storage)]
    expect(second.uid).toBe(first.uid)
    // The first page signs up; the second finds the identity in the storage and only needs a token
    // for it.
    expect(asked).toEqual(['signUp', 'token'])
    pass(59)
    await Promise.all([first.claim(), first.claim(), first.database.get('p2p/abc')])
    // One of them is from the second page's start. After 59 minutes the first page needs a new
    // token too, and its three calls share one request for it.
    expect(asked.filter(request => request === 'token')).toHaveLength(2)
  })

  test('gets a new identity when the old one is refused', async () => {
    const storage = fakeStorage({ ludovistaFire: '{"rt":"long gone","uid":"me"}' })
    const { uid } = await openPage(storage)
    expect(asked).toEqual(['token', 'signUp'])
    expect(JSON.parse(storage.getItem('ludovistaFire')!)).toEqual({ rt: expect.any(String), uid })
  })

  test('asks no more where nobody may sign in anonymously', async () => {
    const { identity, available } = createCloud()
    refuseAll(400, 'ADMIN_ONLY_OPERATION')
    await expect(identity.uid()).rejects.toThrow('ADMIN_ONLY_OPERATION')
    expect(available()).toBe(false)
    vi.unstubAllGlobals()
    // The refusing fetch is gone by now, so `off` comes from the refusal that the identity
    // remembers.
    await expect(identity.uid()).rejects.toThrow('off')
  })
})

describe('a peer id', () => {
  test('belongs to one device until that is silent for a quarter of an hour', async () => {
    const [one, two] = [await openPage(), await openPage()]
    expect([await one.claim(), await two.claim()]).toEqual([true, false])
    // The claim of minute 0 is renewed at minute 14. At minute 28 it is 14 minutes old and still
    // holds; at minute 30 it is 16 minutes old, more than the 15 allowed, and the id is free.
    pass(14)
    expect(await two.claim()).toBe(false)
    expect(await one.claim()).toBe(true)
    pass(14)
    expect([await two.claim(), await two.claims.holder(id)]).toEqual([false, one.uid])
    pass(2)
    expect(await one.claims.holder(id)).toBeNull()
    expect([await two.claim(), await one.claim()]).toEqual([true, false])
    expect(await one.claims.holder(id)).toBe(two.uid)
  })

  test('follows the last call of claim and release, even if an earlier one takes longer', async () => {
    const { claim, claims } = await openPage()
    const late = claim()
    claims.release(id)
    await late
    // `release` returns nothing to wait for and `holder` doesn't queue behind it, so this asks
    // until the id is free.
    await vi.waitFor(async () => expect(await claims.holder(id)).toBeNull())
    await claim()
    claims.release(id)
    expect(await claim()).toBe(true)
    expect(await claims.holder(id)).not.toBeNull()
  })

  test('is found by a device whose clock is wrong', async () => {
    const { claim, uid } = await openPage()
    await claim()
    const { fetch } = globalThis
    // The server shares this process's clock, so the clock is right while a request runs and an
    // hour ahead for the page otherwise. Taken at its word, the page's clock would make the fresh
    // claim 60 minutes old and stale. Requests must not overlap here, or the clock would be set
    // back twice.
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      pass(-60)
      return fetch(...request).finally(() => pass(60))
    })
    pass(60)
    const { claims } = await openPage()
    expect(await claims.holder(id)).toBe(uid)
  })

  test.each([
    [403, false],
    [500, true],
  ])('that cannot be claimed for a status %i leaves the cloud available: %s', async (status, available) => {
    const cloud = await openPage()
    // Comes after the page has opened, as signing in would be refused too. A 403 on the first
    // write marks the claims as blocked; a 500 is only passed on.
    refuseAll(status, 'no')
    await expect(cloud.claim()).rejects.toThrow('no')
    expect(cloud.available()).toBe(available)
  })
})
