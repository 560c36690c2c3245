import { expect, test } from 'vitest'

const samples = () => {
  const list = [3, 10, 2]
  const copies = [list.toReversed(), list.toSorted(), list.toSorted((a, b) => a - b), list.with(-1, 7)]
  return [list, ...copies]
}

test('phones that lack a function get one that does the same', async () => {
  const expected = samples()
  for (const name of ['toReversed', 'toSorted', 'with']) Reflect.deleteProperty(Array.prototype, name)
  expect(samples).toThrow()
  await import('./older-browsers.ts')
  expect(samples()).toEqual(expected)
})
