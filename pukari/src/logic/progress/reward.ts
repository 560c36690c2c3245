/** Pays rewards. */
import { ITEMS } from '../../data/items.ts'
import type { Reward } from '../../data/regions.ts'
import { add } from '../items.ts'
import { MAX_COINS, type Save } from '../save.ts'

/** Hands it over and returns a German line for each part. */
export function grantReward(save: Save, { coins, items = {}, keyItem }: Reward): string[] {
  const lines: string[] = []
  if (coins) {
    save.coins = Math.min(MAX_COINS, save.coins + coins)
    lines.push(`★${coins}`)
  }
  for (const [id, n] of Object.entries(items)) {
    if (n === 0) continue
    add(save.bag, id, n)
    lines.push(`${n}× ${ITEMS[id]?.name}`)
  }
  if (keyItem) {
    add(save.bag, keyItem)
    lines.push(ITEMS[keyItem]!.name)
  }
  return lines
}
