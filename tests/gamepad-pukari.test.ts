/** Pukari reads the controller itself; the layer tells it which one it is, and shows what its buttons do. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { plugIn } from './pad.ts'
import { type Device, type Site, startSite } from './site.ts'

let site: Site

beforeAll(async () => {
  site = await startSite()
})

/** Down on a hat switch that rests beyond its range. */
const HAT_REST = 9 / 7
const HAT_DOWN = 1 / 7

const nameless = { id: '', mapping: '' as const, buttons: 12, axes: [0, 0, 0, 0, 0, 0, 0, 0, 0, HAT_REST] }

async function open(device: Device, screen: string): Promise<Page> {
  const page = await device.open(`/pukari/tools/screens.html?screen=${screen}`)
  await page.waitForFunction('globalThis.__ready')
  await page.evaluate(
    () =>
      new Promise<unknown>(loaded => {
        const script = Object.assign(document.createElement('script'), { src: '/runtime/gamepad.js' })
        script.dataset['pad'] = 'info'
        script.dataset['padLabels'] = 'ls=Bewegen;dpad=Bewegen'
        script.onload = loaded
        document.head.append(script)
      }),
  )
  return page
}

test.each([
  ['A', 'Nintendo', { id: 'Nintendo Switch Pro Controller (Vendor: 057e)' }],
  ['B', 'Xbox', { id: 'Xbox Wireless Controller' }],
  ['B', 'nameless', nameless],
])('%s on a %s pad confirms in the title and in the menu', async (printed, _, kind) => {
  const device = await site.newDevice({ viewport: { width: 800, height: 400 }, blind: true })
  const pad = await plugIn(device.context, kind)
  let page = await open(device, 'title')
  await pad.hold(page)
  if (kind !== nameless) expect(await page.textContent('#title .press .key')).toBe(printed)
  // the right face button of each
  await pad.press(page, 'b')
  await expect.poll(() => page.textContent('.focus b')).toBe('Fortsetzen')
  const entry = page.locator('.lx-pad-legend .entry', { hasText: 'Bestätigen' })
  expect(await entry.locator('.glyph').innerText()).toBe(printed)
  if (kind === nameless) {
    await pad.flick(page, ...nameless.axes.with(-1, HAT_DOWN))
  } else {
    await pad.press(page, 'down')
  }
  expect(await page.textContent('.focus b')).toBe('Online & Freunde')
  await pad.press(page, 'b')
  expect(await page.locator('.toast').allTextContents()).toEqual([expect.stringContaining('Online')])

  page = await open(device, 'menu')
  await pad.hold(page)
  await pad.press(page, 'rb')
  await expect.poll(() => page.textContent('.tab.active')).toBe('Pukaribuch')
  await pad.press(page, 'a')
  await expect.poll(() => page.locator('.screen').count()).toBe(0)
  expect(device.errors).toEqual([])
})
