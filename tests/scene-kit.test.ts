import sharp from 'sharp'
import { expect, test } from 'vitest'
import { startSite } from './site.ts'

const site = await startSite()

/** The viewer's exhibit with one thing in each material, on grass under the midday sky. */
const exhibit = '/pukari/tools/viewer.html?mode=kit&cam=0,4,20,0,3,0&time=720&weather=rain'

test.each([
  { q: 'low', phone: false },
  { q: 'medium', phone: false },
  { q: 'high', phone: false },
  { q: 'high', phone: true },
])('all materials are drawn on $q graphics (phone: $phone)', async ({ q, phone }) => {
  const viewport = { width: 480, height: 270 }
  const { page, errors } = await site.newDevice({ viewport, hasTouch: phone, isMobile: phone })
  // a shader that fails is an error; a finish that fails is only left out
  const warnings: string[] = []
  page.on('console', message => {
    if (message.text().startsWith('PUKARI')) warnings.push(message.text())
  })
  await page.goto(`${exhibit}&q=${q}`)
  await page.waitForFunction(() => '__ready' in globalThis || '__error' in globalThis)
  await page.evaluate(
    () =>
      new Promise(done =>
        requestAnimationFrame(() => requestAnimationFrame(() => requestAnimationFrame(done))),
      ),
  )
  const picture = await page.screenshot()
  expect([...errors, ...warnings]).toEqual([])

  const meadow = { left: 200, top: 230, width: 80, height: 30 }
  const [red = 0, green = 0, blue = 0] = await sharp(picture).extract(meadow).resize(1, 1).raw().toBuffer()
  expect(green).toBeGreaterThan(1.2 * Math.max(red, blue))
  expect(green).toBeGreaterThan(60)
})
