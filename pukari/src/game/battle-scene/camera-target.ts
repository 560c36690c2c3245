/** Where a battle's camera is going. */
import type { SideIndex } from '../../logic/battle.ts'
import type { Subject } from '../framing.ts'
import type { StageModel } from './actors.ts'

/** In stage coordinates. */
export interface CameraTarget {
  pos: THREE.Vector3
  look: THREE.Vector3
  /** Share of the way that it glides in a second. */
  speed: number
  /** Whom it shows, whatever lies over the picture meanwhile. */
  shot?: Shot
  /** Degrees from the top of the picture to its bottom. */
  fov?: number
  /** Whether all people of a side can be seen from there, from head to foot. */
  whole?: readonly [boolean, boolean]
}

/** A picture of somebody, from the side `yaw` and looking down by `pitch`. */
export interface Shot {
  readonly who: readonly (Subject & { readonly side: SideIndex; readonly model?: StageModel })[]
  yaw: number
  pitch: number
  speed: number
  /** Metres that the camera keeps at least. */
  nearest?: number
}
