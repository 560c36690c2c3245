import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type {} from '../cloud/shared/cloud-script.ts'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

async function openGame(device: Device, attributes: string, markup = ''): Promise<Page> {
  const body = `<!doctype html><html lang="de"><meta charset="utf-8"><title>Probe</title><body>${markup}
    <script defer src="/cloud/velmora-cloud.js" data-game="probe" data-prefix="probe." data-board="off" ${attributes}></script>`
  await device.context.route('**/probe.html', route =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body }),
  )
  const page = await device.open('/probe.html')
  await page.waitForFunction(() => globalThis.VelmoraCloud)
  return page
}

const floating = (page: Page) =>
  page.getByRole('button', { name: 'Mit Google speichern', exact: true }).last()

test('the floating button leaves the corners to the controls of the game', async () => {
  const device = await site.newDevice({ viewport: { width: 400, height: 600 } })
  const control = (corner: string) =>
    `<button style="position: fixed; width: 60px; height: 60px; ${corner}">Feuer</button>`
  const corners = [
    ['left: 0; bottom: 0', { x: 8, y: 552 }],
    ['right: 0; bottom: 0', { x: 352, y: 552 }],
    ['left: 0; top: 0', { x: 8, y: 8 }],
    ['right: 0; top: 0', { x: 352, y: 8 }],
  ] as const
  let controls = ''
  for (const [corner, expected] of corners) {
    const page = await openGame(device, '', controls)
    expect(await floating(page).boundingBox()).toMatchObject({ ...expected, width: 40, height: 40 })
    controls += control(corner)
  }
  const page = await openGame(device, '', controls)
  expect(await floating(page).boundingBox()).toMatchObject(corners[0][1])
})

test('the floating button outlives a game that writes its whole body anew', async () => {
  const device = await site.newDevice()
  const page = await openGame(device, '')
  await page.evaluate("document.body.innerHTML += '<button>Weiter</button>'")
  await floating(page).click()
  await page.getByRole('region', { name: 'Spielstand sichern' }).waitFor()
})

test('a game keeps its own save button and gets one for the cloud beside it', async () => {
  const device = await site.newDevice()
  const page = await openGame(
    device,
    'data-save-btn=".speichern"',
    `<div id="menu"><button id="save" class="speichern" aria-label="Speichern" disabled onclick="saved++">💾</button></div>
    <script>
      let saved = 0
      const keys = []
      addEventListener('keydown', ({ key }) => keys.push(key))
    </script>`,
  )
  const panel = page.getByRole('region', { name: 'Spielstand sichern' })
  const copy = page.locator('#menu').getByRole('button', { name: 'Mit Google speichern' })
  await page.evaluate(() => document.querySelector('#menu')!.append('mehr'))
  expect(await copy.count()).toBe(1)
  expect(await page.locator('#save').count()).toBe(1)

  await copy.press('Enter')
  expect(await panel.isVisible()).toBe(true)
  await page.keyboard.press('Escape')
  expect(await panel.isVisible()).toBe(false)
  await copy.click()
  await floating(page).click()
  expect(await panel.isVisible()).toBe(false)
  await page.keyboard.press('Space')
  expect(await page.evaluate('({ saved, keys })')).toEqual({ saved: 0, keys: ['Enter', ' '] })

  await device.signIn('Mara')
  await page.reload()
  await page.locator('#menu').getByRole('button', { name: 'Mit Google verbunden' }).waitFor()
  await page.getByText('Wird zusätzlich in deinem Google-Konto gesichert.').waitFor()
  expect(device.errors).toEqual([])
})

test('a page without saves shows who signed in just as well', async () => {
  const device = await site.newDevice()
  const attributes = 'data-sync="off" data-mount="#hier" data-account-src="/fehlt.js"'
  const page = await openGame(device, attributes, '<div id="hier"></div>')
  const [chooser] = await Promise.all([
    device.context.waitForEvent('page'),
    page.getByRole('button', { name: 'Mit Google speichern' }).click(),
  ])
  await chooser.getByRole('button', { name: 'Jonas' }).click()
  await page.getByText('jonas@ludovista.local').waitFor()
})

test('the panel stands where the page wants it and follows the sign-in', async () => {
  const device = await site.newDevice()
  const markup = '<div id="hier"></div>'
  const page = await openGame(device, 'data-mount="#hier" data-hint="Sichere dein Abenteuer."', markup)
  const panel = page.locator('#hier')
  await panel.getByText('Sichere dein Abenteuer.').waitFor()
  expect(await page.locator('html > button').count()).toBe(0)

  const [chooser] = await Promise.all([
    device.context.waitForEvent('page'),
    panel.getByRole('button', { name: 'Mit Google speichern' }).click(),
  ])
  await chooser.getByRole('button', { name: 'Mara' }).click()
  await panel.getByText('mara@ludovista.local').waitFor()
  await panel.getByText(/● Mit Google verbunden · zuletzt gesichert \d\d:\d\d/).waitFor()
  await page.evaluate(() => localStorage.setItem('probe.stand', 'eben noch gespielt'))
  await panel.getByRole('button', { name: 'Abmelden' }).click()
  await panel.getByText('Sichere dein Abenteuer.').waitFor()
  const headers = { Authorization: `Bearer ${site.player('Mara').portalToken}` }
  const saved = await fetch(`${site.url}/cms/api.php?action=saves_get&game=probe`, { headers })
  expect(await saved.text()).toContain('eben noch gespielt')
  expect(device.errors).toEqual([])
})

test('on a weak line, too, whoever signs out sees it at once, and hits nothing by tapping on', async () => {
  const device = await site.newDevice({ viewport: { width: 390, height: 844 }, hasTouch: true })
  await device.signIn('Mara')
  await device.context.route('**/api.php?action=saves_*', () => {})
  const page = await openGame(device, '')
  await page.getByRole('button', { name: 'Mit Google speichern' }).tap()
  const out = page.getByRole('button', { name: 'Abmelden' })
  const { x, y, width, height } = (await out.boundingBox())!
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await tap()
  await page.getByRole('button', { name: 'Einen Moment …' }).waitFor({ timeout: 1000 })
  const signedIn = () => page.evaluate(() => localStorage.getItem('velmora-cloud-on'))
  expect(await signedIn()).toBe('1')
  await tap()
  await expect.poll(signedIn).toBeNull()
  await tap()
  await page.getByRole('region').getByRole('button', { name: 'Mit Google speichern' }).waitFor()
  expect(page.url()).toContain('/probe.html')
  expect(device.context.pages()).toHaveLength(1)
})

test("a game is saved also where a network keeps the sign-in provider's library away", async () => {
  const device = await site.newDevice()
  await device.signIn('Mara')
  await device.context.route('**/firebasejs/**', () => {})
  await device.page.clock.install()
  const page = await openGame(device, 'data-mount="#hier"', '<div id="hier"></div>')
  await page.clock.runFor(10_000)
  await page.getByText('zuletzt gesichert').waitFor()
})

test('a lost line is no longer complained of once the browser reports it back', async () => {
  const device = await site.newDevice()
  await device.signIn('Mara')
  const page = await openGame(device, 'data-mount="#hier"', '<div id="hier"></div>')
  await page.getByText('zuletzt gesichert').waitFor()
  await device.context.setOffline(true)
  await page.evaluate(() => localStorage.setItem('probe.stand', 'unterwegs gespielt'))
  await page.getByRole('button', { name: 'Jetzt in Google speichern' }).click()
  await page.getByText('⚠ Keine Verbindung').waitFor()
  await device.context.setOffline(false)
  await page.getByText('zuletzt gesichert').waitFor()
})

test.each([
  ['', 'Jona', []],
  [', also on phones that know no such windows', 'Nele', ['showModal', 'close', 'open', 'returnValue']],
])('a save is replaced only after a question that begins on "Abbrechen"%s', async (_, name, unknown) => {
  const device = await site.newDevice({ viewport: { width: 390, height: 844 } })
  await device.context.addInitScript(names => {
    for (const name of names) Reflect.deleteProperty(HTMLDialogElement.prototype, name)
  }, unknown)
  await device.signIn(name)
  const page = await openGame(device, 'data-mount="#hier"', '<div id="hier"></div>')
  await page.evaluate(async () => {
    localStorage.setItem('probe.stand', 'in der Cloud')
    await VelmoraCloud!.sync(false, true)
  })
  const restore = page.getByRole('button', { name: 'Spielstand mit Google wiederherstellen' })
  const question = page.getByRole('dialog', { name: 'Spielstand aus der Cloud wiederherstellen?' })
  await restore.press('Enter')
  await question.waitFor()
  await page.keyboard.press('Enter')
  await question.waitFor({ state: 'detached' })

  await restore.press('Enter')
  const reloaded = page.waitForEvent('load')
  await question.getByRole('button', { name: 'Wiederherstellen' }).click()
  await reloaded
  expect(await page.evaluate(() => localStorage.getItem('probe.stand'))).toBe('in der Cloud')
  expect(device.errors).toEqual([])
})
