/**
 * What the player has been told of the battle so far. The rules are always at the end of the turn already; plates
 * must not give away what is still to come.
 */
import type { BattleState } from '../../logic/battle.ts'
import { type Monster, maxHp, xpToNext } from '../../logic/monster.ts'

export interface Told {
  hp: number
  max: number
  lv: number
  xp: number
  status: Monster['status']
}

export interface Story {
  /** By creature. */
  told: Map<string, Told>
  /** For each side the creature in each slot. */
  field: [(string | null)[], (string | null)[]]
}

export const newStory = (): Story => ({ told: new Map(), field: [[], []] })

/** Everything is told: the player knows what the rules know. */
export function catchUp(story: Story, { sides }: BattleState): void {
  story.told.clear()
  for (const side of [0, 1] as const) {
    const { team, active } = sides[side]
    for (const m of team) story.told.set(m.uid, stateOf(m))
    story.field[side] = active.map(i => {
      const m = i === null ? undefined : team[i]
      return m && m.hp > 0 ? m.uid : null
    })
  }
}

const stateOf = (m: Monster): Told => ({
  hp: m.hp,
  max: maxHp(m),
  lv: m.lv,
  xp: m.xp,
  status: m.status,
})

export const toldOf = ({ told }: Story, m: Monster): Told => told.get(m.uid) ?? stateOf(m)

export function tell({ told }: Story, uid: string, news: Partial<Told>): void {
  const known = told.get(uid)
  if (known) Object.assign(known, news)
}

/** Its experience once it has reached `lv`, which need not be the last level that it reaches this turn. */
export const xpAt = (m: Monster, lv: number): number => (m.lv > lv ? xpToNext(lv) : m.xp)

export function enter({ field }: Story, side: 0 | 1, slot: number, uid: string): void {
  field[side][slot] = uid
}

export function leave({ field }: Story, uid: string): void {
  for (const slots of field) {
    const at = slots.indexOf(uid)
    if (at >= 0) slots[at] = null
  }
}
