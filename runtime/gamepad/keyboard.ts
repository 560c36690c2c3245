/** The keyboard on the screen, for typing by controller. Not built yet. */
import type { Layer } from './layer.ts'

export interface Keyboard {
  readonly field: HTMLElement
}

/** Whether the element takes text. */
export const oskField = (_element: Element | null): _element is HTMLElement => false

/** Opens the keyboard when a field gets the focus, closes it when a real pointer presses outside. Called once. */
export function oskInstall(_layer: Layer): void {}

export function oskOpen(_layer: Layer, _field: HTMLElement): void {}

export function oskClose(_layer: Layer): void {}

/** Every frame while it is open. */
export function oskTick(_layer: Layer): void {}

/** Opens the keyboard on a single field that has newly appeared; true if it did. */
export const oskScan = (_layer: Layer): boolean => false
