/** What carries a road over water. */
import { times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

/** How far the deck rises towards its middle, in metres. */
const RISE = 0.6

/** A footbridge along z. The planks' top lies 0.43 m above the origin at both ends. */
export function bridge(len: number, width: number, color = 0x8a6444): THREE.Group {
  const b = new Builder()
  const lift = (share: number) => RISE * Math.sin(share * Math.PI)

  const planks = Math.ceil(len / 0.6)
  for (let i = 0; i < planks; i++) {
    const share = (i + 0.5) / planks
    const tone = i % 2 ? color : times(color, 1.1)
    b.box(width, 0.16, (0.9 * len) / planks, tone, 0, 0.35 + lift(share), (share - 0.5) * len)
  }

  const spans = 6
  for (const side of [-width / 2, width / 2]) {
    for (let k = 0; k <= spans; k++) {
      const z = (k / spans - 0.5) * len
      const y = lift(k / spans)
      b.box(0.16, 1.1, 0.16, times(color, 0.8), side, 0.85 + y, z)
      if (k === spans) continue
      const next = lift((k + 1) / spans)
      const rail = new THREE.BoxGeometry(0.12, 0.12, Math.hypot(len / spans, next - y))
      const pitch = Math.atan2(y - next, len / spans)
      const middle = z + len / spans / 2
      b.add(rail, times(color, 0.9), matrix(side, 1.35 + (y + next) / 2, middle, pitch))
      // the beams that carry the deck
      const beam = new THREE.BoxGeometry(0.22, 0.34, Math.hypot(len / spans, next - y) + 0.1)
      b.add(beam, times(color, 0.7), matrix(0.86 * side, 0.1 + (y + next) / 2, middle, pitch))
    }
  }
  return new THREE.Group().add(solid(b))
}

/** A piece of a boardwalk along z, to be merged with its neighbours. */
export function boardwalkSegment(len: number, width: number): THREE.BufferGeometry {
  const b = new Builder()
  const planks = Math.ceil(len / 0.5)
  for (let i = 0; i < planks; i++) {
    b.box(width, 0.12, 0.42, i % 2 ? 0x7a5f44 : 0x8a6c4e, 0, 0.25, (i / planks - 0.5) * len)
  }
  for (const side of [-width / 2, width / 2]) {
    for (let k = 0; k <= 3; k++) b.cyl(0.1, 0.1, 1.6, 0x5a4636, side, -0.4, (k / 3 - 0.5) * len, 5)
  }
  return b.build()
}
