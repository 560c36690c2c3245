/** The three cameras of the world: behind the player, around a story, and in the player's own hands. */
import type { Input } from '../../core/input.ts'
import { THREE } from '../../engine/three.ts'
import type { Layout } from '../../logic/layout.ts'
import { footprint } from '../../logic/walkgrid.ts'
import type { Interior } from '../../world/types.ts'
import type { World } from '../world.ts'

/** Turned and zoomed since the last frame. */
export type CameraLook = ReturnType<Input['takeCamera']>

/** The camera behind the player; angles in radians, lengths in metres. */
export interface Orbit {
  yaw: number
  pitch: number
  dist: number
  /** The player's setting that `dist` goes by. */
  reach: number
  target: THREE.Vector3
  /** Seconds for which it still shakes. */
  shake: number
  /** Share of the way to it that no house takes, eased; null before the first frame outdoors. */
  occ: number | null
}

export interface CineShot {
  target: THREE.Vector3
  yaw: number
  pitch: number
  dist: number
  /** Radians per second. */
  spin: number
  /** Seconds since it began. */
  t: number
}

export interface PhotoView {
  target: THREE.Vector3
  yaw: number
  pitch: number
  dist: number
  /** Where the player stands: the view stays near it. */
  home: THREE.Vector3
}

/** Radians. */
const PITCH = { least: 0.12, most: 1.15 }
const PHOTO_PITCH = { least: -0.25, most: 1.45 }
/** Metres from what it looks at. */
const DISTANCE = { least: 4, most: 16 }
const PHOTO_DISTANCE = { least: 1.2, most: 24 }
const INDOORS = 7
const OUTDOORS = 9.5
const ZOOM = 2
const PHOTO_ZOOM = 0.2
/** What the camera looks at, above the player's feet. */
const EYES = 1.3
/** Metres to the ground, the walls and the ceiling. */
const ABOVE_GROUND = { player: 1.2, cine: 0.6, photo: 0.3 }
const FROM_WALL = 0.5
const FROM_CEILING = { player: 0.3, photo: 0.2 }
/** How far a photo may look away from the player. */
const PHOTO_REACH = 14
/** Shares of what is missing, each second. */
const FOLLOW = 8
const PULL_IN = 14
const LET_OUT = 3
const CINE = { first: 2.5, later: 6, target: 4 }
/** Seconds in which a story's camera comes from wherever it was. */
const BLEND = 1.2

/** However much is in the way, this share stays. */
const NEAREST = 0.15
/** Metres that a camera at its full distance keeps from houses. */
const MARGIN = 1
const ROOF = { arena: 11, other: 7 }
/** Metres that a camera rises that walls push up to the player. */
const LIFT = 1.5
/** Below this share there is no room behind the player, as before a door: the camera looks over their shoulder. */
const TIGHT = 0.4
/** Metres from the target then, and to what it looks at. */
const SHOULDER = { behind: 0.95, aside: 0.45, ahead: 2.5 }
/** Outdoors low enough for eaves and awnings. */
const ABOVE_SHOULDER = { outdoors: 0.8, indoors: 1.25 }

const place = new THREE.Vector3()
const near = new THREE.Vector3()
/** What the camera looks at. */
const aim = new THREE.Vector3()

const clamp = (value: number, { least, most }: { least: number; most: number }) =>
  Math.min(most, Math.max(least, value))

export function updateCamera(world: World, dt: number, look: CameraLook, snap = false): void {
  const { cam, player, current, game } = world
  if (!player) return
  cam.yaw -= look.x
  cam.pitch = clamp(cam.pitch + (game.settings.get('invertY') ? -look.y : look.y), PITCH)
  zoom(world, dt, look.zoom)
  const { x, y, z } = player.root.position
  cam.target.lerp(near.set(x, y + EYES, z), snap ? 1 : Math.min(1, FOLLOW * dt))

  orbit(cam)
  aim.copy(cam.target)
  if (current?.type === 'interior') stayInside(cam, current.interior)
  if (current?.type === 'region') {
    stayAbove(world, ABOVE_GROUND.player)
    passHouses(world, dt, snap)
  }
  if (cam.shake > 0) {
    cam.shake = Math.max(0, cam.shake - dt)
    place.x += (Math.random() - 0.5) * cam.shake
    place.y += (Math.random() - 0.5) * cam.shake
  }
  shootFrom(world, aim)
}

/** Takes the camera to its place at once. */
export function snapCamera(world: World): void {
  updateCamera(world, 1, { x: 0, y: 0, zoom: 0 }, true)
}

function zoom({ cam, current, game }: World, dt: number, steps: number): void {
  const reach = game.settings.get('camDistance')
  const isIndoors = current?.type === 'interior'
  const usual = (isIndoors ? INDOORS : OUTDOORS) * reach
  // else the setting would only be felt in rooms
  const dist = cam.dist ? (cam.dist * reach) / cam.reach : usual
  cam.reach = reach
  cam.dist = clamp(dist + ZOOM * steps, DISTANCE)
  if (isIndoors && steps === 0 && cam.dist > usual) cam.dist += (usual - cam.dist) * dt
}

/** Sets `place` to where the camera would like to be. */
function orbit({ target, yaw, pitch, dist }: Pick<Orbit, 'target' | 'yaw' | 'pitch' | 'dist'>): void {
  const flat = Math.cos(pitch) * dist
  place.set(Math.sin(yaw) * flat, Math.sin(pitch) * dist, Math.cos(yaw) * flat).add(target)
}

function stayAbove(world: World, metres: number): void {
  if (world.current?.type !== 'region') return
  place.y = Math.max(place.y, world.height(place.x, place.z) + metres)
}

/** A wall behind the player brings the camera closer instead of above their head. */
function stayInside(cam: Orbit, room: Interior): void {
  const { target } = cam
  const away = () => Math.hypot(place.x - target.x, place.z - target.z)
  const wanted = away()
  stayBetweenWalls(room)
  const free = Math.min(1, away() / wanted)
  place.y = target.y + (place.y - target.y) * free
  makeRoom(cam, free, ABOVE_SHOULDER.indoors)
  stayBetweenWalls(room)
  place.y = Math.min(place.y, room.h - FROM_CEILING.player)
}

function stayBetweenWalls({ w, d }: Interior): void {
  const side = w / 2 - FROM_WALL
  const end = d / 2 - FROM_WALL
  place.x = Math.min(side, Math.max(-side, place.x))
  place.z = Math.min(end, Math.max(-end, place.z))
}

function shootFrom({ camera }: World, target: THREE.Vector3): void {
  camera.position.copy(place)
  camera.lookAt(target)
}

/** Comes closer quickly and withdraws slowly, so that it doesn't twitch along a row of houses. */
function passHouses(world: World, dt: number, snap: boolean): void {
  const { cam } = world
  const free = world.cameraObstruction(cam.target, place.x, place.y, place.z)
  const before = cam.occ ?? free
  const share = snap ? 1 : Math.min(1, dt * (free < before ? PULL_IN : LET_OUT))
  cam.occ = before + (free - before) * share
  if (cam.occ > 0.999) return
  place.lerpVectors(cam.target, place, cam.occ)
  makeRoom(cam, cam.occ, ABOVE_SHOULDER.outdoors)
  stayAbove(world, ABOVE_GROUND.player)
}

/** The less room a camera has, the higher it stands and the further it looks ahead, over the player's head. */
function makeRoom({ target, yaw }: Orbit, free: number, above: number): void {
  const x = Math.sin(yaw)
  const z = Math.cos(yaw)
  const ahead = Math.min(1, (1 - free) / (1 - NEAREST)) * SHOULDER.ahead
  aim.x -= ahead * x
  aim.z -= ahead * z
  place.y += (1 - free) * LIFT
  if (free >= TIGHT) return

  const { behind, aside } = SHOULDER
  const share = Math.min(1, (TIGHT - free) / (TIGHT - NEAREST))
  near.set(target.x + behind * x + aside * z, target.y + above, target.z + behind * z - aside * x)
  place.lerp(near, share)
  aim.x += aside * z * share
  aim.z -= aside * x * share
}

interface House {
  x: number
  z: number
  /** Half of what it covers along x and along z. */
  hw: number
  hd: number
  top: number
}

const houses = new WeakMap<Layout, House[]>()

/** The open places of the champions hide nobody. */
function housesOf(world: World, layout: Layout): House[] {
  const known = houses.get(layout)
  if (known) return known
  const list = layout.buildings
    .filter(({ kind }) => kind !== 'pavilion')
    .map(building => {
      const { x, z, kind } = building
      const top = world.height(x, z) + (kind === 'arena' ? ROOF.arena : ROOF.other)
      return { x, z, top, ...footprint(building) }
    })
  houses.set(layout, list)
  return list
}

/** The share of the way from the target to the camera that is free of buildings. */
export function cameraObstruction(
  world: World,
  target: THREE.Vector3,
  x: number,
  y: number,
  z: number,
): number {
  if (world.current?.type !== 'region') return 1
  let free = 1
  for (const house of housesOf(world, world.current.layout)) {
    free = Math.min(free, entrance(house, target, x, y, z))
  }
  return Math.max(NEAREST, free)
}

/**
 * Where on the way, from 0 to 1, it enters the house; 1 when it doesn't. The margin grows along the way: whoever
 * walks close to a wall is not inside it.
 */
function entrance(house: House, from: THREE.Vector3, x: number, y: number, z: number): number {
  const dx = from.x - house.x
  const dz = from.z - house.z
  span.from = 0
  span.to = 1
  keepBelow(dx - house.hw, x - from.x - MARGIN)
  keepBelow(-dx - house.hw, from.x - x - MARGIN)
  keepBelow(dz - house.hd, z - from.z - MARGIN)
  keepBelow(-dz - house.hd, from.z - z - MARGIN)
  keepBelow(from.y - house.top, y - from.y)
  return span.from < span.to ? span.from : 1
}

/** The part of the way that is left. */
const span = { from: 0, to: 1 }

/** Leaves the part where `start + slope * way` is negative. */
function keepBelow(start: number, slope: number): void {
  if (slope < 0) span.from = Math.max(span.from, -start / slope)
  else if (slope > 0) span.to = Math.min(span.to, -start / slope)
  else if (start >= 0) span.to = 0
}

export function cineCamera(world: World, dt: number): void {
  const { cine, cam, camera } = world
  if (!cine) return
  cine.t += dt
  cine.yaw += cine.spin * dt
  orbit(cine)
  stayAbove(world, ABOVE_GROUND.cine)
  const haste = cine.t < BLEND ? CINE.first : CINE.later
  place.lerpVectors(camera.position, place, Math.min(1, haste * dt))
  cam.target.lerp(cine.target, Math.min(1, CINE.target * dt))
  shootFrom(world, cam.target)
}

export function photoCamera(world: World, look: CameraLook): void {
  const { photo, current } = world
  if (!photo) return
  photo.yaw -= look.x
  photo.pitch = clamp(photo.pitch + look.y, PHOTO_PITCH)
  photo.dist = clamp(photo.dist * (1 + PHOTO_ZOOM * look.zoom), PHOTO_DISTANCE)

  const { target, home } = photo
  const away = Math.hypot(target.x - home.x, target.z - home.z)
  if (away > PHOTO_REACH) {
    const share = PHOTO_REACH / away
    target.x = home.x + (target.x - home.x) * share
    target.z = home.z + (target.z - home.z) * share
  }
  orbit(photo)
  stayAbove(world, ABOVE_GROUND.photo)
  if (current?.type === 'interior') place.y = Math.min(place.y, current.interior.h - FROM_CEILING.photo)
  shootFrom(world, target)
}
