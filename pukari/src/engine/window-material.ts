/** The one material of all windows and lamps, which light up together at night. */
import { markShared } from './dispose.ts'
import { THREE } from './three.ts'

export const windowMaterial = markShared(
  new THREE.MeshLambertMaterial({ vertexColors: true, emissive: 0xffc56b, emissiveIntensity: 0 }),
)

/** `glow` is 0 by day and nearly 1 at full night. */
export function setNightGlow(glow: number): void {
  windowMaterial.emissiveIntensity = 0.9 * glow
}
