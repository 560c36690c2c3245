/**
 * The running game: all operations, each by the file that does it. They are there for scripts, too, which find the
 * game as the page's `__pukari`: one that nothing here calls is not dead.
 */
import { type Binder, operationsOf } from '../core/operations.ts'
import { Sky } from '../engine/sky.ts'
import { HUD } from '../ui/hud.ts'
import { radioTicker } from '../ui/radio.ts'
import * as activities from './activities.ts'
import { ambushEvent } from './ambush.ts'
import { GameBase, type Game as Whole } from './base.ts'
import { BattleScene } from './battle-scene.ts'
import { boot, listenToPage, listenToSettings, setState, toggleFullscreen } from './boot.ts'
import { startCoop } from './coop.ts'
import * as cutscenes from './cutscene.ts'
import * as daycare from './daycare.ts'
import * as encounters from './encounters.ts'
import * as fishing from './fishing.ts'
import * as growth from './growth.ts'
import * as guild from './guild.ts'
import * as league from './league.ts'
import * as legends from './legends.ts'
import * as loop from './loop.ts'
import * as objectives from './objectives.ts'
import * as objects from './objects.ts'
import * as opening from './opening.ts'
import * as raids from './raids.ts'
import * as riding from './riding.ts'
import { maybeRival } from './rival.ts'
import * as saving from './saving.ts'
import * as steps from './steps.ts'
import { summitFinale } from './summit.ts'
import * as talk from './talk.ts'
import * as title from './title.ts'
import * as trainers from './trainers.ts'
import * as travel from './travel.ts'
import * as triggers from './triggers.ts'
import { inTown } from './whereabouts.ts'
import { World } from './world.ts'

export { LEGEND_REGION, nameOf, wait } from './common.ts'
export { STATES, TRANSITIONS } from './states.ts'

export class Game extends GameBase implements Whole {
  protected readonly bound: Binder<Whole> = operationsOf<Whole>(this)

  // phases, main loop, flows
  setState = this.bound(setState)
  boot = this.bound(boot)
  loop = this.bound(loop.startLoop)
  tickTime = this.bound(loop.tickTime)
  isNight = this.bound(loop.isNight)
  worldInput = this.bound(loop.worldInput)
  script = this.bound(loop.script)
  toggleFullscreen = this.bound(toggleFullscreen)

  // title and slots
  showTitle = this.bound(title.showTitle)
  stashCloud = title.stashCloud
  continueGame = this.bound(title.continueGame)
  offerLookUpdate = this.bound(title.offerLookUpdate)
  applyLook = this.bound(title.applyLook)
  openWardrobe = this.bound(title.openWardrobe)
  newGame = this.bound(title.newGame)
  toTitle = this.bound(title.toTitle)
  titleCamera = this.bound(title.titleCamera)

  // places
  loadWithScreen = this.bound(travel.loadWithScreen)
  enterLocation = this.bound(travel.enterLocation)
  afterRegionLoaded = this.bound(travel.afterRegionLoaded)
  travelToRegion = this.bound(travel.travelToRegion)
  enterInterior = this.bound(travel.enterInterior)
  leaveInterior = this.bound(travel.leaveInterior)
  updateMusic = this.bound(travel.updateMusic)
  inTown = this.bound(inTown)

  // saving
  saveNow = this.bound(saving.saveNow)
  exportSave = this.bound(saving.exportSave)
  importSave = this.bound(saving.importSave)

  // things in the world
  interact = this.bound(objects.interact)
  northOpen = this.bound(objects.northOpen)
  useGate = this.bound(objects.useGate)
  openChest = this.bound(objects.openChest)
  pickItem = this.bound(objects.pickItem)
  obstacle = this.bound(objects.obstacle)
  healAt = this.bound(objects.healAt)

  // battles and growth
  randomEncounter = this.bound(encounters.randomEncounter)
  encounterFromWild = this.bound(encounters.encounterFromWild)
  wildBattle = this.bound(encounters.wildBattle)
  battle = this.bound(encounters.battle)
  whiteout = this.bound(encounters.whiteout)
  /** Whether the creature learned the move. */
  offerMove = this.bound(growth.offerMove)
  processGrowth = this.bound(growth.processGrowth)
  dexRewards = this.bound(growth.dexRewards)
  evolveInWorld = this.bound(growth.evolveInWorld)

  // where to go next
  objective = this.bound(objectives.objective)
  objectiveTarget = this.bound(objectives.objectiveTarget)

  // people and the story
  talkToNPC = this.bound(talk.talkToNPC)
  questTalk = this.bound(talk.questTalk)
  ulmeTalk = this.bound(opening.ulmeTalk)
  starterBall = this.bound(opening.starterBall)
  firstBattle = this.bound(opening.firstBattle)
  ulmeFinish = this.bound(opening.ulmeFinish)
  professorTalk = this.bound(opening.professorTalk)
  trainerSpotted = this.bound(trainers.trainerSpotted)
  trainerTalk = this.bound(trainers.trainerTalk)
  trainerBattle = this.bound(trainers.trainerBattle)
  arenaWelcome = this.bound(trainers.arenaWelcome)
  leaderTalk = this.bound(trainers.leaderTalk)
  championTalk = this.bound(trainers.championTalk)
  arrivalScene = this.bound(triggers.arrivalScene)
  storyTriggers = this.bound(triggers.storyTriggers)
  ambushEvent = this.bound(ambushEvent)
  guildBattlesAt = this.bound(guild.guildBattlesAt)
  puzzleHint = this.bound(triggers.puzzleHint)
  maybeRival = this.bound(maybeRival)
  guildEvent = this.bound(guild.guildEvent)
  summitFinale = this.bound(summitFinale)
  updateLeagueGates = this.bound(league.updateLeagueGates)
  leagueTalk = this.bound(league.leagueTalk)
  leagueFinale = this.bound(league.leagueFinale)
  credits = this.bound(league.credits)
  fenroClone = this.bound(legends.fenroClone)
  parentsTalk = this.bound(legends.parentsTalk)
  legend = this.bound(legends.legend)
  caveCrystal = this.bound(legends.caveCrystal)
  rareEncounter = this.bound(legends.rareEncounter)
  onPuzzleResult = this.bound(legends.onPuzzleResult)

  // beside the road
  onSteps = this.bound(steps.onSteps)
  daycareTalk = this.bound(daycare.daycareTalk)
  raidAt = this.bound(raids.raidAt)
  raidBattle = this.bound(raids.raidBattle)
  /** Gives the function that ends it. */
  cutscene = this.bound(cutscenes.cutscene)
  toggleRide = this.bound(riding.toggleRide)
  startSurf = this.bound(riding.startSurf)
  flyMenu = this.bound(riding.flyMenu)
  flyTo = this.bound(riding.flyTo)
  fish = this.bound(fishing.fish)
  castLine = this.bound(fishing.castLine)
  towerFlow = this.bound(activities.towerFlow)
  openOnline = this.bound(activities.openOnline)
  startCoop = this.bound(startCoop)
  coopLobby = this.bound(activities.coopLobby)
  openPhoto = this.bound(activities.openPhoto)
  openCamp = this.bound(activities.openCamp)
  puzzleAct = this.bound(activities.puzzleAct)

  readonly world: World = new World(this)
  readonly sky = new Sky(this.world.scene, this.quality)
  readonly battleScene = new BattleScene(this)
  readonly hud = new HUD(this)
  readonly radioBar = radioTicker(this)

  constructor(root: HTMLElement, canvas: HTMLCanvasElement) {
    super(root, canvas)
    this.sky.onThunder = () => this.audio.sfx('thunder')
    this.hud.show(false)
    listenToSettings(this)
    listenToPage(this)
    ;(globalThis as { __pukari?: Game }).__pukari = this
  }
}
