/** What every reader of the pads on a page gets: controllers in the standard layout. */
import type { PadMap } from './pad-map.ts'

export type PadKind = 'xbox' | 'ps' | 'switch'

type Pads = (Gamepad | null)[]

/** From the logical button to the physical one that produces it, by their indices. */
export type Remap = Record<string, number>

export interface PadNormal {
  readonly version: 1
  /** The browser's own list. */
  raw(): Pads
  std(pad: Gamepad): Gamepad
  auto(pad: Gamepad, rest: readonly number[]): PadMap
  maps(): Readonly<Record<string, PadMap>>
  virtual(on?: boolean): Gamepad | null
  readonly troll: { invert: boolean; block: boolean }
  remap(next?: Remap | null): Remap
  /** All pads as they really are, whoever owns them: only A and B are exchanged where they have to be. */
  physical(): Pads
  kind(): PadKind
  style(next?: string): string
  confirm(next?: string): string
  swapped(): boolean
  /** While on, the page sees nothing pressed. */
  hold(on: boolean): void
  press(button: number, value: number): void
  axis(axis: number, value: number): void
  setMap(id: string, map: PadMap | null): void
}
