/** Cuts flat faces into a round body about its origin, as frost and falls do with boulders. */
import { createRng } from '../../core/rng.ts'
import { THREE } from '../three.ts'
import { smoothNormals } from './lumpy.ts'

/** Each cut takes away up to the share `depth` of the radius `r`. */
export function hewn(
  geometry: THREE.BufferGeometry,
  r: number,
  depth: number,
  seed: number,
): THREE.BufferGeometry {
  const { next } = createRng(`hewn:${seed}`)
  const cuts = Array.from({ length: 11 }, (_, i) => {
    // spread evenly around the body, but never quite
    const y = 1 - (2 * (i + 0.5)) / 11
    const angle = 2.39996 * i + next()
    const ring = Math.sqrt(1 - y * y)
    const way = new THREE.Vector3(ring * Math.cos(angle), y + 0.4 * (next() - 0.5), ring * Math.sin(angle))
    return { way: way.normalize(), reach: r * (1 - depth * (0.35 + 0.65 * next())) }
  })
  const body = geometry.index ? geometry.toNonIndexed() : geometry
  const position = body.getAttribute('position')
  const corner = new THREE.Vector3()
  for (let i = 0; i < position.count; i++) {
    corner.fromBufferAttribute(position, i)
    for (const { way, reach } of cuts) {
      const beyond = corner.dot(way) - reach
      if (beyond > 0) corner.addScaledVector(way, -beyond)
    }
    position.setXYZ(i, corner.x, corner.y, corner.z)
  }
  body.computeVertexNormals()
  return smoothNormals(body)
}
