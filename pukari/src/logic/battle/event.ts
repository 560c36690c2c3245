/** The events in which a battle tells what happens. */
import type { ItemId } from '../../data/items.ts'
import type { MoveFx, MoveId, StagedStat, StatusId } from '../../data/moves.ts'
import type { TypeId } from '../../data/types.ts'
import type { Gains } from '../monster.ts'
import type { Outcome, SideIndex } from './state.ts'

/**
 * What happened, in order, most with a German line for the battle log. The scene plays these lists and
 * the peer link carries them: every field is a plain value.
 */
export type BattleEvent = Told | NeedReplaceEvent | EndEvent

type Told = { text: string } & (
  | ({ t: 'move'; move: MoveId; fx: MoveFx; mtype: TypeId } & Place & Partial<Target>)
  | ({ t: 'damage'; amount: number; eff: number } & Place & Health & DamageCause)
  | ({ t: 'heal' } & Health)
  /** The uid is that of the creature at which the move was aimed. */
  | { t: 'miss' | 'immune'; uid: string }
  | { t: 'status' | 'statusBlock'; uid: string; status: StatusId }
  | { t: 'cure'; uid: string }
  | { t: 'stat'; uid: string; stat: StagedStat; stages: number }
  | { t: 'star'; uid: string; side: SideIndex }
  | ({ t: 'faint' | 'switchOut' | 'switchIn' } & Place)
  | { t: 'item'; side: SideIndex; item: ItemId }
  | { t: 'ball'; item: ItemId; uid: string; shakes: number; caught: boolean }
  | { t: 'caught' | 'escape'; uid: string }
  | { t: 'run'; ok: boolean }
  | { t: 'xp'; uid: string; amount: number }
  | ({ t: 'levelup'; level: number; gains: Gains } & Health)
  | { t: 'learn' | 'learnFull'; uid: string; move: MoveId }
  | { t: 'text' }
)

/** Slots of the player, and of the other player online, that wait for another creature. */
export interface NeedReplaceEvent {
  t: 'needReplace'
  slots: number[]
  foe: number[]
}

export interface EndEvent {
  t: 'end'
  outcome: Outcome
  text?: string
}

interface Place {
  side: SideIndex
  slot: number
  uid: string
}

interface Target {
  targetSide: SideIndex
  targetSlot: number
  targetUid: string
}

interface Health {
  uid: string
  /** After the change. */
  hp: number
  max: number
}

interface DamageCause {
  crit?: boolean
  recoil?: true
  /** Burn or poison at the end of a turn. */
  dot?: 'brand' | 'gift'
}
