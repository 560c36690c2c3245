import sharp from 'sharp'
import { expect, test } from 'vitest'
import type { World } from '../pukari/src/game/world.ts'
import { frames, startSite } from './site.ts'

const site = await startSite()

/** Each has a surface of its own. */
test.each([
  ['a coast', 1, 'medium', '40,6,20,70,0,-20'],
  ['lava', 6, 'high', '10,6,60,0,0,40'],
  ['a frozen lake', 9, 'medium', '-30,8,76,-44,0,62'],
  ['clouds under an island', 15, 'low', '60,10,60,90,0,20'],
])('a region with %s is drawn without a complaint', async (_, region, q, cam) => {
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  await page.goto(`/pukari/tools/viewer.html?region=${region}&q=${q}&cam=${cam}`)
  await page.waitForFunction(() => /tris \d{5}/.test(document.querySelector('#info')?.textContent ?? ''))
  expect(errors).toEqual([])
})

test.each([
  ['a palm', 1, '55.7,92.8,2.65'],
  ['a giant mushroom', 4, '24.5,62.3,4.32'],
])('%s right before the camera hides nobody', async (_, region, at) => {
  const { page } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  await page.goto(`/pukari/tools/walk.html?region=${region}&at=${at}&time=720&weather=clear&q=low&team=`)
  await page.waitForFunction(() => (globalThis as { __ready?: boolean }).__ready)
  const chest = async (isThere: boolean) => {
    const [x, y] = await page.evaluate(isThere => {
      const { camera, player } = (globalThis as unknown as { __walk: { world: World } }).__walk.world
      player!.root.visible = isThere
      const { x, y } = player!.root.position
        .clone()
        .setY(player!.root.position.y + 1)
        .project(camera)
      return [(1 + x) * 160, (1 - y) * 90]
    }, isThere)
    await frames(page)
    const spot = { left: Math.round(x!) - 2, top: Math.round(y!) - 2, width: 4, height: 4 }
    return sharp(await page.screenshot())
      .extract(spot)
      .resize(1, 1)
      .raw()
      .toBuffer()
  }
  const [body, ground] = [await chest(true), await chest(false)]
  expect(Math.max(...body.map((part, i) => Math.abs(part - ground[i]!)))).toBeGreaterThan(30)
})
