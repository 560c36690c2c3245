/** Places a part. */
import { THREE } from '../three.ts'

const position = new THREE.Vector3()
const rotation = new THREE.Quaternion()
const euler = new THREE.Euler()
const scale = new THREE.Vector3()

/** Scales, then turns by Rx·Ry·Rz (radians), then moves. */
export function matrix(x = 0, y = 0, z = 0, rx = 0, ry = 0, rz = 0, sx = 1, sy = sx, sz = sx): THREE.Matrix4 {
  return new THREE.Matrix4().compose(
    position.set(x, y, z),
    rotation.setFromEuler(euler.set(rx, ry, rz, 'XYZ')),
    scale.set(sx, sy, sz),
  )
}
