import { expect, test } from 'vitest'
import { addMissing, ofLists } from './older-browsers.ts'

const samples = () => {
  const list = [3, 10, 2]
  return [
    [list.at(0), list.at(-1), list.at(5), [].at(-1), 'Haus 3'.at(-1)],
    [list.findLast(n => n > 2), list.findLast(n => n > 10)],
    [list.findLastIndex((_, index) => index < 2), [].findLastIndex(() => true)],
    [list.toReversed(), list.toSorted(), list.toSorted((a, b) => a - b), list.with(-1, 7), list],
    [
      Object.hasOwn(list, 'length'),
      Object.hasOwn(list, 'at'),
      Object.hasOwn({ constructor: 1 }, 'constructor'),
    ],
    structuredClone({ list, name: 'Mia', none: null }),
  ]
}

test('phones that lack a function get one that does the same', () => {
  const expected = samples()
  const { at } = Array.prototype
  for (const name of Object.keys(ofLists)) Reflect.deleteProperty(Array.prototype, name)
  Reflect.deleteProperty(String.prototype, 'at')
  Reflect.deleteProperty(Object, 'hasOwn')
  Reflect.deleteProperty(globalThis, 'structuredClone')
  // the test's own tools need them as well
  addMissing()
  expect(Array.prototype.at).not.toBe(at)
  expect(samples()).toEqual(expected)
})
