/** Soft and flat shapes that gear consists of. */
import { THREE } from '../../three.ts'
import type { Spot } from './wearer.ts'

/** Something stuffed: a box with round sides; the greater `edge`, the sharper its edges. */
export function cushion(width: number, height: number, depth: number, edge = 4): THREE.BufferGeometry {
  const box = new THREE.BoxGeometry(2, 2, 2, 4, 4, 3)
  const position = box.getAttribute('position')
  const normal = box.getAttribute('normal')
  const place = new THREE.Vector3()
  for (let i = 0; i < position.count; i++) {
    place.fromBufferAttribute(position, i)
    const size =
      (Math.abs(place.x) ** edge + Math.abs(place.y) ** edge + Math.abs(place.z) ** edge) ** (1 / edge)
    place.divideScalar(size)
    position.setXYZ(i, (place.x * width) / 2, (place.y * height) / 2, (place.z * depth) / 2)
    const slope = (value: number, extent: number) =>
      (Math.sign(value) * Math.abs(value) ** (edge - 1)) / extent
    place.set(slope(place.x, width), slope(place.y, height), slope(place.z, depth)).normalize()
    normal.setXYZ(i, place.x, place.y, place.z)
  }
  return box
}

/** Across a band: how far out and how far aside its surface runs, in thicknesses and half widths, and where that looks. */
const PROFILE = [
  [-0.4, 1, 0.2, 1],
  [0.7, 0.9, 0.8, 0.6],
  [1, 0, 1, 0],
  [0.7, -0.9, 0.8, -0.6],
  [-0.4, -1, 0.2, -1],
] as const

/** A flat band that lies on a row of spots; a closed one ends where it began. */
export function band(
  spots: readonly Spot[],
  width: number,
  thick: number,
  isClosed = false,
): THREE.BufferGeometry {
  const positions: number[] = []
  const normals: number[] = []
  const index: number[] = []
  const [along, aside, point] = [new THREE.Vector3(), new THREE.Vector3(), new THREE.Vector3()]
  const count = spots.length
  for (const [i, { at, out }] of spots.entries()) {
    const next = spots[isClosed ? (i + 1) % count : Math.min(i + 1, count - 1)]!
    const last = spots[isClosed ? (i + count - 1) % count : Math.max(i - 1, 0)]!
    aside.crossVectors(out, along.subVectors(next.at, last.at)).normalize()
    for (const [far, side, up, sideways] of PROFILE) {
      point
        .copy(at)
        .addScaledVector(out, far * thick)
        .addScaledVector(aside, (side * width) / 2)
      positions.push(point.x, point.y, point.z)
      point.copy(out).multiplyScalar(up).addScaledVector(aside, sideways).normalize()
      normals.push(point.x, point.y, point.z)
    }
    if (!isClosed && i === count - 1) break
    const [here, there] = [i * PROFILE.length, ((i + 1) % count) * PROFILE.length]
    for (let j = 1; j < PROFILE.length; j++) {
      index.push(here + j - 1, here + j, there + j, here + j - 1, there + j, there + j - 1)
    }
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(positions, 3))
  geometry.setAttribute('normal', new THREE.Float32BufferAttribute(normals, 3))
  return geometry.setIndex(index)
}
