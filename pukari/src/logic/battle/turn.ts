/** The course of a turn: who acts when, and what follows. */

import { MOVES } from '../../data/moves.ts'
import { opponent } from '../../data/trainers.ts'
import { chooseAction } from '../ai.ts'
import { maxHp } from '../monster.ts'
import { tryEscape, useItem } from './actions.ts'
import type { Action, BattleChoice, MoveAction } from './choice.ts'
import { cure, nameOf, reachStarStage, wearDown } from './effects.ts'
import { endBattle } from './end.ts'
import type { BattleEvent } from './event.ts'
import { awardXp } from './experience.ts'
import { DEVOTED, usableMove, useMove } from './move.ts'
import {
  activeList,
  activeMon,
  type BattleState,
  battleSpeed,
  type Fighter,
  FOE,
  PLAYER,
  type SideIndex,
} from './state.ts'
import { doSwitch, replaceFainted } from './switching.ts'

/** What one creature is about to do. */
interface Order {
  /**
   * Kept from the start of the turn, so its creature may have left the slot by the time the order
   * comes up.
   */
  fighter: Fighter
  action: Action
  /** A raid giant acts again after everyone else. */
  second?: true
}

/**
 * Plays one turn. Choices that can't be carried out are repaired: a creature without one uses its first
 * move, and the computer chooses for foes and raid helpers.
 */
export function runTurn(
  battle: BattleState,
  playerChoices: readonly BattleChoice[],
  foeChoices: readonly BattleChoice[] | null = null,
): BattleEvent[] {
  // A battle that is over or still waits for replacements takes no turn.
  if (battle.phase !== 'choose') throw new Error(`Battle not awaiting choices: ${battle.phase}`)
  battle.turnNo += 1
  const events: BattleEvent[] = []
  const orders = [...playerOrders(battle, playerChoices), ...foeOrders(battle, foeChoices)]
  // Stars come before the sorting, which reads speed, and before any action.
  igniteStars(battle, orders, events)
  for (const { fighter, action } of inTurn(battle, orders)) {
    if (battle.result) break
    const { side, slot, m } = fighter
    // Someone who fainted or was switched out loses the action; the creature now in that slot
    // doesn't inherit it.
    if (m.hp <= 0 || activeMon(battle, side, slot) !== m) continue
    perform(battle, fighter, action, events)
    // Runs after each action, so a decided battle stops before the next creature acts.
    checkFainted(battle, events)
  }
  // The result is asked for twice because a status can end the battle here, and then nobody is to
  // be replaced.
  if (!battle.result) endOfTurn(battle, events)
  if (!battle.result) replaceFainted(battle, events)
  countTurn(battle)
  return events
}

function fighters(battle: BattleState, side: SideIndex): Fighter[] {
  return activeList(battle, side).map(({ slot, m }) => ({ side, slot, m }))
}

function firstMove({ m }: Fighter): MoveAction {
  return { type: 'move', move: usableMove(m)?.id ?? 'verzweiflung' }
}

function playerOrders(battle: BattleState, choices: readonly BattleChoice[]): Order[] {
  return fighters(battle, PLAYER).map(fighter => {
    const { slot, m } = fighter
    const chosen = choices.find(choice => choice.slot === slot)
    // A given choice wins even for a helper; the computer steps in only when there is none.
    const action = chosen ?? (m.ally ? chooseAction(battle, PLAYER, slot, battle.rng) : firstMove(fighter))
    return { fighter, action }
  })
}

function foeOrders(battle: BattleState, choices: readonly BattleChoice[] | null): Order[] {
  const foes = fighters(battle, FOE)
  const orders: Order[] = foes.map(fighter => {
    const chosen = choices?.find(choice => choice.slot === fighter.slot)
    if (chosen) return { fighter, action: chosen }
    if (!battle.pvp) return { fighter, action: chooseAction(battle, FOE, fighter.slot, battle.rng) }
    // Online, a missing choice is not left to the computer: the first usable move aims at the
    // first standing creature of the player.
    return { fighter, action: { ...firstMove(fighter), target: activeList(battle, PLAYER)[0]?.slot ?? 0 } }
  })
  if (battle.pvp) return orders
  for (const fighter of foes) {
    // The second action is chosen now, together with the first, and not after seeing how the turn
    // went.
    if (fighter.m.boss) {
      orders.push({ fighter, action: chooseAction(battle, FOE, fighter.slot, battle.rng), second: true })
    }
  }
  return orders
}

function igniteStars(battle: BattleState, orders: readonly Order[], events: BattleEvent[]): void {
  for (const { fighter, action } of orders) {
    // The player needs the star unlocked. A foe's choice can ask for it only online; otherwise the
    // foe gets it through the rule below.
    const allowed = fighter.side === PLAYER ? battle.starUnlocked : battle.pvp
    if (action.type === 'move' && action.star && allowed && !battle.star[fighter.side]) {
      reachStarStage(battle, fighter, events)
    }
  }
  // Counts the whole team, not just the field: the star comes when exactly one creature of the
  // foe's team still has health.
  if (!battle.foeStar || battle.star[FOE] || battle.sides[FOE].team.filter(m => m.hp > 0).length !== 1) return
  const last = fighters(battle, FOE)[0]
  if (last) reachStarStage(battle, last, events)
}

const SECOND_ACTION = -10

/**
 * Running gives 7, a switch 6, an item 5 and a move its own priority. A second action loses 10, so
 * a boss's second plain move gets −10 and a second item −5. A move without an entry counts as
 * priority 0.
 */
function bracket({ action, second }: Order): number {
  const haste = { run: 7, switch: 6, item: 5, move: 0 }[action.type]
  const priority = action.type === 'move' ? (MOVES[action.move]?.priority ?? 0) : 0
  return haste + priority + (second ? SECOND_ACTION : 0)
}

/** By bracket, then speed as it is now, then luck. */
function inTurn(battle: BattleState, orders: readonly Order[]): Order[] {
  // Speed and tie are taken once for each order before sorting. Drawing inside the comparison
  // would make the order inconsistent and the number of draws unpredictable. Later speed changes
  // no longer move anyone in this turn.
  return orders
    .map(order => ({
      order,
      bracket: bracket(order),
      speed: battleSpeed(battle, order.fighter.m),
      tie: battle.rng.next(),
    }))
    .sort((one, two) => two.bracket - one.bracket || two.speed - one.speed || one.tie - two.tie)
    .map(({ order }) => order)
}

function perform(battle: BattleState, fighter: Fighter, action: Action, events: BattleEvent[]): void {
  switch (action.type) {
    case 'run':
      tryEscape(battle, fighter, events)
      break
    case 'switch':
      doSwitch(battle, fighter.side, fighter.slot, action.to, events)
      break
    case 'item':
      useItem(battle, fighter, action, events)
      break
    case 'move':
      useMove(battle, fighter, action, events)
      break
    default:
      // Makes the type check fail when a new kind of action has no case here.
      action satisfies never
  }
}

function checkFainted(battle: BattleState, events: BattleEvent[]): void {
  for (const side of [PLAYER, FOE] as const) {
    for (let slot = 0; slot < battle.format; slot++) {
      const m = activeMon(battle, side, slot)
      // The set of reported creatures keeps a faint from being told, and experience from being
      // awarded, again at each later check.
      if (!m || m.hp > 0 || battle.fainted.has(m.uid)) continue
      battle.fainted.add(m.uid)
      m.status = null
      const who = side === FOE && battle.kind === 'wild' ? `Das wilde ${nameOf(m)}` : nameOf(m)
      events.push({ t: 'faint', side, slot, uid: m.uid, text: `${who} ist erschöpft!` })
      if (side === FOE) awardXp(battle, m, 1, events)
    }
  }
  const [own, foe] = battle.sides
  // The foe's side is asked first, so the player wins when both teams are down at the same check.
  if (foe.team.every(m => m.hp <= 0)) {
    endBattle(
      battle,
      { outcome: 'win' },
      events,
      battle.kind === 'trainer' ? `Du hast ${opponent(foe.name, 'accusative')} besiegt!` : '',
    )
  } else if (own.team.every(m => m.hp <= 0)) {
    endBattle(battle, { outcome: 'lose' }, events, 'Du hast keine kampffähigen Pukaris mehr …')
  }
  // whoever was revived can faint again
  for (const { team } of battle.sides) {
    // Without this, a revived creature that falls again would go unreported.
    for (const m of team) if (m.hp > 0) battle.fainted.delete(m.uid)
  }
}

const SHAKE_OFF_CHANCE = 0.2

function endOfTurn(battle: BattleState, events: BattleEvent[]): void {
  for (const side of [PLAYER, FOE] as const) {
    for (const fighter of fighters(battle, side)) sufferStatus(battle, fighter, events)
    // Checked side by side: if the player's last creature falls to its status, the battle ends
    // before the foes suffer theirs.
    checkFainted(battle, events)
    if (battle.result) return
  }
}

function sufferStatus(battle: BattleState, fighter: Fighter, events: BattleEvent[]): void {
  const { side, m } = fighter
  const name = nameOf(m)
  // Only the player's creatures can do this, and one that succeeds takes no damage from the status
  // this turn.
  if (side === PLAYER && m.status && m.friendship >= DEVOTED && battle.rng.next() < SHAKE_OFF_CHANCE) {
    cure(m, `${name} schüttelt die Statusveränderung ab – es will dich nicht enttäuschen!`, events)
    return
  }
  if ((m.status !== 'brand' && m.status !== 'gift') || (battle.cheat?.god && side === PLAYER)) return
  const [part, pain] = m.status === 'brand' ? [16, 'der Verbrennung'] : [8, 'dem Gift']
  // With 100 full health, 'brand' takes 6 and 'gift' 12. With 10, 'brand' would round down to 0,
  // so the loss is raised to 1.
  const loss = Math.max(1, Math.floor(maxHp(m) / part))
  wearDown(fighter, loss, { dot: m.status }, `${name} leidet unter ${pain}.`, events)
}

function countTurn(battle: BattleState): void {
  for (const side of [PLAYER, FOE] as const) {
    for (let slot = 0; slot < battle.format; slot++) {
      // Looks up whoever holds the slot at the end of the turn, fainted or not; without a record
      // nothing is counted.
      const stages = battle.vol[activeMon(battle, side, slot)?.uid ?? '']
      if (stages) stages.turnsIn += 1
    }
  }
}
