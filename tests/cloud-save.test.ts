import type { Page, Route } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type {} from '../cloud/shared/cloud-script.ts'
import { unpack } from '../cloud/velmora-cloud/document.ts'
import type { Game } from '../pukari/src/game/game.ts'
import { keys, newSave, serialize } from '../pukari/src/logic/save.ts'
import { type Device, type Player, type Site, startSite } from './site.ts'

declare const __pukari: Game

let site: Site
beforeAll(async () => {
  site = await startSite()
})

/**
 * A page with a small game that reads its save once. A stubborn one writes its old state whenever the page
 * goes, and asks whether to leave at all.
 */
const gamePage = (attributes: string) => `<!doctype html>
  <html lang="de"><meta charset="utf-8"><title>Probe</title><body>
  <script>
    window.progress = localStorage.getItem('probe.slot1')
    if (location.hash === '#stur') {
      addEventListener('pagehide', () => localStorage.setItem('probe.slot1', progress))
      addEventListener('beforeunload', event => event.preventDefault())
    }
  </script>
  <script defer src="/cloud/velmora-cloud.js" data-game="probe" data-board="off" ${attributes}></script>`

/** Players come by a link, and what they press before is no sign that they play. */
async function openGame(
  device: Device,
  { hash = '', attributes = 'data-prefix="probe."' } = {},
): Promise<Page> {
  await device.context.route('**/probe.html', route =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body: gamePage(attributes) }),
  )
  const link = `<a href="/probe.html${hash}">Probe</a>`
  await device.context.route('**/spiele.html', route =>
    route.fulfill({ contentType: 'text/html', body: link }),
  )
  const page = await device.open('/spiele.html')
  await page.click('a')
  await page.waitForURL('**/probe.html*')
  return page
}

async function synced(page: Page): Promise<void> {
  // a page that has just reloaded shows its game first
  await page.waitForFunction(() => 'VelmoraCloud' in globalThis)
  await page.evaluate(() => VelmoraCloud!.sync(false, true))
}
const write = (page: Page, value: string, key = 'probe.slot1') =>
  page.evaluate(([key, value]) => localStorage.setItem(key!, value!), [key, value])
const read = (page: Page, key = 'probe.slot1') => page.evaluate(key => localStorage.getItem(key), key)

/** The game has started from this save, which may take the page a second start. */
const gameHas = (page: Page, progress: string) =>
  page.waitForFunction(expected => (window as { progress?: string }).progress === expected, progress)

async function cloudValue({ portalToken }: Player, key = 'probe.slot1', name = 'probe') {
  const response = await fetch(`${site.url}/cms/api.php?action=saves_get&game=${name}`, {
    headers: { Authorization: `Bearer ${portalToken}` },
  })
  return response.ok ? (await unpack((await response.json()).d))[key]?.v : undefined
}

async function fillOlderStore({ uid, idToken }: Player, game: string, key: string, v: string) {
  const document = JSON.stringify({ [key]: { v, t: 5 } })
  const database = `${site.url}/v1/projects/ludovista-local/databases/(default)/documents`
  await fetch(`${database}/users/${uid}/saves/${game}`, {
    method: 'PATCH',
    headers: { Authorization: `Bearer ${idToken}` },
    body: JSON.stringify({ fields: { d: { stringValue: document } } }),
  })
}

async function devicesOf(name: string): Promise<[Device, Device, Player]> {
  const [first, second] = [await site.newDevice(), await site.newDevice()]
  await first.signIn(name)
  return [first, second, await second.signIn(name)]
}

test('what was played on one device goes on with the other, and what was deleted is gone', async () => {
  const [phone, desktop] = await devicesOf('Eins')
  const onPhone = await openGame(phone)
  await write(onPhone, 'Dorf 3')
  await synced(onPhone)

  const onDesktop = await openGame(desktop)
  await gameHas(onDesktop, 'Dorf 3')
  await write(onDesktop, 'Dorf 4')
  await synced(onDesktop)
  await synced(onPhone)
  expect(await read(onPhone)).toBe('Dorf 4')

  await onPhone.evaluate(() => localStorage.removeItem('probe.slot1'))
  await synced(onPhone)
  await synced(onDesktop)
  expect(await read(onDesktop)).toBeNull()
})

test('two devices that were both played on without a network lose nothing', async () => {
  const [phone, desktop, player] = await devicesOf('Zwei')
  const pages = [await openGame(phone), await openGame(desktop)] as const
  for (const page of pages) await synced(page)
  for (const { context } of [phone, desktop]) await context.setOffline(true)
  await write(pages[0], 'auf dem Telefon')
  await write(pages[0], 'nur hier', 'probe.slot2')
  await write(pages[1], 'später am Rechner')
  await synced(pages[0])
  for (const { context } of [phone, desktop]) await context.setOffline(false)
  for (const page of [...pages, pages[0]]) await synced(page)
  for (const page of pages) {
    expect(await read(page)).toBe('später am Rechner')
    expect(await read(page, 'probe.slot2')).toBe('nur hier')
  }
  expect(await cloudValue(player, 'probe.slot1', 'probe__alt')).toBe('auf dem Telefon')
})

test("siblings who share a tablet each find their own game there, and nobody's gives way at home", async () => {
  const [phone, tablet] = [await site.newDevice(), await site.newDevice()]
  const players = { Mia: await phone.signIn('Mia'), Jonas: await tablet.signIn('Jonas') }
  const onPhone = await openGame(phone)
  await write(onPhone, 'Mias Wochen')
  await synced(onPhone)
  const onTablet = await openGame(tablet)
  await write(onTablet, 'Jonas am Abend')
  await synced(onTablet)

  await onTablet.evaluate(() => VelmoraCloud!.signOut())
  // an open game would hear of the sign-in and begin anew by itself
  await tablet.open('/anmelden.html')
  await tablet.signIn('Mia')
  await gameHas(await openGame(tablet), 'Mias Wochen')
  await synced(onPhone)
  expect(await read(onPhone)).toBe('Mias Wochen')
  expect(await cloudValue(players.Mia)).toBe('Mias Wochen')
  expect(await cloudValue(players.Jonas)).toBe('Jonas am Abend')
})

test('whoever plays without an account finds the own game when a sibling has signed in and out, in all tabs', async () => {
  const [phone, tablet] = [await site.newDevice(), await site.newDevice()]
  await phone.signIn('Ben')
  const onPhone = await openGame(phone)
  await write(onPhone, 'Ben am Morgen')
  await synced(onPhone)
  await write(await openGame(tablet), 'Idas Wochen')

  await tablet.open('/anmelden.html')
  await tablet.signIn('Ben')
  const onTablet = await openGame(tablet)
  await gameHas(onTablet, 'Ben am Morgen')
  await write(onTablet, 'Ben am Abend')
  await synced(onTablet)
  const olderTab = await tablet.context.newPage()
  await olderTab.goto('/probe.html')
  await gameHas(olderTab, 'Ben am Abend')
  await onTablet.evaluate(() => VelmoraCloud!.signOut())
  await gameHas(await openGame(tablet), 'Idas Wochen')
  await gameHas(olderTab, 'Idas Wochen')

  await tablet.signIn('Ben')
  await gameHas(await openGame(tablet), 'Ben am Abend')
})

test('who signs out on the title hands the tablet over with the game of those who play without an account', async () => {
  const tablet = await site.newDevice({ viewport: { width: 390, height: 844 }, hasTouch: true, blind: true })
  const adventure = (name: string) => {
    const save = newSave({ name })
    return serialize({ ...save, flags: { ...save.flags, introDone: true } })
  }
  const { page } = tablet
  await write(await tablet.open('/anmelden.html'), adventure('Mila'), keys.v2(1))
  const offers = async (name: string) => {
    await page.locator('#title .press').tap({ timeout: 120_000 })
    await page
      .locator('#title .item')
      .filter({ hasText: `Fortsetzen${name}` })
      .waitFor()
  }
  await page.goto('/pukari/')
  await offers('Mila')
  await tablet.open('/anmelden.html')
  await fillOlderStore(await tablet.signIn('Jonas'), 'pukari', keys.v2(1), adventure('Jonas'))
  await page.goto('/pukari/')
  await offers('Jonas')
  await page.getByText('Spielstand sichern').first().tap()
  await page.getByRole('button', { name: 'Abmelden' }).tap()
  await offers('Mila')
})

test('ten minutes on a new tablet give way to weeks of play, and are kept', async () => {
  const [phone, tablet] = [await site.newDevice(), await site.newDevice()]
  const player = await phone.signIn('Lena')
  const weeks = 'Wochen '.repeat(1000)
  const onPhone = await openGame(phone)
  await write(onPhone, weeks)
  await synced(onPhone)

  await write(await openGame(tablet), 'zehn Minuten')
  await tablet.open('/anmelden.html')
  await tablet.signIn('Lena')
  await gameHas(await openGame(tablet), weeks)
  await synced(onPhone)
  expect(await read(onPhone)).toBe(weeks)
  expect(await cloudValue(player, 'probe.slot1', 'probe__alt')).toBe('zehn Minuten')
})

test('a save that is under way when the account changes stays with its account', async () => {
  const [device] = await devicesOf('Drei')
  const page = await openGame(device)
  await synced(page)
  let answer = () => {}
  const asked = new Promise<void>(reached => {
    const hold = async (route: Route) => {
      reached()
      await new Promise<void>(done => {
        answer = done
      })
      await route.fallback()
    }
    device.context.route('**/*saves_get*', hold, { times: 1 })
  })
  const pass = page.evaluate(() => VelmoraCloud!.sync(false, true))
  await asked
  const next = await device.signIn('Vier')
  await write(page, 'von Vier')
  answer()
  await pass
  await expect.poll(() => cloudValue(next)).toBe('von Vier')
  expect(await cloudValue(site.player('Drei'))).toBeUndefined()
})

test('a newer save survives the game that it replaces', async () => {
  const [phone, desktop, player] = await devicesOf('Fünf')
  const onDesktop = await openGame(desktop, { hash: '#stur' })
  await onDesktop.evaluate(() => {
    localStorage.setItem('probe.slot1', 'alt')
    Object.assign(window, { progress: 'alt' })
  })
  await synced(onDesktop)
  await desktop.open('/anmelden.html')
  const onPhone = await openGame(phone)
  await gameHas(onPhone, 'alt')
  await write(onPhone, 'neu')
  await synced(onPhone)

  await desktop.context.route('**/*saves_get*', async route => {
    // meanwhile somebody plays, so that the page asks
    await onDesktop.keyboard.press('ArrowLeft')
    await route.fallback()
  })
  await openGame(desktop, { hash: '#stur' })
  // asked whether to leave, the player would rather stay
  onDesktop.on('dialog', dialog => dialog.dismiss())
  const takeOver = onDesktop.getByRole('button', { name: 'Jetzt übernehmen' })
  await takeOver.waitFor()
  await write(onDesktop, 'alt, und noch einmal gespeichert')
  await takeOver.click()
  await gameHas(onDesktop, 'neu')
  await synced(onDesktop)
  expect(await read(onDesktop)).toBe('neu')
  expect(await cloudValue(player)).toBe('neu')
})

test('taking over a newer save of one slot keeps what was just played in another', async () => {
  const device = await site.newDevice({ blind: true })
  await fillOlderStore(await device.signIn('Dreizehn'), 'pukari', keys.v2(2), 'von anderswo')
  const [slot, text] = [keys.v2(1), serialize(newSave({ name: 'Mara' }))]
  await write(await device.open('/anmelden.html'), text, slot)

  let comes = () => {}
  const playing = new Promise<void>(done => {
    comes = done
  })
  // on a weak line the game is there long before its cloud saves
  await device.context.route('**/velmora-cloud.js*', route => playing.then(() => route.fallback()))
  const { page } = device
  await page.goto('/pukari/', { waitUntil: 'commit' })
  await page.click('#title .press', { timeout: 120_000 })
  await page.getByRole('button', { name: 'Fortsetzen' }).click()
  await page.waitForFunction(() => __pukari.state === 'world', undefined, { timeout: 120_000 })
  await page.evaluate(() => {
    __pukari.save.coins = 777
  })
  comes()
  await page.getByRole('button', { name: 'Jetzt übernehmen' }).click()
  await page.waitForFunction(() => '__pukari' in globalThis && __pukari.state === 'title', undefined, {
    timeout: 120_000,
  })
  expect(JSON.parse((await read(page, slot))!).coins).toBe(777)
})

test.each([
  ['in another tab', () => {}],
  [
    'to which its player goes back',
    () => {
      // a page that sleeps meanwhile hears of nothing
      addEventListener('storage', event => event.stopImmediatePropagation(), { capture: true })
      const wake = () => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))
      setInterval(() => localStorage.getItem('velmora-cloud-on') ?? wake(), 100)
    },
  ],
])('a game %s puts nothing back when the account is deleted and the device emptied', async (_, open) => {
  const device = await site.newDevice()
  await device.signIn('Neunzehn')
  const game = await openGame(device, { hash: '#stur' })
  await write(game, 'Dorf 3')
  await game.evaluate(() => Object.assign(window, { progress: 'Dorf 3' }))
  await game.evaluate(open)

  const page = await device.context.newPage()
  await page.goto('/konto-loeschen.html')
  await page.getByLabel('Zum Bestätigen tippe').fill('LÖSCHEN')
  await page.getByRole('button', { name: 'Konto endgültig löschen' }).click()
  await page.getByText('Die Spielstände auf diesem Gerät wurden ebenfalls gelöscht.').waitFor()
  await game.waitForFunction(() => (window as { progress?: string | null }).progress === null)
  expect(await read(page)).toBeNull()
})

test('a game that stays on the device when its account is deleted outlasts the evening of a sibling', async () => {
  const [phone, tablet] = [await site.newDevice(), await site.newDevice()]
  await phone.signIn('Zweiundzwanzig')
  const onPhone = await openGame(phone)
  await write(onPhone, 'am Telefon')
  await synced(onPhone)
  await tablet.signIn('Einundzwanzig')
  const game = await openGame(tablet)
  await write(game, 'am Tablet')
  await synced(game)

  const page = await tablet.open('/konto-loeschen.html')
  await page.getByLabel('Zum Bestätigen tippe').fill('LÖSCHEN')
  await page.getByRole('checkbox').uncheck()
  await page.getByRole('button', { name: 'Konto endgültig löschen' }).click()
  await page.getByText('Spielstände auf diesem Gerät bleiben bestehen.').waitFor()

  await tablet.signIn('Zweiundzwanzig')
  const onTablet = await openGame(tablet)
  await gameHas(onTablet, 'am Telefon')
  await onTablet.evaluate(() => VelmoraCloud!.signOut())
  await onTablet.reload()
  await gameHas(onTablet, 'am Tablet')
})

const hide = (page: Page) =>
  page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' })
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
  })

test.each([
  ['is hidden', 'Sechs', hide],
  ['goes', 'Zwölf', (page: Page) => page.goto('/anmelden.html')],
])('a save reaches the cloud, however large, when its page %s', async (_, name, leave) => {
  const device = await site.newDevice()
  const player = await device.signIn(name)
  const page = await openGame(device)
  await synced(page)
  const large = Array.from({ length: 9000 }, (_, at) => (at * at) % 977).join(' ')
  await write(page, large)
  await leave(page)
  await expect.poll(async () => (await cloudValue(player)) === large).toBe(true)
})

test.each([
  ['is hidden', 'Vierzehn', 'visibilitychange', hide],
  ['goes', 'Fünfzehn', 'pagehide', (page: Page) => page.goto('/anmelden.html')],
])(
  'what a game saves when it hears that its page %s reaches the cloud, too',
  async (_, name, event, leave) => {
    const device = await site.newDevice()
    const player = await device.signIn(name)
    const page = await openGame(device)
    await synced(page)
    await page.evaluate(event => {
      localStorage.setItem('probe.slot1', 'kurz davor')
      addEventListener(event, () => localStorage.setItem('probe.slot1', 'im letzten Moment'))
    }, event)
    await leave(page)
    await expect.poll(() => cloudValue(player)).toBe('im letzten Moment')
  },
)

test('saves from the older store move to the portal', async () => {
  const device = await site.newDevice()
  const player = await device.signIn('Neun')
  await fillOlderStore(player, 'probe', 'probe.slot1', 'von früher')
  await gameHas(await openGame(device), 'von früher')
  expect(await cloudValue(player)).toBe('von früher')
})

test('the account taken over from an embedding page wins over an earlier Google sign-in', async () => {
  const device = await site.newDevice()
  const { uid } = await device.signIn('Zehn')
  const page = await openGame(device)
  await synced(page)
  expect(await page.evaluate(() => VelmoraCloud!.user()?.uid)).toBe(uid)
  await device.signIn('Elf', 'portal')
  await page.evaluate(() => VelmoraCloud!.refresh(true))
  expect(await page.evaluate(() => VelmoraCloud!.user())).toMatchObject({ uid: 'own', displayName: 'Elf' })
  const { uid: elf } = site.player('Elf')
  expect(await page.evaluate(() => VelmoraCloud!.account())).toMatchObject({ uid: elf, name: 'Elf' })
  await device.open('/anmelden.html')
  await synced(await openGame(device))
  expect(await page.evaluate(() => VelmoraCloud!.user()?.uid)).toBe(elf)
})

test('an app without a sign-in of its own is paired by a browser', async () => {
  const browser = await site.newDevice()
  const player = await browser.signIn('Sieben')
  const app = await site.newDevice({ userAgent: 'Mozilla/5.0 LudovistaApp/3.1' })
  const inApp = await openGame(app)
  const link = await inApp.evaluate(async () => {
    await VelmoraCloud!.firebaseSignIn()
    return VelmoraCloud!.pairInfo()!.link
  })
  const inBrowser = await openGame(browser, { hash: new URL(link).hash })
  await inBrowser.getByRole('button', { name: 'Mit Google anmelden' }).click()
  await inBrowser.getByText('Fertig! Du kannst jetzt zur App zurückkehren.').waitFor()
  expect(new URL(inBrowser.url()).hash).toBe('')

  await inApp.waitForFunction(() => VelmoraCloud!.user()?.displayName === 'Sieben')
  await write(inApp, 'aus der App')
  await synced(inApp)
  expect(await cloudValue(player)).toBe('aus der App')
})

test("a stranger's pairing link says whose account it takes, and is easier to close than to confirm", async () => {
  const device = await site.newDevice({ hasTouch: true })
  await device.signIn('Acht')
  const page = await device.context.newPage()
  await page.clock.install()
  await page.clock.pauseAt(Date.now() + 60_000)
  const code = '0123456789abcdef'.repeat(2)
  await page.goto(`${site.url}/#koppeln=${code}`)
  await page.getByText('dein ganzes Konto: Acht, acht@').waitFor()
  expect(await page.locator(':focus').innerText()).toBe('Schließen')
  const google = page.locator('.velmora-pair button', { has: page.locator('img') })
  for (let taps = 0; taps < 5; taps++) {
    await google.tap({ force: true })
    await page.clock.runFor(500)
  }
  expect(await google.innerText()).toBe('Einen Moment …')
  await page.clock.runFor(1000)
  expect(await google.innerText()).toBe('Mit Google anmelden')

  await page.getByRole('button', { name: 'Schließen' }).tap()
  await expect.poll(() => google.count()).toBe(0)
  const left = `${site.url}/v1/projects/ludovista-local/databases/(default)/documents/pair/${code}`
  expect((await fetch(left)).status).toBe(404)
})

test.each([1, -1])('a browser whose clock is %i hours off can still pair the app', async hours => {
  const device = await site.newDevice()
  await device.signIn('Zehn')
  const page = await device.context.newPage()
  await page.clock.install({ time: Date.now() + 3_600_000 * hours })
  const code = (hours > 0 ? 'a1' : 'b2').repeat(16)
  await page.goto(`${site.url}/#koppeln=${code}`)
  await page.getByRole('button', { name: 'Mit Google anmelden' }).click()
  await page.getByText('Fertig! Du kannst jetzt zur App zurückkehren.').waitFor()
  const left = `${site.url}/v1/projects/ludovista-local/databases/(default)/documents/pair/${code}`
  expect((await fetch(left)).status).toBe(200)
})

/** The store of a game engine's web export: reads or writes one of its files. */
const engineFile = (page: Page, path: string, text?: string) =>
  page.evaluate(
    ([path, text]) =>
      new Promise<{ text: string; folders: unknown[] }>((resolve, reject) => {
        const opening = indexedDB.open('/userfs', 21)
        opening.onupgradeneeded = () =>
          opening.result.createObjectStore('FILE_DATA').createIndex('timestamp', 'timestamp')
        opening.onerror = reject
        opening.onsuccess = () => {
          const transaction = opening.result.transaction('FILE_DATA', 'readwrite')
          const files = transaction.objectStore('FILE_DATA')
          const contents = text && new TextEncoder().encode(text)
          if (contents) files.put({ timestamp: new Date(), mode: 33206, contents }, path)
          const file = files.get(path!)
          const keys = files.getAllKeys()
          transaction.oncomplete = () => {
            opening.result.close()
            const folders = keys.result.filter(key => path!.startsWith(`${key}/`))
            resolve({ text: new TextDecoder().decode(file.result?.contents), folders })
          }
        }
      }),
    [path, text],
  )

test("an engine's files travel with the folders that it needs, and it can't spoil them", async () => {
  const [phone, desktop] = await devicesOf('Acht')
  const attributes = 'data-idb="/userfs" data-idb-files="spiel/"'
  const path = '/userfs/spiel/staende/1.sav'
  const onPhone = await openGame(phone, { attributes })
  await engineFile(onPhone, path, 'Höhle')
  await synced(onPhone)

  // this engine writes its own state over the loaded one as soon as it is there
  await desktop.context.addInitScript(stubbornEngine, path)
  const onDesktop = await openGame(desktop, { attributes })
  await onDesktop.waitForFunction(() => sessionStorage.getItem('starts') === '2')
  await expect
    .poll(() => engineFile(onDesktop, path).catch(() => null))
    .toEqual({ text: 'Höhle', folders: ['/userfs/spiel', '/userfs/spiel/staende'] })
})

function stubbornEngine(path: string): void {
  // on the page before the game's, no engine runs
  if (location.pathname !== '/probe.html') return
  const starts = Number(sessionStorage.getItem('starts')) + 1
  sessionStorage.setItem('starts', String(starts))
  if (starts > 1) return
  const opening = indexedDB.open('/userfs', 21)
  opening.onupgradeneeded = () =>
    opening.result.createObjectStore('FILE_DATA').createIndex('timestamp', 'timestamp')
  opening.onsuccess = function look() {
    const files = opening.result.transaction('FILE_DATA', 'readwrite').objectStore('FILE_DATA')
    const file = files.get(path)
    file.onsuccess = () => {
      if (!file.result) return setTimeout(look)
      files.put({ ...file.result, timestamp: new Date(), contents: new Uint8Array([33]) }, path)
    }
  }
}
