import { expect, test } from 'vitest'
import { FILTERS, tint } from './filters.ts'

test.each([
  ['Warm', [217, 133, 63]],
  ['Kühl', [228, 116, 72]],
  ['Kräftig', [249, 110, 7]],
  ['Schwarzweiß', [133, 133, 133]],
  ['Retro', [193, 150, 107]],
  ['Traum', [242, 127, 41]],
])('"%s" looks as it does where browsers draw with filters', (name, theirs) => {
  const data = new Uint8ClampedArray([200, 120, 60, 255])
  const pen = { canvas: { width: 1, height: 1 }, getImageData: () => ({ data }), putImageData() {} }
  tint(pen as unknown as CanvasRenderingContext2D, FILTERS.find(filter => filter.name === name)!.css)
  for (const [i, part] of theirs.entries()) expect(Math.abs(data[i]! - part)).toBeLessThanOrEqual(2)
})
