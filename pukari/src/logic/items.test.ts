import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { ITEM_ORDER, ITEMS } from '../data/items.ts'
import { set } from './cheats.ts'
import {
  add,
  applyItem,
  ballRate,
  buy,
  type CatchContext,
  count,
  giveHeld,
  heldEffect,
  remove,
  sell,
  takeHeld,
  usableInBattle,
  usableOutside,
  useFromBag,
} from './items.ts'
import { type Monster, makeMonster } from './monster.ts'
import { type Bag, newSave } from './save.ts'

const creature = (id: string, lv: number, members: Partial<Monster> = {}): Monster =>
  Object.assign(makeMonster(id, lv, createRng(1)), members)

test('the bag holds 999 of a kind and keeps no empty places', () => {
  const bag: Bag = { trank: 997, heilkraut: 1 }
  expect([add(bag, 'trank', 5), remove(bag, 'heilkraut', 2), remove(bag, 'heilkraut')]).toEqual([
    999,
    false,
    true,
  ])
  expect(bag).toEqual({ trank: 999 })
  expect([count(bag, 'constructor'), count({ trank: 2.7 }, 'trank'), count({ trank: -1 }, 'trank')]).toEqual([
    0, 2, 0,
  ])
  expect(() => add(bag, 'constructor')).toThrow('Unknown item constructor')
})

test('where things can be used', () => {
  const ids = [
    'trank',
    'heilkraut',
    'kristallsplitter',
    'levelbonbon',
    'disk_hieb',
    'sternsplitter',
    'pukariball',
    'angriffsplus',
    'angel',
    'toString',
  ]
  expect(ids.filter(usableOutside)).toEqual([
    'trank',
    'heilkraut',
    'kristallsplitter',
    'levelbonbon',
    'disk_hieb',
  ])
  expect(ids.filter(usableInBattle)).toEqual(['trank', 'heilkraut', 'pukariball', 'angriffsplus'])
})

/** Its health is 37. */
const felsling = (members: Partial<Monster> = {}) => creature('felsling', 15, members)

test.each<[string, Partial<Monster>, string, Partial<Monster>]>([
  ['belebungskraut', { hp: 0, status: 'gift' }, 'Felsling ist wieder bei Kräften!', { hp: 18, status: null }],
  ['belebungskraut', { hp: 3 }, 'Felsling ist nicht erschöpft.', { hp: 3 }],
  ['trank', { hp: 1 }, 'Felsling erhält 35 KP.', { hp: 36 }],
  ['trank', { hp: 27 }, 'Felsling erhält 10 KP.', { hp: 37 }],
  ['trank', {}, 'Felsling hat bereits volle KP.', { hp: 37 }],
  ['trank', { hp: 0 }, 'Felsling ist erschöpft und braucht eine Weckwurz.', { hp: 0 }],
  [
    'aetherperle',
    {
      moves: [
        { id: 'hieb', pp: 15 },
        { id: 'stoss', pp: 2 },
      ],
    },
    'Die AP von Felsling wurden aufgefüllt.',
    {
      moves: [
        { id: 'hieb', pp: 20 },
        { id: 'stoss', pp: 12 },
      ],
    },
  ],
  ['aetherperle', {}, 'Alle Attacken sind bereits voll.', {}],
  ['heilkraut', { status: 'schlaf' }, 'Felsling ist wieder gesund.', { status: null }],
  ['heilkraut', {}, 'Felsling hat keine Statusveränderung.', {}],
  ['heilkraut', { hp: 0, status: 'gift' }, 'Felsling ist erschöpft.', { status: 'gift' }],
  ['sternsplitter', {}, 'Bei Felsling zeigt das keine Wirkung.', {}],
  ['pukarikeks', {}, 'Pukari-Kekse gibst du im Camp (Menü › Team › Camp).', {}],
  ['levelbonbon', { lv: 70 }, 'Felsling hat bereits das Höchstlevel erreicht.', {}],
  ['disk_flammenrad', {}, 'Felsling kann Glutkreisel nicht lernen.', {}],
  ['angriffsplus', {}, 'Kann nur im Kampf eingesetzt werden.', {}],
  ['angel', {}, 'Das kann hier nicht benutzt werden.', {}],
  ['constructor', {}, 'Unbekannter Gegenstand.', {}],
])('%s on %j: %s', (id, before, text, after) => {
  const m = felsling(before)
  expect(applyItem(id, m).text).toBe(text)
  expect(m).toMatchObject(after)
})

test('every medicine does something for a tired creature or a fainted one', () => {
  const helps = (id: string, hp: number) => {
    const before = felsling({ hp, moves: [{ id: 'hieb', pp: 0 }] })
    const after = structuredClone(before)
    return applyItem(id, after).ok && JSON.stringify(after) !== JSON.stringify(before)
  }
  const medicines = ITEM_ORDER.filter(id => ITEMS[id].category === 'heal')
  expect(medicines.filter(id => !helps(id, 1) && !helps(id, 0))).toEqual([])
})

test('what a battle allows and what is left to the caller', () => {
  expect(applyItem('angriffsplus', felsling(), { inBattle: true })).toMatchObject({
    ok: true,
  })
  for (const id of ['levelbonbon', 'disk_hieb', 'kristallsplitter']) {
    expect(applyItem(id, felsling(), { inBattle: true }).text).toBe('Das geht im Kampf nicht.')
  }
})

test('an item that worked is used up, except a disk', () => {
  const bag: Bag = { levelbonbon: 1, kristallsplitter: 2, disk_hieb: 1, trank: 1 }
  const young = felsling({ moves: [{ id: 'stoss', pp: 1 }] })
  const grown = useFromBag(bag, 'levelbonbon', young)
  expect(grown).toMatchObject({ ok: true, events: [{ type: 'levelup', level: 16 }] })
  expect(useFromBag(bag, 'levelbonbon', young).text).toBe('Nicht mehr vorrätig.')
  const atNight = useFromBag({ levelbonbon: 1 }, 'levelbonbon', creature('form_9_1', 40), { night: true })
  expect(atNight).toMatchObject({ events: [{ type: 'levelup' }, { type: 'evolve', to: 'form_9_2' }] })
  expect(useFromBag(bag, 'disk_hieb', young)).toMatchObject({ ok: true, teach: 'hieb' })
  expect(useFromBag(bag, 'trank', young).ok).toBe(false)
  const crystal = useFromBag(bag, 'kristallsplitter', creature('form_6_1', 5))
  expect(crystal).toMatchObject({ ok: true, evolved: { from: 'form_6_1', to: 'form_6_2' } })
  // its evolution by level is due, and no item may be spent on it
  expect(useFromBag(bag, 'kristallsplitter', creature('glutzahn', 40)).text).toBe(
    'Bei Glutzahn zeigt das keine Wirkung.',
  )
  expect(bag).toEqual({ kristallsplitter: 1, disk_hieb: 1, trank: 1 })
})

test('a creature holds one thing, and what it held comes back', () => {
  const bag: Bag = { heilbeere: 2, lernband: 1, trank: 1 }
  const m = felsling({ nick: 'Funke' })
  expect(giveHeld(bag, m, 'trank').text).toBe('Das kann man nicht tragen.')
  expect(giveHeld(bag, m, 'heilbeere').text).toBe('Funke trägt jetzt eine Heilbeere.')
  expect(giveHeld(bag, m, 'heilbeere').text).toBe('Funke trägt das schon.')
  expect(giveHeld(bag, m, 'lernband').text).toBe(
    'Funke trägt jetzt ein Lernband (Heilbeere zurück in die Tasche).',
  )
  expect([heldEffect(m), bag]).toEqual([{ xp: 1.5 }, { heilbeere: 2, trank: 1 }])
  expect(giveHeld(bag, m, 'lernband').text).toBe('Nicht mehr vorrätig.')
  expect(takeHeld(bag, m).text).toBe('Lernband ist wieder in der Tasche.')
  expect([takeHeld(bag, m).text, heldEffect(m), bag.lernband]).toEqual(['Es trägt nichts.', null, 1])
})

test('the shop sells what the badges allow, ten capsules bring one more', () => {
  const save = { ...newSave(), coins: 5000, bag: {} as Bag }
  expect(buy(save, 'pukariball', 25)).toEqual({
    ok: true,
    text: '25× Pukari-Kapsel gekauft (+2 Bonus).',
    cost: 1000,
    bonus: 2,
  })
  expect([save.coins, save.bag]).toEqual([4000, { pukariball: 27 }])
  expect(buy(save, 'pukariball', 150)).toMatchObject({ cost: 3960, bonus: 9 })
  expect(buy(save, 'trank', -3)).toMatchObject({ text: '1× Heiltropfen gekauft.', cost: 30 })
  const refusals = ['trank', 'superball', 'sternsplitter', 'apfelsaft', 'angel'].map(id => buy(save, id).text)
  expect(refusals).toEqual([
    'Nicht genug Sternmünzen.',
    'Erst mit mehr Orden erhältlich.',
    'Nicht im Sortiment.',
    'Nicht im Sortiment.',
    'Nicht im Sortiment.',
  ])
  set(save, 'free', true)
  expect([buy(save, 'sternball', 2), save.coins]).toMatchObject([{ ok: true, cost: 0 }, 10])
})

test('the shop pays up to a full purse', () => {
  const save = { ...newSave(), coins: 9_999_990, bag: { trank: 3 } as Bag }
  expect(sell(save, 'trank', 4).text).toBe('Nicht genug davon.')
  expect(sell(save, 'trank', 3)).toEqual({ ok: true, text: '3× Heiltropfen für ★45 verkauft.', gain: 45 })
  expect([save.coins, save.bag]).toEqual([9_999_999, {}])
  expect(sell(save, 'angel').text).toBe('Das kann nicht verkauft werden.')
})

test.each<[string, Partial<CatchContext>, number]>([
  ['superball', {}, 1.5],
  ['netzball', { foe: creature('quappi', 5) }, 3],
  ['netzball', { foe: creature('blitzi', 5) }, 1],
  ['flinkball', { turn: 1 }, 4],
  ['flinkball', { turn: 2 }, 0.5],
  ['daemmerball', { dark: true }, 3],
  ['daemmerball', {}, 1],
  ['timerball', { turn: 2 }, 1.3],
  ['timerball', { turn: 30 }, 4],
  ['levelball', { foe: creature('blitzi', 10), ownLevel: 20 }, 4],
  ['levelball', { foe: creature('blitzi', 10), ownLevel: 11 }, 2],
  ['levelball', { foe: creature('blitzi', 10), ownLevel: 10 }, 1],
  ['trank', {}, 0],
])('%s catches with factor %#', (id, context, rate) => {
  expect(ballRate(id, context)).toBeCloseTo(rate, 9)
})
