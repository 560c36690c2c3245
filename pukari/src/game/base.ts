/** The game as the files of this folder know it; `game.ts` puts it together. */
import { Audio } from '../core/audio.ts'
import { Input } from '../core/input.ts'
import { type GraphicsProfile, PROFILES } from '../core/profiles.ts'
import { Radio } from '../core/radio.ts'
import { createRng } from '../core/rng.ts'
import { Settings } from '../core/settings.ts'
import { playerText } from '../data/story.ts'
import type { Trainer } from '../data/trainers.ts'
import { Preview } from '../engine/preview.ts'
import { Renderer } from '../engine/renderer.ts'
import type { Sky } from '../engine/sky.ts'
import { THREE } from '../engine/three.ts'
import type { InteriorKind } from '../logic/layout.ts'
import type { Quest } from '../logic/progress.ts'
import type { DailyRaid } from '../logic/raid.ts'
import { createStore, type Location, newSave, type Save, type SlotStore } from '../logic/save.ts'
import type { Game as GameOfScreens } from '../ui/game.ts'
import type { HUD } from '../ui/hud.ts'
import { gameStorage } from '../ui/photo.ts'
import { UI } from '../ui/ui.ts'
import type { BattleExtra, RaidOptions } from './battle-options.ts'
import type { BattleRequest, BattleResult, BattleScene } from './battle-scene.ts'
import type { Coop } from './coop.ts'
import { newLedger } from './ledger.ts'
import type { GameState } from './states.ts'
import type { Npc } from './world/npc.ts'
import type { World } from './world.ts'

/** Every long-lived service and the save that is played. */
export class GameBase {
  state: GameState = 'boot'
  readonly settings = new Settings()
  quality: GraphicsProfile
  readonly renderer: Renderer
  readonly input: Input
  readonly audio: Audio
  readonly ui: UI
  readonly preview: Preview
  readonly store: SlotStore
  /** The chosen one of the save's `SLOTS`. */
  slot: number
  readonly rng = createRng(Date.now())
  readonly radio: Radio
  save: Save = newSave()
  /** Running flows: the world takes no input until they have ended. */
  busy = 0
  readonly clock = new THREE.Timer()
  /** Seconds in the world since the last autosave. */
  autosaveT = 0
  /** Where the title's camera is on its orbit. */
  titleT = 0
  /** Whether the page shows the disco's lights. */
  cheatDisco = false
  coop: Coop | null = null
  /** An online screen is open. */
  onlineOpen = false
  /** Milliseconds of the page's time before which the guild starts no ambush. */
  ambushCool = 0
  /** The puzzle hint that was shown last, and what takes it away. */
  riddle: { readonly region: number; forget(): void } | null = null
  /** Metres walked that don't make a step yet. */
  metresWalked = 0
  readonly ledger = newLedger()

  constructor(root: HTMLElement, canvas: HTMLCanvasElement) {
    const { settings } = this
    const graphics = settings.get('graphics') ?? 'medium'
    this.quality = PROFILES[graphics]
    this.renderer = new Renderer(canvas, graphics)
    this.renderer.adaptive = settings.get('adaptive')
    this.input = new Input(settings)
    this.audio = new Audio(settings)
    this.ui = new UI(root, { audio: this.audio, input: this.input, settings })
    this.ui.voice.getPlayer = () => this.save.player
    this.ui.textFilter = text => playerText(text, this.save.player.gender)
    this.preview = new Preview()
    this.store = createStore(gameStorage)
    this.slot = this.store.selected()
    this.radio = new Radio(settings, this.audio)
  }
}

/** The services, what screens call on the game, and the few operations that the files of this folder call on it. */
export interface Game extends GameBase, Omit<GameOfScreens, keyof GameBase> {
  readonly world: World
  readonly sky: Sky
  readonly battleScene: BattleScene
  readonly hud: HUD
  readonly radioBar: { update(visible: boolean): void }

  setState: (next: GameState) => boolean
  /** Runs a flow unless another one runs; never rejects. */
  script: (flow: () => unknown) => Promise<void>
  showTitle: () => void
  loadWithScreen: <T>(work: Work<T>, label?: string, town?: number) => Promise<T>
  enterLocation: (location: Location) => Promise<void>
  afterRegionLoaded: () => void
  travelToRegion: (region: number, spawn?: string) => Promise<void>
  enterInterior: (kind: InteriorKind) => Promise<void>
  updateMusic: (force?: boolean) => void
  /** Whether the device has stored it. */
  saveNow: (milestone?: boolean) => boolean
  healAt: () => Promise<void>
  battle: (request: BattleRequest) => Promise<BattleResult>
  whiteout: () => Promise<void>
  dexRewards: () => void
  talkToNPC: (npc: Npc) => Promise<void>
  questTalk: (npc: Npc | null, quest: Quest | undefined) => Promise<void>
  trainerBattle: (trainer: Trainer, npc: Npc | null, extra?: BattleExtra) => Promise<BattleResult>
  raidBattle: (raid: DailyRaid, options?: RaidOptions) => Promise<BattleResult>
}

export type Report = (fraction: number, text?: string) => void
export type Work<T> = (report: Report) => Promise<T>
