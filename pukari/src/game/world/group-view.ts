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
/** Metres that everybody has to come closer for a turn of one radian, and for seeing the player's face from the front. */
const COST = { turn: 2, face: 1.5 }

/** In an upright window people in a row are small from the side and large from one end. */
export function turnCloser(world: World, view: View, nearest: number): void {
  const behind = (world.player?.root.rotation.y ?? view.yaw) + Math.PI
  const { yaw } = view
  let best = yaw
  let least = Number.POSITIVE_INFINITY
  for (const turn of TURNS) {
    view.yaw = yaw + turn
    fitGroup(world, view, nearest)
    const face = Math.abs(angDiff(view.yaw, behind))
    const cost = view.dist + COST.turn * Math.abs(turn) + COST.face * face
    if (cost >= least) continue
    best = view.yaw
    least = cost
  }
  view.yaw = best
}

/** Lets what stands before them dissolve. */
export function clearViewOfGroup(): void {
  inPicture.from.copy(hearts[0]!)
  inPicture.to.copy(hearts[furthest()]!)
  inPicture.r = CLEAR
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
