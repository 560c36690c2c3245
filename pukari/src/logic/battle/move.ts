/** A creature uses a move: whether it can act, whom it aims at, what that does. */
import { ITEMS } from '../../data/items.ts'
import { MOVES, type Move, type StatusId } from '../../data/moves.ts'
import { heldEffect } from '../items.ts'
import { type KnownMove, type Monster, maxHp } from '../monster.ts'
import type { MoveAction } from './choice.ts'
import { calcDamage } from './damage.ts'
import { changeStage, cure, heal, inflict, nameOf, useHeldItem, useUp, wearDown } from './effects.ts'
import type { BattleEvent } from './event.ts'
import { activeList, type BattleState, type Dice, type Fighter, FOE, otherSide, PLAYER } from './state.ts'

/**
 * The base to which a move's own crit value is added.
 */
const CRIT_CHANCE = 1 / 16
const THAW_CHANCE = 0.25
const PARALYSIS_CHANCE = 0.25
/** From this friendship on a creature does all it can not to disappoint its trainer. */
export const DEVOTED = 220
const HOLD_ON_CHANCE = 0.15

/** The wanted move if it has uses left, else the first that has; null: only the last resort is left. */
export function usableMove(m: Monster, wanted?: string): KnownMove | null {
  // An unknown or used-up wanted move is no error: the search simply falls through to the first
  // move that still has uses.
  const usable = m.moves.filter(move => move.pp > 0)
  return usable.find(move => move.id === wanted) ?? usable[0] ?? null
}

export function useMove(battle: BattleState, user: Fighter, action: MoveAction, events: BattleEvent[]): void {
  const known = usableMove(user.m, action.move)
  // The block is checked before a use is paid, so a creature that sleeps or is frozen keeps its
  // uses. A miss or a lack of targets comes later and still costs one.
  if (!canAct(user.m, battle.rng, events)) return
  if (known && !(battle.cheat?.pp && user.side === PLAYER)) known.pp -= 1

  const move = MOVES[known?.id ?? 'verzweiflung']
  // The target is settled before the event is pushed, because the event names it.
  const target = pickTarget(battle, user, move, action.target)
  events.push({
    t: 'move',
    side: user.side,
    slot: user.slot,
    uid: user.m.uid,
    move: move.id,
    fx: move.fx,
    mtype: move.type,
    ...(target && { targetUid: target.m.uid, targetSide: target.side, targetSlot: target.slot }),
    text: `${nameOf(user.m)} setzt ${move.name} ein!`,
  })
  if (!target) {
    events.push({ t: 'text', text: 'Aber es gibt kein Ziel …' })
    return
  }
  // A draw of 0.95 misses with acc 0.9 but hits with acc 1. A move on the user itself skips the
  // draw and can't miss.
  if (target.m !== user.m && battle.rng.next() > move.acc) {
    events.push({ t: 'miss', uid: target.m.uid, text: `Die Attacke verfehlt ${nameOf(target.m)}!` })
    return
  }
  if (move.power > 0) strike(battle, user, target, move, events)
  else support(battle, target.m, move, events)
}

function canAct(m: Monster, rng: Dice, events: BattleEvent[]): boolean {
  // Returns false so that a case can report the block and refuse the action in one expression.
  const block = (status: StatusId, text: string) => {
    events.push({ t: 'statusBlock', uid: m.uid, status, text: `${nameOf(m)} ${text}` })
    return false
  }
  switch (m.status) {
    case 'schlaf':
      // a save may bring a sleeper without a count
      m.statusTurns = (m.statusTurns || 2) - 1
      // A count of 3 costs two turns: it falls to 2, then to 1, and at 0 the creature wakes and
      // acts in that same turn. A missing count starts as 2 and costs one turn.
      if (m.statusTurns > 0) return block('schlaf', 'schläft tief und fest.')
      cure(m, `${nameOf(m)} ist aufgewacht!`, events)
      return true
    case 'frost':
      // Thawing, like waking, leaves the creature free to act at once.
      if (rng.next() >= THAW_CHANCE) return block('frost', 'ist eingefroren!')
      cure(m, `${nameOf(m)} ist aufgetaut!`, events)
      return true
    case 'paralyse':
      // A draw below 0.25 blocks this turn only; the status stays either way.
      return (
        rng.next() >= PARALYSIS_CHANCE || block('paralyse', 'ist paralysiert und kann sich nicht bewegen!')
      )
    default:
      return true
  }
}

function pickTarget(battle: BattleState, user: Fighter, move: Move, slot?: number): Fighter | null {
  // Only moves without power stop here. A damaging move marked 'self' still strikes a foe, and
  // afterHit then gives its stage change to the user.
  if (move.power === 0 && move.target === 'self') return user
  const side = otherSide(user.side)
  const foes = activeList(battle, side)
  if (foes.length === 0) return null
  // A wanted slot that is empty, fainted or missing gives way to a random foe: with two foes, a
  // draw of 0.6 takes index 1. The generator is used only in that case.
  const foe =
    foes.find(candidate => candidate.slot === slot) ?? foes[Math.floor(battle.rng.next() * foes.length)]!
  return { side, ...foe }
}

function strike(
  battle: BattleState,
  user: Fighter,
  target: Fighter,
  move: Move,
  events: BattleEvent[],
): void {
  const crit = battle.rng.next() < CRIT_CHANCE + (move.crit ?? 0)
  // The last factor spreads damage from 0.85 up to 1; a draw of 0.5 gives 0.925. The critical hit
  // is drawn first, and swapping the two draws would change every seeded battle.
  const { dmg, eff } = calcDamage(battle, user.m, target.m, move, crit, 0.85 + 0.15 * battle.rng.next())
  // Without effect the move ends here, so neither recoil nor status nor stage changes follow.
  if (eff === 0) {
    events.push({ t: 'immune', uid: target.m.uid, text: `Das hat keine Wirkung auf ${nameOf(target.m)}…` })
    return
  }
  const dealt = hit(battle, target, dmg, { crit, eff }, events)
  afterHit(battle, user, target, move, dealt, events)
}

/** Returns the health that the target really lost. */
function hit(
  battle: BattleState,
  { side, slot, m }: Fighter,
  damage: number,
  { crit, eff }: { crit: boolean; eff: number },
  events: BattleEvent[],
): number {
  // The amount is at most the health left, so the subtraction below can't take health under 0.
  const { amount, rescue } = softened(battle, side, m, damage)
  m.hp -= amount
  const verdict = eff > 1 ? 'Das ist sehr effektiv!' : eff < 1 ? 'Das ist nicht sehr effektiv …' : ''
  const text = `${crit ? 'Volltreffer! ' : ''}${verdict}`
  events.push({ t: 'damage', side, slot, uid: m.uid, amount, hp: m.hp, max: maxHp(m), eff, crit, text })
  if (rescue) events.push({ t: 'text', text: rescue })
  // Comes after the damage event, whose hp has to match the health right after the blow.
  useHeldItem(m, events)
  return amount
}

/** What cheats, a held band or love leave of the damage. */
function softened(
  battle: BattleState,
  side: Fighter['side'],
  m: Monster,
  damage: number,
): { amount: number; rescue?: string } {
  // The order decides: cheats come before any rescue, and the rescues below are reached only by
  // damage that would be fatal.
  if (battle.cheat?.god && side === PLAYER) return { amount: 0 }
  if (battle.cheat?.ohko && side === FOE) return { amount: m.hp }
  if (damage < m.hp) return { amount: damage }
  // Works only from full health and uses the item up: at 40 of 40, damage of 55 becomes 39. The
  // text reads the held item's name, so it is made before useUp.
  if (m.held && heldEffect(m)?.endure && m.hp === maxHp(m)) {
    const rescue = `${nameOf(m)} hält sich dank ${ITEMS[m.held].name} auf den Beinen!`
    useUp(m)
    return { amount: m.hp - 1, rescue }
  }
  if (side === PLAYER && m.friendship >= DEVOTED && battle.rng.next() < HOLD_ON_CHANCE) {
    return { amount: m.hp - 1, rescue: `${nameOf(m)} hält durch, um dich nicht traurig zu machen!` }
  }
  // Capped at what was left, so 30 damage on 12 health counts as 12 for drain and recoil as well.
  return { amount: m.hp }
}

function afterHit(
  battle: BattleState,
  user: Fighter,
  target: Fighter,
  move: Move,
  dealt: number,
  events: BattleEvent[],
): void {
  const { m } = user
  // At least 1: half of 7 gives 3, and half of 1 gives 1 instead of 0. Callers check that dealt is
  // above 0, or a blow without damage would still drain or hurt.
  const share = (fraction: number) => Math.max(1, Math.floor(dealt * fraction))
  if (move.drain && dealt > 0 && m.hp > 0) {
    heal(m, share(move.drain), `${nameOf(m)} saugt Energie ab.`, events)
  }
  // Recoil follows the drain, so drained health can carry the user through it. The healing below
  // asks for health again, because recoil may have felled the user.
  if (move.recoil && dealt > 0 && !(battle.cheat?.god && user.side === PLAYER)) {
    const text = `${nameOf(m)} wird vom Rückstoß getroffen.`
    wearDown(user, share(move.recoil), { recoil: true }, text, events)
  }
  if (move.heal && m.hp > 0) {
    heal(m, Math.floor(maxHp(m) * move.heal), `${nameOf(m)} regeneriert sich.`, events)
  }
  // A move without a chance always tries its status, but a fainted target is left alone.
  if (move.status && target.m.hp > 0 && battle.rng.next() < (move.chance ?? 1)) {
    inflict(target.m, move.status, battle.rng, events)
  }
  const changed = move.target === 'self' ? m : target.m
  if (move.stat && changed.hp > 0) changeStage(battle, changed, move.stat, move.stages ?? 0, events)
}

/** A move without power works on one creature: the user itself or the foe. */
function support(battle: BattleState, m: Monster, move: Move, events: BattleEvent[]): void {
  // The three parts are independent, so one move may heal, inflict a status and change a stage.
  if (move.heal) {
    const max = maxHp(m)
    if (m.hp >= max) events.push({ t: 'text', text: 'Aber die KP sind bereits voll!' })
    else heal(m, Math.floor(max * move.heal), `${nameOf(m)} fühlt sich besser.`, events)
  }
  if (move.status) {
    if (m.status) events.push({ t: 'text', text: 'Aber es hat keine Wirkung …' })
    else inflict(m, move.status, battle.rng, events)
  }
  if (move.stat) changeStage(battle, m, move.stat, move.stages ?? 0, events)
}
