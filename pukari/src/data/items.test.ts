import { expect, test } from 'vitest'
import { BALL_IDS, HELD_IDS, ITEM_ORDER, ITEMS, sellPrice, shopStock } from './items.ts'
import { SPECIES } from './species.ts'

test('the catalogue lists 36 wares, then 23 disks', () => {
  expect(ITEM_ORDER).toHaveLength(59)
  expect([ITEM_ORDER[0], ITEM_ORDER[35], ITEM_ORDER[36], ITEM_ORDER[58]]).toEqual([
    'pukariball',
    'angel',
    'disk_hieb',
    'disk_gigastoss',
  ])
  expect(HELD_IDS).toEqual(['heilbeere', 'klarbeere', 'lernband', 'kraftband', 'fokusband'])
  expect([BALL_IDS.length, BALL_IDS[0], BALL_IDS.at(-1)]).toEqual([11, 'pukariball', 'meisterball'])
  expect(new Set(ITEM_ORDER.map(id => ITEMS[id].name)).size).toBe(59)
  expect(new Set(ITEM_ORDER.slice(0, 36).map(id => ITEMS[id].desc)).size).toBe(36)
})

test('disks say what they teach and whom', () => {
  expect(ITEMS.disk_flammenrad).toEqual({
    name: 'Disk: Glutkreisel',
    category: 'disk',
    price: 500,
    unlock: 1,
    move: 'flammenrad',
    desc: 'Feuer, Stärke 65. Lehrt die Attacke beliebig oft – allen Feuer-Pukaris.',
  })
  expect(ITEMS.disk_konzentration.desc).toBe('Normal, Status. Lehrt die Attacke beliebig oft – jedem Pukari.')
})

test('items that evolve creatures are items for that', () => {
  const used = new Set(Object.values(SPECIES).flatMap(({ evo }) => evo?.item ?? []))
  expect([...used].map(id => ITEMS[id].category)).toEqual(['evo', 'evo'])
})

test.each([
  ['pukariball', 20],
  ['belebungskraut', 140],
  ['lernband', 225],
  ['levelbonbon', 300],
  ['sternsplitter', 400],
  ['apfelsaft', 10],
  ['eiskristall', 10],
  ['meisterball', 0],
  ['angel', 0],
  ['disk_hieb', 0],
  ['constructor', 0],
])('the shop pays for %s: %i', (id, price) => {
  expect(sellPrice(id)).toBe(price)
})

test('the shop’s offer grows with the badges', () => {
  expect(shopStock(0)).toEqual(['pukariball', 'heilball', 'trank', 'pukarikeks', 'heilkraut', 'disk_hieb'])
  const sizes = Array.from({ length: 17 }, (_, badges) => shopStock(badges).length)
  expect(sizes).toEqual([6, 11, 18, 24, 28, 31, 35, 36, 39, 41, 44, 46, 46, 47, 47, 47, 47])
  const all = shopStock(99)
  expect(all).toHaveLength(47)
  for (const id of ['meisterball', 'levelbonbon', 'apfelsaft', 'sternsplitter', 'angel'] as const) {
    expect(all).not.toContain(id)
  }
})
