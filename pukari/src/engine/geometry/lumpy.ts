/** Makes smooth bodies uneven. */
import { THREE } from '../three.ts'

/**
 * Bulges a geometry about its origin, for rocks and leaves. One without an index is changed in place; `smooth`
 * rounds the shading off.
 */
export function lumpy(
  geometry: THREE.BufferGeometry,
  amount = 0.15,
  seed = 1,
  smooth = true,
): THREE.BufferGeometry {
  const body = geometry.index ? geometry.toNonIndexed() : geometry
  const position = body.getAttribute('position')
  // corners that meet may differ in their last digits: they move together, or the surface would crack
  const factors = new Map<string, number>()
  for (let i = 0; i < position.count; i++) {
    const x = position.getX(i)
    const y = position.getY(i)
    const z = position.getZ(i)
    const key = placeKey(x, y, z)
    let factor = factors.get(key)
    if (factor === undefined) {
      const wave = Math.sin(3.1 * x + seed) * Math.cos(2.7 * y + 1.7 * seed) * Math.sin(3.3 * z + 0.3 * seed)
      factor = 1 + wave * amount
      factors.set(key, factor)
    }
    position.setXYZ(i, x * factor, y * factor, z * factor)
  }
  body.computeVertexNormals()
  return smooth ? smoothNormals(body) : body
}

/** Gives all corners that meet at a place the same normal. */
export function smoothNormals(geometry: THREE.BufferGeometry): THREE.BufferGeometry {
  const position = geometry.getAttribute('position')
  const normal = geometry.getAttribute('normal')
  const sums = new Map<string, THREE.Vector3>()
  const places = Array.from({ length: position.count }, (_, i) => {
    const key = placeKey(position.getX(i), position.getY(i), position.getZ(i))
    const sum = sums.get(key) ?? new THREE.Vector3()
    sums.set(key, sum)
    sum.x += normal.getX(i)
    sum.y += normal.getY(i)
    sum.z += normal.getZ(i)
    return sum
  })
  for (const sum of sums.values()) sum.normalize()
  for (const [i, { x, y, z }] of places.entries()) normal.setXYZ(i, x, y, z)
  return geometry
}

/** The same for all points within a millimetre's rounding. */
function placeKey(x: number, y: number, z: number): string {
  return `${Math.round(x * 1000)},${Math.round(y * 1000)},${Math.round(z * 1000)}`
}
