import { expect, test } from 'vitest'
import { scrollSpeed, shift } from './scroll.ts'

test('the right stick scrolls gently at first', () => {
  expect([0.19, 0.6, 1, 1.3].map(push => Math.round(scrollSpeed(push)))).toEqual([0, 495, 1500, 1500])
})

test.each([
  ['in the middle', 200, 240, 0],
  ['at the lower edge', 570, 610, 34],
  ['above the view', -50, -10, -74],
  ['larger than the view and reaching into it', 500, 1400, 500],
  ['larger than the view on both sides', -100, 800, 0],
])('something %s is moved into a view of 600 pixels', (_where, start, end, way) => {
  expect(shift(start, end, 0, 600)).toBe(way)
})
