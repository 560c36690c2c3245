/** Pennants over the streets. */
import { type Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { count, type Point, rod } from './shapes.ts'

const CORD = 0x3a3228

/** Hangs a line of pennants between two points; its middle lies `sag` metres below the straight line. */
export function bunting(
  b: Builder,
  colours: readonly number[],
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
  sag = 0.8,
): void {
  const pieces = Math.max(3, Math.round(Math.hypot(x1 - x0, z1 - z0) / 0.7))
  const points = count(pieces + 1).map((k): Point => {
    const t = k / pieces
    const fall = k % pieces ? sag * Math.sin(Math.PI * t) : 0
    return [x0 + (x1 - x0) * t, y0 + (y1 - y0) * t - fall, z0 + (z1 - z0) * t]
  })
  const heading = Math.atan2(z1 - z0, x1 - x0)
  for (const k of count(pieces)) rod(b, points[k]!, points[k + 1]!, 0.015, CORD, 3)
  for (const [k, [x, y, z]] of points.slice(0, -1).entries()) {
    if (k === 0) continue
    const pennant = new THREE.ConeGeometry(0.2, 0.42, 3).scale(1, 1, 0.12).toNonIndexed()
    // flat, like cloth
    pennant.computeVertexNormals()
    // upside down, so that it turns the other way
    b.add(pennant, colours[k % colours.length]!, matrix(x, y - 0.24, z, Math.PI, heading))
  }
}
