/** The field in the middle of every stage, and the lines on it. */
import { mergeGeometries } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'

/** Metres. */
export const FIELD = 8.5
const RING = { inner: 1.9, outer: 2.15 }
const LINE = 0.15
/** The middles of the rings in which the creatures stand, and the way from one to the other. */
const SPOT = new THREE.Vector2(2.6, -2.4)
const AXIS = Math.atan2(-SPOT.y, SPOT.x)

export const lying = (shape: THREE.BufferGeometry): THREE.BufferGeometry => shape.rotateX(-Math.PI / 2)

export function disc(r: number, y: number, material: THREE.Material, segments = 64): THREE.Mesh {
  const mesh = new THREE.Mesh(lying(new THREE.CircleGeometry(r, segments)), material)
  mesh.position.y = y
  mesh.receiveShadow = true
  return mesh
}

/** `light` is how bright the chalk looks, from 0 to 1. */
export function fieldLines(light: number): THREE.Mesh {
  const reach = SPOT.length()
  const parts: THREE.BufferGeometry[] = [new THREE.RingGeometry(FIELD - 0.45, FIELD - 0.3, 72)]
  // the line stops at the rings: where two layers of chalk lie, it would be brighter
  for (const side of [-1, 1]) {
    parts.push(new THREE.RingGeometry(RING.inner, RING.outer, 48).translate(side * reach, 0, 0))
    const [from, to] = [reach + RING.outer, FIELD - 0.45]
    parts.push(new THREE.PlaneGeometry(to - from, LINE).translate((side * (from + to)) / 2, 0, 0))
  }
  parts.push(new THREE.PlaneGeometry(2 * (reach - RING.outer), LINE))
  const material = new THREE.MeshBasicMaterial({
    color: new THREE.Color().setScalar(light),
    transparent: true,
    opacity: 0.5,
    depthWrite: false,
  })
  const lines = new THREE.Mesh(lying(mergeGeometries(parts)), material)
  lines.rotation.y = AXIS
  lines.position.y = 0.026
  return lines
}
