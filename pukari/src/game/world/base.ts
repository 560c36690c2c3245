/** What the files of this folder know of the world: its state, and the few operations that they call on it. */
import { operationsOf } from '../../core/operations.ts'
import type { SkyWeather } from '../../data/regions.ts'
import type { Figure } from '../../engine/characters/figure.ts'
import { THREE } from '../../engine/three.ts'
import type { Layout } from '../../logic/layout.ts'
import type { Save } from '../../logic/save.ts'
import type { PuzzleView } from '../../world/types.ts'
import type { Follower, Mount, WildRoamer } from './creatures.ts'
import type { WorldGame } from './game.ts'
import type { Interactable } from './interactable.ts'
import type { Npc, NpcDefinition } from './npc.ts'
import type { Place, RegionPlace } from './place.ts'
import { unseenFigures } from './unseen.ts'
import { type CineShot, newTalkView, type Orbit, type PhotoView } from './views.ts'

export type Beacon = THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial>

/** A figure that a script has placed for a while. */
export interface Extra {
  readonly root: THREE.Object3D
  update(dt: number): void
  dispose?(): void
}

/** A region's scene, kept while the player is inside a building of it. */
export interface ParkedRegion {
  region: number
  map: RegionPlace['map']
  quality: WorldGame['quality']
  save: Save
}

export abstract class World {
  protected readonly bound = operationsOf<World>(this)
  readonly game: WorldGame
  readonly scene = new THREE.Scene()
  readonly camera = new THREE.PerspectiveCamera(52, innerWidth / innerHeight, 0.1, 900)
  readonly cam: Orbit = {
    yaw: Math.PI,
    pitch: 0.48,
    dist: 9,
    reach: 1,
    target: new THREE.Vector3(),
    shake: 0,
    talk: newTalkView(),
  }
  /** Null while a place loads. */
  current: Place | null = null
  npcs: Npc[] = []
  wild: WildRoamer[] = []
  puzzles: PuzzleView[] = []
  /** Pillars of light over open goals. */
  beacons: Beacon[] = []
  extras: Extra[] = []
  player: Figure | null = null
  follower: Follower | null = null
  /** Null on foot. */
  mount: Mount | null = null
  /** Metres walked since the last check for an encounter. */
  metresSinceCheck = 0
  /** Which one came down last. */
  foot = 0
  /** Checks that still pass without an encounter. */
  encounterCooldown = 3
  /** Every layout that was built so far, by region. */
  readonly mapCache = new Map<number, Layout>()
  parked: ParkedRegion | null = null
  /** What the player would use now. */
  near: Interactable | null = null
  fishSpot?: Interactable
  /** A story's camera, for as long as it tells. */
  cine: CineShot | null = null
  photo: PhotoView | null = null
  /** Height of a flight in metres, while one lasts. */
  lift?: number | undefined
  /** The region's, also while the player is inside one of its buildings. */
  weather: SkyWeather | null = null
  cheatAura: THREE.Group | null = null

  constructor(game: WorldGame) {
    this.game = game
    this.scene.fog = new THREE.Fog(0xcfeaf2, 60, 160)
    this.scene.add(...unseenFigures())
  }

  /** The game's own, never a copy. */
  get save(): Save {
    return this.game.save
  }

  /** Of the highest surface that one can stand on. */
  abstract height: (x: number, z: number) => number
  /** Under the player: also the water while surfing. */
  abstract groundAt: (x: number, z: number) => number
  abstract blocked: (x: number, z: number, ignore?: Npc) => boolean
  abstract measureSeat: () => void
  abstract addNPC: (definition: NpcDefinition) => Npc
}
