/** A battle's record, and the questions that all its rules ask. */
import type { Rng } from '../../core/rng.ts'
import type { ItemId } from '../../data/items.ts'
import type { MoveId, StagedStat } from '../../data/moves.ts'
import type { SpeciesId } from '../../data/species.ts'
import { type Monster, statOf } from '../monster.ts'
import type { Bag } from '../save.ts'

export type Dice = Pick<Rng, 'next'>

/** The player's side, then the foe's. */
export type SideIndex = 0 | 1
export const PLAYER = 0
export const FOE = 1

export const otherSide = (side: SideIndex): SideIndex => (side === PLAYER ? FOE : PLAYER)

export type Outcome = 'win' | 'lose' | 'run' | 'caught'

export type BattleResult =
  { outcome: Exclude<Outcome, 'caught'> } | { outcome: 'caught'; caught: Monster; ball: ItemId }

export interface Side {
  isPlayer: boolean
  name: string
  title: string
  /** The list and the creatures that were given, no copies: what a battle does to them stays. */
  team: Monster[]
  /** For each slot a place in the team, or null while it is empty. */
  active: (number | null)[]
  /** How well the computer plays it: 0 wild creatures, 1 trainers, 2 gym leaders, 3 champions. */
  ai: number
  items: Bag
  trainer: boolean
  /** What the computer has done so far, so that it does not overdo it. */
  itemsUsed?: number
  switches?: number
  boosted?: boolean
}

export type Stages = Record<StagedStat, number> & {
  /** Turns completed on the field. */
  turnsIn: number
}

/** Switches of the cheat menu. */
export interface BattleCheats {
  god?: boolean
  ohko?: boolean
  pp?: boolean
  catch?: boolean
  xp?: boolean
}

export interface BattleState {
  rng: Dice
  kind: 'wild' | 'trainer'
  /** Active slots on each side. */
  format: 1 | 2
  /** Turns begun. */
  turnNo: number
  phase: 'choose' | 'replace' | 'end'
  result: BattleResult | null
  canRun: boolean
  canCatch: boolean
  sides: [Side, Side]
  /** The player's own, changed in place. */
  bag: Bag
  /** By creature on the field. */
  vol: Record<string, Stages>
  /** The player's creatures that stood on the field with a foe, by the foe. */
  participants: Record<string, Set<string>>
  runAttempts: number
  /** At most one for each creature; whoever shows the battle plays them after it. */
  pendingEvolutions: { uid: string; to: SpeciesId }[]
  /** Moves that creatures with four moves could have learned. */
  learnRequests: { uid: string; move: MoveId }[]
  night: boolean
  /** Inside a building or a cave. */
  dark: boolean
  weather: string | null
  starUnlocked: boolean
  /** Creatures that did not fight get half the experience. */
  expShare: boolean
  /** Against another player online. */
  pvp: boolean
  noXp: boolean
  cheat: BattleCheats | null
  /** For each side the creature that used its star stage. */
  star: [string | null, string | null]
  /** The foe's last creature reaches the star stage by itself. */
  foeStar: boolean
  /** Slots of the player that wait for another creature. */
  needReplace: number[]
  /** The same for the other player online. */
  foeReplace: number[]
  /** Creatures whose fainting was reported. */
  fainted: Set<string>
}

/** A creature in its place on the field. */
export interface Fighter {
  side: SideIndex
  slot: number
  m: Monster
}

/** Fainted or not. */
export function activeMon(battle: BattleState, side: SideIndex, slot: number): Monster | null {
  const { active, team } = battle.sides[side]
  const index = active[slot]
  return index === null || index === undefined ? null : (team[index] ?? null)
}

/** Those that can fight, in slot order. */
export function activeList(battle: BattleState, side: SideIndex): { slot: number; m: Monster }[] {
  const list: { slot: number; m: Monster }[] = []
  for (let slot = 0; slot < battle.format; slot++) {
    const m = activeMon(battle, side, slot)
    if (m && m.hp > 0) list.push({ slot, m })
  }
  return list
}

/** Slots of the other side at which this side can aim. */
export function targetsFor(battle: BattleState, side: SideIndex): number[] {
  return activeList(battle, otherSide(side)).map(({ slot }) => slot)
}

/** Creatures that could come in, with their places in the team. */
export function bench(side: Side): { i: number; m: Monster }[] {
  const waiting: { i: number; m: Monster }[] = []
  side.team.forEach((m, i) => {
    if (m.hp > 0 && !side.active.includes(i)) waiting.push({ i, m })
  })
  return waiting
}

export function stageOf(battle: BattleState, m: Monster, stat: StagedStat): number {
  return battle.vol[m.uid]?.[stat] ?? 0
}

/** From a quarter at −6 to four times at +6. */
export function stageFactor(stage: number): number {
  return stage >= 0 ? (2 + stage) / 2 : 2 / (2 - stage)
}

export function battleSpeed(battle: BattleState, m: Monster): number {
  const speed = statOf(m, 'speed') * stageFactor(stageOf(battle, m, 'speed'))
  return m.status === 'paralyse' ? speed / 2 : speed
}

export function enterField(battle: BattleState, m: Monster): void {
  battle.vol[m.uid] = { atk: 0, def: 0, speed: 0, turnsIn: 0 }
}

/** Everyone who faces a foe now will learn from its defeat. */
export function markParticipants(battle: BattleState): void {
  const fighters = activeList(battle, PLAYER)
  for (let slot = 0; slot < battle.format; slot++) {
    const foe = activeMon(battle, FOE, slot)
    if (!foe) continue
    const seen = battle.participants[foe.uid] ?? new Set()
    battle.participants[foe.uid] = seen
    for (const { m } of fighters) seen.add(m.uid)
  }
}
