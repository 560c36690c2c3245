/** Steers windows that a game with controller support of its own has forgotten. Not built yet. */
import type { Layer } from './layer.ts'
import type { Button } from './names.ts'

/** A window, a menu screen or the buttons on the screen that the layer steers. */
export interface Takeover {
  readonly element: Element
  /** One of the page's declared menu screens. */
  readonly menu: boolean
  /** Started by the player or the page to reach the buttons on the screen. */
  readonly manual: boolean
}

/** A window in the middle that the game may or may not steer itself. */
export interface Candidate {
  readonly element: Element
  /** The game has shown that it does. */
  steered: boolean
}

/** Looks for windows; the loop calls it every 250 ms. */
export function dlgCheck(_layer: Layer): void {}

/** Tests whether the game reacts in the candidate. Every frame, in info mode. */
export function candTick(_layer: Layer): void {}

/** Every frame while there is a takeover. */
export function dlgTick(_layer: Layer): void {}

/** The button that is held to reach the buttons on the screen. */
export const hudBtn = (_layer: Layer): Button | null => null

/** False if there is nothing to choose. */
export const hudMode = (_layer: Layer, _scope?: Element): boolean => false

/** Ends any takeover. */
export function hudEnd(_layer: Layer): void {}
