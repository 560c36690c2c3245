/** Buying and selling. */
import { ITEMS, sellPrice, shopStock } from '../../data/items.ts'
import { isOn } from '../cheats/switches.ts'
import { type Refusal, type RuleResult, refuse } from '../rule.ts'
import { MAX_COINS, type Save } from '../save.ts'
import { add, remove } from './bag.ts'

const MOST_AT_ONCE = 99
/** So many standard capsules bring one more. */
const BONUS_EVERY = 10

export type Purchase = Refusal | (RuleResult & { ok: true; cost: number; bonus: number })
export type Sale = Refusal | (RuleResult & { ok: true; gain: number })

export function buy(save: Save, id: string, quantity = 1): Purchase {
  const item = ITEMS[id]
  if (!item?.price || item.sellOnly) return refuse('Nicht im Sortiment.')
  const free = isOn(save, 'free')
  const onOffer: readonly string[] = shopStock(free ? 99 : save.badges)
  if (!onOffer.includes(id)) return refuse('Erst mit mehr Orden erhältlich.')
  const n = Math.min(MOST_AT_ONCE, atLeastOne(quantity))
  const cost = free ? 0 : item.price * n
  if (save.coins < cost) return refuse('Nicht genug Sternmünzen.')

  const bonus = id === 'pukariball' ? Math.floor(n / BONUS_EVERY) : 0
  save.coins -= cost
  add(save.bag, id, n + bonus)
  const extra = bonus > 0 ? ` (+${bonus} Bonus)` : ''
  return { ok: true, text: `${n}× ${item.name} gekauft${extra}.`, cost, bonus }
}

export function sell(save: Save, id: string, quantity = 1): Sale {
  const price = sellPrice(id)
  if (price === 0) return refuse('Das kann nicht verkauft werden.')
  const n = atLeastOne(quantity)
  if (!remove(save.bag, id, n)) return refuse('Nicht genug davon.')
  const gain = price * n
  save.coins = Math.min(MAX_COINS, save.coins + gain)
  return { ok: true, text: `${n}× ${ITEMS[id]?.name} für ★${gain} verkauft.`, gain }
}

function atLeastOne(quantity: number): number {
  return Math.max(1, Math.trunc(quantity) || 1)
}
