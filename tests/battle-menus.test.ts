/** Whether thumbs reach every answer in a battle, on the smallest phones too. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type { BattleScene } from '../pukari/src/game/battle-scene.ts'
import type { StandIn } from '../pukari/src/tools/screens/stand-in.ts'
import { startSite } from './site.ts'

declare const __battle: BattleScene
declare const __pukari: StandIn

const SIZES = [
  [360, 640],
  [390, 844],
  [640, 320],
  [844, 390],
] as const

let page: Page

beforeAll(async () => {
  const site = await startSite()
  const device = await site.newDevice()
  page = await device.open('/pukari/tools/screens.html?screen=battle&menu&format=double&trainer=Rio')
  await page.waitForFunction('globalThis.__battle && globalThis.__ready', undefined, { timeout: 90_000 })
  await page.addStyleTag({ content: '#ui * { animation: none !important; transition: none !important }' })
})

/** What is wrong with the answers and plates that are shown now. */
function findFaults(): string[] {
  for (const glide of document.getAnimations()) glide.finish()
  const faults: string[] = []
  for (const answer of document.querySelectorAll<HTMLElement>('#ui .bact, #ui .choice')) {
    if (getComputedStyle(answer).visibility === 'hidden') continue
    answer.scrollIntoView({ block: 'nearest' })
    const { left, top, width, height } = answer.getBoundingClientRect()
    if (width < 44 || height < 44) faults.push(`${answer.textContent} is ${width} × ${height}`)
    for (const share of [0.1, 0.5, 0.9]) {
      const hit = document.elementFromPoint(left + share * width, top + share * height)
      if (!answer.contains(hit)) faults.push(`${answer.textContent} lies behind ${hit?.className}`)
    }
  }
  const boxes = [...document.querySelectorAll('#battle :is(.bhud, .bparty, .blog, .bact)')]
  const shown = boxes.filter(box => getComputedStyle(box).visibility !== 'hidden' && !box.closest('.blist'))
  for (const [i, one] of shown.entries()) {
    const a = one.getBoundingClientRect()
    if (a.top < 0 || a.left < 0 || a.bottom > innerHeight || a.right > innerWidth) {
      faults.push(`${one.className} leaves the screen`)
    }
    for (const other of shown.slice(i + 1)) {
      const b = other.getBoundingClientRect()
      const apart = a.right <= b.left || b.right <= a.left || a.bottom <= b.top || b.bottom <= a.top
      if (!apart) faults.push(`${one.className} and ${other.className} overlap`)
    }
  }
  return faults
}

const FIFTH_MOVE = 'Funke möchte Flammenwirbel (Feuer, Stärke 80) lernen, kennt aber schon vier Attacken.'

test.each<[string, open: (words: string) => unknown, press: string[]]>([
  ['the second creature is asked', () => void __battle.chooseAction(1, true), []],
  ['its moves', () => void __battle.chooseAction(1, true), ['Kampf']],
  ['its target', () => void __battle.chooseAction(1, true), ['Kampf', 'Stärke']],
  ['the bag', () => void __battle.chooseAction(1, true), ['Tasche']],
  ['who gets the medicine', () => void __battle.chooseAction(1, true), ['Tasche', 'Heiltropfen']],
  ['who comes next', () => void __battle.chooseSwitch(), []],
  [
    'a fifth move',
    words => {
      const choices = ['Wirbelhieb', 'Flammenbiss', 'Glutkreisel', 'Aufheizen', 'nicht lernen']
      void __pukari.ui.ask(words, choices)
      document.querySelector<HTMLElement>('.dlg')!.click()
    },
    [],
  ],
])('%s', async (_, open, press) => {
  await page.evaluate(() => {
    __pukari.ui.clear()
    __battle.menuArea([])
  })
  await page.evaluate(open, FIFTH_MOVE)
  for (const words of press) {
    const button = page.locator(`.bact:not(.disabled):has-text("${words}")`).first()
    await button.evaluate((one: HTMLElement) => one.click())
  }
  const faults: Record<string, string[]> = {}
  for (const [width, height] of SIZES) {
    await page.setViewportSize({ width, height })
    faults[`${width}×${height}`] = await page.evaluate(findFaults)
  }
  expect(faults).toEqual(Object.fromEntries(SIZES.map(size => [size.join('×'), []])))
})

test('between two foes a move promises the best that it can do, and each target what it does there', async () => {
  await page.evaluate(() => {
    __pukari.ui.clear()
    __battle.menuArea([])
    void __battle.chooseAction(0, false)
  })
  const press = (words: string) =>
    page.locator(`.bact:has-text("${words}")`).evaluate((one: HTMLElement) => one.click())
  await press('Kampf')
  expect(await page.locator('.bact:has-text("Flammenbiss")').innerText()).toContain('Sehr effektiv')
  await press('Flammenbiss')
  const targets = await page.locator('.bact:has-text("Ziel")').allInnerTexts()
  expect(targets.join()).toMatch(/Gezeitenlon\s+links · Stärke 60.*Samenling\s+rechts · Sehr effektiv/s)
})

test('a tap anywhere completes the line, the next one goes on, and a hasty third chooses nothing', async () => {
  await page.setViewportSize({ width: 390, height: 844 })
  const told = page.evaluate(async words => {
    __pukari.ui.clear()
    __battle.menuArea([])
    const screen = __battle.skipScreen()
    await __battle.log(words.repeat(9), 1e9)
    __pukari.ui.pop(screen)
    const choice = __battle.chooseAction(0, false)
    return Promise.race([choice, new Promise(done => setTimeout(done, 1000, 'nothing chosen'))])
  }, FIFTH_MOVE)
  await page.waitForSelector('.untyped')
  await page.mouse.click(200, 200)
  await page.waitForSelector('.untyped', { state: 'detached' })
  const { x, y } = (await page.locator('.blog').boundingBox())!
  await page.evaluate(() => {
    // no machine is as fast as fingers: the taps have a time of their own
    const time = Object.assign(globalThis, { __time: 1e6 })
    document.addEventListener(
      'click',
      event => Object.defineProperty(event, 'timeStamp', { value: time.__time }),
      { capture: true },
    )
  })
  await page.mouse.click(x + 20, y + 20)
  await page.waitForSelector('.bact.fight')
  await page.locator('.bact.fight').click()
  expect(await page.locator('.bact.move').count()).toBe(0)
  expect(await told).toBe('nothing chosen')

  // whoever goes on tapping means it
  for (let taps = 0; taps < 6 && (await page.locator('.bact.fight').count()) > 0; taps++) {
    await page.evaluate(() => Object.assign(globalThis, { __time: Reflect.get(globalThis, '__time') + 250 }))
    await page.locator('.bact.fight').click()
  }
  expect(await page.locator('.bact.move').count()).toBeGreaterThan(0)
})
