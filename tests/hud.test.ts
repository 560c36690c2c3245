/** What lies over the open world, with figures that stand where a test puts them. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type { StandIn } from '../pukari/src/tools/screens/stand-in.ts'
import { type Site, startSite } from './site.ts'

declare const __pukari: StandIn

let site: Site

beforeAll(async () => {
  site = await startSite()
})

async function open(query: string, hasTouch = false): Promise<Page> {
  const device = await site.newDevice({ viewport: { width: 800, height: 400 }, blind: true, hasTouch })
  const page = await device.open(`/pukari/tools/screens.html?screen=hud&${query}`)
  await page.waitForFunction('globalThis.__ready')
  return page
}

test('the three nearest wild creatures have name tags, which fade with distance', async () => {
  const page = await open('')
  await page.evaluate(() => {
    const { wild } = __pukari.world
    const at = (z: number) => {
      const one = structuredClone({ ...wild[0]!, c: null }) as unknown as (typeof wild)[number]
      const root = wild[0]!.c.root.clone()
      root.position.set(0, 0, z)
      return Object.assign(one, { c: { root }, lv: -z })
    }
    Object.assign(__pukari.world, { wild: [-16, -13, -4, -6].map(at) })
  })
  const tags = () =>
    page
      .locator('.wtag:visible')
      .evaluateAll(all =>
        all.map(one => [one.querySelector('b')!.textContent, (one as HTMLElement).style.opacity]),
      )
  await expect.poll(tags).toEqual([
    ['Lv. 4', ''],
    ['Lv. 6', ''],
    ['Lv. 13', '0.5'],
  ])
  await page.evaluate(() => void __pukari.ui.say('Hallo!'))
  await expect.poll(tags).toEqual([])
})

test('the minimap turns with the camera', async () => {
  const page = await open('')
  /** Where the goal's dot is, seen from the middle. */
  const goal = () =>
    page.evaluate(() => {
      const map = document.querySelector<HTMLCanvasElement>('#minimap')!.getContext('2d')!
      const spots = { right: [150, 80], below: [80, 150], left: [10, 80], above: [80, 10] }
      const isGold = ([x, y]: number[]) =>
        String(map.getImageData(x!, y!, 1, 1).data.slice(0, 3)) === '255,211,90'
      return Object.keys(spots).filter(name => isGold(spots[name as 'right']))
    })
  await page.evaluate(() => {
    __pukari.objectiveTarget = () => ({ x: 500, z: 0 })
  })
  await expect.poll(goal).toEqual(['right'])
  await page.evaluate(() => {
    __pukari.world.cam.yaw = Math.PI / 2
  })
  await expect.poll(goal).toEqual(['below'])
})

test('while nothing happens, nothing on the page changes', async () => {
  const page = await open('near')
  // longer than the HUD's slowest part rests
  await page.waitForTimeout(1500)
  const changes = await page.evaluate(async () => {
    const seen: string[] = []
    const observer = new MutationObserver(records => {
      for (const { type, target } of records) seen.push(`${type} of ${(target as HTMLElement).className}`)
    })
    const options = { subtree: true, childList: true, characterData: true, attributes: true }
    observer.observe(__pukari.ui.root, options)
    await new Promise(done => setTimeout(done, 1000))
    return seen
  })
  expect(changes).toEqual([])
})

test('buttons for fingers come with the first touch and go with a controller', async () => {
  const page = await open('near')
  const buttons = page.locator('#touch')
  expect(await buttons.isVisible()).toBe(false)
  await page.evaluate(() => {
    __pukari.input.lastDevice = 'touch'
  })
  await expect.poll(() => buttons.isVisible()).toBe(true)
  expect(await page.textContent('.tbtn.a')).toBe('Öffnen')
  await page.evaluate(() => {
    __pukari.input.lastDevice = 'gamepad'
  })
  await expect.poll(() => buttons.isVisible()).toBe(false)
})

test('the finger that opens something touches nothing in it', async () => {
  const page = await open('near', true)
  await page.locator('.tbtn.a').waitFor()
  await page.evaluate(() => {
    const menu = document.createElement('button')
    menu.style.cssText = 'position: fixed; inset: 0; z-index: 999'
    menu.onclick = () => (menu.textContent += 'touched')
    document.querySelector('.tbtn.a')!.addEventListener('pointerdown', () => document.body.append(menu))
  })
  const { x, y, width, height } = (await page.locator('.tbtn.a').boundingBox())!
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await tap()
  // somebody in a hurry would still mean the first button
  await page.waitForTimeout(500)
  await tap()
  expect(await page.locator('body > button').textContent()).toBe('touched')
})
