/**
 * The running game: it owns every long-lived service and the save that is played, and hands each operation
 * on to the file of its topic.
 */
import { Audio } from '../core/audio.ts'
import { deviceStorage } from '../core/device-storage.ts'
import { Input } from '../core/input.ts'
import type { Link } from '../core/net.ts'
import { type GraphicsProfile, PROFILES } from '../core/profiles.ts'
import { Radio } from '../core/radio.ts'
import { createRng } from '../core/rng.ts'
import { Settings } from '../core/settings.ts'
import type { MoveId } from '../data/moves.ts'
import type { SpeciesId } from '../data/species.ts'
import { playerText } from '../data/story.ts'
import type { Trainer } from '../data/trainers.ts'
import { Preview } from '../engine/preview.ts'
import { Renderer } from '../engine/renderer.ts'
import { Sky } from '../engine/sky.ts'
import { THREE } from '../engine/three.ts'
import type { Habitat } from '../logic/encounters.ts'
import type { InteriorKind } from '../logic/layout.ts'
import type { PeerInfo } from '../logic/link.ts'
import type { GrowthEvent, Monster } from '../logic/monster.ts'
import type { Objective, Quest } from '../logic/progress.ts'
import type { DailyRaid } from '../logic/raid.ts'
import { createStore, type Location, newSave, type Save, type SlotStore } from '../logic/save.ts'
import { HUD } from '../ui/hud.ts'
import { radioTicker } from '../ui/radio.ts'
import type { CreatorResult } from '../ui/screens.ts'
import { UI } from '../ui/ui.ts'
import type { PuzzleResult, PuzzleView } from '../world/types.ts'
import * as activities from './activities.ts'
import { ambushEvent } from './ambush.ts'
import type { BattleRequest, BattleResult } from './battle-scene.ts'
import { BattleScene } from './battle-scene.ts'
import { boot, listenToPage, listenToSettings, setState } from './boot.ts'
import { Coop } from './coop.ts'
import * as cutscenes from './cutscene.ts'
import * as daycare from './daycare.ts'
import * as encounters from './encounters.ts'
import * as fishing from './fishing.ts'
import * as growth from './growth.ts'
import { guildEvent } from './guild.ts'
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
import type { GameState } from './states.ts'
import * as steps from './steps.ts'
import * as talk from './talk.ts'
import * as title from './title.ts'
import * as trainers from './trainers.ts'
import * as travel from './travel.ts'
import * as triggers from './triggers.ts'
import type { WildRoamer } from './world/creatures.ts'
import type { Interactable } from './world/interactable.ts'
import type { Npc } from './world/npc.ts'
import { World } from './world.ts'

export { LEGEND_REGION, nameOf, wait } from './common.ts'
export { STATES, TRANSITIONS } from './states.ts'

export class Game {
  state: GameState = 'boot'
  readonly settings = new Settings()
  quality: GraphicsProfile
  readonly renderer: Renderer
  readonly input: Input
  readonly audio: Audio
  readonly ui: UI
  readonly preview: Preview
  readonly store: SlotStore
  /** The chosen save slot, 1 to 3. */
  slot: number
  readonly rng = createRng(Date.now())
  readonly world: World
  readonly sky: Sky
  readonly battleScene: BattleScene
  readonly hud: HUD
  readonly radio: Radio
  readonly radioBar: { update(visible: boolean): void }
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
  /** The region whose puzzle hint was shown last. */
  riddleHinted: number | null = null
  /** Metres walked that don't make a step yet. */
  metresWalked = 0
  readonly ledger = saving.newLedger()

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
    this.store = createStore(deviceStorage)
    this.slot = this.store.selected()
    this.world = new World(this)
    this.sky = new Sky(this.world.scene, this.quality)
    this.sky.onThunder = () => this.audio.sfx('thunder')
    this.battleScene = new BattleScene(this)
    this.hud = new HUD(this)
    this.radio = new Radio(settings, this.audio)
    this.radioBar = radioTicker(this)
    this.hud.show(false)
    listenToSettings(this)
    listenToPage(this)
    ;(globalThis as { __pukari?: Game }).__pukari = this
  }

  // phases, main loop, flows
  setState(next: GameState): boolean {
    return setState(this, next)
  }

  boot(progress: (fraction: number, text?: string) => void): Promise<void> {
    return boot(this, progress)
  }

  loop(): void {
    loop.startLoop(this)
  }

  tickTime(dt: number): void {
    loop.tickTime(this, dt)
  }

  worldInput(): void {
    loop.worldInput(this)
  }

  /** Runs a flow unless another one runs; never rejects. */
  script(flow: () => unknown): Promise<void> {
    return loop.script(this, flow)
  }

  // title and slots
  showTitle(): void {
    title.showTitle(this)
  }

  stashCloud(): void {
    title.stashCloud()
  }

  continueGame(): Promise<void> {
    return title.continueGame(this)
  }

  offerLookUpdate(): Promise<void> {
    return title.offerLookUpdate(this)
  }

  applyLook(result: Pick<CreatorResult, 'look' | 'gender' | 'preset'>): void {
    title.applyLook(this, result)
  }

  openWardrobe(): Promise<boolean> {
    return title.openWardrobe(this)
  }

  newGame(): Promise<void> {
    return title.newGame(this)
  }

  toTitle(): Promise<void> {
    return title.toTitle(this)
  }

  titleCamera(dt: number): void {
    title.titleCamera(this, dt)
  }

  // places
  loadWithScreen<T>(work: travel.Work<T>, label?: string, town?: number): Promise<T> {
    return travel.loadWithScreen(this, work, label, town)
  }

  enterLocation(location: Location): Promise<void> {
    return travel.enterLocation(this, location)
  }

  afterRegionLoaded(): void {
    travel.afterRegionLoaded(this)
  }

  travelToRegion(region: number, spawn?: string): Promise<void> {
    return travel.travelToRegion(this, region, spawn)
  }

  enterInterior(kind: InteriorKind): Promise<void> {
    return travel.enterInterior(this, kind)
  }

  leaveInterior(): Promise<void> {
    return travel.leaveInterior(this)
  }

  updateMusic(force = false): void {
    travel.updateMusic(this, force)
  }

  // saving
  /** Whether the device has stored it. */
  saveNow(milestone = false): boolean {
    return saving.saveNow(this, milestone)
  }

  exportSave(): void {
    saving.exportSave(this)
  }

  importSave(): Promise<void> {
    return saving.importSave(this)
  }

  // things in the world
  interact(thing: Interactable): Promise<void> {
    return objects.interact(this, thing)
  }

  useGate(gate: objects.Thing<'gate'>): Promise<void> {
    return objects.useGate(this, gate)
  }

  openChest(chest: objects.Thing<'chest'>): Promise<void> {
    return objects.openChest(this, chest)
  }

  pickItem(item: objects.Thing<'item'>): Promise<void> {
    return objects.pickItem(this, item)
  }

  obstacle(thing: objects.Thing<'obstacle'>): Promise<void> {
    return objects.obstacle(this, thing)
  }

  healAt(): Promise<void> {
    return objects.healAt(this)
  }

  // battles and growth
  randomEncounter(habitat?: Habitat): Promise<void> {
    return encounters.randomEncounter(this, habitat)
  }

  encounterFromWild(wild: WildRoamer): Promise<void> {
    return encounters.encounterFromWild(this, wild)
  }

  wildBattle(wild: WildRoamer): Promise<void> {
    return encounters.wildBattle(this, wild)
  }

  battle(request: BattleRequest): Promise<BattleResult> {
    return encounters.battle(this, request)
  }

  whiteout(): Promise<void> {
    return encounters.whiteout(this)
  }

  /** Whether the creature learned the move. */
  offerMove(m: Monster, move: MoveId): Promise<boolean> {
    return growth.offerMove(this, m, move)
  }

  processGrowth(m: Monster, events: readonly GrowthEvent[]): Promise<void> {
    return growth.processGrowth(this, m, events)
  }

  dexRewards(): void {
    growth.dexRewards(this)
  }

  evolveInWorld(m: Monster, change: { from: SpeciesId; to: SpeciesId }): Promise<void> {
    return growth.evolveInWorld(this, m, change)
  }

  // objectives and places
  objective(): Objective {
    return objectives.objective(this)
  }

  objectiveTarget(): { x: number; z: number } | null {
    return objectives.objectiveTarget(this)
  }

  guildBattlesAt(site: number): objectives.OpenGuildBattle[] {
    return objectives.guildBattlesAt(this, site)
  }

  inTown(): boolean {
    return objectives.inTown(this)
  }

  isNight(): boolean {
    return objectives.isNight(this)
  }

  northOpen(): boolean {
    return objectives.northOpen(this)
  }

  updateLeagueGates(): void {
    objectives.updateLeagueGates(this)
  }

  toggleFullscreen(): Promise<void> {
    return objectives.toggleFullscreen(this)
  }

  // people and the story
  talkToNPC(npc: Npc): Promise<void> {
    return talk.talkToNPC(this, npc)
  }

  questTalk(npc: Npc | null, quest: Quest | undefined): Promise<void> {
    return talk.questTalk(this, npc, quest)
  }

  ulmeTalk(npc: Npc): Promise<void> {
    return opening.ulmeTalk(this, npc)
  }

  starterBall(thing: objects.Thing<'starter'>): Promise<void> {
    return opening.starterBall(this, thing)
  }

  firstBattle(ulme: Npc): Promise<void> {
    return opening.firstBattle(this, ulme)
  }

  ulmeFinish(ulme: Npc): Promise<void> {
    return opening.ulmeFinish(this, ulme)
  }

  professorTalk(npc: Npc): Promise<void> {
    return opening.professorTalk(this, npc)
  }

  trainerSpotted(npc: Npc): Promise<void> {
    return trainers.trainerSpotted(this, npc)
  }

  trainerTalk(npc: Npc): Promise<void> {
    return trainers.trainerTalk(this, npc)
  }

  trainerBattle(trainer: Trainer, npc: Npc | null, extra?: trainers.BattleExtra): Promise<BattleResult> {
    return trainers.trainerBattle(this, trainer, npc, extra)
  }

  arenaWelcome(): Promise<void> {
    return trainers.arenaWelcome(this)
  }

  leaderTalk(npc: Npc, trainer: Trainer): Promise<void> {
    return trainers.leaderTalk(this, npc, trainer)
  }

  championTalk(npc: Npc, trainer: Trainer): Promise<void> {
    return trainers.championTalk(this, npc, trainer)
  }

  arrivalScene(region: number): Promise<void> {
    return triggers.arrivalScene(this, region)
  }

  storyTriggers(): void {
    triggers.storyTriggers(this)
  }

  ambushEvent(region: number): Promise<void> {
    return ambushEvent(this, region)
  }

  puzzleHint(region: number): Promise<void> {
    return triggers.puzzleHint(this, region)
  }

  maybeRival(): Promise<void> {
    return maybeRival(this)
  }

  guildEvent(site: number): Promise<void> {
    return guildEvent(this, site)
  }

  summitFinale(): Promise<void> {
    return league.summitFinale(this)
  }

  leagueTalk(npc: Npc, trainer: Trainer): Promise<void> {
    return league.leagueTalk(this, npc, trainer)
  }

  leagueFinale(): Promise<void> {
    return league.leagueFinale(this)
  }

  credits(): Promise<void> {
    return league.credits(this)
  }

  fenroClone(npc: Npc): Promise<void> {
    return legends.fenroClone(this, npc)
  }

  parentsTalk(npc: Npc): Promise<void> {
    return legends.parentsTalk(this, npc)
  }

  legend(): Promise<void> {
    return legends.legend(this)
  }

  caveCrystal(thing: objects.Thing<'crystal'>): Promise<void> {
    return legends.caveCrystal(this, thing)
  }

  rareEncounter(): Promise<void> {
    return legends.rareEncounter(this)
  }

  onPuzzleResult(view: PuzzleView, result: PuzzleResult | undefined): void {
    legends.onPuzzleResult(this, view, result)
  }

  // beside the road
  onSteps(metres: number): void {
    steps.onSteps(this, metres)
  }

  daycareTalk(): Promise<void> {
    return daycare.daycareTalk(this)
  }

  raidAt(): Promise<void> {
    return raids.raidAt(this)
  }

  raidBattle(raid: DailyRaid, options?: raids.RaidOptions): Promise<BattleResult> {
    return raids.raidBattle(this, raid, options)
  }

  /** Gives the function that ends it. */
  cutscene(at: cutscenes.Point, options?: cutscenes.CutsceneOptions): () => void {
    return cutscenes.cutscene(this, at, options)
  }

  toggleRide(): void {
    riding.toggleRide(this)
  }

  startSurf(): void {
    riding.startSurf(this)
  }

  flyMenu(): Promise<void> {
    return riding.flyMenu(this)
  }

  flyTo(to: number, m: Monster): Promise<void> {
    return riding.flyTo(this, to, m)
  }

  fish(): Promise<void> {
    return fishing.fish(this)
  }

  castLine(): Promise<fishing.Catch> {
    return fishing.castLine(this)
  }

  towerFlow(): Promise<void> {
    return activities.towerFlow(this)
  }

  openOnline(join?: string | null): Promise<void> {
    return activities.openOnline(this, join ?? null)
  }

  coopLobby(): Promise<void> {
    return activities.coopLobby(this)
  }

  startCoop(link: Link, peer: PeerInfo): void {
    this.coop?.end()
    new Coop(this, link, peer)
  }

  openPhoto(): Promise<void> {
    return activities.openPhoto(this)
  }

  openCamp(): Promise<void> {
    return activities.openCamp(this)
  }

  puzzleAct(thing: objects.Thing<'puzzle'>): void {
    activities.puzzleAct(this, thing)
  }
}
