/** The course of a turn: who acts when, and what follows. */
import { MOVES } from '../../data/moves.ts'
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
  b: BattleState,
  playerChoices: readonly BattleChoice[],
  foeChoices: readonly BattleChoice[] | null = null,
): BattleEvent[] {
  if (b.phase !== 'choose') throw new Error(`Battle not awaiting choices: ${b.phase}`)
  b.turnNo += 1
  const events: BattleEvent[] = []
  const orders = [...playerOrders(b, playerChoices), ...foeOrders(b, foeChoices)]
  igniteStars(b, orders, events)
  for (const { fighter, action } of inTurn(b, orders)) {
    if (b.result) break
    const { side, slot, m } = fighter
    if (m.hp <= 0 || activeMon(b, side, slot) !== m) continue
    perform(b, fighter, action, events)
    checkFainted(b, events)
  }
  if (!b.result) endOfTurn(b, events)
  if (!b.result) replaceFainted(b, events)
  countTurn(b)
  return events
}

function fighters(b: BattleState, side: SideIndex): Fighter[] {
  return activeList(b, side).map(({ slot, m }) => ({ side, slot, m }))
}

function firstMove({ m }: Fighter): MoveAction {
  return { type: 'move', move: usableMove(m)?.id ?? 'verzweiflung' }
}

function playerOrders(b: BattleState, choices: readonly BattleChoice[]): Order[] {
  return fighters(b, PLAYER).map(fighter => {
    const { slot, m } = fighter
    const chosen = choices.find(choice => choice.slot === slot)
    const action = chosen ?? (m.ally ? chooseAction(b, PLAYER, slot, b.rng) : firstMove(fighter))
    return { fighter, action }
  })
}

function foeOrders(b: BattleState, choices: readonly BattleChoice[] | null): Order[] {
  const foes = fighters(b, FOE)
  const orders: Order[] = foes.map(fighter => {
    const chosen = choices?.find(choice => choice.slot === fighter.slot)
    if (chosen) return { fighter, action: chosen }
    if (!b.pvp) return { fighter, action: chooseAction(b, FOE, fighter.slot, b.rng) }
    return { fighter, action: { ...firstMove(fighter), target: activeList(b, PLAYER)[0]?.slot ?? 0 } }
  })
  if (b.pvp) return orders
  for (const fighter of foes) {
    if (fighter.m.boss) {
      orders.push({ fighter, action: chooseAction(b, FOE, fighter.slot, b.rng), second: true })
    }
  }
  return orders
}

function igniteStars(b: BattleState, orders: readonly Order[], events: BattleEvent[]): void {
  for (const { fighter, action } of orders) {
    const allowed = fighter.side === PLAYER ? b.starUnlocked : b.pvp
    if (action.type === 'move' && action.star && allowed && !b.star[fighter.side]) {
      reachStarStage(b, fighter, events)
    }
  }
  if (!b.foeStar || b.star[FOE] || b.sides[FOE].team.filter(m => m.hp > 0).length !== 1) return
  const last = fighters(b, FOE)[0]
  if (last) reachStarStage(b, last, events)
}

const SECOND_ACTION = -10

function bracket({ action, second }: Order): number {
  const haste = { run: 7, switch: 6, item: 5, move: 0 }[action.type]
  const priority = action.type === 'move' ? (MOVES[action.move]?.priority ?? 0) : 0
  return haste + priority + (second ? SECOND_ACTION : 0)
}

/** By bracket, then speed as it is now, then luck. */
function inTurn(b: BattleState, orders: readonly Order[]): Order[] {
  return orders
    .map(order => ({
      order,
      bracket: bracket(order),
      speed: battleSpeed(b, order.fighter.m),
      tie: b.rng.next(),
    }))
    .sort((one, two) => two.bracket - one.bracket || two.speed - one.speed || one.tie - two.tie)
    .map(({ order }) => order)
}

function perform(b: BattleState, fighter: Fighter, action: Action, events: BattleEvent[]): void {
  switch (action.type) {
    case 'run':
      tryEscape(b, fighter, events)
      break
    case 'switch':
      doSwitch(b, fighter.side, fighter.slot, action.to, events)
      break
    case 'item':
      useItem(b, fighter, action, events)
      break
    case 'move':
      useMove(b, fighter, action, events)
      break
    default:
      action satisfies never
  }
}

function checkFainted(b: BattleState, events: BattleEvent[]): void {
  for (const side of [PLAYER, FOE] as const) {
    for (let slot = 0; slot < b.format; slot++) {
      const m = activeMon(b, side, slot)
      if (!m || m.hp > 0 || b.fainted.has(m.uid)) continue
      b.fainted.add(m.uid)
      m.status = null
      const who = side === FOE && b.kind === 'wild' ? `Das wilde ${nameOf(m)}` : nameOf(m)
      events.push({ t: 'faint', side, slot, uid: m.uid, text: `${who} ist erschöpft!` })
      if (side === FOE) awardXp(b, m, 1, events)
    }
  }
  const [own, foe] = b.sides
  if (foe.team.every(m => m.hp <= 0)) {
    endBattle(b, { outcome: 'win' }, events, b.kind === 'trainer' ? `Du hast ${foe.name} besiegt!` : '')
  } else if (own.team.every(m => m.hp <= 0)) {
    endBattle(b, { outcome: 'lose' }, events, 'Du hast keine kampffähigen Pukaris mehr …')
  }
  // whoever was revived can faint again
  for (const { team } of b.sides) {
    for (const m of team) if (m.hp > 0) b.fainted.delete(m.uid)
  }
}

const SHAKE_OFF_CHANCE = 0.2

function endOfTurn(b: BattleState, events: BattleEvent[]): void {
  for (const side of [PLAYER, FOE] as const) {
    for (const fighter of fighters(b, side)) sufferStatus(b, fighter, events)
    checkFainted(b, events)
    if (b.result) return
  }
}

function sufferStatus(b: BattleState, fighter: Fighter, events: BattleEvent[]): void {
  const { side, m } = fighter
  const name = nameOf(m)
  if (side === PLAYER && m.status && m.friendship >= DEVOTED && b.rng.next() < SHAKE_OFF_CHANCE) {
    cure(m, `${name} schüttelt die Statusveränderung ab – es will dich nicht enttäuschen!`, events)
    return
  }
  if ((m.status !== 'brand' && m.status !== 'gift') || (b.cheat?.god && side === PLAYER)) return
  const [part, pain] = m.status === 'brand' ? [16, 'der Verbrennung'] : [8, 'dem Gift']
  const loss = Math.max(1, Math.floor(maxHp(m) / part))
  wearDown(fighter, loss, { dot: m.status }, `${name} leidet unter ${pain}.`, events)
}

function countTurn(b: BattleState): void {
  for (const side of [PLAYER, FOE] as const) {
    for (let slot = 0; slot < b.format; slot++) {
      const stages = b.vol[activeMon(b, side, slot)?.uid ?? '']
      if (stages) stages.turnsIn += 1
    }
  }
}
