/** The place that the player is in, with everybody who lives there: all operations, each by the file that does it. */
import * as atmosphere from './world/atmosphere.ts'
import { World as Base } from './world/base.ts'
import * as beacons from './world/beacons.ts'
import * as cameras from './world/cameras.ts'
import * as cheats from './world/cheat-look.ts'
import * as encounters from './world/encounters.ts'
import * as follower from './world/follower.ts'
import * as frame from './world/frame.ts'
import * as ground from './world/ground.ts'
import * as mounts from './world/mounts.ts'
import * as movement from './world/movement.ts'
import * as npcs from './world/npcs.ts'
import * as places from './world/places.ts'
import * as player from './world/player.ts'
import * as roamers from './world/roamers.ts'
import * as things from './world/things.ts'
import * as triggers from './world/triggers.ts'

export type { Follower, Mount, WildRoamer } from './world/creatures.ts'
export type { EncounterZone } from './world/encounters.ts'
export type { OpenGuildBattle, WorldGame, WorldInput } from './world/game.ts'
export type { Npc, NpcDefinition } from './world/npc.ts'
export type { InteriorPlace, Place, RegionPlace, ReturnPoint } from './world/place.ts'
export type { CameraLook, CineShot, Orbit, PhotoView } from './world/views.ts'

export class World extends Base {
  // places
  /** `spawn` is a name of the region's layout or a point of its own. */
  loadRegion = this.bound(places.loadRegion)
  loadInterior = this.bound(places.loadInterior)
  /** `park` keeps the region's scene for the way back. */
  unload = this.bound(places.unload)
  dropParked = this.bound(places.dropParked)
  placePlayer = this.bound(places.placePlayer)
  addPuzzle = this.bound(places.addPuzzle)
  applyAtmosphere = this.bound(atmosphere.applyAtmosphere)
  setWeather = this.bound(atmosphere.setWeather)
  refreshBeacons = this.bound(beacons.refreshBeacons)
  updateGates = this.bound(ground.updateGates)
  height = this.bound(ground.height)
  blocked = this.bound(ground.blocked)
  obstacleBlocks = this.bound(ground.obstacleBlocks)

  // the player
  buildPlayer = this.bound(player.buildPlayer)
  refreshFollower = this.bound(follower.refreshFollower)
  measureSeat = this.bound(mounts.measureSeat)
  /** Without a mode the player dismounts. `shore` is where surfing began. */
  setMount = this.bound(mounts.setMount)
  groundAt = this.bound(movement.groundAt)
  /** Null where there is no water. */
  waterAt = this.bound(movement.waterAt)
  /** Returns metres per second. */
  movePlayer = this.bound(movement.movePlayer)

  // cameras
  fitLens = this.bound(cameras.fitLens)
  slope = this.bound(cameras.slope)
  updateCamera = this.bound(cameras.updateCamera)
  snapCamera = this.bound(cameras.snapCamera)
  cineCamera = this.bound(cameras.cineCamera)
  photoCamera = this.bound(cameras.photoCamera)

  // people and creatures
  addNPC = this.bound(npcs.addNPC)
  spawnRegionNPCs = this.bound(npcs.spawnRegionNPCs)
  spawnSummitNPCs = this.bound(npcs.spawnSummitNPCs)
  updateNPCs = this.bound(npcs.updateNPCs)
  freeSpot = this.bound(npcs.freeSpot)
  spawnWild = this.bound(roamers.spawnWild)
  updateWild = this.bound(roamers.updateWild)
  removeWild = this.bound(roamers.removeWild)

  // the frame
  /** `active` while the world takes input. Returns the player's speed, nothing while a place loads. */
  update = this.bound(frame.update)
  interactables = this.bound(things.interactables)
  isConsumed = this.bound(things.isConsumed)
  findNear = this.bound(things.findNear)
  inGrass = this.bound(encounters.inGrass)
  checkEncounters = this.bound(encounters.checkEncounters)
  checkTrainerSight = this.bound(triggers.checkTrainerSight)
  checkAutoTriggers = this.bound(triggers.checkAutoTriggers)
  cheatLook = this.bound(cheats.cheatLook)
}
