/*
 * Checks which species can carry the player on land, on water and in the air, and whom a save then
 * offers as a mount. The same saves are changed step by step, through seals, HP, the cheat and the
 * team, so the order of the expectations matters.
 */
import { expect, test } from 'vitest'
import { set } from './cheats.ts'
import { makeMonster } from './monster.ts'
import { flyable, flyHint, flyMount, rideable, rideHint, rideMount, surfable, surfMount } from './ride.ts'
import { newSave } from './save.ts'

test('size, build and type decide who carries the player', () => {
  // `toString` is no species but a name every plain object inherits, so a careless lookup would
  // find something.
  const ids = [
    'glutzahn',
    'glutdrach',
    'panzerlon',
    'form_0_10',
    'quappi',
    'flatterling',
    'form_5_1',
    'knister',
    'toString',
  ]
  expect(ids.filter(rideable)).toEqual(['glutdrach', 'panzerlon'])
  expect(ids.filter(surfable)).toEqual(['panzerlon', 'form_0_10'])
  // wings are enough
  expect(ids.filter(flyable)).toEqual(['glutdrach', 'form_5_1'])
})

test('the follower carries the player before the others, and nobody who has fainted', () => {
  const [small, first, second] = ['blitzi', 'glutdrach', 'panzerlon'].map(id => makeMonster(id, 30))
  const save = { ...newSave(), team: [small!, first!, second!], companion: second!.uid }
  expect([rideMount(save), rideHint(save)]).toEqual([null, 'Reiten lernst du mit dem ersten Licht-Siegel.'])
  save.badges = 1
  expect([rideMount(save), surfMount(save)]).toEqual([second, null])
  second!.hp = 0
  // The fainted follower is passed over and the next able one in the team steps in.
  expect(rideMount(save)).toBe(first)
  save.badges = 3
  expect(surfMount(save)).toBeNull()
})

test('the cheat lets anyone fly who can fight', () => {
  const save = { ...newSave(), team: [makeMonster('quappi', 5), makeMonster('blitzi', 5)] }
  save.team[0]!.hp = 0
  expect([flyMount(save), flyHint(save)]).toMatchObject([null, expect.stringContaining('Flugtaxi')])
  set(save, 'fly', true)
  expect(flyMount(save)).toBe(save.team[1])
  save.team.push(makeMonster('glutdrach', 20))
  // A real flyer goes before those whom only the cheat lets fly, even from the last place.
  expect(flyMount(save)).toBe(save.team[2])
})
