/** The way to the title on a line that carries only a part of the game. */
import type { Page } from 'playwright-core'
import { beforeAll, test } from 'vitest'
import { type Site, startSite } from './site.ts'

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
