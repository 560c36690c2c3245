/** Where the battle is seen from. */
import { inPicture } from '../../engine/covers.ts'
import { THREE } from '../../engine/three.ts'
import type { SideIndex } from '../../logic/battle.ts'
import { frame, newSubject, type Part, see, standAt, standBack } from '../framing.ts'
import type { StageModel } from './actors.ts'
import type { BattleScene } from './base.ts'
import type { CameraTarget, Shot } from './camera-target.ts'
import { freeParts, isUncovered } from './free-parts.ts'
import { FACING } from './spots.ts'
import { findSide, isOnStage, stayAbove, stayOnStage } from './view.ts'

/** A gentle sway, in metres and radians per second. */
const SWAY = { reach: 0.12, pace: 0.4 }
/** Share of a blow that goes up and down. */
const UPRIGHT = 0.6
/** Degrees from the top of the picture to its bottom, wider where a stage of its own ends behind the camera. */
const VIEWS = [44, 56, 68, 78] as const
/** Milliseconds after which the camera looks anew what lies over the picture. */
const LOOK_AGAIN = 250
/** A leap, in metres for a creature of scale 1. */
const LEAP = 1.15

/** Metres to each side of somebody, and up. */
const PERSON = { w: 0.3, h: 1.75 }
/** Seconds in which people go and come. */
const GOING = 0.3

let lookAgain = 0
const look = new THREE.Vector3()
const ahead = new THREE.Vector3()

/** Glides on towards the target. */
export function moveCamera(scene: BattleScene, dt: number): void {
  const { camera, camTarget, camLocal, lookCur, root, inWorld } = scene
  if (camTarget.shot && performance.now() > lookAgain) compose(scene, camTarget)
  const share = Math.min(1, dt * camTarget.speed)
  // a cut takes no time
  widen(camera, camTarget.fov ?? VIEWS[0], dt === 0 ? 1 : share)
  camLocal.lerp(camTarget.pos, share)
  lookCur.lerp(camTarget.look, share)

  const { position } = camera
  position.copy(camLocal)
  position.x += Math.sin((SWAY.pace * performance.now()) / 1000) * SWAY.reach
  if (scene.shake > 0) {
    scene.shake = Math.max(0, scene.shake - dt)
    position.x += (Math.random() - 0.5) * scene.shake
    position.y += (Math.random() - 0.5) * scene.shake * UPRIGHT
  }
  look.copy(lookCur)
  if (!inWorld) stayOnStage(scene, position)
  else {
    root.localToWorld(position)
    root.localToWorld(look)
    stayAbove(scene, position)
  }
  camera.lookAt(look)
  clearView(scene)
  hideTheCut(scene, dt)
}

/** Half a head at the picture's edge is worse than nobody. */
function hideTheCut({ camTarget, people, trainers }: BattleScene, dt: number): void {
  for (const [side, { gone }] of people.entries()) {
    const goal = (camTarget.whole?.[side] ?? true) ? 0 : 1
    const step = dt === 0 ? 1 : dt / GOING
    gone.value += Math.min(step, Math.max(-step, goal - gone.value))
  }
  // their shadows go too
  for (const { figure, side } of trainers) figure.root.visible = people[side].gone.value < 1
}

function widen(camera: THREE.PerspectiveCamera, fov: number, share: number): void {
  if (camera.fov === fov) return
  camera.fov = Math.abs(camera.fov - fov) < 0.1 ? fov : camera.fov + (fov - camera.fov) * share
  camera.updateProjectionMatrix()
}

/** Height down to which nothing may hide a creature of scale 1, in metres: bushes are as tall as small ones. */
const LOW = 0.25
const middle = new THREE.Vector3()
const ACROSS = [0, 5] as const

/** What stands before the fighters dissolves. */
function clearView(scene: BattleScene): void {
  inPicture.r = 0
  clearSide(scene, 0, inPicture.from)
  clearSide(scene, 1, inPicture.to)
  clearPeople(scene, 0, inPicture.from)
  clearPeople(scene, 1, inPicture.to)
}

/** Around the middle of a side, as far as its outermost creature. */
function clearSide({ models, root }: BattleScene, side: SideIndex, end: THREE.Vector3): void {
  let count = 0
  let low = 0
  middle.set(0, 0, 0)
  for (const model of models.values()) {
    if (model.side !== side) continue
    count++
    middle.add(model.base)
    low = Math.max(low, LOW * model.scale)
  }
  // where somebody fell, nothing comes back at once
  if (count === 0) return
  root.localToWorld(end.copy(middle.divideScalar(count)))
  inPicture.floor = end.y
  end.y += low
  for (const { side: own, base, scale } of models.values()) {
    if (own === side) inPicture.r = Math.max(inPicture.r, base.distanceTo(middle) + 1.1 * scale)
  }
}

/** People stand far behind their creatures: a picture of them is clear as far as to them. */
function clearPeople({ camTarget: { shot }, root }: BattleScene, side: SideIndex, end: THREE.Vector3): void {
  if (!shot) return
  let count = 0
  middle.set(0, 0, 0)
  for (const { side: own, model, corners } of shot.who) {
    if (model || own !== side) continue
    count++
    // two corners of the floor that lie across from each other
    for (const i of ACROSS) middle.add(corners[i] as THREE.Vector3)
  }
  if (count === 0) return
  root.localToWorld(end.copy(middle.divideScalar(ACROSS.length * count)))
  end.y += LOW
}

/** Sends the camera to where all of them can be seen, from about that side. */
export function shoot(scene: BattleScene, shot: Shot): void {
  const target: CameraTarget = {
    pos: new THREE.Vector3(),
    look: new THREE.Vector3(),
    speed: shot.speed,
    shot,
  }
  const parts = freeParts(scene)
  const put = (yaw: number, pitch: number) => {
    shot.yaw = yaw
    shot.pitch = pitch
    place(scene, target, parts)
    lookForPeople(scene, target)
    return target
  }
  findSide(scene, shot, put)
  scene.camTarget = target
}

/** To the target without gliding. */
export function cut(scene: BattleScene): void {
  scene.camLocal.copy(scene.camTarget.pos)
  scene.lookCur.copy(scene.camTarget.look)
  moveCamera(scene, 0)
}

function compose(scene: BattleScene, target: CameraTarget): void {
  lookAgain = performance.now() + LOOK_AGAIN
  place(scene, target, freeParts(scene))
  lookForPeople(scene, target)
}

function place(scene: BattleScene, target: CameraTarget, parts: readonly [Part, Part]): void {
  const { pos, look, shot } = target
  const { who, yaw, pitch, nearest = 0 } = shot!
  for (const fov of VIEWS) {
    target.fov = fov
    lens.fov = fov
    lens.aspect = scene.camera.aspect
    lens.updateProjectionMatrix()
    for (const { side, opening } of who) see(lens.projectionMatrix.elements, parts[side], opening)
    frame(who, yaw, pitch, pos)
    if (scene.inWorld || isOnStage(scene, pos)) break
  }
  look.set(0, 0, 0)
  for (const { corners } of who) for (const corner of corners) look.add(corner as THREE.Vector3)
  look.divideScalar(8 * who.length)
  standBack(pos, look, nearest)
  ahead.set(-Math.sin(yaw) * Math.cos(pitch), -Math.sin(pitch), -Math.cos(yaw) * Math.cos(pitch))
  const distance = look.sub(pos).dot(ahead)
  look.copy(pos).addScaledVector(ahead, distance)
}

const person = newSubject()
const area: Part = { left: 0, right: 0, top: 0, bottom: 0 }

/** Creatures decide where the camera stands, so it may cut the people who sent them. */
function lookForPeople(scene: BattleScene, target: CameraTarget): void {
  const { yaw, pitch } = target.shot!
  lens.position.copy(target.pos)
  lens.rotation.set(-pitch, yaw, 0, 'YXZ')
  lens.updateMatrixWorld()
  const isSeen = (side: SideIndex) =>
    scene.trainers.every(({ side: own, figure }) => own !== side || isWhole(scene, figure.root.position))
  target.whole = [isSeen(0), isSeen(1)]
}

/** Whether the lens sees somebody from head to foot. */
function isWhole(scene: BattleScene, feet: THREE.Vector3): boolean {
  standAt(person, feet, PERSON.w, PERSON.h)
  area.left = area.top = 1
  area.right = area.bottom = 0
  for (const { x, y, z } of person.corners) {
    corner.set(x, y, z).project(lens)
    // behind the camera
    if (corner.z > 1) return false
    area.left = Math.min(area.left, (1 + corner.x) / 2)
    area.right = Math.max(area.right, (1 + corner.x) / 2)
    area.top = Math.min(area.top, (1 - corner.y) / 2)
    area.bottom = Math.max(area.bottom, (1 - corner.y) / 2)
  }
  return isUncovered(scene, area)
}

const lens = new THREE.PerspectiveCamera()
const corner = new THREE.Vector3()

/** All of a creature, up to the height of its leap when it `leaps`. */
export function creatureSubject(model: StageModel, leaps = false): Shot['who'][number] {
  const { base, box, side, scale } = model
  const subject = newSubject()
  const { min, max } = box
  for (const [i, { x, y, z }] of EDGES.entries()) {
    corner.set(x ? max.x : min.x, y ? max.y + (leaps ? LEAP * scale : 0) : 0, z ? max.z : min.z)
    corner.applyAxisAngle(THREE.Object3D.DEFAULT_UP, FACING[side]).add(base)
    Object.assign(subject.corners[i]!, { x: corner.x, y: corner.y, z: corner.z })
  }
  return { ...subject, side, model }
}

const EDGES = Array.from({ length: 8 }, (_, i) => ({ x: i & 1, y: i & 2, z: i & 4 }))

/** Something upright, `w` metres to each side and `h` high. */
export function uprightSubject(
  at: THREE.Vector3,
  side: SideIndex,
  w: number,
  h: number,
): Shot['who'][number] {
  const subject = newSubject()
  standAt(subject, at, w, h)
  return { ...subject, side }
}

/** In metres, and seconds until it is over. */
export function cameraShake(scene: BattleScene, strength: number): void {
  scene.shake = strength
}
