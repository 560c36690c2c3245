import { expect, test } from 'vitest'
import { gameOf, hide, newVisit, platformOf, show } from './visit.ts'

test('only seen time counts, once for each visit', () => {
  const visit = newVisit()
  show(visit, 0)
  expect(hide(visit, 2400)).toBeNull()
  show(visit, 60_000)
  expect(hide(visit, 62_400)).toBe(5)
  // leaving the page after that says nothing twice
  expect(hide(visit, 62_500)).toBeNull()
  visit.pad = true
  show(visit, 70_000)
  expect(visit.pad).toBe(false)
  expect(hide(visit, 74_000)).toBe(4)
})

test.each([
  ['https://spiele.example/ludovista/Wald/index.html?x=1', 'https://spiele.example/ludovista/', 'wald'],
  ['https://spiele.example/wald/', '', 'wald'],
  ['https://spiele.example/ludovista/x/', 'https://spiele.example/ludovista/', null],
  ['https://spiele.example/ludovista/', 'https://spiele.example/ludovista/', null],
])('the game of %s', (page, root, game) => {
  expect(gameOf(page, root)).toBe(game)
})

test('platforms are told apart', () => {
  const apps = { android: 'a.example', windows: 'w.example' }
  expect(platformOf({ host: 'a.example', search: '' }, '', apps)).toBe('android')
  expect(platformOf({ host: 'w.example', search: '' }, '', apps)).toBe('windows')
  expect(platformOf({ host: 'x', search: '?lx_tv=1' }, '', apps)).toBe('tv')
  expect(platformOf({ host: 'x', search: '?tv' }, 'Firefox', apps)).toBe('web')
})
