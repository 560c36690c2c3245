import { expect, test } from 'vitest'
import { hashName, traitsOf } from './traits.ts'

test('the traits that a species draws from its name never change', () => {
  expect(hashName('blitzi')).toBe(2908640484)
  const trait = traitsOf('blitzi')
  expect([0, 1, 2, 3, 4, 5, 6, 7].map(n => Math.round(trait(n) * 31))).toEqual([4, 7, 21, 28, 21, 25, 9, 5])
})
