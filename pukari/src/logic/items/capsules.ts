/** How well a capsule catches, which depends on the moment. */
import { ITEMS } from '../../data/items.ts'
import { type Monster, species } from '../monster.ts'

/** What the capsules' rates depend on. */
export interface CatchContext {
  foe: Monster
  turn: number
  night: boolean
  dark: boolean
  /** Of the player's first creature on the field, 0 without one. */
  ownLevel: number
}

/** The factor of a capsule on the chance of a catch; 0 for what is none. */
export function ballRate(id: string, context: Partial<CatchContext> = {}): number {
  const item = ITEMS[id]
  if (item?.category !== 'ball') return 0
  const { foe, night, dark, ownLevel } = context
  const turn = Math.max(1, context.turn ?? 1)
  let { rate } = item
  if (foe && item.bonusTypes && item.bonus) {
    const { type, type2 } = species(foe)
    if (item.bonusTypes.some(bonus => bonus === type || bonus === type2)) rate *= item.bonus
  }
  if (item.firstTurn) rate = turn === 1 ? item.firstTurn : 0.5
  if (item.dark && (night || dark)) rate *= item.dark
  if (item.timer) rate = Math.min(4, 1 + 0.3 * (turn - 1))
  if (item.levelBased && foe && ownLevel) rate = lead(ownLevel, foe.lv)
  return rate
}

function lead(ownLevel: number, foeLevel: number): number {
  if (ownLevel >= 2 * foeLevel) return 4
  return ownLevel > foeLevel ? 2 : 1
}
