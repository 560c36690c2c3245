import type { JSHandle } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

/** Clicks a player in the window that `open` makes the page show. */
async function choose(device: Device, player: string, open: () => Promise<unknown>): Promise<void> {
  const [chooser] = await Promise.all([device.context.waitForEvent('page'), open()])
  await chooser.getByRole('button', { name: player }).click()
}

interface WebClient {
  state: object
  auth: typeof import('../local/web-client/firebase-auth.js')
}

/** Puts the provider's modules on the page, where the cloud-save script loads them at run time. */
async function openWithWebClient(device: Device): Promise<JSHandle<WebClient>> {
  const page = await device.open('/anmelden.html')
  const content = `
    import { initializeApp } from '/firebasejs/10.12.2/firebase-app.js'
    import * as auth from '/firebasejs/10.12.2/firebase-auth.js'
    window.client = { auth, state: auth.getAuth(initializeApp({ apiKey: 'local' })) }`
  await page.addScriptTag({ type: 'module', content })
  return page.waitForFunction(() => (window as unknown as { client: WebClient }).client)
}

async function signInWithWebClient(device: Device, player: string): Promise<string> {
  const client = await openWithWebClient(device)
  const signIn = client.evaluateHandle(async ({ auth, state }) => {
    const { user } = await auth.signInWithPopup(state as never, new auth.GoogleAuthProvider())
    return user.getIdToken()
  })
  await choose(device, player, () => Promise.resolve())
  return (await signIn).jsonValue()
}

/** As the account script does it: with the portal's sign-in window. */
async function signInWithPortal(device: Device, player: string) {
  const page = await device.open('/sync/catalog.json')
  await choose(device, player, () =>
    page.evaluate(() => {
      const answer = new Promise(done => addEventListener('message', event => done(event.data)))
      Object.assign(window, { answer })
      open(`/anmelden.html?o=${encodeURIComponent(origin)}`, 'velmora-login', 'width=440,height=640')
    }),
  )
  return page.evaluate(
    () => (window as unknown as { answer: Promise<{ type: string; token: string; user: object }> }).answer,
  )
}

const portal = (token: string, action: string, body?: object) =>
  fetch(`${site.url}/cms/api.php?action=${action}`, {
    headers: { Authorization: `Bearer ${token}` },
    ...(body && { method: 'POST', body: JSON.stringify(body) }),
  })

test('two devices sign in as two players, by either window, and a restart keeps their saves', async () => {
  const [first, second] = [await site.newDevice(), await site.newDevice()]
  const idToken = await signInWithWebClient(first, 'Mara')
  const { type, token, user } = await signInWithPortal(second, 'Jonas')
  expect(type).toBe('velmora-login')
  expect(user).toMatchObject({ name: 'Jonas' })

  await portal(idToken, 'saves_put', { game: 'pukari', d: '{"from":"Mara"}', t: 5 })
  await portal(token, 'saves_put', { game: 'pukari', d: '{"from":"Jonas"}', t: 6 })
  await site.restart()
  expect(await (await portal(idToken, 'saves_get&game=pukari')).json()).toMatchObject({
    d: '{"from":"Mara"}',
  })
  expect(await (await portal(token, 'saves_get&game=pukari')).json()).toMatchObject({ d: '{"from":"Jonas"}' })
  expect([...first.errors, ...second.errors]).toEqual([])
})

test('a device that was signed in is known to the web client, until its account is gone', async () => {
  const device = await site.newDevice()
  const { uid, idToken } = await device.signIn('Aylin')
  const known = async () =>
    (await openWithWebClient(device)).evaluate(
      ({ auth, state }) =>
        new Promise(done => auth.onAuthStateChanged(state as never, user => done(user?.uid))),
    )
  expect(await known()).toBe(uid)
  const remove = `${site.url}/identitytoolkit.googleapis.com/v1/accounts:delete`
  expect((await fetch(remove, { method: 'POST', body: JSON.stringify({ idToken }) })).status).toBe(200)
  expect(await known()).toBeUndefined()
})

test('the sign-in window answers only pages of ours', async () => {
  const { page } = await site.newDevice()
  for (const stranger of ['https://example.org', '"><script>document.title="!"</script>', 'null']) {
    const response = await page.goto(`/anmelden.html?o=${encodeURIComponent(stranger)}`)
    expect(response?.status()).toBe(403)
    expect(await page.getByRole('button').count()).toBe(0)
    expect(await page.content()).not.toContain(stranger)
  }
})

test('the pages that stand answer, and the start page leads to them', async () => {
  const page = await (await site.newDevice()).open('/')
  const links = await page
    .getByRole('link')
    .evaluateAll(all => all.map(link => (link as HTMLAnchorElement).href))
  expect(links).toContain(`${site.url}/pukari/`)
  for (const address of links) expect((await fetch(address)).status).toBe(200)
})

test('the radio plays', async () => {
  const page = await (await site.newDevice()).open('/anmelden.html')
  await page.evaluate(() => {
    const radio = new Audio('/radio/stream/bernsteinfeld')
    Object.assign(globalThis, { radio })
    return radio.play()
  })
  await expect.poll(() => page.evaluate('radio.currentTime')).toBeGreaterThan(0.1)
})
