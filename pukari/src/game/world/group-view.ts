/** Shows several at once: everybody from head to foot, above the words. Runs in each frame: no garbage. */
import { inPicture } from '../../engine/covers.ts'
import { THREE } from '../../engine/three.ts'
import { frame, newSubject, see, standAt, standBack } from '../framing.ts'
import type { World } from './base.ts'
import { angDiff } from './turning.ts'
import type { View } from './views.ts'

/** Metres. */
const PERSON = { r: 0.4, h: 1.85 }
const HEART = 1
const FACE = 1.5
/** Metres to the line of sight, for people and for a creature that may be large. */
const ELBOW_ROOM = 0.5
const COMPANION = 1
const MOST = 8
/** Around each of them. */
const CLEAR = 1.1

const places = Array.from({ length: MOST }, newSubject)
const hearts = Array.from({ length: MOST }, () => new THREE.Vector3())
/** Those of `places` that are taken, the most important first. */
const group: typeof places = []
const middle = new THREE.Vector3()
const eye = new THREE.Vector3()
const ahead = new THREE.Vector3()

export function clearGroup(): void {
  group.length = 0
}

export const groupSize = (): number => group.length

/** Whoever comes after the eighth is not missed. */
export function addToGroup({ position }: THREE.Object3D, r = PERSON.r): void {
  const subject = places[group.length]
  if (!subject) return
  standAt(subject, position, r, PERSON.h)
  hearts[group.length]!.copy(position).y += HEART
  group.push(subject)
}

/** Finds the view's target and distance, at least `nearest` metres, for its angles. */
export function fitGroup({ camera, game }: World, view: View, nearest: number): void {
  const { yaw, pitch } = view
  const part = game.ui.free()
  for (const { opening } of group) see(camera.projectionMatrix.elements, part, opening)
  frame(group, yaw, pitch, eye)
  middle.lerpVectors(hearts[0]!, hearts[furthest()]!, 0.5)
  standBack(eye, middle, nearest)
  ahead.set(-Math.sin(yaw) * Math.cos(pitch), -Math.sin(pitch), -Math.cos(yaw) * Math.cos(pitch))
  view.dist = middle.sub(eye).dot(ahead)
  view.target.copy(eye).addScaledVector(ahead, view.dist)
}

/** Radians by which a view may turn so that everybody is seen larger, the nearest first. */
const TURNS = [0, 0.35, -0.35, 0.7, -0.7, 1.05, -1.05, 1.4, -1.4]
/** Metres that everybody has to come closer for a turn by one radian, for leaving the player's back, and for a stranger. */
const COST = { turn: 2, aside: 1.5, hidden: 3 }

/** In an upright window people in a row are small from the side and large from one end. */
export function turnCloser(world: World, view: View, nearest: number): void {
  const behind = (world.player?.root.rotation.y ?? view.yaw) + Math.PI
  const { yaw } = view
  let best = yaw
  let least = Number.POSITIVE_INFINITY
  for (const turn of TURNS) {
    view.yaw = yaw + turn
    fitGroup(world, view, nearest)
    const aside = Math.abs(angDiff(view.yaw, behind))
    const cost =
      view.dist + COST.turn * Math.abs(turn) + COST.aside * aside + COST.hidden * countBefore(world, view)
    if (cost >= least) continue
    best = view.yaw
    least = cost
  }
  view.yaw = best
}

const face = new THREE.Vector3()

/** How much is before their faces that doesn't dissolve: people, creatures and hills. */
export function countBefore(world: World, { target, yaw, pitch, dist }: View): number {
  const { npcs, player, follower, wild } = world
  eye.setFromSphericalCoords(dist, Math.PI / 2 - pitch, yaw).add(target)
  let count = 0
  for (let i = 0; i < group.length; i++) {
    face.copy(hearts[i]!).y += FACE - HEART
    for (const { ch } of npcs) if (isBefore(ch.root, ELBOW_ROOM)) count++
    for (const { c } of wild) if (isBefore(c.root, ELBOW_ROOM)) count++
    if (player && isBefore(player.root, ELBOW_ROOM)) count++
    if (follower && isBefore(follower.c.root, COMPANION)) count++
    for (let share = 0.1; share < 1; share += 0.2) {
      const x = eye.x + (face.x - eye.x) * share
      const z = eye.z + (face.z - eye.z) * share
      if (world.height(x, z) > eye.y + (face.y - eye.y) * share) count++
    }
  }
  return count
}

/** Whether somebody stands within `r` metres of a line from the camera to one of the group. */
export function isInTheWay({ camera }: World, somebody: THREE.Object3D, r: number): boolean {
  eye.copy(camera.position)
  for (let i = 0; i < group.length; i++) {
    face.copy(hearts[i]!)
    if (isBefore(somebody, r)) return true
  }
  return false
}

/** Whether it stands within `r` metres of the line from the eye to the face, and isn't the one who is looked at. */
function isBefore({ position }: THREE.Object3D, r: number): boolean {
  const [dx, dz] = [face.x - eye.x, face.z - eye.z]
  const [x, z] = [position.x - eye.x, position.z - eye.z]
  const along = (x * dx + z * dz) / (dx * dx + dz * dz)
  return along > 0 && along < 0.98 && Math.hypot(x - along * dx, z - along * dz) < r
}

/** Lets what stands before them dissolve, and nothing in a picture without them. */
export function clearViewOfGroup(): void {
  inPicture.from.copy(hearts[0]!)
  inPicture.to.copy(hearts[furthest()]!)
  inPicture.r = group.length > 0 ? CLEAR : 0
  inPicture.floor = hearts[0]!.y - HEART
}

/** From the first one. */
function furthest(): number {
  let found = 0
  let most = 0
  for (let i = 1; i < group.length; i++) {
    const away = hearts[i]!.distanceToSquared(hearts[0]!)
    if (away <= most) continue
    found = i
    most = away
  }
  return found
}
