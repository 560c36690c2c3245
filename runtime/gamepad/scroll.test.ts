import { expect, test } from 'vitest'
import { scrollSpeed } from './scroll.ts'

test('the right stick scrolls gently at first', () => {
  expect([0.19, 0.6, 1, 1.3].map(push => Math.round(scrollSpeed(push)))).toEqual([0, 495, 1500, 1500])
})
