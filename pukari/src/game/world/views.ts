/** How the cameras of the world look at it; angles in radians, lengths in metres. */
import type { Input } from '../../core/input.ts'
import type { Figure } from '../../engine/characters/figure.ts'
import { THREE } from '../../engine/three.ts'
import type { Npc } from './npc.ts'

/** A camera and what it looks at. */
export interface View {
  readonly target: THREE.Vector3
  yaw: number
  pitch: number
  dist: number
}

export interface TalkView extends View {
  /** Who talks with the player now. */
  npc: Npc | null
  /** Whose line is read, while several talk. */
  speaker: Figure | null
  /** How far the camera has gone there, from 0 to 1. */
  share: number
}

export const newTalkView = (): TalkView => ({
  npc: null,
  speaker: null,
  share: 0,
  yaw: 0,
  // low enough to see under hats
  pitch: 0.26,
  dist: 6,
  target: new THREE.Vector3(),
})

/** Turned and zoomed since the last frame. */
export type CameraLook = ReturnType<Input['takeCamera']>

/** The camera behind the player. */
export interface Orbit {
  yaw: number
  pitch: number
  dist: number
  /** The player's setting that `dist` goes by. */
  reach: number
  target: THREE.Vector3
  /** Seconds for which it still shakes. */
  shake: number
  /** How it looks at those who talk with the player. */
  talk: TalkView
}

export interface CineShot {
  target: THREE.Vector3
  yaw: number
  pitch: number
  dist: number
  /** Radians per second. */
  spin: number
  /** Shown as it is, and not so that everybody is in the picture. */
  still?: boolean
  /** Seconds since it began. */
  t: number
  /** Found when it begins: how far it turns away from `yaw` to show everybody larger. */
  turn?: number
}

export interface PhotoView {
  target: THREE.Vector3
  yaw: number
  pitch: number
  dist: number
  /** Where the player stands: the view stays near it. */
  home: THREE.Vector3
}
