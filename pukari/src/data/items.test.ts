import { expect, test } from 'vitest'
import { ITEM_ORDER, ITEMS, sellPrice, shopStock } from './items.ts'
import { SPECIES } from './species.ts'

test('disks come last, and no two items share a name or a description', () => {
  const isDisk = ITEM_ORDER.map(id => ITEMS[id].category === 'disk')
  expect(isDisk.lastIndexOf(false)).toBeLessThan(isDisk.indexOf(true))
  expect(new Set(ITEM_ORDER.map(id => ITEMS[id].name)).size).toBe(ITEM_ORDER.length)
  const wares = ITEM_ORDER.filter(id => ITEMS[id].category !== 'disk')
  expect(new Set(wares.map(id => ITEMS[id].desc)).size).toBe(wares.length)
})

test('disks say what they teach and whom', () => {
  expect(ITEMS.disk_flammenrad).toEqual({
    name: 'Disk: Glutkreisel',
    gender: 'f',
    category: 'disk',
    price: 500,
    unlock: 1,
    move: 'flammenrad',
    desc: 'Feuer, Stärke 65. Bringt allen Feuer-Pukaris diese Attacke bei, so oft du willst.',
  })
  expect(ITEMS.disk_konzentration.desc).toBe(
    'Normal, Status. Bringt jedem Pukari diese Attacke bei, so oft du willst.',
  )
})

test('items that evolve creatures are items for that', () => {
  const used = new Set(Object.values(SPECIES).flatMap(({ evo }) => evo?.item ?? []))
  expect([...used].filter(id => ITEMS[id].category !== 'evo')).toEqual([])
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

test('the shop offers what the badges allow, and never what is found or earned', () => {
  expect(shopStock(0)).toEqual(expect.arrayContaining(['pukariball', 'trank', 'heilkraut', 'disk_hieb']))
  const all = shopStock(16)
  for (let badges = 0; badges < 16; badges++) {
    expect(shopStock(badges)).toEqual(all.filter(id => (ITEMS[id].unlock ?? 0) <= badges))
  }
  for (const id of ['meisterball', 'levelbonbon', 'apfelsaft', 'sternsplitter', 'angel'] as const) {
    expect(all).not.toContain(id)
  }
})
