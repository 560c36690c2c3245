/** Makes one geometry of many. */
import { THREE } from '../three.ts'

/** Merges geometries that have normals into one without an index, white where they carry no colours, and frees them. */
export function mergeGeometries(list: readonly THREE.BufferGeometry[]): THREE.BufferGeometry {
  const parts = list.map(part => (part.index ? part.toNonIndexed() : part))
  const length = parts.reduce((sum, part) => sum + part.getAttribute('position').count * 3, 0)
  const merged = new THREE.BufferGeometry()
  for (const name of ['position', 'normal', 'color']) {
    const values = new Float32Array(length)
    let at = 0
    for (const part of parts) {
      const end = at + part.getAttribute('position').count * 3
      const attribute = part.getAttribute(name)
      if (attribute) values.set(attribute.array, at)
      else values.fill(1, at, end)
      at = end
    }
    merged.setAttribute(name, new THREE.BufferAttribute(values, 3))
  }
  for (const part of list) part.dispose()
  merged.computeBoundingBox()
  merged.computeBoundingSphere()
  return merged
}
