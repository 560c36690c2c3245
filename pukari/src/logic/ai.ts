/**
 * Plays every creature that the computer commands. Level 0 acts at random, 1 looks for the most damage,
 * 2 also heals, cures, prepares and switches, 3 knows when a hit ends it and what the foe holds.
 */
import { MOVES, type Move, type MoveId } from '../data/moves.ts'
import { effectiveness } from '../data/types.ts'
import type { Action, MoveAction } from './battle/choice.ts'
import { baseDamage } from './battle/damage.ts'
import { isImmune } from './battle/effects.ts'
import {
  activeList,
  activeMon,
  type BattleState,
  bench,
  type Dice,
  otherSide,
  type Side,
  type SideIndex,
  stageOf,
} from './battle/state.ts'
import { count } from './items.ts'
import { type KnownMove, type Monster, maxHp, species, statOf } from './monster.ts'

/** One decision: who makes it and what it sees. */
interface Mind {
  battle: BattleState
  side: Side
  slot: number
  m: Monster
  /** What is left of its health, from 0 to 1. */
  health: number
  foes: readonly Opponent[]
  rng: Dice
}

interface Opponent {
  slot: number
  m: Monster
}

/** At most this many in a battle. */
const HEALING_ITEMS = 2
const SWITCHES = 2

/** An estimate without stages, abilities, weather, held items and luck. */
export function expectedDamage(user: Monster, target: Monster, moveId: string): number {
  const move = MOVES[moveId]
  if (!move || move.power === 0) return 0
  const { type, type2 } = species(user)
  const own = move.type === type || move.type === type2 ? 1.5 : 1
  const damage = baseDamage(user.lv, move.power, statOf(user, 'atk'), statOf(target, 'def'))
  return damage * own * effectiveness(move.type, species(target)) * move.acc
}

/** The highest estimate among all pairs. */
function strongest(users: readonly Monster[], targets: readonly Monster[]): number {
  let most = 0
  for (const user of users) {
    for (const target of targets) {
      for (const { id } of user.moves) most = Math.max(most, expectedDamage(user, target, id))
    }
  }
  return most
}

export function chooseAction(battle: BattleState, sideIndex: SideIndex, slot: number, rng: Dice): Action {
  const m = activeMon(battle, sideIndex, slot)
  const foes = activeList(battle, otherSide(sideIndex))
  const usable = m?.moves.filter(({ pp }) => pp > 0) ?? []
  const target = foes[0]?.slot ?? 0
  if (!m || usable.length === 0) return { type: 'move', move: 'verzweiflung', target }
  const side = battle.sides[sideIndex]
  if (side.ai === 0 || foes.length === 0) return randomMove(usable, foes, rng)

  const mind: Mind = { battle, side, slot, m, health: m.hp / maxHp(m), foes, rng }
  return healSelf(mind) ?? cureSelf(mind) ?? boostSelf(mind) ?? retreat(mind) ?? bestMove(mind, usable)
}

function pick<T>(list: readonly T[], rng: Dice): T | undefined {
  return list[Math.floor(rng.next() * list.length)]
}

function randomMove(usable: readonly KnownMove[], foes: readonly Opponent[], rng: Dice): MoveAction {
  const move = pick(usable, rng)?.id ?? 'verzweiflung'
  return { type: 'move', move, target: pick(foes, rng)?.slot ?? 0 }
}

function healSelf({ side, m, health, rng }: Mind): Action | null {
  if (side.ai < 2 || health >= 0.3 || (side.itemsUsed ?? 0) >= HEALING_ITEMS) return null
  const item = (['vitaltrank', 'supertrank', 'trank'] as const).find(id => count(side.items, id) > 0)
  if (!item || rng.next() >= 0.75) return null
  side.itemsUsed = (side.itemsUsed ?? 0) + 1
  return { type: 'item', item, target: m.uid }
}

function cureSelf({ side, m, health, rng }: Mind): Action | null {
  if (side.ai < 2 || !m.status || m.status === 'brand' || health <= 0.35) return null
  if (count(side.items, 'heilkraut') === 0 || rng.next() >= 0.7) return null
  return { type: 'item', item: 'heilkraut', target: m.uid }
}

function turnsIn({ battle, m }: Mind): number {
  return battle.vol[m.uid]?.turnsIn ?? 0
}

function boostSelf(mind: Mind): Action | null {
  const { side, m, health, rng } = mind
  if (side.ai < 3 || side.boosted || turnsIn(mind) > 0 || health <= 0.8) return null
  if (count(side.items, 'angriffsplus') === 0 || rng.next() >= 0.5) return null
  side.boosted = true
  return { type: 'item', item: 'angriffsplus', target: m.uid }
}

/** Leaves a foe that is about to win to a creature that fits better. */
function retreat({ battle, side, m, health, foes, rng }: Mind): Action | null {
  if (side.ai < 2 || battle.format !== 1 || health <= 0.35 || (side.switches ?? 0) >= SWITCHES) return null
  const opponents = foes.map(foe => foe.m)
  if (strongest(opponents, [m]) < 0.9 * m.hp) return null
  const to = bestSwitch(side, opponents)
  if (to === null || rng.next() >= (side.ai >= 3 ? 0.7 : 0.4)) return null
  side.switches = (side.switches ?? 0) + 1
  return { type: 'switch', to }
}

/** Worth of a creature that must beat its foes clearly before a switch pays off. */
const WORTH_SWITCHING = 1.2

function bestSwitch(side: Side, foes: readonly Monster[]): number | null {
  let best: number | null = null
  let most = WORTH_SWITCHING
  for (const { i, m } of bench(side)) {
    const incoming = Math.max(1, strongest(foes, [m]))
    const worth = (strongest([m], foes) / incoming) * (m.hp / maxHp(m))
    if (worth <= most) continue
    most = worth
    best = i
  }
  return best
}

function bestMove(mind: Mind, usable: readonly KnownMove[]): MoveAction {
  const spread = mind.side.ai >= 3 ? 0.2 : 0.4
  let best: MoveAction = { type: 'move', move: usable[0]!.id, target: mind.foes[0]!.slot }
  let most = -1
  for (const { id } of usable) {
    for (const foe of mind.foes) {
      const score = worthOf(mind, id, foe.m) * (0.85 + mind.rng.next() * spread)
      if (score <= most) continue
      most = score
      best = { type: 'move', move: id, target: foe.slot }
    }
  }
  return best
}

function worthOf(mind: Mind, id: MoveId, foe: Monster): number {
  const { side, m, health } = mind
  const move = MOVES[id]
  if (move.power > 0) return worthOfHit(side.ai, m, foe, id)
  if (move.heal) return health < 0.45 ? 140 : 0
  return side.ai >= 3 && tooLate(mind, foe) ? 0 : worthOfPreparing(mind, move, foe)
}

function worthOfPreparing(mind: Mind, move: Move, foe: Monster): number {
  const { battle, side, m, health } = mind
  const clever = side.ai >= 2
  if (move.status) {
    const wasted = foe.status || isImmune(foe, move.status) || (side.ai >= 3 && foe.held === 'klarbeere')
    return wasted ? 0 : (clever ? 70 : 30) * move.acc
  }
  if (!move.stat) return 0
  const early = turnsIn(mind) < 2
  if (move.target !== 'self') return early ? 35 : 5
  const pays = early && health > 0.6 && stageOf(battle, m, move.stat) < 2
  return pays ? (clever ? 65 : 20) : 0
}

/** What was prepared is worth nothing where the next hit ends the fight anyway, whoever lands it. */
function tooLate({ m, foes }: Mind, foe: Monster): boolean {
  const opponents = foes.map(opponent => opponent.m)
  return strongest([m], [foe]) >= foe.hp || strongest(opponents, [m]) >= m.hp
}

/** The last hit counts more than anything else; strong moves with few uses are kept for when they matter. */
function worthOfHit(ai: number, m: Monster, foe: Monster, id: MoveId): number {
  const damage = expectedDamage(m, foe, id)
  if (ai < 3) return damage
  const saved = foe.held === 'fokusband' && foe.hp === maxHp(foe)
  const finishing = damage >= foe.hp && !saved
  const wasteful = MOVES[id].pp <= 10 && damage < 0.4 * foe.hp
  return (damage + (finishing ? 400 : 0)) * (wasteful ? 0.7 : 1)
}

/** Place in the team of the creature that comes in for a fainted one. */
export function chooseReplacement(battle: BattleState, sideIndex: SideIndex, rng: Dice): number | null {
  const side = battle.sides[sideIndex]
  const foes = activeList(battle, otherSide(sideIndex)).map(foe => foe.m)
  let best: number | null = null
  let most = -1
  for (const { i, m } of bench(side)) {
    const luck = rng.next() * 0.1
    const worth = side.ai >= 1 ? strongest([m], foes) / 100 + m.hp / maxHp(m) : 0
    if (luck + worth <= most) continue
    most = luck + worth
    best = i
  }
  return best
}
