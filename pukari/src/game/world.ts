/**
 * The place that the player is in, with everybody who lives there. It holds the state; what can be done with it
 * stands in one file for each topic.
 */

import type { Palette } from '../data/land-colours.ts'
import type { SkyWeather } from '../data/regions.ts'
import type { Figure } from '../engine/characters/figure.ts'
import { invisibleAdventurer } from '../engine/nimbrel.ts'
import { THREE } from '../engine/three.ts'
import type { InteriorKind, Layout, Spot, Stance } from '../logic/layout.ts'
import type { Monster } from '../logic/monster.ts'
import type { Save } from '../logic/save.ts'
import type { PuzzleArea, PuzzleView } from '../world/types.ts'
import * as atmosphere from './world/atmosphere.ts'
import * as beacons from './world/beacons.ts'
import * as cameras from './world/cameras.ts'
import * as cheats from './world/cheat-look.ts'
import * as encounters from './world/encounters.ts'
import * as follower from './world/follower.ts'
import * as frame from './world/frame.ts'
import type { WorldGame, WorldInput } from './world/game.ts'
import * as ground from './world/ground.ts'
import * as mounts from './world/mounts.ts'
import * as movement from './world/movement.ts'
import type { Npc, NpcDefinition } from './world/npc.ts'
import * as npcs from './world/npcs.ts'
import * as places from './world/places.ts'
import * as player from './world/player.ts'
import * as roamers from './world/roamers.ts'
import { newTalkView } from './world/talk-view.ts'
import type { Interactable } from './world/things.ts'
import * as things from './world/things.ts'
import * as triggers from './world/triggers.ts'

export type { CameraLook, CineShot, Orbit, PhotoView } from './world/cameras.ts'
export type { EncounterZone } from './world/encounters.ts'
export type { Follower } from './world/follower.ts'
export type { OpenGuildBattle, WorldGame, WorldInput } from './world/game.ts'
export type { Mount } from './world/mounts.ts'
export type { Npc, NpcDefinition } from './world/npc.ts'
export type { InteriorPlace, Place, RegionPlace, ReturnPoint } from './world/places.ts'
export type { WildRoamer } from './world/roamers.ts'

/** A figure that a script has placed for a while. */
export interface Extra {
  readonly root: THREE.Object3D
  update(dt: number): void
  dispose?(): void
}

/** A region's scene, kept while the player is inside a building of it. */
export interface ParkedRegion {
  region: number
  map: places.RegionPlace['map']
  quality: WorldGame['quality']
  save: Save
}

export class World {
  readonly game: WorldGame
  readonly scene = new THREE.Scene()
  readonly camera = new THREE.PerspectiveCamera(52, innerWidth / innerHeight, 0.1, 900)
  readonly cam: cameras.Orbit = {
    yaw: Math.PI,
    pitch: 0.48,
    dist: 9,
    reach: 1,
    target: new THREE.Vector3(),
    shake: 0,
    talk: newTalkView(),
  }
  /** Null while a place loads. */
  current: places.Place | null = null
  npcs: Npc[] = []
  wild: roamers.WildRoamer[] = []
  puzzles: PuzzleView[] = []
  /** Pillars of light over open goals. */
  beacons: beacons.Beacon[] = []
  extras: Extra[] = []
  player: Figure | null = null
  follower: follower.Follower | null = null
  /** Null on foot. */
  mount: mounts.Mount | null = null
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
  cine: cameras.CineShot | null = null
  photo: cameras.PhotoView | null = null
  /** Height of a flight in metres, while one lasts. */
  lift?: number | undefined
  /** The region's, also while the player is inside one of its buildings. */
  weather: SkyWeather | null = null
  cheatAura: THREE.Group | null = null

  constructor(game: WorldGame) {
    this.game = game
    this.scene.fog = new THREE.Fog(0xcfeaf2, 60, 160)
    this.scene.add(invisibleAdventurer())
  }

  /** The game's own, never a copy. */
  get save(): Save {
    return this.game.save
  }

  // places

  /** `spawn` is a name of the region's layout or a point of its own. */
  loadRegion(
    region: number,
    spawn?: string | places.SpawnPoint,
    onProgress?: (done: number, text: string) => void,
  ): Promise<places.Place> {
    return places.loadRegion(this, region, spawn, onProgress)
  }

  loadInterior(
    kind: InteriorKind,
    region: number,
    options?: { returnTo?: places.ReturnPoint },
  ): Promise<places.Place> {
    return places.loadInterior(this, kind, region, options)
  }

  /** `park` keeps the region's scene for the way back. */
  unload(park = false): void {
    places.unload(this, park)
  }

  dropParked(): void {
    places.dropParked(this)
  }

  placePlayer(x: number, z: number, ry: number): void {
    places.placePlayer(this, x, z, ry)
  }

  addPuzzle(area: PuzzleArea, y: number, difficulty: number, palette: Palette): void {
    places.addPuzzle(this, area, y, difficulty, palette)
  }

  applyAtmosphere(palette: Palette, fixedNight: boolean): void {
    atmosphere.applyAtmosphere(this, palette, fixedNight)
  }

  setWeather(weather: SkyWeather | null): void {
    atmosphere.setWeather(this, weather)
  }

  refreshBeacons(): void {
    beacons.refreshBeacons(this)
  }

  updateGates(): void {
    ground.updateGates(this)
  }

  /** Of the highest surface that one can stand on. */
  height(x: number, z: number): number {
    return ground.height(this, x, z)
  }

  blocked(x: number, z: number, ignore?: Npc): boolean {
    return ground.blocked(this, x, z, ignore)
  }

  obstacleBlocks(x: number, z: number): boolean {
    return ground.obstacleBlocks(this, x, z)
  }

  // the player

  buildPlayer(): void {
    player.buildPlayer(this)
  }

  refreshFollower(): void {
    follower.refreshFollower(this)
  }

  measureSeat(): void {
    mounts.measureSeat(this)
  }

  /** Without a mode the player dismounts. `shore` is where surfing began. */
  setMount(mode: mounts.Mount['mode'] | null, m?: Monster | null, shore?: Stance | null): void {
    mounts.setMount(this, mode, m, shore)
  }

  /** Under the player: also the water while surfing. */
  groundAt(x: number, z: number): number {
    return movement.groundAt(this, x, z)
  }

  /** Null where there is no water. */
  waterAt(x: number, z: number): number | null {
    return movement.waterAt(this, x, z)
  }

  /** Returns metres per second. */
  movePlayer(dt: number, input: WorldInput): number {
    return movement.movePlayer(this, dt, input)
  }

  // cameras

  updateCamera(dt: number, look: cameras.CameraLook, snap = false): void {
    cameras.updateCamera(this, dt, look, snap)
  }

  snapCamera(): void {
    cameras.snapCamera(this)
  }

  cineCamera(dt: number): void {
    cameras.cineCamera(this, dt)
  }

  photoCamera(look: cameras.CameraLook): void {
    cameras.photoCamera(this, look)
  }

  // people and creatures

  addNPC(definition: NpcDefinition): Npc {
    return npcs.addNPC(this, definition)
  }

  spawnRegionNPCs(region: number, layout: Layout): void {
    npcs.spawnRegionNPCs(this, region, layout)
  }

  spawnSummitNPCs(): void {
    npcs.spawnSummitNPCs(this)
  }

  updateNPCs(dt: number): void {
    npcs.updateNPCs(this, dt)
  }

  freeSpot(x: number, z: number, ignore?: Npc): Spot {
    return npcs.freeSpot(this, x, z, ignore)
  }

  spawnWild(region: number, layout: Layout): void {
    roamers.spawnWild(this, region, layout)
  }

  updateWild(dt: number, active: boolean): void {
    roamers.updateWild(this, dt, active)
  }

  removeWild(roamer: roamers.WildRoamer): void {
    roamers.removeWild(this, roamer)
  }

  // the frame

  /** `active` while the world takes input. Returns the player's speed, nothing while a place loads. */
  update(dt: number, input: WorldInput, active: boolean): number | undefined {
    return frame.update(this, dt, input, active)
  }

  interactables(): Interactable[] {
    return things.interactables(this)
  }

  isConsumed(thing: Interactable): boolean {
    return things.isConsumed(this, thing)
  }

  findNear(): Interactable | null {
    return things.findNear(this)
  }

  inGrass(): encounters.EncounterZone | null {
    return encounters.inGrass(this)
  }

  checkEncounters(): void {
    encounters.checkEncounters(this)
  }

  checkTrainerSight(): void {
    triggers.checkTrainerSight(this)
  }

  checkAutoTriggers(): void {
    triggers.checkAutoTriggers(this)
  }

  cheatLook(dt: number): void {
    cheats.cheatLook(this, dt)
  }
}
