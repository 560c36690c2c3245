import { type BrowserContext, chromium, type Frame, type Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type {} from '../cloud/shared/account-script.ts'
import type {} from '../cloud/shared/cloud-script.ts'
import { findBrowser } from '../pukari/tools/browser.js'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
/** The same site under its other name, which makes it another origin. */
let elsewhere: string
beforeAll(async () => {
  site = await startSite()
  elsewhere = site.url.replace('localhost', '127.0.0.1')
})

const account = '<script src="/cloud/velmora-account.js"></script>'
const cloud =
  '<script defer src="/cloud/velmora-cloud.js" data-game="probe" data-prefix="probe." data-board="off"></script>'

/** Serves a page of the given markup under any host that the context asks. */
async function serve(context: BrowserContext, path: string, markup: string): Promise<void> {
  const body = `<!doctype html><html lang="de"><meta charset="utf-8"><title>Probe</title><body>${markup}`
  await context.route(`**${path}`, route => route.fulfill({ contentType: 'text/html; charset=utf-8', body }))
}

async function open(device: Device, markup: string): Promise<Page> {
  await serve(device.context, '/probe.html', markup)
  const page = await device.open('/probe.html')
  await page.waitForFunction(() => globalThis.VelmoraAccount)
  return page
}

const userOf = (page: Page | Frame) => page.evaluate(() => VelmoraAccount!.user()?.name)
const tokenOf = (page: Page | Frame) => page.evaluate(() => VelmoraAccount!.token())

/** Signs in on the page; the window that opens is answered by `answer`. */
async function signIn(
  device: Pick<Device, 'context'>,
  page: Page | Frame,
  answer: (chooser: Page) => Promise<void>,
) {
  const opened = device.context.waitForEvent('page')
  const done = page.evaluate(() => VelmoraAccount!.login())
  await answer(await opened)
  await done
}
const as = (name: string) => (chooser: Page) => chooser.getByRole('button', { name }).click()

/** A page that frames another one, notes what it says, and can speak to it. */
async function frame(
  device: Pick<Device, 'context'>,
  around: string,
  address: string,
): Promise<{ outer: Page; inner: Frame }> {
  await serve(
    device.context,
    '/rahmen.html',
    `<script>
      const heard = []
      addEventListener('message', ({ data }) => heard.push(data))
      const say = (token, user) => frames[0].postMessage({ type: 'velmora-account', token, user }, '*')
    </script><iframe src="${address}"></iframe>`,
  )
  const outer = await device.context.newPage()
  await outer.goto(`${around}/rahmen.html`)
  const inner = outer.frames()[1]!
  await inner.waitForFunction(() => globalThis.VelmoraAccount)
  return { outer, inner }
}
const heard = (outer: Page) => outer.evaluate('heard') as Promise<{ type: string; token?: string }[]>
const say = (outer: Page, token: string, name = '') =>
  outer.evaluate(`say(${JSON.stringify(token)}, ${JSON.stringify(name && { name, picture: '' })})`)

test("a page of ours signs in through the portal's window, and tells what went wrong", async () => {
  const device = await site.newDevice()
  const page = await open(device, `<div id="konto"></div>${account}`)
  await page.evaluate(() => VelmoraAccount!.mount('#konto'))
  const button = page.locator('.lx-acc-b')

  await page.evaluate(() => {
    const { open } = window
    window.open = () => {
      window.open = open
      return null
    }
  })
  await button.click()
  await page.getByText('Das Anmelde-Fenster wurde blockiert. Bitte Pop-ups erlauben.').waitFor()

  await signIn(device, page, async chooser => {
    expect(await button.isDisabled()).toBe(true)
    await chooser.close()
  })
  expect(await button.textContent()).toBe('Anmelden')
  expect(await page.getByRole('alert').count()).toBe(0)

  await signIn(device, page, as('Mara'))
  expect(await userOf(page)).toBe('Mara')
  expect(await button.getAttribute('aria-label')).toBe('Konto von Mara')

  // on a phone the picture is all that the button shows
  await page.setViewportSize({ width: 390, height: 800 })
  const [around, picture] = [await button.boundingBox(), await button.locator('.lx-acc-av').boundingBox()]
  expect(picture!.x - around!.x).toBe(around!.x + around!.width - (picture!.x + picture!.width))
  expect(device.errors).toEqual([])
})

test('on a page with cloud saves one Google sign-in is the account for everything, in every tab', async () => {
  const device = await site.newDevice()
  const page = await open(device, cloud)
  const other = await device.context.newPage()
  await other.goto('/probe.html')
  await other.waitForFunction(() => globalThis.VelmoraAccount)

  await signIn(device, page, as('Jonas'))
  const token = await tokenOf(page)
  expect(token).not.toBe('')
  await expect.poll(() => tokenOf(other)).toBe(token)
  await expect.poll(() => other.evaluate(() => VelmoraCloud!.user()?.displayName)).toBe('Jonas')

  await other.evaluate(() => VelmoraAccount!.logout())
  for (const tab of [page, other]) {
    await expect.poll(() => userOf(tab)).toBeUndefined()
    expect(await tab.evaluate(() => VelmoraCloud!.user())).toBeNull()
  }
  const answer = await fetch(`${site.url}/cms/api.php?action=saves_list`, {
    headers: { Authorization: `Bearer ${token}` },
  })
  expect(answer.status).toBe(401)
  await page.reload()
  await page.waitForTimeout(2000)
  expect(await userOf(page)).toBeUndefined()
})

/**
 * A frame from another site stores things in a place of its own. The automation's list of features that are
 * off takes that from the browser; only the last list on its command line counts.
 */
async function withStoringFrames(use: (device: Pick<Device, 'context'>) => Promise<void>): Promise<void> {
  const context = await chromium.launchPersistentContext('', {
    executablePath: findBrowser()!,
    args: ['--disable-features=HttpsUpgrades'],
  })
  await use({ context }).finally(() => context.close())
}

test('a framed page takes over the account around it and hands back its own', () =>
  withStoringFrames(async device => {
    // games name their things as they like
    await serve(device.context, '/probe.html', `<script>var parent = 'Oma'</script>${cloud}`)
    const { outer, inner } = await frame(device, site.url, `${elsewhere}/probe.html`)
    await expect.poll(() => heard(outer)).toContainEqual({ type: 'velmora-account-hello' })

    const { portalToken } = site.player('Aylin')
    await say(outer, portalToken, 'Aylin')
    await expect.poll(() => userOf(inner)).toBe('Aylin')
    await expect.poll(() => inner.evaluate(() => VelmoraCloud!.user()?.uid)).toBe('own')
    // the game's services make a sign-in of the cloud's own from the account
    expect((await inner.evaluate(() => VelmoraCloud!.account()))?.name).toBe('Aylin')
    await say(outer, '')
    await expect.poll(() => userOf(inner)).toBeUndefined()
    const told = async () => (await heard(outer)).filter(({ type }) => type === 'velmora-account')
    expect(await told()).toEqual([])

    await signIn(device, inner, as('Mara'))
    const token = await tokenOf(inner)
    await inner.evaluate(() => VelmoraAccount!.logout())
    await expect.poll(async () => (await told()).at(-1)).toMatchObject({ token: '', user: null })
    expect((await told())[0]).toMatchObject({ token, user: { name: 'Mara' } })
  }))

test('nobody but the trusted page around a frame is heard', async () => {
  const device = await site.newDevice()
  await serve(device.context, '/probe.html', `${account}<iframe src="/kind.html"></iframe>`)
  await serve(
    device.context,
    '/kind.html',
    `<script>parent.postMessage({ type: 'velmora-account', token: 'kind', user: { name: 'Kind' } }, '*')</script>`,
  )
  const { outer, inner } = await frame(device, 'http://fremd.example', `${site.url}/probe.html`)
  await say(outer, 'fremd', 'Fremd')
  await inner.waitForTimeout(300)
  expect(await tokenOf(inner)).toBe('')
  await signIn(device, inner, as('Mara'))
  expect(await userOf(inner)).toBe('Mara')
  expect(await heard(outer)).toEqual([{ type: 'velmora-account-hello' }])
})

test('an earlier Google sign-in becomes the portal account, once a tab', async () => {
  const device = await site.newDevice()
  await device.signIn('Jonas')
  const page = await open(device, cloud)
  const withoutPortal = (tab: Page) =>
    tab.evaluate(() => {
      localStorage.removeItem('velmora-rating-token')
      localStorage.removeItem('velmora-rating-user')
    })
  await withoutPortal(page)
  expect(await userOf(page)).toBe('Jonas')
  await expect.poll(() => tokenOf(page), { timeout: 5000 }).not.toBe('')

  await withoutPortal(page)
  await page.reload()
  await page.waitForTimeout(2500)
  expect(await tokenOf(page)).toBe('')

  const tab = await device.context.newPage()
  await tab.goto('/probe.html')
  await expect.poll(() => tokenOf(tab), { timeout: 5000 }).not.toBe('')
})

test("the menu shows another site's pages over this one, until they say that they are done", async () => {
  const device = await site.newDevice()
  const { portalToken } = await device.signIn('Mara')
  const page = await open(device, `<div id="konto"></div>${cloud}<iframe src="/kind.html"></iframe>`)
  await serve(
    device.context,
    '/konto.html?embed=1',
    "<button onclick=\"parent.postMessage({ type: 'ludovista:close' }, '*')\">Zurück</button>",
  )
  await serve(
    device.context,
    '/konto-loeschen.html?embed=1',
    `<script>parent.postMessage({ type: 'ludovista:account-deleted' }, '*')</script>`,
  )
  await page.evaluate(base => VelmoraAccount!.mount('#konto', { base }), `${elsewhere}/`)
  const choose = async (name: string) => {
    await page.getByRole('button', { name: 'Konto von Mara' }).press('Enter')
    await page.getByRole('menuitem', { name }).press('Enter')
  }

  await choose('Konto & Übersicht')
  const overlay = page.getByRole('dialog', { name: 'Konto & Übersicht' })
  await overlay.waitFor()
  await page.evaluate(() => postMessage({ type: 'ludovista:close' }, '*'))
  const back = overlay.frameLocator('iframe').getByRole('button', { name: 'Zurück' })
  // the browser drops a press on another site's frame that it has only just put on the screen
  const reached = async () => {
    await back.hover()
    return back.evaluate(button => button.matches(':hover'))
  }
  await expect.poll(reached).toBe(true)
  // the frame goes before it can confirm the click, so there may be nothing to wait for
  back.click().catch(() => {})
  await overlay.waitFor({ state: 'hidden' })
  expect(await page.evaluate(() => document.activeElement?.ariaLabel)).toBe('Konto von Mara')

  expect(await tokenOf(page)).toBe(portalToken)
  await choose('Konto löschen')
  await expect.poll(() => userOf(page)).toBeUndefined()
  await page.keyboard.press('Escape')
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('achievements reached on one device show in the menu of the other', async () => {
  const [phone, desktop] = [await site.newDevice(), await site.newDevice()]
  const { portalToken } = await phone.signIn('Jonas', 'portal')
  await desktop.signIn('Jonas', 'portal')
  const puts: string[] = []
  phone.context.on('request', request => request.url().includes('saves_put') && puts.push(request.url()))
  const onPhone = await open(phone, account)
  const push = (value: string) => onPhone.evaluate(text => VelmoraAccount!.pushSummary('lx-ach', text), value)
  await push('{"d":3,"t":12}')
  await push('{"d":3,"t":12}')
  expect(puts).toHaveLength(1)

  const onDesktop = await open(desktop, `<div id="konto"></div>${account}`)
  await onDesktop.evaluate(() => {
    localStorage.setItem('lx-ach', '{"d":0,"t":0}')
    VelmoraAccount!.mount('#konto')
  })
  await onDesktop.getByRole('button', { name: 'Konto von Jonas' }).click()
  await onDesktop.getByText('3 von 12 Erfolgen').waitFor()
  expect(await onDesktop.getByRole('progressbar', { name: 'Spiele' }).getAttribute('aria-valuenow')).toBe(
    '25',
  )

  const packed = { game: 'home', d: 'z:H4sIAAAAAAAAA6uuBQBDv6ajAgAAAA==', t: 1 }
  await fetch(`${site.url}/cms/api.php?action=saves_put`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${portalToken}` },
    body: JSON.stringify(packed),
  })
  await push('{"d":4,"t":12}')
  expect(puts).toHaveLength(1)
})

test('the menu stays on the screen, and off the bars of the page', async () => {
  const device = await site.newDevice({ viewport: { width: 360, height: 640 }, reducedMotion: 'reduce' })
  await device.signIn('Mara', 'portal')
  const bar = '<nav style="position: fixed; inset: auto 0 0; height: 80px">Radio</nav>'
  const menuAt = async (place: string, more = '') => {
    const page = await open(
      device,
      `<div id="konto" style="position: fixed; ${place}"></div>${more}${account}`,
    )
    await page.evaluate(() => VelmoraAccount!.mount('#konto'))
    await page.locator('.lx-acc-b').click()
    const { x, y, width, height } = (await page.getByRole('menu').locator('..').boundingBox())!
    expect(x).toBeGreaterThanOrEqual(8)
    expect(x + width).toBeLessThanOrEqual(352)
    return { top: y, bottom: y + height }
  }
  expect(await menuAt('right: 0; top: 320px')).toMatchObject({ top: 370, bottom: 632 })
  expect(await menuAt('left: 0; top: 320px', bar)).toMatchObject({ bottom: 312 })
  expect((await menuAt('left: 100px; top: 10px', bar)).bottom).toBeLessThanOrEqual(560)
})

/** Some browsers let a window open only before anything else happens after the click. */
function openAtOnceOnly(): void {
  const { open } = window
  let clicked = false
  addEventListener(
    'click',
    () => {
      clicked = true
      setTimeout(() => (clicked = false))
    },
    { capture: true },
  )
  window.open = (...what) => (clicked ? open.apply(window, what) : null)
}

test.each([
  ['/ranglisten.html', 'Mit Google anmelden'],
  ['/konto.html', 'Mit Google speichern'],
])('%s: the first press signs in, however slowly the sign-in arrives', async (path, label) => {
  const device = await site.newDevice()
  await device.context.addInitScript(openAtOnceOnly)
  let arrive = () => {}
  const arrived = new Promise<void>(resolve => {
    arrive = resolve
  })
  await device.context.route('**/firebase-auth.js', route => arrived.then(() => route.continue()))
  const page = await device.open(path)
  await page.getByRole('button', { name: 'Einen Moment …' }).waitFor()
  expect(await page.getByRole('button', { name: label }).count()).toBe(0)
  arrive()

  const chooser = device.context.waitForEvent('page')
  await page.getByRole('button', { name: label }).click()
  await as('Mara')(await chooser)
  await expect.poll(() => page.evaluate(() => VelmoraCloud!.user()?.displayName)).toBe('Mara')
  expect(device.errors).toEqual([])
})

test('a page says in German why nobody could sign in', async () => {
  const device = await site.newDevice()
  const page = await device.open('/ranglisten.html')
  const press = () => page.getByRole('button', { name: 'Mit Google anmelden' }).click()
  await page.evaluate(() => {
    window.open = () => null
  })
  await press()
  await page.getByText('⚠ Das Anmelde-Fenster wurde blockiert. Bitte Pop-ups erlauben.').waitFor()
})
