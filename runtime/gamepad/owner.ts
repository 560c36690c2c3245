/** Who has the controller: the game, or a window of the layer; and what these windows remember. */
import type { Memory } from './keyboard/field.ts'
import type { Mode, Place } from './keyboard/keys.ts'

/** Whose window steers by the controller just now; the page sees nothing pressed meanwhile. */
export type Owner = 'remap' | 'keyboard' | 'takeover'

export interface RemapWindow {
  /** Selected row. */
  row: number
  /** The logical button that waits for a new physical one. */
  waiting: number | null
}

export interface Keyboard extends Memory {
  readonly field: HTMLElement
  /** Whether the player came with the ring, and so goes on with it from the field. */
  readonly ringed: boolean
  place: Place
  mode: Mode
  shift: boolean
  /** When B, held down, erases the next sign. */
  eraseAt: number
}

/** A window, a menu screen or the buttons on the screen that the layer steers. */
export interface Takeover {
  readonly element: Element
  /** One of the page's declared menu screens. */
  readonly menu: boolean
  /** Started by the player or the page to reach the buttons on the screen. */
  readonly manual: boolean
  /** What the ring lay around last. */
  chosen: Element | null
}

/** A window in the middle that the game may or may not steer itself. */
export interface Candidate {
  readonly element: Element
  /** The game has shown that it does. */
  steered: boolean
  /** When the page last changed, in milliseconds; the newest at the end. */
  readonly changes: number[]
  readonly observer: MutationObserver
  /** Presses to which nothing happened. */
  misses: number
  /** The press that is being tested. */
  test: { readonly at: number; readonly focused: Element | null } | null
}
