import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'

/** A crystal between four posts. */
export function shrineStone(color = 0xd8d0f0): THREE.BufferGeometry {
  const b = new Builder()
    .cyl(2.4, 2.6, 0.4, 0xb8b0a0, 0, 0.2, 0, 10)
    .add(new THREE.OctahedronGeometry(0.9), color, matrix(0, 2.2, 0, 0, 0, 0, 0.7, 1.6, 0.7))
  for (let i = 0; i < 4; i++) {
    const angle = Math.PI / 4 + (i * Math.PI) / 2
    b.box(0.4, 1.6, 0.4, 0xa8a090, 1.8 * Math.sin(angle), 1, 1.8 * Math.cos(angle))
  }
  return b.build()
}
