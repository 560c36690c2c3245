/** The lights that the game hangs into every interior, and how much of them reaches a surface. */
import { THREE } from '../../engine/three.ts'
import type { Interior } from '../types.ts'

export interface GameLight {
  sky: number
  lamp: number
  /** The way to the lamp, of length 1, where it hangs elsewhere than in a room. */
  from?: THREE.Vector3
}

const BRIGHT: GameLight = { sky: 0.75, lamp: 1 }
const DIM: GameLight = { sky: 0.35, lamp: 0.65 }

const FLOOR_GLOW = 0x8a7a6a
/** Where the lamp hangs, seen from everywhere. */
const LAMP = new THREE.Vector3(2, 10, 5).normalize()

export const gameLightOf = ({ dark }: Interior): GameLight => (dark ? DIM : BRIGHT)

/**
 * They leave with the interior's group. A room has as many lights of each kind as the land outside, and as many
 * shadows, though none is seen: so the shaders from outside fit, and the first door opens sooner.
 */
export function lightInterior(interior: Interior, hasShadows: boolean): void {
  const { sky, lamp } = gameLightOf(interior)
  const light = new THREE.DirectionalLight(interior.light, lamp)
  light.position.copy(LAMP)
  light.castShadow = hasShadows
  Object.assign(light.shadow, { autoUpdate: false, intensity: 0 })
  interior.group.add(new THREE.HemisphereLight(0xffffff, FLOOR_GLOW, sky), light)
}

/** The share of its colour in which a surface with the normal (nx, ny, nz) shows. */
export function gameLightAt(
  { sky, lamp, from = LAMP }: GameLight,
  nx: number,
  ny: number,
  nz: number,
): number {
  return sky * (0.74 + 0.26 * ny) + lamp * Math.max(0, nx * from.x + ny * from.y + nz * from.z)
}
