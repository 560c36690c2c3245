/** Measures the figure that gear is made for. */
import { THREE } from '../../three.ts'

/** Hangs a shape on a bone. A figure that lacks the bone goes without. */
export type Wear = (
  bone: string,
  geometry: THREE.BufferGeometry,
  colour: number,
  place?: THREE.Matrix4,
) => void

/** Dark rims, which need no dark edge around them. */
export const FRAME = 0x2a2d36

/** The box around the part of a shape that lies between two heights, and hangs on one bone where it is given. */
export function boxOf(
  geometry: THREE.BufferGeometry,
  low = -Infinity,
  high = Infinity,
  bone?: number,
): THREE.Box3 {
  const box = new THREE.Box3()
  const bones = geometry.getAttribute('skinIndex')
  eachPlace(geometry, (place, i) => {
    if (bone !== undefined && bones.getX(i) !== bone) return
    if (place.y >= low && place.y <= high) box.expandByPoint(place)
  })
  return box
}

const place = new THREE.Vector3()

function eachPlace(geometry: THREE.BufferGeometry, visit: (place: THREE.Vector3, i: number) => void): void {
  const places = geometry.getAttribute('position')
  for (let i = 0; i < places.count; i++) visit(place.fromBufferAttribute(places, i), i)
}

/** A place on a surface, and where out is. */
export interface Spot {
  at: THREE.Vector3
  out: THREE.Vector3
}

/**
 * Where a band lies that is pulled tight around shapes, in `steps` spots from the front over the left. It passes round
 * `middle`, tilted back by an angle in radians, and touches what lies within `reach` above and below it.
 */
export function roundAbout(
  shapes: readonly THREE.BufferGeometry[],
  middle: THREE.Vector3,
  tilt: number,
  reach: number,
  steps = 28,
): Spot[] {
  const level = new THREE.Quaternion().setFromEuler(new THREE.Euler(-tilt, 0, 0))
  const back = level.clone().invert()
  const angles = Array.from({ length: steps }, (_, i) => (2 * Math.PI * i) / steps)
  const far = angles.map(() => 0)
  const touch = (x: number, z: number) => {
    for (const [i, angle] of angles.entries()) {
      far[i] = Math.max(far[i]!, x * Math.sin(angle) + z * Math.cos(angle))
    }
  }
  for (const shape of shapes) {
    const places: THREE.Vector3[] = []
    eachPlace(shape, place => places.push(place.clone().sub(middle).applyQuaternion(back)))
    for (const { x, y, z } of places) if (Math.abs(y) < reach) touch(x, z)
    // large triangles have no corner near the band
    const corners = shape.getIndex()!
    for (let i = 0; i < corners.count; i++) {
      const a = places[corners.getX(i)]!
      const b = places[corners.getX(i % 3 === 2 ? i - 2 : i + 1)]!
      if (a.y < 0 === b.y < 0) continue
      const share = a.y / (a.y - b.y)
      touch(a.x + (b.x - a.x) * share, a.z + (b.z - a.z) * share)
    }
  }
  return angles.map((angle, i) => {
    const along = (far[(i + 1) % steps]! - far.at(i - 1)!) / (2 * angles[1]!)
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)]
    const at = new THREE.Vector3(far[i]! * sin + along * cos, 0, far[i]! * cos - along * sin)
    return {
      at: at.applyQuaternion(level).add(middle),
      out: new THREE.Vector3(sin, 0, cos).applyQuaternion(level),
    }
  })
}

const ray = new THREE.Raycaster()

/** The outermost spot of a surface in a direction from a point inside; none where there is nothing. */
export function outermost(
  geometry: THREE.BufferGeometry,
  inside: THREE.Vector3,
  out: THREE.Vector3,
): Spot | undefined {
  ray.set(inside.clone().addScaledVector(out, 2), out.clone().negate())
  const hit = ray.intersectObject(new THREE.Mesh(geometry))[0]
  return hit && { at: hit.point, out }
}
