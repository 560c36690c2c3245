/** An open temple on which the moon rests. */
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial, halo } from '../light.ts'
import { count, crescent, fromFront, halfRing, paving, slab } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Floor, columns, half ring and the moon's post are static and go into b. The moon is a group in
 * extras, so that one callback in steps can lift sickle and shimmer together while it also changes
 * the shimmer's opacity.
 */
const SILVER = 0xc9cfe0

export function moontemple({ b, extras, steps }: VenuePiece): void {
  slab(b, 5.6, 5.9, 0.6, 0xe6e8f0, 0.05, 40)
  // The floor layers rise in small steps, 0.365, 0.385 and 0.4, so that no two surfaces coincide
  // and flicker. The two paved bands leave 2.2 to 2.7 free for the silver ring.
  b.cyl(4.6, 4.6, 0.03, 0x274e86, 0, 0.365, 0, 40)
  paving(b, 0.385, 0x2f5c9a, { from: 0, to: 2.2, rows: 2, length: 1, gap: 0.04, vary: 0.2 })
  paving(b, 0.385, 0x2f5c9a, { from: 2.7, to: 4.55, rows: 2, length: 1.2, gap: 0.04, vary: 0.2 })
  b.add(new THREE.RingGeometry(2.2, 2.7, 40).rotateX(-Math.PI / 2), SILVER, matrix(0, 0.4, 0))

  for (const k of count(7)) {
    // Seven columns stand 30 degrees apart round the back half; k = 3 is the one straight behind.
    const angle = Math.PI / 2 + (k * Math.PI) / 6
    const [x, z] = fromFront(angle, 5)
    b.cyl(0.3, 0.36, 4.4, 0xf4f6fb, x, 2.6, z, 14, { shade: 0.12 })
    b.cyl(0.42, 0.48, 0.22, SILVER, x, 0.46, z, 14)
    b.box(0.8, 0.25, 0.8, SILVER, x, 4.9, z, angle)
  }
  // the half ring lies over the back
  b.add(halfRing(5, 0.28, 8, 28), 0xe0e6ff, matrix(0, 5.1, 0, -Math.PI / 2))
  // a bracket on the column carries the moon's post
  b.add(new THREE.CylinderGeometry(0.354, 0.2, 0.7, 4), SILVER, matrix(0, 4.05, -4.8, 0, Math.PI / 4))
  // The four-sided bracket has radius 0.354, which makes a square of side 0.354 * √2 = 0.5, the
  // width of this post. Its top at 4.4 is where the post begins.
  b.box(0.5, 1.7, 0.5, SILVER, 0, 5.25, -4.8)
  b.box(0.7, 0.14, 0.7, 0xf4f6fb, 0, 6.05, -4.8)

  const moon = new THREE.Group()
  const sickle = new THREE.Mesh(crescent(1.6, 1.25, 0.7, 0.3), emissiveMaterial(0xf6f2d8, 0xe8e0a8, 0.7))
  sickle.rotation.z = 0.5
  sickle.castShadow = true
  const shimmer = halo(2.6, 0xc8d4ff, 0.25)
  shimmer.position.z = -0.1
  moon.add(sickle, shimmer)
  moon.position.set(0, 7.6, -4.8)
  extras.push(moon)
  steps.push(t => {
    // Set from the fixed height 7.6 each time, so the drift never adds up.
    moon.position.y = 7.6 + 0.2 * Math.sin(0.8 * t)
    shimmer.material.opacity = 0.2 + 0.08 * Math.sin(1.4 * t)
  })
}
