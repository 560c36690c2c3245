/** A flat star, for signs and floors. */
import { THREE } from '../../engine/three.ts'

/** Lies in the plane of x and y, a point upwards. */
export function star(outer: number, inner: number, points = 5): THREE.BufferGeometry {
  const outline = Array.from({ length: 2 * points }, (_, i) => {
    const angle = (i * Math.PI) / points
    const r = i % 2 ? inner : outer
    return new THREE.Vector2(r * Math.sin(angle), r * Math.cos(angle))
  })
  return new THREE.ShapeGeometry(new THREE.Shape(outline))
}
