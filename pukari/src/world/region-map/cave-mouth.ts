/** The caves into which rivers flow at the region's edge. */
import { times } from '../../engine/colour.ts'
import { Builder, hewn, matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'

/** Boulders that lean together around the dark, as wide as a stream. */
export function caveMouth(colour: number): Builder {
  const rocks = new Builder()
  for (let i = 0; i <= 8; i++) {
    const angle = (Math.PI * i) / 8
    const r = 1.9 + 0.4 * (i % 3)
    const boulder = hewn(new THREE.IcosahedronGeometry(r, 2), r, 0.26, i + 1)
    const at = matrix(4.3 * Math.cos(angle), 0.3 + 4.1 * Math.sin(angle), 0, i, 0.7 * i)
    rocks.add(boulder, times(colour, 0.94 + 0.06 * (i % 3)), at, { shade: 0.3 })
  }
  return rocks.add(new THREE.CircleGeometry(3.2, 18, 0, Math.PI), 0x0d0d12, matrix(0, -0.2, 0.6))
}
