/**
 * Battles as the player sees them. It holds the state of the one that is fought; what happens in it stands in one
 * file for each topic. Positions are in stage coordinates: the player's side at −x and +z, the opponent's across.
 */

import type { SpeciesId } from '../data/species.ts'
import type { TypeId } from '../data/types.ts'
import type { Figure, Look } from '../engine/characters.ts'
import { Particles } from '../engine/particles.ts'
import { THREE } from '../engine/three.ts'
import type { BattleEvent, BattleResult, BattleState, SideIndex } from '../logic/battle.ts'
import type { Monster } from '../logic/monster.ts'
import type { Screen } from '../ui/screen.ts'
import type { Attributes } from '../ui/ui.ts'
import * as actions from './battle-scene/actions.ts'
import type { Actor } from './battle-scene/actor.ts'
import { monCmd } from './battle-scene/buttons.ts'
import * as cameras from './battle-scene/camera.ts'
import { type BallEvent, throwBall } from './battle-scene/capsule.ts'
import { Clock } from './battle-scene/clock.ts'
import * as effects from './battle-scene/effects.ts'
import { playEvents } from './battle-scene/events.ts'
import { evolutionSequence } from './battle-scene/evolution.ts'
import * as figures from './battle-scene/figures.ts'
import * as ending from './battle-scene/finish.ts'
import { update } from './battle-scene/frame.ts'
import type { BattleGame } from './battle-scene/game.ts'
import * as lines from './battle-scene/log.ts'
import { chooseSwitch } from './battle-scene/menu.ts'
import * as online from './battle-scene/online.ts'
import * as particles from './battle-scene/particles.ts'
import * as plates from './battle-scene/plates.ts'
import { raidShare } from './battle-scene/raid-share.ts'
import type { BattleRequest } from './battle-scene/request.ts'
import { run } from './battle-scene/run.ts'
import * as shots from './battle-scene/shots.ts'
import { Solids } from './battle-scene/solids.ts'
import * as stage from './battle-scene/stage.ts'
import { newStory } from './battle-scene/story.ts'
import { pickChoices } from './battle-scene/turns.ts'
import * as ground from './battle-scene/world-stage.ts'

export type { BattleResult } from '../logic/battle.ts'
export type { Answer, Choice } from './battle-scene/actions.ts'
export type { CameraTarget } from './battle-scene/camera.ts'
export type { StageModel, StageTrainer } from './battle-scene/figures.ts'
export type { BattleGame } from './battle-scene/game.ts'
export type { ParticleKind } from './battle-scene/particles.ts'
export type { BattleRequest } from './battle-scene/request.ts'

export class BattleScene {
  readonly game: BattleGame
  /** Of the stage of its own; a battle in the world is drawn with the world's. */
  readonly scene = new THREE.Scene()
  readonly camera = new THREE.PerspectiveCamera(46, innerWidth / innerHeight, 0.1, 400)
  /** The stage, an empty group between battles. */
  root = new THREE.Group()

  // the stage and who stands on it
  readonly models = new Map<string, figures.StageModel>()
  trainers: figures.StageTrainer[] = []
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
  /** What the world shows again afterwards. */
  hidden: THREE.Object3D[] = []
  /** The player keeps sitting on the mount. */
  mounted = false

  // the camera
  camTarget: cameras.CameraTarget = {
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
  buildStage(region: number, indoor: boolean): Promise<void> {
    return stage.buildStage(this, region, indoor)
  }

  buildWorldStage(request: BattleRequest): void {
    ground.buildWorldStage(this, request)
  }

  /** In world coordinates; water counts as ground. */
  groundY(x: number, z: number): number {
    return ground.groundY(this, x, z)
  }

  floorAt(x: number, z: number): number {
    return ground.floorAt(this, x, z)
  }

  /** A copy of the point at that height above the floor. */
  up(point: THREE.Vector3, height: number): THREE.Vector3 {
    return ground.up(this, point, height)
  }

  slotPos(side: SideIndex, slot: number): THREE.Vector3 {
    return stage.slotPos(this, side, slot)
  }

  // creatures and people
  /** Without `appear` it stands there at once. */
  spawnModel(m: Monster, side: SideIndex, slot: number, appear = true): figures.StageModel {
    return figures.spawnModel(this, m, side, slot, appear)
  }

  tweenScale(
    model: figures.StageModel,
    from: number,
    to: number,
    duration: number,
    flash = false,
  ): Promise<void> {
    return figures.tweenScale(this, model, from, to, duration, flash)
  }

  spawnTrainer(look: Look, side: SideIndex, name: string): Figure {
    return figures.spawnTrainer(this, look, side, name)
  }

  removeModel(uid: string): void {
    figures.removeModel(this, uid)
  }

  /** One after the other, from `delay` seconds on. */
  cry(creatures: readonly (Monster | null | undefined)[], delay = 0, faint = false): void {
    figures.cry(this, creatures, delay, faint)
  }

  // the battle and its menus
  /** `onReady` is called once there is something to see. */
  run(request: BattleRequest, onReady?: () => void): Promise<BattleResult> {
    return run(this, request, onReady)
  }

  /**
   * `canBack` lets the player return to the creature before; `called` are places in the team whose creatures
   * already come in this turn.
   */
  chooseAction(slot: number, canBack: boolean, called?: readonly number[]): Promise<actions.Answer> {
    return actions.chooseAction(this, slot, canBack, called)
  }

  /** Whether the player gives up instead of waiting for the other one. */
  offerRetreat(waiting: string): Promise<boolean> {
    return actions.offerRetreat(this, waiting)
  }

  /** A place in the team, −1 when the menu was cancelled. */
  chooseSwitch(): Promise<number> {
    return chooseSwitch(this)
  }

  monCmd(m: Monster, extra: string, attributes: Attributes): HTMLElement {
    return monCmd(m, extra, attributes)
  }

  // what happens in it
  playEvents(events: readonly BattleEvent[]): Promise<void> {
    return playEvents(this, events)
  }

  moveFx(
    event: effects.MoveEvent,
    attacker: figures.StageModel,
    target: figures.StageModel | null,
    missed = false,
  ): Promise<void> {
    return effects.moveFx(this, event, attacker, target, missed)
  }

  burst(
    position: THREE.Vector3,
    color: number,
    n?: number,
    spread?: number,
    kind?: particles.ParticleKind,
    life?: number,
    up?: number,
  ): void {
    particles.burst(this, position, color, n, spread, kind, life, up)
  }

  projectile(
    from: THREE.Vector3,
    to: THREE.Vector3,
    color: number,
    duration?: number,
    kind?: particles.ParticleKind,
    size?: number,
  ): Promise<void> {
    return effects.projectile(this, from, to, color, duration, kind, size)
  }

  throwBall(event: BallEvent): Promise<void> {
    return throwBall(this, event)
  }

  /** A creature of either team. */
  findMon(uid: string): Monster | undefined {
    return this.b.sides.flatMap(({ team }) => team).find(m => m.uid === uid)
  }

  // plates, log and buttons
  buildHUD(): void {
    plates.buildHUD(this)
  }

  renderHUD(): void {
    plates.renderHUD(this)
  }

  fillHud(plate: HTMLElement, m: Monster, side: SideIndex, hp?: number, xp?: number): void {
    plates.fillHud(this, plate, m, side, hp, xp)
  }

  /** Lets the plate's health run from one value to the other. */
  tweenHp(m: Monster, from: number, to: number): Promise<void> {
    return plates.tweenHp(this, m, from, to)
  }

  /** Types the text, then leaves it for `hold` ms. */
  log(text: string, hold?: number): Promise<void> {
    return lines.log(this, text, hold)
  }

  /** Puts the buttons beside the log; none clears them. */
  menuArea(buttons: readonly HTMLElement[]): void {
    lines.menuArea(this, buttons)
  }

  /** Takes all input until it is popped: the player can only hurry what is played. */
  skipScreen(): Screen {
    return lines.skipScreen(this)
  }

  // the end
  finish(result: BattleResult): Promise<void> {
    return ending.finish(this, result)
  }

  evolutionSequence(m: Monster, to: SpeciesId): Promise<void> {
    return evolutionSequence(this, m, to)
  }

  cleanup(): void {
    ending.cleanup(this)
  }

  // the frame and the camera
  update(dt: number): void {
    update(this, dt)
  }

  /** `distance` 1 is the usual one. */
  focusOn(model: figures.StageModel, distance?: number): void {
    shots.focusOn(this, model, distance)
  }

  defaultCam(): void {
    shots.defaultCam(this)
  }

  cameraShake(strength: number): void {
    cameras.cameraShake(this, strength)
  }

  // against and with other players
  onlineLoop(b: BattleState, opponent: online.Opponent): Promise<void> {
    return online.onlineLoop(this, b, opponent)
  }

  /** Null when the menu was cancelled. */
  pickChoices(b: BattleState): Promise<actions.Choice[] | null> {
    return pickChoices(this, b)
  }

  playOnline(events: readonly BattleEvent[]): Promise<void> {
    return online.playOnline(this, events)
  }

  /** `before` is the giant's health before the turn. */
  raidShare(b: BattleState, before: number): Promise<void> {
    return raidShare(this, b, before)
  }
}
