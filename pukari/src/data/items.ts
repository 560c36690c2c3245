/** Everything that the bag can hold, and what the shop asks and pays for it. */
import { type Catalogue, catalogueOf } from './catalogue.ts'
import type { Disk, Item, ItemCategory } from './items/item.ts'
import { WARES } from './items/wares.ts'
import { MOVES, type MoveId } from './moves.ts'
import { pukarisOf, TYPES } from './types.ts'

export type * from './items/item.ts'

// biome-ignore format: one disk a line
export const DISKS = [
  { move: 'hieb', unlock: 0, price: 300 },
  { move: 'flammenrad', unlock: 1, price: 500 },
  { move: 'gischtwelle', unlock: 1, price: 500 },
  { move: 'blattwirbel', unlock: 1, price: 500 },
  { move: 'donnerkeil', unlock: 2, price: 600 },
  { move: 'felssturz', unlock: 2, price: 600 },
  { move: 'sturzflug', unlock: 3, price: 600 },
  { move: 'schattenklaue', unlock: 3, price: 650 },
  { move: 'eissplitter', unlock: 3, price: 600 },
  { move: 'erdstoss', unlock: 4, price: 650 },
  { move: 'kopfnuss', unlock: 4, price: 700 },
  { move: 'konzentration', unlock: 5, price: 800 },
  { move: 'heilgesang', unlock: 6, price: 900 },
  { move: 'feuersturm', unlock: 8, price: 1200 },
  { move: 'flutstrahl', unlock: 8, price: 1200 },
  { move: 'bluetensturm', unlock: 8, price: 1200 },
  { move: 'gewitterzorn', unlock: 9, price: 1300 },
  { move: 'kristallspeer', unlock: 9, price: 1300 },
  { move: 'orkan', unlock: 10, price: 1300 },
  { move: 'albtraum', unlock: 10, price: 1400 },
  { move: 'blizzard', unlock: 11, price: 1400 },
  { move: 'beben', unlock: 11, price: 1500 },
  { move: 'gigastoss', unlock: 13, price: 2000 },
] as const satisfies readonly { move: MoveId; unlock: number; price: number }[]

export type ItemId = keyof typeof WARES | `disk_${(typeof DISKS)[number]['move']}`

function disk({ move, unlock, price }: (typeof DISKS)[number]): Disk {
  const { name, type, power } = MOVES[move]
  const typeName = TYPES[type].name
  const strength = power > 0 ? `Stärke ${power}` : 'Status'
  const pupils = type === 'normal' ? 'jedem Pukari' : `allen ${pukarisOf(type)}`
  return {
    name: `Disk: ${name}`,
    gender: 'f',
    category: 'disk',
    price,
    unlock,
    move,
    desc: `${typeName}, ${strength}. Bringt ${pupils} diese Attacke bei, so oft du willst.`,
  }
}

export const ITEMS: Catalogue<ItemId, Item> = catalogueOf<ItemId, Item>([
  ...(Object.entries(WARES) as [keyof typeof WARES, Item][]),
  ...DISKS.map(entry => [`disk_${entry.move}`, disk(entry)] as const),
])

export const ITEM_ORDER = Object.keys(ITEMS) as readonly ItemId[]

const idsOf = (category: ItemCategory) => ITEM_ORDER.filter(id => ITEMS[id].category === category)

export const HELD_IDS: readonly ItemId[] = idsOf('held')
export const BALL_IDS: readonly ItemId[] = idsOf('ball')

/** Headings of the bag. */
export const CATEGORY_NAMES: Readonly<Record<ItemCategory, string>> = {
  ball: 'Kapseln',
  heal: 'Heilung',
  status: 'Status',
  battle: 'Kampf',
  evo: 'Entwicklung',
  growth: 'Wachstum',
  held: 'Zum Tragen',
  disk: 'Attacken-Disks',
  key: 'Basis-Items',
}

/** Half of this is paid for what has no price of its own. */
const NOMINAL_PRICE = 20

/** What the shop pays; 0: it can't be sold. */
export function sellPrice(id: string): number {
  const item = ITEMS[id]
  if (!item || item.noSell || item.category === 'key' || item.category === 'disk') return 0
  return item.sell ?? Math.floor((item.price || NOMINAL_PRICE) / 2)
}

/** What the shop offers to a player with this many badges. */
export function shopStock(badges: number): ItemId[] {
  return ITEM_ORDER.filter(id => {
    const { price = 0, unlock = 0, sellOnly, category } = ITEMS[id]
    return price > 0 && unlock <= badges && !sellOnly && category !== 'key' && category !== 'evo'
  })
}
