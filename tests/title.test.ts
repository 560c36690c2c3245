/** What a player meets before the adventure: title, slots and creator, on the page that shows screens alone. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type { StandIn } from '../pukari/src/tools/screens/stand-in.ts'
import { frames, type Site, startSite } from './site.ts'

declare const __pukari: StandIn

let site: Site

beforeAll(async () => {
  site = await startSite()
})

async function open(query: string): Promise<Page> {
  const device = await site.newDevice({ viewport: { width: 800, height: 400 }, blind: true })
  const page = await device.open(`/pukari/tools/screens.html?${query}`)
  await page.waitForFunction('globalThis.__ready')
  return page
}

async function press(page: Page, ...keys: string[]): Promise<void> {
  for (const key of keys) {
    await page.keyboard.press(key)
    await frames(page)
  }
}

const focused = (page: Page) => page.textContent('.focus b')
const toasts = (page: Page) => page.locator('.toast').allTextContents()
const menuShows = (page: Page) => page.locator('#title .items').isVisible()

test('the first press only brings the menu, wherever it lands', async () => {
  const page = await open('screen=title')
  await press(page, 'ArrowDown')
  expect(await menuShows(page)).toBe(false)
  await press(page, 'e')
  const item = await page.locator('.item.new').boundingBox()
  await press(page, 'ArrowDown', 'Backspace')
  expect(await menuShows(page)).toBe(false)

  await page.mouse.click(item!.x + 40, item!.y + 20)
  await expect.poll(() => menuShows(page)).toBe(true)
  await expect.poll(() => focused(page)).toBe('Fortsetzen')
  expect(await toasts(page)).toEqual([])
  await press(page, 'e')
  expect(await toasts(page)).toEqual(['Fortsetzen'])
})

test('an invitation opens the menu; without an adventure it says what to do first', async () => {
  const page = await open('screen=title&join=K7P2Q')
  expect(await page.locator('.item b').allTextContents()).toEqual([
    'Fortsetzen',
    'Online beitreten',
    'Online & Freunde',
    'Neues Abenteuer',
    'Spielstand wählen',
    'Einstellungen',
    'Spielstand sichern',
  ])
  const empty = await open('screen=title&empty&join=K7P2Q')
  await expect.poll(() => focused(empty)).toBe('Neues Abenteuer')
  expect(await empty.textContent('.invitation')).toContain('Einladung zu Raum K7P2Q')
  expect(await empty.locator('.item.online').count()).toBe(0)
})

test('an adventure that comes from the cloud can be continued at once, but not by a press that meant another item', async () => {
  const page = await open('screen=title&empty')
  await press(page, 'e')
  await expect.poll(() => focused(page)).toBe('Neues Abenteuer')
  await page.evaluate(() => {
    __pukari.store.write(2, __pukari.save)
    __pukari.store.select(2)
    dispatchEvent(new Event('velmora-cloud-state'))
    document.querySelector<HTMLElement>('.item')!.click()
  })
  expect(await focused(page)).toBe('Fortsetzen')
  expect(await page.locator('.profile .head').textContent()).toBe('Platz 2 · Zuletzt gespielt')
  expect(await toasts(page)).toEqual([])
  await expect
    .poll(async () => {
      await press(page, 'e')
      return toasts(page)
    })
    .toEqual(['Fortsetzen'])
})

test('whoever signs in on a new device can continue the adventure that comes, without looking for it', async () => {
  const page = await open('screen=title&empty')
  await press(page, 'e')
  await page.click('.item.cloud')
  await page.evaluate(() => {
    for (const slot of [1, 2]) __pukari.store.write(slot, __pukari.save)
    __pukari.store.select(2)
    dispatchEvent(new Event('velmora-cloud-state'))
  })
  expect(await focused(page)).toBe('Fortsetzen')
  expect(await page.locator('.profile .head').textContent()).toBe('Platz 2 · Zuletzt gespielt')
})

test('the sign-in panel is there for the next title screen too', async () => {
  const page = await open('screen=title')
  await press(page, 'e')
  await page.click('.item.cloud')
  expect(await page.locator('.profile').isVisible()).toBe(false)
  expect(await page.locator('#cloudSlot > #cloudMount').count()).toBe(1)
  await page.evaluate(() => __pukari.ui.clear())
  expect(await page.locator('#cloudHolder > #cloudMount').count()).toBe(1)
})

test('a slot is emptied only after a yes', async () => {
  const page = await open('screen=title')
  await page.goto(page.url().replace('title', 'slots'))
  await page.waitForFunction('globalThis.__ready')
  const remove = page.locator('.slot button', { hasText: 'Löschen' })
  for (const [answer, left] of [
    ['Abbrechen', 1],
    ['Löschen', 0],
  ] as const) {
    await remove.click()
    // the first press ends the typing
    await press(page, 'e')
    await page.locator('.choice', { hasText: answer }).click()
    await expect.poll(() => remove.count()).toBe(left)
  }
  expect(await page.locator('.slot').first().textContent()).toContain('Leer')
})

test('the creator is worked with the keyboard and gives the chosen figure', async () => {
  const page = await open('screen=creator')
  const chosen = () => page.locator('.chip.on').allTextContents()
  expect(await page.textContent('.focus')).toBe('Männlich')
  await press(page, 'ArrowRight', 'e')
  expect(await page.textContent('.focus')).toBe('Weiblich')
  expect(await chosen()).toEqual(['🎒 Trainer', 'Weiblich', 'Flink'])
  await press(page, 'Backspace')
  expect(await page.locator('.creator').isVisible()).toBe(true)

  await page.click('.finish .primary')
  const result = JSON.parse((await toasts(page))[0]!)
  expect(result).toMatchObject({ name: 'Mila', gender: 'w', look: { nimbrel: 'Rogue', body: 'teenF' } })
})
