/** Where an arena has room for the things of its region. */

import type { Palette } from '../../../data/land-colours.ts'
import { matrix } from '../../../engine/geometry.ts'
import { vegetationGeometry } from '../../../engine/vegetation.ts'
import type { TreeType } from '../../../logic/layout.ts'
import type { Draft } from '../draft.ts'
import { block, type Lamp, type Prop, place } from '../parts.ts'

export interface Hall {
  d: Draft
  palette: Palette
  /** Colour of the region's main type. */
  tint: number
}

/** Furnishes the arena of one region. */
export type Theme = (hall: Hall) => void

const SIDES = [-1, 1] as const

/** On the upper row of both stands, facing the middle. `i` runs from the leader's end to the door. */
export function onStands(
  { d }: Hall,
  count: number,
  draw: (i: number, side: number) => Prop | undefined,
): void {
  for (const side of SIDES) {
    for (let i = 0; i < count; i++) {
      const prop = draw(i, side)
      if (prop) place(d, prop, 12.4 * side, -15.5 + (31 * i) / (count - 1), (-side * Math.PI) / 2, 2)
    }
  }
}

/** On the side walls above the stands, `y` metres up. */
export function onWalls(
  { d }: Hall,
  count: number,
  y: number,
  draw: (i: number, side: number) => Prop,
): void {
  for (const side of SIDES) {
    for (let i = 0; i < count; i++) {
      place(d, draw(i, side), 12.95 * side, -13.5 + (27 * i) / (count - 1), (-side * Math.PI) / 2, y)
    }
  }
}

/** Beside the leader, where one can't walk then. `r` is the room that it takes. */
export function besideLeader({ d }: Hall, r: number, draw: (side: number) => Prop): void {
  for (const side of SIDES) {
    place(d, draw(side), 9 * side, -17.6)
    d.place.grid.block(9 * side, -17.6, r, r)
  }
}

/** To the left and the right of the door. */
export function besideDoor({ d }: Hall, r: number, draw: (side: number) => Prop): void {
  for (const side of SIDES) {
    place(d, draw(side), 8.6 * side, 18, Math.PI)
    d.place.grid.block(8.6 * side, 18, r, r)
  }
}

/** The channel at the foot of the stands. One that glows lights the floor beside it. */
export function channel({ d }: Hall, colour: number, glow = 0): void {
  for (const side of SIDES) {
    block(glow ? d.bright : d.solid, 0.5, 0.03, 34, colour, 10.72 * side, 0.02, 0, 0, 0.01)
    if (!glow) continue
    for (let z = -15; z <= 15; z += 5)
      d.lamps.push({ x: 10.2 * side, y: 0.6, z, colour, power: glow, range: 4.5 })
  }
}

/** Flat patches on the floor, between the channels and around the puzzle's platform. */
export function scattered({ d }: Hall, count: number, draw: (i: number) => Prop): void {
  for (let i = 0; i < count; i++) {
    const side = i % 2 ? 1 : -1
    const along = (i * 0.618) % 1
    const far = i % 3 === 0
    const x = far ? side * (2 + 7 * along) : side * (8.8 + 1.2 * along)
    const z = far ? (i % 2 ? 15.5 + 2.5 * along : -10 - 1.5 * along) : -16 + 32 * ((i * 0.414) % 1)
    place(d, draw(i), x, z, 2.4 * i)
  }
}

const UPRIGHT = matrix(0, 0)

export const tree =
  ({ palette }: Hall, type: TreeType | 'bush', scale = 1): Prop =>
  parts =>
    place(
      parts,
      ({ leafy }) => leafy.graft(vegetationGeometry(type, palette).high, UPRIGHT),
      0,
      0,
      scale * 7,
      0,
      scale,
    )

export const lamp = (colour: number, power: number, range: number, y = 1, z = 0.6): Lamp => ({
  x: 0,
  y,
  z,
  colour,
  power,
  range,
})
