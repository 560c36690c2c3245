import { THREE } from '../three.ts'

const colour = new THREE.Color()

/** The colour made darker, or brighter up to full light. */
export function tint(hex: number, factor: number): number {
  colour.set(hex).multiplyScalar(factor)
  return colour.setRGB(Math.min(1, colour.r), Math.min(1, colour.g), Math.min(1, colour.b)).getHex()
}
