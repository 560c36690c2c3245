/*
 * Runs conditions through `createRules` and compares the verdict with the expected one.
 * `rulesWith` puts a condition into a complete rules text, and `access` supplies the request and
 * its stored document; the cases vary the condition or what a listing asks for. Several refused
 * conditions stand under a `!`: if a failure merely counted as false, the negation would allow
 * them.
 */
import { expect, it } from 'vitest'
import { createRules, type Wanted } from './rules.ts'

/**
 * The condition can use `database`, `kind`, `id` and `same`, and guards both `get` and `list`.
 */
const rulesWith = (condition: string) =>
  createRules(`rules_version = '2';
    service cloud.firestore {
      match /databases/{database}/documents {
        function same(a, b) { return a == b; }
        match /{kind}/{id} { allow get, list: if ${condition}; }
      }
    }`)

const access = {
  segments: ['things', 'one'],
  claims: null,
  time: '2025-06-01T12:00:00.000000Z',
  before: { n: { integerValue: '2' }, s: { doubleValue: 2 }, x: { stringValue: 'Text' } },
  after: null,
  // No other document exists, so the condition below that calls `get(...)` can't be worked out.
  find: () => null,
  findAfter: () => null,
}

it.each([
  ["same(kind, 'things') && !same(id, 'two')", true],
  ['resource.data.n == resource.data.s', true],
  ['resource.data.n >= 1 && !(resource.data.n >= 3)', true],
  ["resource.data.n == '2'", false],
  ["resource.data.x.matches('T')", false],
  ["resource.data.x.matches('T|Text')", true],
  ["request.time + duration.value(1, 'm') > request.time", true],
  ["request.time - duration.value(1, 'm') > request.time", false],
  ["false && true || resource.data.keys().hasOnly(['n', 's', 'x'])", true],
  ["resource.data.keys().hasOnly(['n', 's'])", false],
  ['request.time.year() * 10000 + request.time.month() * 100 + request.time.day() == 20250601', true],
  ["int('20250601') == 20250601 && int('-7') < 0", true],
  // whatever can't be worked out refuses, and nothing after it helps
  ['resource.data.missing == null || true', false],
  ['!(resource.data.x < 3)', false],
  ['!same(id)', false],
  ["!(int('7.5') == 7)", false],
  ['!constructor', false],
  ['!resource.data.x.constructor()', false],
  ['resource.data.n', false],
  ['!(get(/databases/$(database)/documents/things/$(id)).data.n == 1)', false],
])('%s gives %s', (condition, allowed) => {
  expect(rulesWith(condition)({ ...access, method: 'get' })).toBe(allowed)
})

it("doesn't know the document when a collection is listed", () => {
  // With only the collection named, `kind` is bound but `id` isn't. The last condition fails on
  // its left side before `|| true` is reached.
  const list = { ...access, method: 'list', segments: ['things'] } as const
  expect(rulesWith("kind == 'things'")(list)).toBe(true)
  expect(rulesWith("id != 'two'")(list)).toBe(false)
  expect(rulesWith('resource.data.n == 2 || true')(list)).toBe(false)
})

it('knows of the documents of a listing what the query asks of them', () => {
  const since = (operator: 'GREATER_THAN' | 'GREATER_THAN_OR_EQUAL', integerValue: string) =>
    ({ path: 'n', operator, value: { integerValue } }) as const
  const allows = (condition: string, ...wanted: Wanted[]) =>
    rulesWith(condition)({ ...access, method: 'list', segments: ['things'], wanted })
  // More than 2 is proved by asking for n > 2, but not by n >= 2, which admits 2 itself, nor by n
  // > 1. Equality with a mere lower bound can't be decided, so `!=` refuses as well.
  expect(allows('resource.data.n > 2', since('GREATER_THAN', '2'))).toBe(true)
  expect(allows('resource.data.n > 2', since('GREATER_THAN_OR_EQUAL', '2'))).toBe(false)
  expect(allows('resource.data.n > 2', since('GREATER_THAN', '1'))).toBe(false)
  expect(allows('resource.data.n != 2', since('GREATER_THAN', '2'))).toBe(false)
  expect(allows('resource.data.n == 2', { ...since('GREATER_THAN', '2'), operator: 'EQUAL' })).toBe(true)
})

// The rules text is parsed when the rules are created, so these fail before any request is judged.
it.each(['true ? true : false', 'true)', "'open", '1 / 1 == 1'])('refuses to load %s', condition => {
  expect(() => rulesWith(condition)).toThrow(SyntaxError)
})
