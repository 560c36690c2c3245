/** The ring that jumps between the buttons of a page, and presses them. Not built yet. */
import type { Layer } from './layer.ts'
import type { Direction } from './names.ts'

/** Something on the page that can be pressed. */
export interface Target {
  readonly element: HTMLElement
  readonly box: DOMRect
  /** The middle of the part that is in sight. */
  readonly x: number
  readonly y: number
}

/** Null for what is hidden, covered, faded out, too small, disabled or out of sight. */
export const usable = (_element: Element): Target | null => null

/** Of the scope, or of the whole page. */
export const candidates = (_layer: Layer): Target[] => []

/** Whether it belongs to a header or leads out of the game. */
export const side = (_element: Element): boolean => false

export const pick = (_layer: Layer, _direction: Direction): Target | null => null

/** The window in the middle of the screen. */
export const winBox = (): Element | null => null

/** Whether it lies beyond the top or bottom edge of the screen. */
export const below = (_element: Element): boolean => false

export const backBtn = (_win: Element): HTMLElement | null => null

/** Closes the window in the middle by its back button, unless the page does so itself. */
export function backWin(_layer: Layer): void {}

export function drawRing(_layer: Layer): void {}

export function clearRing(_layer: Layer): void {}

export function navigate(_layer: Layer, _direction: Direction): void {}

/** Puts the ring on the main button of the window in the middle; false without one. */
export const firstInWin = (_layer: Layer): boolean => false

/** Presses what the ring lies around; false if nothing is there. */
export const activate = (_layer: Layer): boolean => false
