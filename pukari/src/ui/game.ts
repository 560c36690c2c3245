/** What the interface needs of the game behind it, and calls on it. */
import type { Audio } from '../core/audio.ts'
import type { Input } from '../core/input.ts'
import type { Link } from '../core/net.ts'
import type { Radio } from '../core/radio.ts'
import type { Rng } from '../core/rng.ts'
import type { Settings } from '../core/settings.ts'
import type { MoveId } from '../data/moves.ts'
import type { SpeciesId } from '../data/species.ts'
import type { Figure } from '../engine/characters/figure.ts'
import type { Look } from '../engine/characters/look.ts'
import type { Creature } from '../engine/creatures/creature.ts'
import type { Renderer } from '../engine/renderer.ts'
import type { InteriorKind, Layout, Spot } from '../logic/layout.ts'
import type { PeerInfo } from '../logic/link.ts'
import type { GrowthEvent, Monster } from '../logic/monster.ts'
import type { Objective } from '../logic/progress.ts'
import type { Save, SlotStore } from '../logic/save.ts'
import type { UI } from './ui.ts'

export interface Game {
  readonly ui: UI
  /** The save being played. */
  readonly save: Save
  readonly settings: Settings
  readonly input: Input
  readonly audio: Audio
  readonly radio: Radio
  readonly preview: Preview
  readonly renderer: Pick<Renderer, 'canvas' | 'stats' | 'profileName' | 'render'>
  readonly world: World
  /** What lies over the world's picture. */
  readonly hud: { show(visible: boolean): void }
  readonly store: SlotStore
  /** One of the save's `SLOTS`. */
  slot: number
  readonly rng: Rng
  /** Above 0 while a script of the game runs. */
  readonly busy: number
  /** Whom the player explores with over the network. */
  coop: Coop | null

  /** `milestone` also writes the backup. False when the device's storage refuses. */
  saveNow(milestone?: boolean): boolean
  exportSave(): void
  importSave(): void
  toTitle(): void
  toggleFullscreen(): void
  /** Switches to the music of the current place. */
  updateMusic(force?: boolean): void

  objective(): Objective
  /** Where it lies in the current region; null when it can't be pointed at. */
  objectiveTarget(): { x: number; z: number } | null
  inTown(): boolean
  isNight(): boolean

  /** Offers a move that may take another's place; resolves whether it was learned. */
  offerMove(m: Monster, move: MoveId): Promise<boolean>
  /** Tells of levels gained outside battle and offers what comes with them. */
  processGrowth(m: Monster, events: readonly GrowthEvent[]): Promise<void>
  evolveInWorld(m: Monster, evolved: { from: SpeciesId; to: SpeciesId }): Promise<void>
  dexRewards(): void
  battle(request: OnlineBattle): Promise<BattleOutcome>

  /** Puts the chosen figure into the save and into the world. */
  applyLook(result: CreatorResult): void
  /** Resolves whether the player changed clothes. */
  openWardrobe(): Promise<boolean>
  openOnline(joinCode?: string | null): Promise<void>
  /** The lobby over the connection of players who explore together. */
  coopLobby(): Promise<void>
  /** From now on both explore together over this link. */
  startCoop(link: Link, peer: PeerInfo): void
  openCamp(): Promise<void>
  openPhoto(): Promise<void>
  /** Chooses a place to fly to, or says why that can't be done. */
  flyMenu(): Promise<void>
}

/** What the player chose to be. */
export interface CreatorResult {
  name: string
  gender: 'm' | 'w' | 'd'
  preset: string
  look: Look
}

/** The battle that two players fight over a link. */
export interface OnlineBattle {
  kind: 'trainer'
  foeTeam: Monster[]
  playerTeam: Monster[]
  playerBag: Record<string, number>
  ai: 0
  trainerName: string
  trainerTitle: string
  trainerLook: Look
  exhibition: true
  canRun: false
  canCatch: false
  indoor: true
  music: string
  online: { link: Link; host: boolean; name: string }
  /** Called once, as soon as the battle is decided. */
  book: (result: BattleOutcome) => void
}

export interface BattleOutcome {
  outcome: 'win' | 'lose' | 'run' | 'caught'
}

export interface Coop {
  readonly link: Link
  readonly peer: PeerInfo
  readonly open: boolean
  wave(): void
  end(lost?: boolean): void
}

/** The one small renderer that all screens borrow. */
export interface Preview {
  /** The viewport that holds its canvas. */
  readonly active: HTMLElement | null
  /** What it shows. */
  readonly model: object | null
  /** Finished pictures by species. */
  readonly thumbs: ReadonlyMap<string, string>
  /** Whether the model sways. */
  spin: boolean
  attach(container: HTMLElement): void
  detach(): void
  clearModel(): void
  showCreature(id: string, options?: { shiny?: boolean }): Creature
  showCharacter(look: Look): Figure
  frame(height: number, lookY: number): void
  /** Address of a picture; a placeholder until the species' model is loaded. */
  thumbnail(id: string): string
  resize(): void
}

export type Place =
  | { type: 'region'; region: number; layout: Layout }
  | {
      type: 'interior'
      kind: InteriorKind
      region: number
      interior: { name?: string; dark?: boolean; w: number; d: number; h?: number; exit: Spot }
    }

export interface World {
  readonly current: Place | null
  readonly scene: THREE.Scene
  readonly camera: THREE.PerspectiveCamera
  readonly cam: { yaw: number; pitch: number; dist: number; target: THREE.Vector3 }
  readonly player: Figure | null
  /** What the player can use now. */
  readonly near: { readonly id: string; readonly label: string; readonly prompt?: string } | null
  readonly wild: readonly { id: string; lv: number; g?: 'm' | 'w'; c: Creature }[]
  readonly npcs: readonly {
    talk?: string | undefined
    quest?: string | undefined
    data?: { name?: string } | undefined
    ch: Figure
  }[]
  readonly mount: { uid: string } | null
  readonly follower: { c: Creature } | null
  /** While set, the camera follows it in place of the player. */
  photo: PhotoCamera | null
  /** Radians by which the player's own view looks down. */
  slope(): number
  refreshFollower(): void
}

export interface PhotoCamera {
  yaw: number
  pitch: number
  /** Metres. */
  dist: number
  target: THREE.Vector3
  /** From which the target can't go far. */
  home: THREE.Vector3
}
