/** The kinds of items and what each can do. */
import type { Noun } from '../../core/german.ts'
import type { MoveId, StagedStat } from '../moves.ts'
import type { TypeId } from '../types.ts'

interface Ware extends Noun {
  readonly desc: string
  /** In star coins; without one the shop never offers it. */
  readonly price?: number
  /** Badges needed before the shop offers it. */
  readonly unlock?: number
  /** What the shop pays, in place of half the price. */
  readonly sell?: number
  readonly sellOnly?: true
  readonly noSell?: true
}

/** Factors multiply the chance of a catch. */
export interface Capsule extends Ware {
  readonly category: 'ball'
  readonly rate: number
  /** 0xRRGGBB */
  readonly color: number
  readonly healOnCatch?: true
  /** `bonus` counts against a creature with one of these types. */
  readonly bonusTypes?: readonly TypeId[]
  readonly bonus?: number
  /** In the first turn; 0.5 after it. */
  readonly firstTurn?: number
  /** At night and indoors. */
  readonly dark?: number
  /** The caught creature's friendship is at least this. */
  readonly friendship?: number
  /** 4 when the own creature has twice the foe's level, 2 when it is above it. */
  readonly levelBased?: true
  /** Grows by 0.3 a turn up to 4. */
  readonly timer?: true
  /** Always catches. */
  readonly master?: true
}

export interface Medicine extends Ware {
  readonly category: 'heal'
  /** Hit points; 9999 restores all. */
  readonly heal?: number
  /** Wakes a fainted creature with this fraction of its hit points. */
  readonly revive?: number
  /** Uses given back to every move. */
  readonly pp?: number
}

export interface StatusCure extends Ware {
  readonly category: 'status'
  readonly cure: 'all'
}

export interface BattleItem extends Ware {
  readonly category: 'battle'
  readonly stat: Exclude<StagedStat, 'speed'>
  readonly stages: number
}

export interface EvolutionItem extends Ware {
  readonly category: 'evo'
}

/** A treat is given in the camp; the others raise the level by one. */
export interface GrowthItem extends Ware {
  readonly category: 'growth'
  readonly treat?: true
}

export interface HeldItem extends Ware {
  readonly category: 'held'
  readonly held: HeldEffect
}

export interface HeldEffect {
  /** Acts at this fraction of the hit points or below. */
  readonly healAt?: number
  /** Fraction of the hit points given back. */
  readonly heal?: number
  readonly cure?: true
  /** Used up when it acts. */
  readonly once?: true
  /** Factor on experience. */
  readonly xp?: number
  /** Factor on the damage of attacks. */
  readonly power?: number
  /** At full hit points a finishing hit leaves 1. */
  readonly endure?: true
}

/** Teaches its move as often as wanted. */
export interface Disk extends Ware {
  readonly category: 'disk'
  readonly move: MoveId
}

export interface KeyItem extends Ware {
  readonly category: 'key'
}

export type Item =
  Capsule | Medicine | StatusCure | BattleItem | EvolutionItem | GrowthItem | HeldItem | Disk | KeyItem

export type ItemCategory = Item['category']
