/** What the player can be in: a region, or a room of one of its buildings. */
import type { InteriorKind, Layout, Stance } from '../../logic/layout.ts'
import type { Interior, RegionScene } from '../../world/types.ts'
import type { Orbit } from './views.ts'

export interface RegionPlace {
  type: 'region'
  /** 0 to 15, 16 for the summit. */
  region: number
  map: RegionScene
  layout: Layout
  height(x: number, z: number): number
}

/** Where the player stands after leaving a building. */
export interface ReturnPoint extends Stance {
  region: number
}

export interface InteriorPlace {
  type: 'interior'
  kind: InteriorKind
  /** That the building belongs to. */
  region: number
  interior: Interior
  height(x: number, z: number): number
  returnTo: ReturnPoint | null
  /** How the camera was held outside, where it is held so again. */
  outdoors: Pick<Orbit, 'pitch' | 'dist' | 'reach'>
}

export type Place = RegionPlace | InteriorPlace

/** Faces 0 without `ry`. */
export type SpawnPoint = Pick<Stance, 'x' | 'z'> & Partial<Stance>
