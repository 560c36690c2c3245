/** A throne before a wall of ice. */
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { ice, softGlow } from '../light.ts'
import { rubble } from '../nature.ts'
import { count, crystal, fromFront, paving, ray, ring, SIDES, slab } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * The floor is built straight into b, but the ice wall, the throne and its snowflake are gathered
 * in a second builder, frozen, because they become one mesh through ice() and go to extras. A
 * glowing ball at the top crystal is a further extra, and its pulse is added to steps. Rubble
 * round the wall stays in b with the floor.
 */
export function icethrone({ b, extras, steps }: VenuePiece): void {
  slab(b, 5.6, 6, 0.6, 0x6f9ab8, 0.05, 10)
  slab(b, 5, 5, 0.03, 0x86b4d0, 0.36, 10)
  paving(b, 0.38, 0x9cc8e2, { from: 0, to: 4.7, rows: 4, length: 1.7, gap: 0.05, vary: 0.1 })
  for (const k of count(10)) b.add(ray(0.12, 0.03, 4.8), 0xd8eef8, matrix(0, 0.39, 0, 0, (k * Math.PI) / 10))
  ring(b, 2.4, 0.4, 0xd8eef8, 0.08, Math.PI / 2, 10)

  const frozen = new Builder()
  for (const k of count(11)) {
    // Eleven crystals run from a quarter turn to three quarters in steps of 18 degrees, which
    // closes the back half and leaves the front open.
    const angle = Math.PI / 2 + (k * Math.PI) / 10
    const [x, z] = fromFront(angle, k % 2 ? 5.4 : 5)
    // Sizes cycle through 1.3, 1.65, 2 and 2.35; the height of 0.7 * s above grows with them.
    const s = 1.3 + ((5 * k) % 4) * 0.35
    crystal(frozen, x, 0.7 * s, z, s, k % 2 ? 0xbfe9ff : 0xe6f8ff, ((k % 3) - 1) * 0.15, angle)
    rubble(b, x, z, 0.36, 0.5, 0xeaf6fc)
  }
  frozen
    .box(2.6, 0.8, 1.6, 0xd8eef8, 0, 0.7, -4, 0, { shade: 0.2 })
    .box(2.6, 3.6, 0.5, 0xbfe9ff, 0, 2.3, -4.6, 0, { shade: 0.25 })
  for (const side of SIDES) {
    frozen.box(0.4, 1.3, 1.4, 0xd8eef8, side * 1.2, 1.3, -4)
    crystal(frozen, side * 1.1, 4.6, -4.6, 1.2, 0xe6f8ff, side * 0.25)
  }
  crystal(frozen, 0, 5, -4.6, 1.6, 0xffffff)
  // a snowflake on the back rest
  for (const k of count(3)) frozen.add(flakeArm(), 0xffffff, matrix(0, 2.7, -4.33, 0, 0, (k * Math.PI) / 3))
  extras.push(ice(frozen, 0.88))

  const shine = softGlow(new THREE.SphereGeometry(0.5, 14, 10), 0xbfe9ff, 0.6)
  shine.position.set(0, 5, -4.4)
  extras.push(shine)
  steps.push(t => {
    shine.scale.setScalar(1 + 0.25 * Math.sin(1.7 * t))
  })
}

/** Two opposite arms, upright. */
function flakeArm(): THREE.BufferGeometry {
  const b = new Builder().box(0.1, 1.9, 0.05, 0xffffff, 0, 0, 0)
  for (const up of SIDES) {
    for (const side of SIDES) {
      // Shifted up by half its length, so that the later turn pivots on the twig's foot.
      const twig = new THREE.BoxGeometry(0.07, 0.4, 0.05).translate(0, 0.2, 0)
      // The lower pair is turned by a further half circle, so both pairs point away from the
      // centre.
      b.add(twig, null, matrix(0, 0.5 * up, 0, 0, 0, up > 0 ? 0.8 * side : Math.PI + 0.8 * side))
    }
  }
  return b.build()
}
