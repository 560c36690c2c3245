import { expect, test } from 'vitest'
import { advantage } from './moves.ts'
import { SPECIES } from './species.ts'

test('regional forms follow from the designed species', () => {
  expect(Object.keys(SPECIES)).toHaveLength(214)
  const row = (id: string) => {
    const { name, type, hp, atk, def, speed, moves, evo } = SPECIES[id]!
    return [name, type, hp, atk, def, speed, moves[1], evo?.into, evo?.level]
  }
  expect(row('form_0_0')).toEqual(['Moosling', 'normal', 40, 55, 40, 90, 'hieb', 'form_0_1', 17])
  expect(row('form_0_1')).toEqual(['Moosdorn', 'feuer', 85, 105, 69, 119, 'glut', 'form_0_2', 32])
  expect(row('form_1_0')).toEqual(['Polarling', 'feuer', 47, 52, 43, 68, 'glut', 'form_1_1', 18])
  expect(row('form_11_13')).toEqual(['Dünengolem', 'normal', 69, 65, 58, 105, 'hieb', 'form_11_14', 43])
  expect(row('form_11_15').slice(0, 3)).toEqual(['Dünengeist', 'wasser', 44])
  expect(SPECIES['form_11_15']!.evo).toBeUndefined()
  expect(SPECIES['form_0_1']!.catch).toBeCloseTo(0.13)
  // a yellow turned towards orange, a shade darker
  expect(SPECIES['form_0_0']!.color.toString(16)).toMatch(/^ff[4-9a-f].../)
})

test('the factor of a move depends on the types of move and defender', () => {
  const cases = [
    ['geist', 'normal', 0],
    ['normal', 'geist', 0],
    ['feuer', 'elektro', 1],
    ['feuer', 'pflanze', 2],
    ['pflanze', 'flug', 0.5],
  ] as const
  for (const [move, defender, factor] of cases) expect(advantage(move, defender)).toBe(factor)
})
