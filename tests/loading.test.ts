/** The way to the title on a line that carries only a part of the game. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { middleOf } from '../pukari/tools/thumb.ts'
import { frames, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, blind: true }
const titleShows = (page: Page) => page.locator('#title').waitFor({ timeout: 120_000 })

test('the game waits for nothing that it can do without', async () => {
  const { context, page } = await site.newDevice(phone)
  await context.route(/\/(cloud|runtime)\/|\.woff2|\/assets\//, () => {})
  await page.goto('/pukari/', { waitUntil: 'commit' })
  await titleShows(page)
})

test('fingers that can’t wait don’t zoom the page, from which the game lets nobody back', async () => {
  const { context, page } = await site.newDevice({ ...phone, isMobile: true })
  await context.route('**/pukari/src/*.js', () => {})
  await page.goto('/pukari/', { waitUntil: 'commit' })
  const { x, y } = await middleOf(page, '#boottext')
  const browser = await context.newCDPSession(page)
  const fingers = (apart: number) => [-apart, apart].map((dx, id) => ({ x: x + dx, y, id }))
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers(20) })
  for (let apart = 30; apart <= 120; apart += 10) {
    await browser.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: fingers(apart) })
    await frames(page)
  }
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await frames(page)
  expect(await page.evaluate(() => visualViewport?.scale)).toBe(1)
})

test('an installation without a cloud promises no sign-in', async () => {
  const { context, page } = await site.newDevice(phone)
  const idle = { contentType: 'text/javascript', body: '' }
  await context.route('**/cloud/velmora-cloud.js*', route => route.fulfill(idle))
  await page.goto('/pukari/', { waitUntil: 'commit' })
  await page.locator('#cloudMount:empty').waitFor({ state: 'attached' })
})

test.each([
  ['lib/three.js', null],
  ['lib/three.js', '<!DOCTYPE html><title>Gesperrt</title>'],
  ['src/engine-', null],
])('without %s a player can try again (in its place: %s)', async (part, body) => {
  const { context, page } = await site.newDevice(phone)
  const contentType = 'text/html'
  await context.route(`**/${part}*`, route => (body ? route.fulfill({ contentType, body }) : route.abort()))
  await page.goto('/pukari/', { waitUntil: 'commit' })
  await page.getByText('Ein Teil des Spiels fehlt noch.').waitFor()
  await context.unrouteAll()
  await page.getByText('Nochmal versuchen').tap()
  await titleShows(page)
})
