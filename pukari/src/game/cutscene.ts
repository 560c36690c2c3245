/** A camera that circles slowly around whatever a story tells of. */
import { THREE } from '../engine/three.ts'
import type { Game } from './base.ts'

export interface Point {
  x: number
  z: number
  /** Missing: at the height of a face. */
  y?: number
}

export interface CutsceneOptions {
  /** Metres. */
  dist?: number
  /** Radians, as is `yaw`. */
  pitch?: number
  /** Radians per second. */
  spin?: number
  yaw?: number
  /** The view is just this one, whoever is there. */
  still?: boolean
}

const FACE_HEIGHT = 1.3

/** Gives the function that ends it; to be called in a `finally`, so that no error keeps the camera. */
export function cutscene(game: Game, { x, z, y }: Point, options: CutsceneOptions = {}): () => void {
  const { world, hud } = game
  if (!world.current) return () => {}
  const { dist = 6, pitch = 0.28, spin = 0.12, yaw = world.cam.yaw + 0.6, still = false } = options
  const height = y ?? world.height(x, z) + FACE_HEIGHT
  const shot = { target: new THREE.Vector3(x, height, z), dist, pitch, spin, yaw, still, t: 0 }
  world.cine = shot
  document.body.classList.add('cine')
  hud.show(false)
  return () => {
    // another scene may have begun since
    if (world.cine !== shot) return
    world.cine = null
    document.body.classList.remove('cine')
    if (game.state === 'world') hud.show(true)
  }
}
