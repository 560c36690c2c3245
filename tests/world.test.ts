import { expect, test } from 'vitest'
import { buildLayout } from '../pukari/src/logic/layout.ts'
import { startSite } from './site.ts'
import { leave, whereabouts } from './walker.ts'

const site = await startSite()

test('from the healing centre one walks to the next town, into a house there and out again', async () => {
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 }, blind: true })
  await page.goto('/pukari/tools/walk.html?region=0&at=heal&q=low&time=600&weather=clear&cheats=turbo')
  await page.waitForFunction(() => (globalThis as { __ready?: boolean }).__ready)
  const arrive = (place: unknown) =>
    expect.poll(async () => (await whereabouts(page)).place, { timeout: 60_000 }).toBe(place)

  await leave(page, 0, { x: 0, z: -117 }, 'gate:north')
  await arrive(1)

  const house = buildLayout(1).buildings.find(({ enter }) => enter === 'house')!
  await leave(page, 1, house.door, `door:${house.id}`)
  await arrive('house')
  await page.keyboard.down('s')
  await expect.poll(async () => (await whereabouts(page)).near).toBe('exit')
  await page.keyboard.up('s')
  await page.keyboard.press('e')
  await arrive(1)
  const { x, z } = await whereabouts(page)
  expect(Math.hypot(x - house.door.x, z - house.door.z)).toBeLessThan(3)
  expect(errors).toEqual([])
}, 600_000)
