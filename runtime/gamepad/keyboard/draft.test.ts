import { expect, test } from 'vitest'
import { caretAt, erase, insert, moveCaret, numberOf } from './draft.ts'

test('typing replaces the selection, and stops where the field is full', () => {
  expect(insert({ text: 'Mara', start: 1, end: 3 }, 'i')).toEqual(caretAt('Mia', 2))
  expect(insert({ text: 'abc', start: 0, end: 2 }, 'x', 3)).toEqual(caretAt('xc', 1))
  expect(insert(caretAt('abc'), 'd', 3)).toBeNull()
  expect(insert(caretAt('ab'), 'SS', 3)).toBeNull()
})

test('erasing and moving never cut an emoji in two', () => {
  const draft = caretAt('a🦊')
  expect(erase(draft)).toEqual(caretAt('a'))
  expect(moveCaret(draft, -1)).toEqual(caretAt('a🦊', 1))
  expect(moveCaret(caretAt('a🦊', 1), 1)).toEqual(draft)
  expect(erase(caretAt('a', 0))).toBeNull()
  expect(moveCaret(caretAt('a'), 1)).toEqual(caretAt('a'))
})

test.each([
  ['-', ''],
  ['1.', '1'],
  ['-1,5', '-1.5'],
  ['.5', '.5'],
  ['1-2', ''],
  ['1.2.', ''],
])('a number field makes "%s" into "%s"', (text, number) => {
  expect(numberOf(text)).toBe(number)
})
