import { expect, test } from 'vitest'
import { signsOf } from '../build/emoji.ts'
import { folder, startSite } from './site.ts'

test('every emoji of the site is drawn in colour where the system has none', async () => {
  const site = await startSite()
  const signs = await signsOf(folder)
  expect(signs).toContain('🪽')
  const page = await (await site.newDevice()).open('/anmelden.html')
  await page.addStyleTag({ url: '/lib/emoji.css' })
  const missing = await page.evaluate(async signs => {
    const font = '24px "Ludovista Emoji"'
    await document.fonts.load(font, signs.join(''))
    const pen = new OffscreenCanvas(48, 48).getContext('2d', { willReadFrequently: true })!
    pen.font = font
    // a sign that another typeface stands in for takes the pen's colour
    pen.fillStyle = '#f0f'
    return signs.filter(sign => {
      pen.clearRect(0, 0, 48, 48)
      pen.fillText(sign, 8, 32)
      const { data } = pen.getImageData(0, 0, 48, 48)
      const solid = [...data.keys()].filter(i => i % 4 === 3 && data[i] === 255)
      return !solid.some(i => data[i - 3] !== 255 || data[i - 2] !== 0 || data[i - 1] !== 255)
    })
  }, signs)
  expect(missing).toEqual([])
})
