/** The records that the places of the world are made of, as their builders and the game share them. */
import type { Palette } from '../data/land-colours.ts'
import type { PuzzleKind } from '../data/regions.ts'
import type { SpeciesId } from '../data/species.ts'
import type { Covers } from '../engine/covers.ts'
import type { Gate, HiddenItem, InteriorKind, Layout, Obstacle, Spot, Stance } from '../logic/layout.ts'
import type { Puzzle } from '../logic/puzzles.ts'
import type { WalkGrid } from '../logic/walkgrid.ts'

/** What somebody can use, and where. */
export interface Thing extends Spot {
  /** Unique in its place and the same on every build. */
  id: string
  /** Metres from which it can be used. */
  r: number
  label: string
  /** The verb beside the label; the interface has one for things without. */
  prompt?: string
}

export interface PuzzleThing extends Thing {
  kind: 'puzzle'
  act: 'push' | 'reset' | 'press' | 'rotate' | 'mirror' | 'goal' | 'look'
  /** Of the block, lantern, stone or mirror. */
  idx?: number
  /** Not offered to the player. */
  hidden?: boolean
  /** Set by the world when it offers the entry. */
  pv?: PuzzleView
}

/** What is built into a place for the player to use; its kind names what happens. */
export type Fixture =
  | PuzzleThing
  | (Thing &
      (
        | {
            kind:
              | 'champion'
              | 'daycare'
              | 'dexinfo'
              | 'exit'
              | 'fish'
              | 'heal'
              | 'knock'
              | 'landmark'
              | 'machine'
              | 'pc'
              | 'raid'
              | 'rare'
              | 'save'
              | 'shop'
              | 'tower'
              | 'travel'
              | 'wardrobe'
              | 'wheel'
          }
        | { kind: 'door'; target: InteriorKind }
        | { kind: 'starter'; species: SpeciesId }
        | { kind: 'look' | 'pzhint'; text: string }
        | { kind: 'gate'; gate: Gate['id']; to: number }
        | { kind: 'chest'; mesh: THREE.Object3D; chestKey?: string }
        | { kind: 'item'; item: HiddenItem; mesh: THREE.Object3D }
        | { kind: 'obstacle'; obstacle: Obstacle; mesh: THREE.Object3D }
        | { kind: 'gatedItem'; reward: Obstacle['reward']; mesh: THREE.Object3D }
        | { kind: 'guild'; site: number }
        | { kind: 'legend'; light: THREE.Object3D }
        | {
            kind: 'crystal'
            idx: number
            /** The cave's name. */
            cave: string
            mesh: THREE.Mesh<THREE.BufferGeometry, THREE.MeshPhongMaterial>
            light: THREE.PointLight
          }
      ))

/** A part of a scene that the game changes after it was built. */
export type DynamicPart =
  | { kind: 'gateBarrier'; gate: Gate['id']; to: number; mesh: THREE.Object3D }
  /** The group's first child is the balloon. */
  | { kind: 'guildCamp'; group: THREE.Group }
  /** The lights wait in the machine until they rise, which settles when they are a star. */
  | { kind: 'star'; rise(): Promise<void> }
  | { kind: 'leagueGate'; idx: number; mesh: THREE.Object3D }

export interface RegionScene {
  root: THREE.Group
  /** 0 to 16. */
  region: number
  layout: Layout
  grid: WalkGrid
  palette: Palette
  /** Water that can be surfed on. */
  surfaces: THREE.Mesh[]
  interact: Fixture[]
  dynamic: DynamicPart[]
  animators: ((t: number, night: number) => void)[]
  /** The plants; `dispose` frees what `disposeTree` doesn't find. */
  field: { dispose(): void }
  /** What dissolves before the player. */
  covers: Covers
  /** 0 by day to 1 at night; set before each update. */
  night: number
  /** Height of the surface that one walks on. */
  height(x: number, z: number): number
  /** `t` in seconds of animation; what lies far from `focus` is left out. */
  update(t: number, dt: number, camera: THREE.Camera, focus: THREE.Vector3): void
}

/** Somebody who stands in an interior. */
export interface NpcSlot extends Stance {
  id: string
  role: string
  /** The trainer's name when missing. */
  name?: string
  talk?: string
  /** Trainer id. */
  trainer?: string
  leader?: boolean
  /** Place in the star league. */
  league?: number
  professor?: boolean
  /** Not there yet. */
  hidden?: boolean
}

/** Where one can walk in an interior. */
export interface RectGrid {
  w: number
  d: number
  /** Blocked rectangles. */
  blocks: [x0: number, z0: number, x1: number, z1: number][]
  /** Answer true where something blocks that can change. */
  dyn: ((x: number, z: number) => boolean)[]
  block(x: number, z: number, halfWidth: number, halfDepth: number): void
  /** 1 where the point is blocked, else 0. */
  at(x: number, z: number): 0 | 1
}

export interface PuzzleArea extends Spot {
  kind: PuzzleKind
  /** The save keeps the solved puzzle under it. */
  key: string
  /** The share of the platform's colours that an interior's strong lamps leave. */
  light?: number
}

export interface Interior {
  kind: InteriorKind
  region: number
  group: THREE.Group
  /** Furniture, and what hangs on the walls. */
  covers: Covers
  /** Metres. */
  w: number
  d: number
  h: number
  grid: RectGrid
  spawn: Stance
  exit: Spot
  npcs: NpcSlot[]
  interact: Fixture[]
  /** Colour of the room's lamp. */
  light: number
  ambience: string
  music: string
  animators: ((t: number) => void)[]
  dynamic: DynamicPart[]
  /** Over the heal centre's machine; shows by its opacity. */
  healGlow?: THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial>
  /** Height of the surface that one walks on. */
  height(x: number, z: number): number
  /** Bars the way to the arena's leader. */
  barrier?: THREE.Group
  puzzleArea?: PuzzleArea
  encounters?: { habitat: 'cave'; rate: number }
  /** The cave's. */
  name?: string
  dark?: boolean
}

export interface PuzzleResult {
  sound?: 'error' | 'push' | 'puzzle' | 'solve'
  text?: string
  /** Set when this very action solved the puzzle. */
  solved?: boolean
}

/** A puzzle as it stands in the world. */
export interface PuzzleView {
  area: PuzzleArea
  /** The save keeps the solved puzzle under it. */
  key: string
  kind: PuzzleKind
  state: Puzzle
  solved: boolean
  group: THREE.Group
  interact: PuzzleThing[]
  /** The entries that move: blocks to push. */
  dynamicInteract(): PuzzleThing[]
  blocked(x: number, z: number): boolean
  /** Height of the platform, or -Infinity beside it: one stands on the highest of all surfaces. */
  height(x: number, z: number): number
  act(entry: PuzzleThing, player: Spot): PuzzleResult
  /** Called with the player's position in each frame. */
  step(x: number, z: number): PuzzleResult | undefined
  update(dt: number): void
}
