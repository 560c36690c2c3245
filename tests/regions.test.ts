import { expect, test } from 'vitest'
import { startSite } from './site.ts'

const site = await startSite()

/** Each has a surface of its own. */
test.each([
  ['a coast', 1, 'medium', '40,6,20,70,0,-20'],
  ['lava', 6, 'high', '10,6,60,0,0,40'],
  ['a frozen lake', 9, 'medium', '-30,8,76,-44,0,62'],
  ['clouds under an island', 15, 'low', '60,10,60,90,0,20'],
])('a region with %s is drawn without a complaint', async (_, region, q, cam) => {
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  await page.goto(`/pukari/tools/assets.html?region=${region}&q=${q}&cam=${cam}`)
  await page.waitForFunction(() => /tris \d{5}/.test(document.querySelector('#info')?.textContent ?? ''))
  expect(errors).toEqual([])
})
