import { expect, test } from 'vitest'
import { answers } from './reaction.ts'

test.each([
  [true, 'right after the press', [1020]],
  [true, 'a little before the layer saw the press', [950]],
  [true, 'and long before', [300, 1100]],
  [false, 'never', []],
  [false, 'only before', [700]],
  [false, 'all the time', [600, 700, 800, 900, 1000, 1100]],
])('%s if the page changes %s', (answered, _when, changes) => {
  expect(answers(changes, 1000)).toBe(answered)
})
