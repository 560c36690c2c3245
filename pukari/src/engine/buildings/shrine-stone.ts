/** A crystal between four posts. */
import { times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'

export function shrineStone(color = 0xd8d0f0): THREE.BufferGeometry {
  const stone = 0xb8b0a0
  const b = new Builder()
    .cyl(2.4, 2.6, 0.4, stone, 0, 0.2, 0, 10, { jitter: 0.06 })
    .cyl(1.1, 1.3, 0.3, times(stone, 0.9), 0, 0.5, 0, 10)
    .add(new THREE.OctahedronGeometry(0.9), color, matrix(0, 2.2, 0, 0, 0, 0, 0.7, 1.6, 0.7))
  for (let i = 0; i < 4; i++) {
    // Posts stand on the diagonals, and the same angle as yaw turns each to face the centre.
    const angle = Math.PI / 4 + (i * Math.PI) / 2
    const [x, z] = [1.8 * Math.sin(angle), 1.8 * Math.cos(angle)]
    b.box(0.4, 1.6, 0.4, 0xa8a090, x, 1, z, angle)
    b.box(0.5, 0.12, 0.5, stone, x, 1.84, z, angle)
    // Deeper than the post by 0.03, so the coloured inlay shows on its inner and outer faces.
    b.box(0.14, 0.5, 0.43, color, x, 1.25, z, angle)
    const splinter = new THREE.OctahedronGeometry(0.22).scale(0.7, 1.7, 0.7)
    b.add(
      splinter,
      color,
      matrix(1.05 * Math.cos(angle + 0.78), 1.5 + 0.3 * (i % 2), 1.05 * Math.sin(angle + 0.78)),
    )
  }
  return b.build()
}
