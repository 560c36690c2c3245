/** Throwing capsules at wild creatures. */
import { type Capsule, ITEMS, type ItemId } from '../../data/items.ts'
import { ballRate, type CatchContext, remove } from '../items.ts'
import { healMonster, type Monster, maxHp, species } from '../monster.ts'
import { nameOf } from './effects.ts'
import { endBattle } from './end.ts'
import type { BattleEvent } from './event.ts'
import { awardXp } from './experience.ts'
import { activeList, type BattleState, FOE, PLAYER } from './state.ts'

const CAUGHT_XP = 0.7
const SHAKES = 4
const ESCAPES = [
  'Oh nein! Es hat sich befreit!',
  'Fast! Es ist wieder draußen!',
  'Argh! Beinahe gefangen!',
  'Mist! So knapp!',
]

/**
 * The turn counter starts at 0, which is passed on as 1. With nobody of the player's on the field
 * the own level is 0.
 */
export function catchContext(battle: BattleState, foe: Monster): CatchContext {
  const own = activeList(battle, PLAYER)[0]
  return { foe, turn: battle.turnNo || 1, night: battle.night, dark: battle.dark, ownLevel: own?.m.lv ?? 0 }
}

/** From 0 to 1. */
export function catchChance(battle: BattleState, foe: Monster, ball: string): number {
  const capsule = ITEMS[ball]
  if (battle.cheat?.catch || (capsule?.category === 'ball' && capsule.master)) return 1
  // Grows from 1 at full health towards 2.7 near zero; at half health it is 1.85.
  const weakness = 1 + 1.7 * (1 - foe.hp / maxHp(foe))
  const helpless = foe.status === 'schlaf' || foe.status === 'frost' ? 1.6 : foe.status ? 1.25 : 1
  const strength = foe.lv > 40 ? 0.85 : 1
  const rate = ballRate(ball, catchContext(battle, foe))
  // With a species value of 0.5, a rate of 1, half health, sleep and level 10 this is 0.5 * 1.85 *
  // 1.6 * 0.62, about 0.92. The cap leaves a small risk that just a master capsule or the cheat
  // removes.
  return Math.min(0.97, species(foe).catch * rate * weakness * helpless * strength * 0.62)
}

/** Always aims at the foe's first creature on the field. */
export function throwCapsule(
  battle: BattleState,
  item: ItemId,
  capsule: Capsule,
  events: BattleEvent[],
): void {
  const foe = activeList(battle, FOE)[0]?.m
  if (!battle.canCatch || !foe) {
    events.push({ t: 'text', text: 'Pukaris von Trainern kann man nicht fangen!' })
    return
  }
  // Spent before the dice decide, so a failed throw costs the capsule too, while a refused one
  // above doesn't.
  remove(battle.bag, item)
  // The fourth root, because four rolls in a row must succeed: a chance of 0.5 becomes about 0.84
  // a roll, and 0.84 to the fourth power is 0.5 again.
  const holds = catchChance(battle, foe, item) ** (1 / SHAKES)
  let shakes = 0
  while (shakes < SHAKES && battle.rng.next() < holds) shakes += 1
  const caught = shakes === SHAKES
  // Limited to 3, the last index of ESCAPES. A catch is therefore reported with 3 shakes as well,
  // and `caught` tells it apart.
  const seen = Math.min(shakes, SHAKES - 1)
  const text = `Du wirfst eine ${capsule.name}!`
  events.push({ t: 'ball', item, uid: foe.uid, shakes: seen, caught, text })
  if (!caught) {
    events.push({ t: 'escape', uid: foe.uid, text: ESCAPES[seen]! })
    return
  }
  events.push({ t: 'caught', uid: foe.uid, text: `Geschafft! ${nameOf(foe)} wurde gefangen!` })
  if (capsule.healOnCatch) healMonster(foe)
  // Raises friendship to the capsule's value but never lowers it.
  if (capsule.friendship) foe.friendship = Math.max(foe.friendship, capsule.friendship)
  // Comes before the end of the battle so that the events for experience and new levels precede
  // the end event.
  awardXp(battle, foe, CAUGHT_XP, events)
  endBattle(battle, { outcome: 'caught', caught: foe, ball: item }, events)
}
