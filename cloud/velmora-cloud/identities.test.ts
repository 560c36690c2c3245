import { beforeEach, expect, test, vi } from 'vitest'
import { openDeviceStore } from './device-store.ts'
import { fakeStorage } from './fakes.ts'
import { createIdentities } from './identities.ts'
import { readTag } from './options.ts'
import { appUser } from './rest-user.ts'
import { changeSignIn, createState } from './state.ts'

const minute = 60_000

/** The sign-in service and the portal: each refresh token "rt" speaks for the user "rt", and is renewed once. */
let refreshes: string[]
/** What the portal knows of the accounts behind its tokens. */
let shared: Record<string, string>
let beforeToken = async () => {}
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: 0 })
  refreshes = []
  shared = {}
  beforeToken = async () => {}
  vi.stubGlobal('fetch', async (address: string, { body, headers }: RequestInit = {}) => {
    if (address.includes('lookup')) return Response.json({ users: [{ displayName: 'Name' }] })
    if (address.includes('account_')) {
      const rt = shared[new Headers(headers).get('Authorization')!.slice(7)]
      return address.includes('account_fbrt') && rt
        ? Response.json({ rt })
        : new Response('', { status: 404 })
    }
    const rt = new URLSearchParams(String(body)).get('refresh_token')!
    refreshes.push(rt)
    await beforeToken()
    const token = `${rt}#${refreshes.length}`
    return Response.json({ id_token: token, user_id: rt, refresh_token: `${rt}'`, expires_in: '3600' })
  })
})

function openIdentities(entries: Record<string, string>, app = false, saves = true) {
  const storage = fakeStorage(entries)
  const getAttribute = (name: string) => (name === 'data-sync' && !saves ? 'off' : null)
  const state = createState(readTag({ src: 'https://site.test/cloud/velmora-cloud.js', getAttribute }))
  return { storage, state, identities: createIdentities(state, openDeviceStore(storage), app) }
}

test('a token serves for an hour less a minute, and is renewed before', async () => {
  const user = appUser('mara')
  expect(await user.getIdToken()).toBe('mara#1')
  vi.setSystemTime(30 * minute)
  expect(await user.getIdToken()).toBe('mara#1')
  // still good, so that a page that is being left needs no request for it
  vi.setSystemTime(56 * minute)
  expect(await user.getIdToken()).toBe('mara#1')
  await vi.waitFor(async () => expect(await user.getIdToken()).toBe("mara'#2"))
  vi.setSystemTime(115.5 * minute)
  expect(await user.getIdToken()).toMatch(/#3$/)
})

test('a token that arrives after signing out stores nothing', async () => {
  const { storage, state, identities } = openIdentities({ 'velmora-cloud-rt': 'mara' }, true)
  const user = await identities.loadSdk()
  await user!.getIdToken()
  expect(storage.getItem('velmora-cloud-rt')).toBe("mara'")

  vi.setSystemTime(60 * minute)
  beforeToken = async () => {
    storage.removeItem('velmora-cloud-rt')
    changeSignIn(state, null)
  }
  await user!.getIdToken()
  expect(storage.getItem('velmora-cloud-rt')).toBeNull()
})

test("the community pages get the account of today's portal sign-in", async () => {
  const portalUser = JSON.stringify({ name: 'Mara', picture: '' })
  const { storage, state, identities } = openIdentities({
    'velmora-rating-token': 'A',
    'velmora-rating-user': portalUser,
  })
  expect(await identities.account()).toBeNull()
  expect(state.identity).toMatchObject({ uid: 'own', displayName: 'Mara' })
  shared = { A: 'mara', B: 'jonas' }
  expect(await identities.account()).toMatchObject({ uid: 'mara', name: 'Name' })

  for (const key of ['velmora-rating-token', 'velmora-cloud-rt']) storage.removeItem(key)
  expect(await identities.account()).toBeNull()
  storage.setItem('velmora-rating-token', 'B')
  expect(await identities.account()).toMatchObject({ uid: 'jonas' })
})

test("a page on which nobody is signed in doesn't wait for the provider's library", async () => {
  const { identities } = openIdentities({})
  expect(await identities.loadSdk()).toBeNull()
})

test("a stored sign-in does without the provider's library where a network keeps that away", async () => {
  vi.useFakeTimers()
  const others = fetch
  vi.stubGlobal('fetch', (address: string, options?: RequestInit) =>
    address.includes('firebasejs') ? new Promise(() => {}) : others(address, options),
  )
  const { identities } = openIdentities({ 'velmora-cloud-on': '1', 'velmora-cloud-rt': 'mara' })
  const account = identities.account()
  await vi.advanceTimersByTimeAsync(5000)
  expect(await account).toMatchObject({ uid: 'mara' })
})

test('a page tells of a lost line only until somebody answers, even if that is a no', async () => {
  const { state, identities } = openIdentities({ 'velmora-rating-token': 'A' }, false, false)
  const others = fetch
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  expect(await identities.account()).toBeNull()
  expect(state.lastError).toBe('Keine Verbindung')
  vi.stubGlobal('fetch', others)
  expect(await identities.account()).toBeNull()
  expect(state.lastError).toBe('')
})

test('another account in another tab ends the identity of this one', async () => {
  const { storage, state, identities } = openIdentities({ 'velmora-cloud-rt': 'mara' }, true)
  await identities.loadSdk()
  const { signIns } = state
  storage.setItem('velmora-cloud-rt', 'jonas')
  expect(identities.holds()).toBe(false)
  expect(await (await identities.loadSdk())!.getIdToken()).toMatch(/^jonas/)
  expect(state.signIns).toBeGreaterThan(signIns)
})
