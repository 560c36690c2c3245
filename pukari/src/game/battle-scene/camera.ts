/** Where the battle is seen from. */
import { inPicture } from '../../engine/covers.ts'
import { THREE } from '../../engine/three.ts'
import type { BattleScene } from '../battle-scene.ts'
import type { StageModel } from './figures.ts'
import { findView, stayAbove, stayOnStage } from './view.ts'

/** In stage coordinates. */
export interface CameraTarget {
  pos: THREE.Vector3
  look: THREE.Vector3
  /** Share of the way that it glides in a second. */
  speed: number
  /** The place near `pos` from which everything is seen; found when the camera sets off. */
  free?: THREE.Vector3
}

/** A gentle sway, in metres and radians per second. */
const SWAY = { reach: 0.12, pace: 0.4 }
/** Share of a blow that goes up and down. */
const UPRIGHT = 0.6
/** Metres above the ground at which a camera looks at a creature. */
const CHEST = 1

const DEFAULT = {
  single: { pos: [-4.4, 3, 9.2], look: [0.9, 0.8, -0.7] },
  /** Higher in the picture, above the second plate. */
  pairs: { pos: [-5.4, 4.2, 12], look: [0.4, 0.1, 0] },
  /** Giants need the whole picture. */
  giant: { pos: [-9.6, 4.4, 11.8], look: [0.9, 0.9, -1.1] },
} as const

/** From a creature of either side towards the camera that shows it. */
const TOWARDS_CAMERA = [new THREE.Vector3(2.2, 0, -2.6), new THREE.Vector3(-3, 0, 3.4)] as const
const CLOSENESS = 1.4

/** Scale from which on a creature is one. */
const GIANT = 2.1

/** Degrees from the top of the picture to its bottom; upright phones show more, or one of four would be missing. */
const VIEW = 46
const UPRIGHT_PHONE = { below: 0.8, widen: 60 }
/** Share of the way to what it looks at by which the camera stands farther away there. */
const BACK = 1.4
/** Share of the picture by which it moves up there, out from under the plates and the menu. */
const LIFT = 0.3

const look = new THREE.Vector3()

/** Glides on towards the target. */
export function moveCamera(scene: BattleScene, dt: number): void {
  const { camera, camTarget, camLocal, lookCur, root, inWorld } = scene
  if (!camTarget.free) {
    camTarget.free = findView(scene, camTarget)
    // a cut goes there at once
    if (camLocal.equals(camTarget.pos)) camLocal.copy(camTarget.free)
  }
  const share = Math.min(1, dt * camTarget.speed)
  camLocal.lerp(camTarget.free ?? camTarget.pos, share)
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
  position
    .sub(look)
    .multiplyScalar(1 + BACK * uprightness(camera))
    .add(look)
  if (!inWorld) stayOnStage(position)
  else {
    root.localToWorld(position)
    root.localToWorld(look)
    stayAbove(scene, position)
  }
  camera.lookAt(look)
  fitPicture(camera)
  showFighters(scene)
}

/** What stands before them dissolves. */
function showFighters({ models, root }: BattleScene): void {
  inPicture.r = 0
  for (const { base, side, scale } of models.values()) {
    const end = side === 0 ? inPicture.from : inPicture.to
    root.localToWorld(end.copy(base))
    inPicture.floor = end.y
    end.y += 0.7 * scale
    inPicture.r = Math.max(inPicture.r, 1.1 * scale)
  }
}

/** 0 for all but upright phones. */
const uprightness = ({ aspect }: THREE.PerspectiveCamera): number => Math.max(0, UPRIGHT_PHONE.below - aspect)

function fitPicture(camera: THREE.PerspectiveCamera): void {
  const upright = uprightness(camera)
  const fov = VIEW + UPRIGHT_PHONE.widen * upright
  if (camera.fov === fov) return
  camera.fov = fov
  // also makes the new angle count
  camera.setViewOffset(camera.aspect, 1, 0, LIFT * upright, camera.aspect, 1)
}

/** The larger the creature, the farther away. */
export function focusOn(scene: BattleScene, { base, side, scale }: StageModel, distance = 1): void {
  const size = Math.max(1, scale / 1.6)
  const pos = TOWARDS_CAMERA[side]
    .clone()
    .multiplyScalar(CLOSENESS * distance * size)
    .add(base)
  pos.y = base.y + 2 * size
  scene.camTarget = { pos, look: scene.up(base, CHEST * size), speed: 4 }
}

export function defaultCam(scene: BattleScene): void {
  const at = ([x, y, z]: readonly [number, number, number]) => scene.up(new THREE.Vector3(x, 0, z), y)
  const giant = [...scene.models.values()].some(({ scale }) => scale > GIANT)
  const { pos, look } = DEFAULT[giant ? 'giant' : scene.b.format === 2 ? 'pairs' : 'single']
  scene.camTarget = { pos: at(pos), look: at(look), speed: 2.5 }
}

/** In metres, and seconds until it is over. */
export function cameraShake(scene: BattleScene, strength: number): void {
  scene.shake = strength
}
