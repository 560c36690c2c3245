import { expect, test } from 'vitest'
import type { StandIn } from '../pukari/src/tools/walk/stand-in.ts'
import { startSite } from './site.ts'

declare const __walk: StandIn
/** What the shaders are known by that were built since the page was opened. */
declare const __built: () => string[]

const site = await startSite()

async function openWalk() {
  const device = await site.newDevice({ viewport: { width: 64, height: 64 } })
  await device.page.goto('/pukari/tools/walk.html?region=3&time=600&q=medium')
  await device.page.waitForFunction(() => (globalThis as { __ready?: boolean }).__ready)
  await device.page.evaluate(() => {
    const { renderer } = __walk.renderer
    // frames come when they are asked for
    renderer.setAnimationLoop(null)
    const programs = () => renderer.info.programs!
    const known = new Set(programs().map(({ id }) => id))
    const built = () => programs().filter(({ id }) => !known.has(id))
    Object.assign(globalThis, { __built: () => built().map(({ cacheKey }) => cacheKey) })
  })
  return device
}

test('whatever comes into view on a walk, its shaders are built already', async () => {
  const { page, errors } = await openWalk()
  const built = await page.evaluate(async () => {
    const { world } = __walk
    if (world.current?.type !== 'region') return
    const { plaza, buildings, grass } = world.current.layout
    for (const { x, z } of [plaza, ...buildings.slice(0, 3).map(({ door }) => door), ...grass.slice(0, 2)]) {
      for (let turn = 0; turn < 4; turn++) {
        world.placePlayer(x, z, (turn * Math.PI) / 2)
        __walk.frame(0.05)
        // whoever is still on the way may arrive
        await new Promise(resolve => setTimeout(resolve))
      }
    }
    return __built()
  })
  expect(built).toEqual([])
  expect(errors).toEqual([])
}, 600_000)

test('another companion comes without a new shader', async () => {
  const { page, errors } = await openWalk()
  const built = await page.evaluate(async () => {
    const { world } = __walk
    for (const id of ['samenling', 'felsling', 'hutzelhut'] as const) {
      world.save.team = [{ ...world.save.team[0]!, uid: id, id }]
      world.refreshFollower()
      await world.follower!.c.ready
      __walk.frame(0.05)
    }
    return __built()
  })
  expect(built).toEqual([])
  expect(errors).toEqual([])
}, 600_000)
