/** A creature's values, and the experience that it needs and is worth. */
import { SPECIES } from '../../data/species.ts'
import { natureFactor } from '../traits.ts'
import type { Monster, Potentials } from './monster.ts'

export type Stat = keyof Potentials

export function statOf(m: Monster, stat: Stat): number {
  const grown = Math.floor(((2 * SPECIES[m.id][stat] + m.iv[stat]) * m.lv) / 100)
  if (stat === 'hp') return grown + m.lv + 10
  return Math.floor((grown + 5) * natureFactor(m, stat))
}

export function maxHp(m: Monster): number {
  return Math.round(statOf(m, 'hp') * (m.boss ?? 1))
}

/** From this level to the next. */
export function xpToNext(lv: number): number {
  return Math.floor(0.8 * (3 * lv * lv + 3 * lv + 1)) + 10
}

export function baseExp(id: string): number {
  const kind = SPECIES[id]
  if (!kind) return 0
  const { hp, atk, def, speed, ancient } = kind
  return Math.round((hp + atk + def + speed) / 4.2) + (ancient ? 60 : 0)
}

interface Receiver {
  /** The foe belongs to a trainer. */
  trainer?: boolean
  /** The receiver's level: weaker ones learn more from a fight than stronger ones. */
  level?: number
  friendship?: number
}

/** Experience for defeating `foe`. */
export function xpReward(foe: Monster, { trainer = false, level, friendship = 0 }: Receiver = {}): number {
  let xp = (baseExp(foe.id) * foe.lv) / 5
  if (trainer) xp *= 1.5
  if (level) xp *= ((2 * foe.lv + 10) / (foe.lv + level + 10)) ** 2.5
  if (friendship >= 150) xp *= 1.2
  return Math.max(1, Math.floor(xp))
}
