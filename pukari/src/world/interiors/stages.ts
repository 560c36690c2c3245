/** Raised floors, and how high one stands on them. */
import { times } from '../../engine/colour.ts'
import type { Spot } from '../../logic/layout.ts'
import { block, type Prop } from './parts.ts'

/** A round stage whose side slopes from its `foot` up to its edge at `r`. */
export interface Round extends Spot {
  r: number
  foot: number
  h: number
}

export function roundFloor(stages: readonly Round[], x: number, z: number): number {
  return stages.reduce((height, { x: cx, z: cz, r, foot, h }) => {
    const climbed = (foot - Math.hypot(x - cx, z - cz)) / (foot - r)
    return Math.max(height, h * Math.min(1, Math.max(0, climbed)))
  }, 0)
}

/** A kerb across a hall of width `w`; in the passage in its middle only a strip lies in the floor. */
export const kerb =
  (w: number, passage: number, h: number, depth: number, colour: number): Prop =>
  ({ solid }) => {
    const length = w / 2 - passage
    for (const side of [-1, 1]) {
      block(solid, length, h, depth, colour, side * (passage + length / 2), h / 2, 0)
      block(solid, 0.7, h + 0.3, depth + 0.3, times(colour, 0.9), side * (passage + 0.35), h / 2 + 0.15, 0)
    }
    block(solid, 2 * passage, 0.04, depth, colour, 0, 0.02, 0, 0, 0.01)
  }
