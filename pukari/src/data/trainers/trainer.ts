/** The record of somebody who battles. */
import type { ItemId } from '../items.ts'
import type { SpeciesId } from '../species.ts'

export type TrainerKind =
  'route' | 'gymTrainer' | 'leader' | 'champion' | 'league' | 'rematch' | 'guild' | 'ambush' | 'rival'

export type GuildMemberId = 'varga' | 'selma' | 'brix' | 'kett' | 'grunt'

export interface TeamEntry {
  id: SpeciesId
  lv: number
}

export interface Trainer {
  /** Saves keep victories under this id: it never changes. */
  id: string
  /** The league and the guild's camps belong to none. */
  region?: number
  kind: TrainerKind
  /** The kind whose figure is shown, where it is another one. */
  lookKind?: TrainerKind
  /** Two creatures out at once, and two figures behind them. */
  format?: 'double'
  /** Title before the name. */
  cls: string
  name: string
  /** In battle order; the last one is the ace. */
  team: readonly TeamEntry[]
  /** Skill of the opponent: 0 plays at random, 3 plans. */
  ai: number
  /** Coins for the player's victory. */
  reward: number
  /** What the trainer may use during the battle. */
  items: Readonly<Partial<Record<ItemId, number>>>
  intro: string
  defeat: string
  /** Number of the classic edition's route trainer who lives on here. */
  legacyId?: number
  /** How far the trainer spots the player, in metres. */
  sight?: number
  /** Who fights for the shadow guild. */
  member?: GuildMemberId
  /** The guild's site, and the battle's place in its order. */
  site?: number
  order?: number
}
