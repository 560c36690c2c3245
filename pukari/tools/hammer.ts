/**
 * Taps on the buttons of the game's screens as an impatient child does, and tells what five taps change that one
 * doesn't: `node hammer.js [query …]`, such as `screen=shop`; without one, all screens. What is meant to be pressed
 * again and again is listed, too.
 */
import type { AddressInfo } from 'node:net'
import { chromium, type Page } from 'playwright-core'
import { findBrowser, softwareWebGl } from './browser.js'
import { startServer } from './serve.ts'
import { hammer } from './thumb.ts'

/** Of a phone, with and without the browser's bars. */
const HEIGHTS = [844, 664]
const BUTTONS = '#ui :is(button, a, .hint, .focusable)'
/** Pages that are open at the same time. */
const HANDS = 3
/** Milliseconds in which a press shows what it does. */
const EFFECT = 400
const TABS = ['dex', 'bag', 'quests', 'map', 'card', 'options', 'system']

interface StandIn {
  readonly save: object
  readonly calls: readonly string[]
}

const server = await startServer(0)
const address = `http://localhost:${(server.address() as AddressInfo).port}/pukari/tools/screens.html`
const executablePath = findBrowser()
const browser = await chromium.launch({ args: softwareWebGl, ...(executablePath && { executablePath }) })

for (const height of HEIGHTS) {
  const queries = process.argv.slice(2)
  if (queries.length === 0) queries.push(...(await allScreens(await newPage(height))))
  const work = async () => {
    const page = await newPage(height)
    for (let query = queries.shift(); query; query = queries.shift()) await tryScreen(page, query)
  }
  console.log(`\n390×${height}`)
  await Promise.all(Array.from({ length: HANDS }, work))
}
await browser.close()
server.close()

async function newPage(height: number): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height }, hasTouch: true, isMobile: true })
  await page.addInitScript(() => {
    localStorage.clear()
    // so that ids are the same each time; the page's other clocks go on, or no tap would be a hurried one
    Date.now = () => 1.8e12
  })
  return page
}

async function open(page: Page, query: string): Promise<void> {
  await page.goto(`${address}?${query}`)
  await page.waitForFunction('globalThis.__ready || globalThis.__error')
}

async function allScreens(page: Page): Promise<string[]> {
  await open(page, 'screen=index')
  const links = await page
    .locator('a')
    .evaluateAll(all => all.map(link => link.getAttribute('href')!.slice(1)))
  return [...links, ...TABS.map(tab => `screen=menu&tab=${tab}`)]
}

async function tryScreen(page: Page, query: string): Promise<void> {
  await open(page, query)
  // of those that lie side by side and look alike, the first ones and the last
  const places = await page.locator(BUTTONS).evaluateAll(all => {
    const kind = (button?: Element) => button && `${button.parentElement?.className}/${button.className}`
    return all.flatMap((button, i) =>
      button.checkVisibility({ visibilityProperty: true }) &&
      (kind(button) !== kind(all[i - 2]) || kind(button) !== kind(all[i + 1]))
        ? [i]
        : [],
    )
  })
  for (const place of places) {
    const calm = await press(page, query, place, 1)
    const hasty = await press(page, query, place, 5)
    const changes = Object.keys({ ...calm, ...hasty }).filter(key => calm[key] !== hasty[key])
    if (changes.length === 0) continue
    console.log(`${query} „${hasty['name']}“`)
    for (const key of changes.slice(0, 5)) console.log(`  ${key}: ${calm[key]} → ${hasty[key]}`)
  }
}

/** What has come of it, each value by its path. */
async function press(
  page: Page,
  query: string,
  place: number,
  times: number,
): Promise<Record<string, unknown>> {
  await open(page, query)
  const button = page.locator(BUTTONS).nth(place)
  const name = (await button.textContent())!.trim().slice(0, 40)
  await button.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await button.boundingBox())!
  await hammer(page, { x: x + width / 2, y: y + height / 2 }, times)
  await page.waitForTimeout(EFFECT)
  const state = await page.evaluate(() => {
    const { save, calls } = (globalThis as unknown as { __pukari: StandIn }).__pukari
    const settings = JSON.parse(localStorage['pukari.settings.v3'] ?? '{}')
    return {
      save: { ...save, created: '' },
      settings,
      calls: Object.fromEntries(calls.map(one => [one, true])),
    }
  })
  return { name, ...flat(state) }
}

function flat(value: unknown, path = ''): Record<string, unknown> {
  if (value === null || typeof value !== 'object') return { [path]: value }
  return Object.assign({}, ...Object.entries(value).map(([key, part]) => flat(part, `${path}.${key}`)))
}
