import { type Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { count } from './shapes.ts'

const CORD = 0x3a3228
const UP = new THREE.Vector3(0, 1, 0)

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
  const from = new THREE.Vector3(x0, y0, z0)
  const to = new THREE.Vector3(x1, y1, z1)
  const pieces = Math.max(3, Math.round(Math.hypot(x1 - x0, z1 - z0) / 0.7))
  const points = count(pieces + 1).map(k => {
    const t = k / pieces
    const point = from.clone().lerp(to, t)
    point.y -= k % pieces ? sag * Math.sin(Math.PI * t) : 0
    return point
  })
  const heading = Math.atan2(z1 - z0, x1 - x0)
  for (const [k, point] of points.entries()) {
    if (k === 0) continue
    cord(b, points[k - 1]!, point)
    if (k === pieces) continue
    const pennant = new THREE.ConeGeometry(0.2, 0.42, 3).scale(1, 1, 0.12)
    // upside down, so that it turns the other way
    b.add(pennant, colours[k % colours.length]!, matrix(point.x, point.y - 0.24, point.z, Math.PI, heading))
  }
}

function cord(b: Builder, from: THREE.Vector3, to: THREE.Vector3): void {
  const along = to.clone().sub(from)
  const length = along.length()
  const turned = new THREE.Quaternion().setFromUnitVectors(UP, along.normalize())
  const middle = from.clone().lerp(to, 0.5)
  const place = new THREE.Matrix4().compose(middle, turned, new THREE.Vector3(1, 1, 1))
  b.add(new THREE.CylinderGeometry(0.015, 0.015, length, 3, 1, true), CORD, place)
}
