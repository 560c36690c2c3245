/** A battle as the player fights it, on the page that shows screens without the world behind them. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { BattleScene } from '../pukari/src/game/battle-scene.ts'
import { hurry } from './player.ts'
import { startSite } from './site.ts'

declare const __battle: BattleScene

const focused = (page: Page) => page.textContent('.focus')

test('a wild creature is fought by keyboard until it is caught', async () => {
  const site = await startSite()
  const device = await site.newDevice({ viewport: { width: 480, height: 300 }, blind: true })
  await device.context.addInitScript(hurry, 20)
  const page = await device.open('/pukari/tools/screens.html?screen=battle&foes=felsling&level=22')
  const press = async (key: string, focus: string) => {
    await page.keyboard.press(key)
    await expect.poll(() => focused(page)).toContain(focus)
  }
  const menu = () => page.waitForSelector('.bact.fight.focus', { timeout: 90_000 })

  await menu()
  expect(await page.textContent('.blog')).toMatch(/^Was soll .+ tun\?$/)
  await press('e', 'AP')
  const health = await page.evaluate(() => {
    const { bag, sides } = __battle.b
    for (const id of Object.keys(bag)) delete bag[id]
    bag['meisterball'] = 1
    // the others would evolve after it
    sides[0].team.length = 1
    return sides[1].team[0]!.hp
  })
  await page.keyboard.press('e')
  await menu()
  expect(await page.evaluate(() => __battle.b.sides[1].team[0]!.hp)).toBeLessThan(health)

  await press('ArrowDown', 'Tasche')
  await press('e', 'Fangchance sicher')
  await page.keyboard.press('e')
  await page.waitForFunction(() => !__battle.active, undefined, { timeout: 90_000 })
  expect(await page.evaluate(() => __battle.b.result?.outcome)).toBe('caught')
  expect(await page.locator('#battle').count()).toBe(0)
  expect(device.errors).toEqual([])
})

test('a battle shows its stage before the models of its creatures have come', async () => {
  const site = await startSite()
  const device = await site.newDevice({ viewport: { width: 390, height: 844 }, blind: true })
  await device.context.addInitScript(hurry, 20)
  await device.page.route('**/models/*.glb', () => {})
  const page = await device.open('/pukari/tools/screens.html?screen=battle&foes=miezo')
  await page.waitForSelector('.bact.fight.focus', { timeout: 90_000 })
  const places = await page.evaluate(() => {
    const { camera, models, root } = __battle
    return [...models.values()].map(({ base }) => root.localToWorld(base.clone()).project(camera).toArray())
  })
  expect(places).toHaveLength(2)
  for (const part of places.flat()) expect(Math.abs(part)).toBeLessThan(1)
  expect(device.errors).toEqual([])
})
