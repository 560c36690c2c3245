/** The three cameras of the world: behind the player, around a story, and in the player's own hands. */
import { inPicture } from '../../engine/covers.ts'
import { THREE } from '../../engine/three.ts'
import type { Interior } from '../../world/types.ts'
import type { World } from './base.ts'
import { addToGroup, clearGroup, clearViewOfGroup, fitGroup, groupSize, turnCloser } from './group-view.ts'
import type { Place } from './place.ts'
import { updateTalkView } from './talk-view.ts'
import { angDiff } from './turning.ts'
import type { CameraLook, CineShot, Orbit, View } from './views.ts'

/** Radians. */
const PITCH = { least: 0.12, most: 1.15 }
const PHOTO_PITCH = { least: -0.25, most: 1.45 }
/** Degrees from top to bottom, and how much lower than its middle the picture shows what the camera looks at. */
const LENS = { wide: [52, 0], upright: [60, 0.1], close: [52, 0.06] } as const
/** Metres to the ceiling of a room; halls are higher. */
const ROOM = 5
/** Metres from what it looks at. */
const DISTANCE = { least: 4, most: 16 }
const PHOTO_DISTANCE = { least: 1.2, most: 24 }
const INDOORS = 7
const OUTDOORS = 9.5
const ZOOM = 2
const PHOTO_ZOOM = 0.2
/** Metres to a puzzle's middle from which all of its board is seen from above, and from which it is part of the land. */
const BOARD = { near: 11, far: 15 }
/** What the camera looks at, above the player's feet. */
const EYES = 1.3
/** Metres to the ground, the walls and the ceiling. */
const ABOVE_GROUND = { player: 1.2, cine: 0.6, photo: 0.3 }
const BEHIND_WALL = 4
const FROM_CEILING = { player: 0.3, photo: 0.2 }
/** How far a photo may look away from the player. */
const PHOTO_REACH = 14
/** Shares of what is missing, each second. */
const FOLLOW = 8
const CINE = { first: 2.5, later: 6, target: 4 }
/** Half the radians that an upright window leaves of a circle. */
const SWING = 0.1
/** Metres from the middle of a companion to its wings. */
const COMPANION = 0.8
/** Seconds in which a story's camera comes from wherever it was. */
const BLEND = 1.2

const place = new THREE.Vector3()
const near = new THREE.Vector3()
/** What the camera looks at. */
const aim = new THREE.Vector3()

const clamp = (value: number, { least, most }: { least: number; most: number }) =>
  Math.min(most, Math.max(least, value))

/**
 * Fits the camera to the place and the window's shape. Upright phones see more of the land ahead, and less of the
 * ground under the thumbs; in a room they would see over the walls, and in a film nobody walks.
 */
export function fitLens({ camera, current }: World, isFilm = false): void {
  const { aspect } = camera
  const [fov, lower] = aspect >= 1 ? LENS.wide : isRoom(current) || isFilm ? LENS.close : LENS.upright
  camera.fov = fov
  camera.setViewOffset(aspect, 1, 0, -lower, aspect, 1)
}

const isRoom = (place: Place | null) => place?.type === 'interior' && place.interior.h < ROOM

export function updateCamera(world: World, dt: number, look: CameraLook, snap = false): void {
  const { cam, player, current, game } = world
  if (!player) return
  cam.yaw -= look.x
  cam.pitch = clamp(cam.pitch + (game.settings.get('invertY') ? -look.y : look.y), PITCH)
  zoom(world, dt, look.zoom)
  const { x, y, z } = player.root.position
  cam.target.lerp(near.set(x, y + EYES, z), snap ? 1 : Math.min(1, FOLLOW * dt))

  updateTalkView(world, snap ? 0 : dt)
  orbit(blend(world))
  aim.copy(shown.target)
  if (current?.type === 'interior') stayInside(current.interior)
  stayAbove(world, ABOVE_GROUND.player)
  clearView(world)
  if (cam.shake > 0) {
    cam.shake = Math.max(0, cam.shake - dt)
    place.x += (Math.random() - 0.5) * cam.shake
    place.y += (Math.random() - 0.5) * cam.shake
  }
  shootFrom(world, aim)
}

const shown = { target: new THREE.Vector3(), yaw: 0, pitch: 0, dist: 0 }

/** The player's own view, or a talk's, or one on the way between the two. */
function blend(world: World): typeof shown {
  const { target, yaw, dist, talk } = world.cam
  const pitch = slope(world)
  const share = talk.share * talk.share * (3 - 2 * talk.share)
  shown.target.lerpVectors(target, talk.target, share)
  shown.yaw = yaw + angDiff(talk.yaw, yaw) * share
  shown.pitch = pitch + (talk.pitch - pitch) * share
  shown.dist = dist + (talk.dist - dist) * share
  return shown
}

/**
 * Radians by which the player's own view looks down. From where others look, an upright phone would show the ground, and
 * whatever lies ahead only behind the plates at its top: its camera stands lower, but reaches as high and as deep.
 */
export function slope({ cam, camera, current, puzzles }: World): number {
  if (camera.aspect >= 1 || isRoom(current)) return cam.pitch
  const range = PITCH.most - PITCH.least
  const low = PITCH.least + range * ((cam.pitch - PITCH.least) / range) ** 1.5
  // over a puzzle it rises: from below, blocks and hedges would hide what lies behind them
  const { x, z } = cam.target
  let away = BOARD.far
  for (const { area } of puzzles) away = Math.min(away, Math.max(Math.abs(x - area.x), Math.abs(z - area.z)))
  return THREE.MathUtils.lerp(cam.pitch, low, THREE.MathUtils.smoothstep(away, BOARD.near, BOARD.far))
}

/** Whoever walks on goes where they see it: from then on the camera comes closer or withdraws, but turns no more. */
export function keepTurn(world: World): void {
  const { cam } = world
  if (cam.talk.share === 0) return
  cam.yaw = blend(world).yaw
  cam.talk.yaw = cam.yaw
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

/** Walls show one side only: the camera may stand behind them, but not above the ceiling. */
function stayInside({ w, d, h }: Interior): void {
  const side = w / 2 + BEHIND_WALL
  const end = d / 2 + BEHIND_WALL
  place.x = Math.min(side, Math.max(-side, place.x))
  place.z = Math.min(end, Math.max(-end, place.z))
  place.y = Math.min(place.y, h - FROM_CEILING.player)
}

/** What stands before the player dissolves, and before whoever talks with them. */
function clearView({ player, mount, cam }: World): void {
  if (cam.talk.npc) {
    clearViewOfGroup()
    return
  }
  const { x, y, z } = player!.root.position
  inPicture.from.set(x, y + 0.5, z)
  inPicture.to.set(x, y + 1.5, z)
  inPicture.r = mount ? 1.6 : 1
  inPicture.floor = y
}

function shootFrom({ camera }: World, target: THREE.Vector3): void {
  camera.position.copy(place)
  camera.lookAt(target)
}

export function cineCamera(world: World, dt: number): void {
  const { cine, cam, camera } = world
  if (!cine) return
  // whoever spoke last may turn to something else
  cam.talk.npc = null
  cine.t += dt
  cine.yaw += cine.spin * dt
  clearGroup()
  if (cine.still) orbit(cine)
  else showEverybody(world, cine)
  stayAbove(world, ABOVE_GROUND.cine)
  const haste = cine.t < BLEND ? CINE.first : CINE.later
  place.lerpVectors(camera.position, place, Math.min(1, haste * dt))
  cam.target.lerp(cine.still ? cine.target : scene.target, Math.min(1, CINE.target * dt))
  // it sets off behind what stands before the player, such as the door by which they came in
  if (cine.still && cine.t < BLEND / 2) clearView(world)
  else clearViewOfGroup()
  shootFrom(world, cam.target)
}

function showEverybody(world: World, cine: CineShot): void {
  gather(world, cine)
  scene.pitch = cine.pitch
  if (cine.turn === undefined) {
    scene.yaw = cine.yaw
    turnCloser(world, scene, cine.dist)
    cine.turn = scene.yaw - cine.yaw
  }
  scene.yaw = cine.yaw + cine.turn
  // in a narrow picture people are large from one side only, and a full circle would bring one before the other
  if (world.camera.aspect < 1 && groupSize() > 2) {
    const spun = Math.abs(cine.spin) * cine.t
    const away = SWING * (1 - Math.cos(spun / SWING))
    scene.yaw += -cine.spin * cine.t + (cine.turn > 0 ? -away : away)
  }
  fitGroup(world, scene, cine.dist)
  orbit(scene)
}

/** A story's own view, with everybody who takes part in it. */
const scene: View = { target: new THREE.Vector3(), yaw: 0, pitch: 0, dist: 0 }
/** What it tells of, which may be nobody. */
const middle = new THREE.Object3D()

/** Whoever is close to what the scene shows and has something to do there. */
function gather({ player, npcs, extras, follower }: World, { target, dist }: CineShot): void {
  if (player && player.root.position.distanceTo(target) < dist) addToGroup(player.root)
  for (const { ch, facePlayer, walkTo } of npcs) {
    if ((facePlayer || walkTo) && ch.root.position.distanceTo(target) < dist) addToGroup(ch.root)
  }
  for (const { root } of extras) if (root.position.distanceTo(target) < dist) addToGroup(root)
  // two who look over the land; in a crowd nobody misses the companion
  if (follower && groupSize() === 1) addToGroup(follower.c.root, COMPANION)
  middle.position.copy(target).y -= EYES
  addToGroup(middle)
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
  clearView(world)
  shootFrom(world, target)
}
