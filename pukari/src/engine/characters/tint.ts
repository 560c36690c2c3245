/** Makes colours from colours. */
import { THREE } from '../three.ts'

const colour = new THREE.Color()
const other = new THREE.Color()

/** The colour made darker, or brighter up to full light. */
export function tint(hex: number, factor: number): number {
  colour.set(hex).multiplyScalar(factor)
  return colour.setRGB(Math.min(1, colour.r), Math.min(1, colour.g), Math.min(1, colour.b)).getHex()
}

/** From the first colour as far towards the second as `part` says. */
export function mix(from: number, to: number, part: number): number {
  return colour.set(from).lerp(other.set(to), part).getHex()
}
