/** What all parts of a house are built by. */
import type { Palette } from '../../../data/land-colours.ts'
import type { Builder } from '../../geometry.ts'
import type { Plant } from '../../vegetation/plant.ts'

/** A house while it is being built. */
export interface Plan {
  b: Builder
  /** Collects what glows at night. */
  glass: Builder
  /** Collects what grows on it. */
  plant: Plant
  pal: Palette
  w: number
  d: number
  wallHeight: number
  /** Where the walls end, above the ground. */
  top: number
  /** The house's light colour, which its walls take unless the style darkens them. */
  plaster: number
  wall: number
  roof: number
  variant: number
}

/** Height of the floor above the ground. */
export const FLOOR = 0.4

/** The four corners of a footprint, as signs of x and z. */
export const CORNERS = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
] as const
