import { expect, test } from 'vitest'
import { hashString } from '../core/rng.ts'
import { battleWeatherText } from './battle-weather.ts'
import { abilityOf, NATURES, natureFactor, natureOf } from './traits.ts'

test('a stored nature holds; without one the uid decides, then the species', () => {
  expect(natureOf({ id: 'glutzahn', uid: 'a', nature: 0 }).name).toBe('Mutig')
  expect(natureOf({ id: 'glutzahn', uid: 'a' })).toBe(NATURES[hashString('a') % 10])
  expect(natureOf({ id: 'glutzahn' })).toBe(NATURES[hashString('glutzahn') % 10])
  for (const nature of [12, -1, 0.5]) expect(natureOf({ id: 'glutzahn', nature }).name).toBe('Ausgeglichen')
})

test('a nature raises one stat and lowers another', () => {
  const brave = { id: 'glutzahn', nature: 0 }
  expect([natureFactor(brave, 'atk'), natureFactor(brave, 'def'), natureFactor(brave, 'speed')]).toEqual([
    1.1, 1, 0.9,
  ])
})

test('the first type decides the ability; unknown species get Dickfell', () => {
  expect(abilityOf('flatterling').name).toBe('Aufwind')
  expect(abilityOf('constructor').name).toBe('Dickfell')
})

test("the weather's effect on battles is described, if it has one", () => {
  expect(battleWeatherText('rain')).toBe('Regen: Wasser stärker, Feuer schwächer')
  expect(['snow', 'constructor', null].map(battleWeatherText)).toEqual(['', '', ''])
})
