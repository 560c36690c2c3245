/** What creatures learn from a battle. */
import { MOVES } from '../../data/moves.ts'
import { heldEffect } from '../items.ts'
import { type Gains, type GrowthEvent, gainXp, MAX_LEVEL, type Monster, maxHp, xpReward } from '../monster.ts'
import { nameOf } from './effects.ts'
import type { BattleEvent } from './event.ts'
import { type BattleState, FOE, PLAYER } from './state.ts'

/** What the player's creatures that can still stand learn from a foe that fainted or was caught. */
export function awardXp(battle: BattleState, foe: Monster, factor: number, events: BattleEvent[]): void {
  if (battle.noXp) return
  const fought = battle.participants[foe.uid]
  // Goes through the whole team, so creatures on the bench can learn too.
  for (const m of battle.sides[PLAYER].team) {
    // Full share for those recorded as having fought this foe, half for the others if sharing is
    // on, otherwise nothing.
    const share = fought?.has(m.uid) ? 1 : battle.expShare ? 0.5 : 0
    if (m.hp <= 0 || m.lv >= MAX_LEVEL || share === 0) continue
    const { trainer } = battle.sides[FOE]
    const reward = xpReward(foe, { trainer, level: m.lv, friendship: m.friendship })
    const base = reward * factor * (heldEffect(m)?.xp ?? 1)
    // A reward of 50 at factor 0.7 with half a share gives 17.5, rounded down to 17. Whoever gets
    // a share receives at least 1 point.
    const amount = Math.max(1, Math.floor(base * share * (battle.cheat?.xp ? 10 : 1)))
    events.push({ t: 'xp', uid: m.uid, amount, text: `${nameOf(m)} erhält ${amount} EP.` })
    // The growth follows its xp event, in the order gainXp gives it. The reward was worked out
    // above with the level held before this gain.
    for (const growth of gainXp(m, amount, { night: battle.night })) report(battle, m, growth, events)
  }
}

function report(battle: BattleState, m: Monster, growth: GrowthEvent, events: BattleEvent[]): void {
  const { uid } = m
  const name = nameOf(m)
  switch (growth.type) {
    case 'levelup': {
      const { level, gains } = growth
      const text = `${name} erreicht Level ${level}! ${gainsText(gains)}`
      // Health and maximum are read after gainXp has run, so they already include its effects.
      events.push({ t: 'levelup', uid, level, hp: m.hp, max: maxHp(m), gains, text })
      return
    }
    case 'learn':
      events.push({ t: 'learn', uid, move: growth.move, text: `${name} lernt ${MOVES[growth.move].name}!` })
      return
    case 'learnFull': {
      const { move } = growth
      // Kept in the battle state besides the event, so the open question outlives the event list
      // of this turn.
      battle.learnRequests.push({ uid, move })
      events.push({ t: 'learnFull', uid, move, text: `${name} möchte ${MOVES[move].name} lernen.` })
      return
    }
    case 'evolve':
      // Several levels in one battle can report an evolution more than once; the first entry for a
      // creature stays. No event is pushed for it.
      if (battle.pendingEvolutions.some(pending => pending.uid === uid)) return
      battle.pendingEvolutions.push({ uid, to: growth.to })
      return
    default:
      // A new kind of growth without a case here fails the type check.
      growth satisfies never
  }
}

/** "(KP +3, Ang +1, Vert +2, Init +1)" */
export function gainsText(gains?: Gains | null): string {
  // Without gains the text is empty, so it can be appended to a line unconditionally.
  if (!gains) return ''
  return `(KP +${gains.hp}, Ang +${gains.atk}, Vert +${gains.def}, Init +${gains.speed})`
}
