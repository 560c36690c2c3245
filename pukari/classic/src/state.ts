/** The one game of this page. Its rules get the parts they need; screens, loop and scene read it all. */
import { type Cave, HOME, type Point } from './data/places.ts'
import type { Combat } from './rules/battle.ts'
import { growForest } from './rules/forest.ts'
import type { Thing } from './rules/nearby.ts'
import { type Controls, DEFAULTS } from './save/controls.ts'
import { blankSave, type LegacySave } from './save/record.ts'
import type { Slots } from './save/slots.ts'

export type GameState = 'boot' | 'title' | 'world' | 'dialog' | 'battle' | 'result'

export interface Player extends Point {
  /** Radians; 0 looks south. */
  turn: number
  moving: boolean
  /** Of the steps, in radians. */
  phase: number
}

export interface Game {
  state: GameState
  /** Whether the player is in the game, rather than at its title. */
  booted: boolean
  slots: Slots
  save: LegacySave
  controls: Controls
  player: Player
  /** Whose hall the player is in. It isn't saved. */
  cave: Cave | null
  combat: Combat | null
  /** What the action key would use. */
  near: Thing | null
}

export const forest = growForest()

export const game: Game = {
  state: 'boot',
  booted: false,
  // the start-up opens them, since a storage may refuse
  slots: undefined as unknown as Slots,
  save: blankSave(),
  controls: DEFAULTS,
  player: { ...HOME, turn: 0, moving: false, phase: 0 },
  cave: null,
  combat: null,
  near: null,
}

/** Takes over a record that was loaded: every game begins outside the caves. */
export function play(save: LegacySave): void {
  game.save = save
  game.cave = null
  game.combat = null
  placePlayer(save)
}

export function placePlayer({ x, z }: Point): void {
  Object.assign(game.player, { x, z })
}

/** The place where the game goes on next time. */
export function notePosition(): void {
  const { save, player } = game
  save.x = player.x
  save.z = player.z
}
