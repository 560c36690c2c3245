/** The lights that the game hangs into every interior, and how much of them reaches a surface. */
import { THREE } from '../../engine/three.ts'
import type { Interior } from '../types.ts'

export interface GameLight {
  sky: number
  lamp: number
  sun: number
}

const BRIGHT: GameLight = { sky: 0.75, lamp: 0.8, sun: 0.35 }
const DIM: GameLight = { sky: 0.35, lamp: 0.6, sun: 0.15 }

const FLOOR_GLOW = 0x8a7a6a
/** Metres that the lamp reaches, and how far it hangs below the ceiling. */
const REACH = 60
const DROP = 0.6
const SUN = new THREE.Vector3(4, 10, 6)
const SUNWARDS = SUN.clone().normalize()

export const gameLightOf = ({ dark }: Interior): GameLight => (dark ? DIM : BRIGHT)

/** They leave with the interior's group. */
export function lightInterior(interior: Interior): void {
  const { sky, lamp, sun } = gameLightOf(interior)
  const bulb = new THREE.PointLight(interior.light, lamp, REACH)
  bulb.position.set(0, interior.h - DROP, 0)
  const beam = new THREE.DirectionalLight(0xffffff, sun)
  beam.position.copy(SUN)
  interior.group.add(new THREE.HemisphereLight(0xffffff, FLOOR_GLOW, sky), bulb, beam)
}

/** The share of its colour in which a surface at (x, y, z) with the normal (nx, ny, nz) shows in a room of height `h`. */
export function gameLightAt(
  { sky, lamp, sun }: GameLight,
  h: number,
  x: number,
  y: number,
  z: number,
  nx: number,
  ny: number,
  nz: number,
): number {
  const up = h - DROP - y
  const distance = Math.sqrt(x * x + up * up + z * z) || 1
  const facing = Math.max(0, (up * ny - x * nx - z * nz) / distance)
  const sunny = Math.max(0, nx * SUNWARDS.x + ny * SUNWARDS.y + nz * SUNWARDS.z)
  return sky * (0.74 + 0.26 * ny) + lamp * facing * Math.max(0, 1 - distance / REACH) ** 2 + sun * sunny
}
