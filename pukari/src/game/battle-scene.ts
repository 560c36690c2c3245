/** Battles as the player sees them: all operations, each by the file that does it. */
import * as actions from './battle-scene/actions.ts'
import { BattleScene as Base } from './battle-scene/base.ts'
import { monCmd } from './battle-scene/buttons.ts'
import * as cameras from './battle-scene/camera.ts'
import { throwBall } from './battle-scene/capsule.ts'
import * as effects from './battle-scene/effects.ts'
import { playEvents } from './battle-scene/events.ts'
import { evolutionSequence } from './battle-scene/evolution.ts'
import * as figures from './battle-scene/figures.ts'
import * as ending from './battle-scene/finish.ts'
import { update } from './battle-scene/frame.ts'
import * as lines from './battle-scene/log.ts'
import { chooseSwitch } from './battle-scene/menu.ts'
import * as online from './battle-scene/online.ts'
import * as particles from './battle-scene/particles.ts'
import * as plates from './battle-scene/plates.ts'
import { raidShare } from './battle-scene/raid-share.ts'
import { run } from './battle-scene/run.ts'
import * as shots from './battle-scene/shots.ts'
import * as stage from './battle-scene/stage.ts'
import { pickChoices } from './battle-scene/turns.ts'
import * as ground from './battle-scene/world-stage.ts'

export type { BattleResult } from '../logic/battle.ts'
export type { StageModel, StageTrainer } from './battle-scene/actors.ts'
export type { CameraTarget } from './battle-scene/camera-target.ts'
export type { Answer, Choice } from './battle-scene/choice.ts'
export type { BattleGame } from './battle-scene/game.ts'
export type { BattleRequest } from './battle-scene/request.ts'

export class BattleScene extends Base {
  // the stage
  buildStage = this.bound(stage.buildStage)
  buildWorldStage = this.bound(ground.buildWorldStage)
  /** In world coordinates; water counts as ground. */
  groundY = this.bound(ground.groundY)
  floorAt = this.bound(ground.floorAt)
  up = this.bound(ground.up)
  slotPos = this.bound(stage.slotPos)

  // creatures and people
  spawnModel = this.bound(figures.spawnModel)
  tweenScale = this.bound(figures.tweenScale)
  spawnTrainer = this.bound(figures.spawnTrainer)
  removeModel = this.bound(figures.removeModel)
  cry = this.bound(figures.cry)

  // the battle and its menus
  /** `onReady` is called once there is something to see. */
  run = this.bound(run)
  chooseAction = this.bound(actions.chooseAction)
  offerRetreat = this.bound(actions.offerRetreat)
  chooseSwitch = this.bound(chooseSwitch)
  monCmd = monCmd

  // what happens in it
  playEvents = this.bound(playEvents)
  moveFx = this.bound(effects.moveFx)
  burst = this.bound(particles.burst)
  projectile = this.bound(effects.projectile)
  throwBall = this.bound(throwBall)

  // plates, log and buttons
  buildHUD = this.bound(plates.buildHUD)
  renderHUD = this.bound(plates.renderHUD)
  fillHud = this.bound(plates.fillHud)
  tweenHp = this.bound(plates.tweenHp)
  log = this.bound(lines.log)
  menuArea = this.bound(lines.menuArea)
  skipScreen = this.bound(lines.skipScreen)

  // the end
  finish = this.bound(ending.finish)
  evolutionSequence = this.bound(evolutionSequence)
  cleanup = this.bound(ending.cleanup)

  // the frame and the camera
  update = this.bound(update)
  /** `distance` 1 is the usual one. */
  focusOn = this.bound(shots.focusOn)
  defaultCam = this.bound(shots.defaultCam)
  cameraShake = this.bound(cameras.cameraShake)

  // against and with other players
  onlineLoop = this.bound(online.onlineLoop)
  /** Null when the menu was cancelled. */
  pickChoices = this.bound(pickChoices)
  playOnline = this.bound(online.playOnline)
  /** `before` is the giant's health before the turn. */
  raidShare = this.bound(raidShare)
}
