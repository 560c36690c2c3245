/**
 * What the files of this folder know of a battle: its state, and the operations that they call on it.
 * Positions are in stage coordinates: the player's side at −x and +z, the opponent's across.
 */
import { operationsOf } from '../../core/operations.ts'
import type { SpeciesId } from '../../data/species.ts'
import type { TypeId } from '../../data/types.ts'
import type { Figure, Look } from '../../engine/characters.ts'
import { Leaving } from '../../engine/materials/dissolve.ts'
import { Particles } from '../../engine/particles.ts'
import { THREE } from '../../engine/three.ts'
import type { BattleEvent, BattleResult, BattleState, SideIndex } from '../../logic/battle.ts'
import type { Monster } from '../../logic/monster.ts'
import type { Screen } from '../../ui/screen.ts'
import type { Actor, StageModel, StageTrainer } from './actors.ts'
import type { CameraTarget } from './camera-target.ts'
import type { Answer } from './choice.ts'
import { Clock } from './clock.ts'
import type { BattleGame } from './game.ts'
import type { BattleRequest } from './request.ts'
import { Solids } from './solids.ts'
import { newStory } from './story.ts'

export abstract class BattleScene {
  protected readonly bound = operationsOf<BattleScene>(this)
  readonly game: BattleGame
  /** Of the stage of its own; a battle in the world is drawn with the world's. */
  readonly scene = new THREE.Scene()
  readonly camera = new THREE.PerspectiveCamera(46, innerWidth / innerHeight, 0.1, 400)
  /** The stage, an empty group between battles. */
  root = new THREE.Group()

  // the stage and who stands on it
  readonly models = new Map<string, StageModel>()
  trainers: StageTrainer[] = []
  /** The people of each side. */
  readonly people = [new Leaving(), new Leaving()] as const
  /** What flies about; always there, so that no attack waits for it. */
  readonly fx = new Particles()
  readonly solids = new Solids()
  /** Everything on the stage moves by it. */
  readonly clock = new Clock()
  playerCh: Actor | null = null
  /** Null in wild battles. */
  foeCh: Actor | null = null
  /** The battle is fought where the player stands. */
  inWorld = false
  /** Metres above the floor of a stage of its own to which the camera may rise. */
  ceiling = Number.POSITIVE_INFINITY
  /** What the world shows again afterwards. */
  hidden: THREE.Object3D[] = []
  /** The player keeps sitting on the mount. */
  mounted = false

  // the camera
  camTarget: CameraTarget = {
    pos: new THREE.Vector3(-7, 3.4, 9),
    look: new THREE.Vector3(0.8, 1, -0.6),
    speed: 2.5,
  }
  readonly camLocal = new THREE.Vector3(-7, 3.4, 9)
  readonly lookCur = new THREE.Vector3(0.8, 1, -0.6)
  /** Seconds for which it still shakes, and how many metres. */
  shake = 0

  // the battle
  /** From the start of `run` until everything is cleaned up. */
  active = false
  /** What its outcome brings is in the save. */
  booked = false
  /** There is none before the first battle. */
  b!: BattleState
  opts!: BattleRequest
  /** Closes the open menu from outside. */
  cancelChoice: (() => void) | null = null
  /** The player wants to go on; the next step of the log takes it back. */
  skip = false
  /** When a finger last wanted so, in the page's time. */
  tapped = Number.NEGATIVE_INFINITY
  /** Of the last move that was played: how the next hit sounds. */
  lastMoveType: TypeId = 'normal'
  /** How much of the battle the player has seen. */
  readonly story = newStory()

  // what lies over the picture
  hudEl: HTMLElement | null = null
  /** Plates by creature. */
  readonly huds = new Map<string, HTMLElement>()
  /** Team bars by side. */
  partyEls: HTMLElement[] = []
  menuEl: HTMLElement | null = null
  logEl: HTMLElement | null = null
  actEl: HTMLElement | null = null
  /** Plates and team bars wait for the end of the intro. */
  hudHidden = false

  constructor(game: BattleGame) {
    this.game = game
  }

  get ui(): BattleGame['ui'] {
    return this.game.ui
  }

  get audio(): BattleGame['audio'] {
    return this.game.audio
  }

  /** The middle of the battle, in the coordinates of the scene that is drawn. */
  get focus(): THREE.Vector3 {
    return this.root.position
  }

  // the stage
  abstract buildStage: (region: number, indoor: boolean) => Promise<void>
  abstract floorAt: (x: number, z: number) => number
  /** A copy of the point at that height above the floor. */
  abstract up: (point: THREE.Vector3, height: number) => THREE.Vector3
  abstract slotPos: (side: SideIndex, slot: number) => THREE.Vector3

  // creatures and people
  /** Without `appear` it stands there at once. */
  abstract spawnModel: (m: Monster, side: SideIndex, slot: number, appear?: boolean) => StageModel
  abstract tweenScale: (
    model: StageModel,
    from: number,
    to: number,
    duration: number,
    flash?: boolean,
  ) => Promise<void>
  abstract spawnTrainer: (look: Look, side: SideIndex, name: string) => Figure
  abstract removeModel: (uid: string) => void
  /** One after the other, from `delay` seconds on. */
  abstract cry: (creatures: readonly (Monster | null | undefined)[], delay?: number, faint?: boolean) => void

  // the battle and its menus
  /**
   * `canBack` lets the player return to the creature before; `called` are places in the team whose creatures
   * already come in this turn.
   */
  abstract chooseAction: (slot: number, canBack: boolean, called?: readonly number[]) => Promise<Answer>
  /** Whether the player gives up instead of waiting for the other one. */
  abstract offerRetreat: (waiting: string) => Promise<boolean>
  /** A place in the team, −1 when the menu was cancelled. */
  abstract chooseSwitch: () => Promise<number>

  // what happens in it
  abstract playEvents: (events: readonly BattleEvent[]) => Promise<void>
  /** A creature of either team. */
  findMon(uid: string): Monster | undefined {
    return this.b.sides.flatMap(({ team }) => team).find(m => m.uid === uid)
  }

  // plates, log and buttons
  abstract buildHUD: () => void
  abstract renderHUD: () => void
  /** Lets the plate's health run from one value to the other. */
  abstract tweenHp: (m: Monster, from: number, to: number) => Promise<void>
  /** Types the text, then leaves it for `hold` ms. */
  abstract log: (text: string, hold?: number) => Promise<void>
  /** Puts the buttons beside the log; none clears them. */
  abstract menuArea: (buttons: readonly HTMLElement[]) => void
  /** Takes all input until it is popped: the player can only hurry what is played. */
  abstract skipScreen: () => Screen

  // the end
  abstract finish: (result: BattleResult) => Promise<void>
  abstract evolutionSequence: (m: Monster, to: SpeciesId) => Promise<void>
  abstract cleanup: () => void

  // the frame and the camera
  abstract update: (dt: number) => void
  abstract defaultCam: () => void
  abstract cameraShake: (strength: number) => void

  // against and with other players
  abstract playOnline: (events: readonly BattleEvent[]) => Promise<void>
}
