import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { ITEM_ORDER, ITEMS } from '../data/items.ts'
import { SPECIES_IDS } from '../data/species.ts'
import { allOff, anyOn, battleFlags, CHEATS, ensure, isOn, set, toggle } from './cheats.ts'
import { makeMonster } from './monster.ts'
import { playedSave } from './save/fixtures.ts'
import { deserialize, everyone, newSave, type Save, serialize } from './save.ts'

const rng = createRng('cheats')

const reloaded = (save: Save): Save => deserialize(serialize(save)).save!

test('the menu lists what it gives in numbers', () => {
  expect(CHEATS.map(({ id }) => id).join(' ')).toBe(
    'allmons maxevo items god ohko pp catch xp shiny noenc turbo ghost fly free freeze giant mini disco aura',
  )
  expect(CHEATS[2]?.desc).toBe('Jedes Item ×99 und 999.999 Sternmünzen.')
})

test('of giant and mini only one is on, and battles learn of their own switches only', () => {
  const save = newSave()
  expect([set(save, 'giant', true), set(save, 'giant', true)]).toEqual([
    { changed: true, on: true },
    { changed: false },
  ])
  expect([toggle(save, 'mini'), isOn(save, 'giant'), battleFlags(save)]).toEqual([
    { changed: true, on: true },
    false,
    null,
  ])
  set(save, 'god', true)
  expect([battleFlags(save), set(save, 'constructor', true)]).toEqual([{ god: true }, { changed: false }])
  allOff(save)
  expect([anyOn(save), save.cheats]).toEqual([false, { on: {}, undo: {} }])
})

test('spoiled records are repaired on use', () => {
  const save = newSave()
  save.cheats = { on: { god: false, flyhigh: true, xp: true }, undo: null } as never
  expect(ensure(save)).toEqual({ on: { xp: true }, undo: {} })
})

test.each(['allmons', 'maxevo', 'items'])('%s, taken back after a reload, leaves nothing behind', gift => {
  const save = playedSave()
  const before = structuredClone(save)
  expect(set(save, gift, true, rng)).toEqual({ changed: true, on: true })
  expect(save).not.toEqual(before)
  const later = reloaded(save)
  set(later, gift, false)
  // the healing of the team may stay
  const healed = later.team.find(({ uid }) => uid === before.team[1]?.uid)
  if (gift === 'maxevo') Object.assign(healed!, { hp: 0 })
  expect({ ...later, updated: null }).toEqual(before)
})

test('all species: one of each is owned, and what the player added stays', () => {
  const save = playedSave()
  set(save, 'allmons', true, rng)
  expect(new Set(everyone(save).map(m => m.id)).size).toBe(SPECIES_IDS.length)
  expect(SPECIES_IDS.every(id => save.dex[id] === 2)).toBe(true)

  const [gift, lent] = save.box.slice(-2) as [Save['team'][0], Save['team'][0]]
  gift.held = 'lernband'
  save.box = save.box.filter(m => m !== lent)
  save.daycare.mons.push({ m: lent, steps: 0, startLv: 50 })
  const caught = makeMonster('schlummi', 9, rng)
  save.box.push(caught)
  set(save, 'allmons', false)
  expect([save.box.length, save.daycare.mons.length, save.bag.lernband]).toEqual([4, 1, 1])
  expect([save.dex.schlummi, save.dex[gift.id]]).toEqual([2, undefined])
})

test('taking the gifted creatures back leaves at least one creature in the team', () => {
  const save = newSave()
  save.box = [makeMonster('blitzi', 5, rng)]
  set(save, 'allmons', true, rng)
  save.team = save.box.splice(1, 3)
  save.companion = save.team[0]!.uid
  const lastInDaycare = structuredClone(save)
  set(save, 'allmons', false)
  expect([save.team.map(m => m.id), save.box, save.companion]).toEqual([['blitzi'], [], undefined])

  const [own] = lastInDaycare.box.splice(0, 1)
  lastInDaycare.daycare.mons = [{ m: own!, steps: 900, startLv: 1 }]
  set(lastInDaycare, 'allmons', false)
  expect([lastInDaycare.team, lastInDaycare.daycare.mons, lastInDaycare.coins]).toEqual([[own], [], 300])
})

test('final forms turn back in team and box, and fainted ones stay fainted', () => {
  const save = playedSave()
  const [leader, second] = save.team.map(m => structuredClone(m))
  set(save, 'maxevo', true)
  expect(save.team[0]).toMatchObject({ id: 'magmadrach', lv: 70, xp: 0 })
  expect(save.team.every(m => m.hp > 100 && !m.status)).toBe(true)
  save.team[0]!.hp = 0
  save.box.push(...save.team.splice(1, 1))
  set(save, 'maxevo', false)
  expect(save.team[0]).toEqual({ ...leader, hp: 0 })
  expect(save.box.at(-1)).toEqual({ ...second, hp: 1 })
  expect(save.dex.magmadrach).toBeUndefined()
})

test('items: taking the gift back subtracts what was given, down to 0 at least', () => {
  const save = { ...newSave(), coins: 500, bag: { trank: 120, heilkraut: 3, pfadkarte: 1 } as Save['bag'] }
  set(save, 'items', true)
  expect(ITEM_ORDER.every(id => ITEMS[id].category === 'key' || save.bag[id]! >= 99)).toBe(true)
  expect([save.bag.trank, save.bag.angel, save.coins]).toEqual([120, undefined, 1_000_499])
  save.bag.heilkraut = 50
  save.coins -= 600_000
  set(save, 'items', false)
  expect([save.bag, save.coins]).toEqual([{ trank: 120, pfadkarte: 1 }, 0])

  save.coins = 9_500_000
  toggle(save, 'items')
  expect(save.coins).toBe(9_999_999)
  toggle(save, 'items')
  expect(save.coins).toBe(9_500_000)
})
