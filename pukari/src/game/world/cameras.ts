/** The three cameras of the world: behind the player, around a story, and in the player's own hands. */
import type { Input } from '../../core/input.ts'
import type { World } from '../world.ts'
import { notBuilt } from './not-built.ts'

/** Turned and zoomed since the last frame. */
export type CameraLook = ReturnType<Input['takeCamera']>

/** The camera behind the player; angles in radians, lengths in metres. */
export interface Orbit {
  yaw: number
  pitch: number
  dist: number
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

export function updateCamera(_world: World, _dt: number, _look: CameraLook, _snap = false): void {
  notBuilt('updateCamera')
}

/** Takes the camera to its place at once. */
export function snapCamera(world: World): void {
  updateCamera(world, 1, { x: 0, y: 0, zoom: 0 }, true)
}

/** The share of the way from the target to the camera that is free of buildings. */
export function cameraObstruction(
  _world: World,
  _target: THREE.Vector3,
  _x: number,
  _y: number,
  _z: number,
): number {
  notBuilt('cameraObstruction')
  return 1
}

export function cineCamera(_world: World, _dt: number): void {
  notBuilt('cineCamera')
}

export function photoCamera(_world: World, _look: CameraLook): void {
  notBuilt('photoCamera')
}
