/** Everything that changes a creature on the field: health, status conditions, stages, held items. */
import { ITEMS } from '../../data/items.ts'
import type { StagedStat, StatusId } from '../../data/moves.ts'
import { SPECIES } from '../../data/species.ts'
import type { TypeId } from '../../data/types.ts'
import { heldEffect } from '../items.ts'
import { type Monster, maxHp, species } from '../monster.ts'
import type { BattleEvent } from './event.ts'
import { type BattleState, type Dice, type Fighter, stageOf } from './state.ts'

/**
 * Stages run from -6 to 6.
 */
export const MAX_STAGE = 6

export const nameOf = (m: Monster): string => species(m).name

/**
 * The event carries the health after the change, and points beyond the maximum are lost. Fainted
 * creatures aren't held back here; useHeldItem rules them out before it calls.
 */
export function heal(m: Monster, points: number, text: string, events: BattleEvent[]): void {
  const max = maxHp(m)
  m.hp = Math.min(max, m.hp + points)
  events.push({ t: 'heal', uid: m.uid, hp: m.hp, max, text })
}

/** Loses health to something other than a hit. */
export function wearDown(
  { side, slot, m }: Fighter,
  points: number,
  cause: { recoil: true } | { dot: 'brand' | 'gift' },
  text: string,
  events: BattleEvent[],
): void {
  // Takes no more than is left: 8 points against 5 health cost 5, and the event reports 5, so
  // health never drops below zero.
  const amount = Math.min(m.hp, points)
  m.hp -= amount
  events.push({
    t: 'damage',
    side,
    slot,
    uid: m.uid,
    amount,
    hp: m.hp,
    max: maxHp(m),
    eff: 1,
    ...cause,
    text,
  })
  // After the damage event, so the log shows the loss before the berry. At zero health the berry
  // does nothing and can't revive anyone.
  useHeldItem(m, events)
}

/**
 * Clears the turn counter together with the condition, so no sleep turns are left over for a later
 * one.
 */
export function cure(m: Monster, text: string, events: BattleEvent[]): void {
  m.status = null
  m.statusTurns = 0
  events.push({ t: 'cure', uid: m.uid, text })
}

/**
 * Sleep has no entry: no type protects from it.
 */
const IMMUNE_TYPE: Partial<Record<StatusId, TypeId>> = {
  brand: 'feuer',
  frost: 'eis',
  paralyse: 'elektro',
  gift: 'geist',
}

const STATUS_TEXT: Record<StatusId, string> = {
  brand: 'erleidet Verbrennungen',
  gift: 'wurde vergiftet',
  schlaf: 'ist eingeschlafen',
  paralyse: 'ist paralysiert',
  frost: 'wurde eingefroren',
}

export function isImmune(m: Monster, status: StatusId): boolean {
  const { type, type2 } = SPECIES[m.id]
  const immune = IMMUNE_TYPE[status]
  // The check for undefined matters for sleep, which could otherwise match a missing second type
  // and count as immunity.
  return immune !== undefined && (immune === type || immune === type2)
}

/** Nothing happens to a creature that can't get it. */
export function inflict(m: Monster, status: StatusId, rng: Dice, events: BattleEvent[]): void {
  // One condition at a time: the first stays until it is cured, and a second is dropped without an
  // event.
  if (m.status || m.hp <= 0 || isImmune(m, status)) return
  m.status = status
  // Sleep gets 1 to 3 turns: a roll of 0.7 gives 1 + floor(2.1) = 3. The other conditions set no
  // counter.
  if (status === 'schlaf') m.statusTurns = 1 + Math.floor(rng.next() * 3)
  events.push({ t: 'status', uid: m.uid, status, text: `${nameOf(m)} ${STATUS_TEXT[status]}!` })
  useHeldItem(m, events)
}

const STAT_NAMES: Record<StagedStat, string> = { atk: 'Angriff', def: 'Verteidigung', speed: 'Initiative' }

export function changeStage(
  battle: BattleState,
  m: Monster,
  stat: StagedStat,
  change: number,
  events: BattleEvent[],
): void {
  const before = stageOf(battle, m, stat)
  // The change is cut to what still fits. From stage 5, a change of 2 ends at 6, so `stages` is 1
  // and the text says "steigt" without "stark".
  const after = Math.max(-MAX_STAGE, Math.min(MAX_STAGE, before + change))
  const what = `${STAT_NAMES[stat]} von ${nameOf(m)}`
  const stages = after - before
  if (stages === 0) {
    events.push({ t: 'text', text: `${what} kann sich nicht weiter verändern.` })
    return
  }
  raise(battle, m, stat, stages)
  const verb = stages > 0 ? 'steigt' : 'sinkt'
  const much = Math.abs(stages) > 1 ? ' stark' : ''
  events.push({ t: 'stat', uid: m.uid, stat, stages, text: `${what} ${verb}${much}!` })
}

/** The star stage of a creature: once a battle on each side. */
export function reachStarStage(battle: BattleState, { side, m }: Fighter, events: BattleEvent[]): void {
  // The uid stays here for the side, and calcDamage looks it up for its bonus of 1.2. Whether the
  // side has already used its star stage isn't checked here, so callers must do it.
  battle.star[side] = m.uid
  for (const stat of ['atk', 'def', 'speed'] as const) {
    // A stat at the limit is left out because raise has no limit of its own.
    if (stageOf(battle, m, stat) < MAX_STAGE) raise(battle, m, stat, 1)
  }
  const who = side === 1 ? `Das gegnerische ${nameOf(m)}` : nameOf(m)
  events.push({ t: 'star', uid: m.uid, side, text: `${who} erreicht die Sternstufe! Alle Werte steigen!` })
}

/**
 * Adds without clamping: both callers keep the range. A creature without an entry in `vol` is left
 * unchanged.
 */
function raise(battle: BattleState, m: Monster, stat: StagedStat, stages: number): void {
  const own = battle.vol[m.uid]
  if (own) own[stat] += stages
}

/** Berries act by themselves as soon as they can help. */
export function useHeldItem(m: Monster, events: BattleEvent[]): void {
  const effect = heldEffect(m)
  if (!effect || !m.held || m.hp <= 0) return
  // Put together before useUp, which may delete the held item that the name comes from.
  const eats = `${nameOf(m)} isst die ${ITEMS[m.held].name}`
  // Curing comes first and returns, so one berry never cures and heals in the same call.
  if (effect.cure && m.status) {
    useUp(m)
    cure(m, `${eats} und ist wieder gesund!`, events)
    return
  }
  const max = maxHp(m)
  // With a maximum of 40 and healAt 0.5 the berry waits until health is 20 or less; a heal share
  // of 0.25 then restores 10. Without healAt it never heals by itself.
  if (!effect.healAt || m.hp > max * effect.healAt) return
  useUp(m)
  heal(m, Math.max(1, Math.floor(max * (effect.heal ?? 0))), `${eats} und erholt sich.`, events)
}

/** Takes away a held item that works only once. */
export function useUp(m: Monster): void {
  // Items not marked `once` stay held and can act again.
  if (heldEffect(m)?.once) delete m.held
}
