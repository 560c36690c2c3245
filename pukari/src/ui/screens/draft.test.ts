import { expect, test } from 'vitest'
import type { NimbrelModel } from '../../engine/characters/look.ts'
import { playerTrainerLook } from '../../engine/characters/look-roles.ts'
import { PLAYER_PRESETS } from '../../engine/characters/look-tables.ts'
import { type Draft, finished, kindOf, startDraft, withGender, withKind, withName } from './draft.ts'

const newcomer = { wardrobe: false, named: false }

test.each<[from: Draft['gender'], model: NimbrelModel, to: Draft['gender'], becomes: NimbrelModel]>([
  ['d', 'Mage', 'm', 'Knight'],
  ['d', 'Ranger', 'm', 'Ranger'],
  ['m', 'Knight', 'w', 'Rogue'],
  ['w', 'Mage', 'd', 'Mage'],
])('an adventurer of gender %s in the figure %s becomes %s', (from, model, to, becomes) => {
  const draft = { gender: from, look: playerTrainerLook(from, model), name: 'Rio' }
  expect(withGender(draft, to, newcomer).look).toEqual({ ...draft.look, nimbrel: becomes })
})

test('the suggested name changes with the figure until the player types one', () => {
  const mila = withGender(startDraft(), 'w', newcomer)
  expect(mila.name).toBe('Mila')
  const fox = withKind(mila, 'fenro')
  expect(fox).toMatchObject({ name: 'Fenro', look: { fenro: true } })
  expect(withKind(fox, 'trainer').name).toBe('Mila')

  const named = withName(mila, 'Tjorven')
  expect(withKind(withKind(named, 'fenro'), 'classic').name).toBe('Tjorven')
  expect(withGender(named, 'd', newcomer).name).toBe('Tjorven')
  expect(withGender(mila, 'm', { wardrobe: false, named: true }).name).toBe('Mila')
})

test('whoever changes the gender at the wardrobe keeps the clothes on', () => {
  const look = { top: 'dress', topColor: 2, hat: null, body: 'teenM' }
  const draft = startDraft({ name: 'Mia', gender: 'm', look })
  expect(withGender(draft, 'w', { wardrobe: true, named: true }).look).toEqual({ ...look, body: 'teenF' })
  expect(withGender(draft, 'w', newcomer).look).toMatchObject({ top: 'trainer', hair: 'ponytail' })
})

test('a look from before the choice of gender keeps skin and hair', () => {
  const { look } = startDraft({ name: 'Kim', look: { skin: 4, hairColor: 7, top: 'vest' } })
  expect(kindOf(look)).toBe('classic')
  expect(look).toMatchObject({ skin: 4, hairColor: 7, top: 'trainer', hair: PLAYER_PRESETS.m.hair! })
})

test.each([
  ['  ', 'Juna'],
  ['  Ada  ', 'Ada'],
  ['Wolfeschlegelstein', 'Wolfeschlege'],
])('the name "%s" goes into the save as "%s"', (typed, kept) => {
  const { name, look } = finished({ gender: 'd', look: { fenro: true }, name: typed })
  expect({ name, look }).toEqual({ name: kept, look: { fenro: true, body: 'teen' } })
})
