import { expect, test } from 'vitest'
import { buildLayout } from '../pukari/src/logic/layout.ts'
import { startSite } from './site.ts'
import { runTo, whereabouts } from './walker.ts'

const site = await startSite()

test('from the healing centre one walks to the next town, into a house there and out again', async () => {
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  await page.goto('/pukari/tools/walk.html?region=0&at=heal&q=low&time=600&weather=clear&cheats=turbo')
  await page.waitForFunction(() => (globalThis as { __ready?: boolean }).__ready)
  const arrive = async (place: unknown) => {
    await page.keyboard.press('e')
    await expect.poll(async () => (await whereabouts(page)).place, { timeout: 60_000 }).toBe(place)
  }

  await runTo(page, 0, { x: 0, z: -117 }, 'gate:north')
  await arrive(1)

  const house = buildLayout(1).buildings.find(({ enter }) => enter === 'house')!
  await runTo(page, 1, house.door, `door:${house.id}`)
  const before = await whereabouts(page)
  await arrive('house')
  await page.keyboard.down('s')
  await expect.poll(async () => (await whereabouts(page)).near).toBe('exit')
  await page.keyboard.up('s')
  await arrive(1)
  const { x, z } = await whereabouts(page)
  expect(Math.hypot(x - before.x, z - before.z)).toBeLessThan(1)
  expect(errors).toEqual([])
}, 600_000)
