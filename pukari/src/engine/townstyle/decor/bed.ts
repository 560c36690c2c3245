/** Beds of flowers and of what else a town is proud of. */
import type { Builder } from '../../geometry.ts'
import { count } from '../shapes.ts'

/**
 * Draws a bed around the origin, its front towards +z: what is solid into `b`, what lights up at night into
 * `glow`. `i` counts the town's beds; even and odd ones differ.
 */
export type Bed = (b: Builder, glow: Builder, i: number) => void

const BLOSSOMS = [0xf47a8a, 0xffd25a, 0xffffff, 0xc58af0, 0xff9a5a, 0xf47a8a] as const

/** A box of flowers. */
export const flowers: Bed = b => {
  b.box(2.2, 0.35, 1.2, 0x8a6a4a, 0, 0.17, 0, 0, { shade: 0.2 })
  b.box(2.3, 0.06, 0.1, 0x9a7a56, 0, 0.36, 0.58).box(2.3, 0.06, 0.1, 0x9a7a56, 0, 0.36, -0.58)
  b.box(2, 0.04, 1, 0x5a4030, 0, 0.35, 0)
  for (const [k, colour] of BLOSSOMS.entries()) {
    const x = (k - 2.5) * 0.33
    b.sphere(0.18, colour, x, 0.5, 0, 1, 0.8, 1, 7)
    b.sphere(0.07, k === 1 ? 0xb8793a : 0xffe9a0, x, 0.63, 0, 1, 0.6, 1, 5)
  }
  // leaves and smaller blossoms on both sides
  for (const k of count(12)) {
    const x = ((k % 6) - 2.5) * 0.34 + 0.1
    const z = k < 6 ? 0.3 : -0.3
    b.sphere(0.2, 0x5c9a4a, x, 0.38, z, 1.1, 0.6, 1, 5)
    b.sphere(0.1, BLOSSOMS[(k + 2) % 6]!, x - 0.05, 0.5, z, 1, 0.8, 1, 5)
  }
}
