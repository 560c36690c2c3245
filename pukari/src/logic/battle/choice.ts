/** What a player or the computer can choose in a turn. */
import type { ItemId } from '../../data/items.ts'
import type { MoveId } from '../../data/moves.ts'

export interface MoveAction {
  type: 'move'
  move: MoveId
  /** Slot of the foe. */
  target?: number
  /** Reaches the star stage with this move. */
  star?: boolean
}

export interface SwitchAction {
  type: 'switch'
  /** Place in the team. */
  to: number
}

export interface ItemAction {
  type: 'item'
  item: ItemId
  /** Uid of the creature that gets it; without one it is the acting creature. */
  target?: string
}

export interface RunAction {
  type: 'run'
}

export type Action = MoveAction | SwitchAction | ItemAction | RunAction

/** What the creature in an active slot does this turn. */
export type BattleChoice = Action & { slot: number }
