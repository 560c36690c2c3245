/** A crown of giant crystals on a dais of rock. */
import { Builder, lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { livingCrystals, softGlow } from '../light.ts'
import { rubble } from '../nature.ts'
import { count, crystal, fromFront, paving } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Arranges nine crystals in a half circle behind the champion and three larger ones at its middle,
 * with rubble around their feet. The crystals have a builder of their own because they share one
 * pulsing material; it must be filled before the mesh is made from it.
 */
const COLOURS = [0x9ef0ff, 0xc89aff, 0x7fd8ff] as const

export function crystalcrown({ b, extras, steps }: VenuePiece): void {
  const dais = lumpy(new THREE.CylinderGeometry(5.6, 6.2, 0.8, 12, 2), 0.1, 4)
  b.add(dais, 0x6d6a80, matrix(0, 0.05, 0), { shade: 0.25, jitter: 0.1 })
  b.cyl(4.8, 4.8, 0.03, 0x7a7890, 0, 0.445, 0, 24)
  paving(b, 0.465, 0x8a88a0, { from: 0, to: 4.75, rows: 4, length: 1.5, gap: 0.06, vary: 0.16 })

  const crystals = new Builder()
  for (const k of count(9)) {
    const angle = Math.PI / 2 + 0.15 + (k * (Math.PI - 0.3)) / 8
    const [x, z] = fromFront(angle, 5.1)
    // Sizes repeat after four and colours after three, so no two of the nine match in both.
    const s = 1.6 + ((3 * k) % 4) * 0.45
    // Half the height is 0.8·s, so an upright crystal's foot sinks to −0.05·s, inside the dais.
    crystal(crystals, x, 0.75 * s, z, s, COLOURS[k % 3]!, ((k % 3) - 1) * 0.2, angle)
    rubble(b, x, z, 0.42, 0.34 * s, 0x6d6a80)
  }
  for (const [x, z] of [
    [0, -4.8],
    [-1.1, -4.4],
    [1.1, -4.4],
  ] as const)
    rubble(b, x, z, 0.5, 0.8, 0x6d6a80)
  crystal(crystals, 0, 3.4, -4.8, 3.6, 0xb8f4ff)
  crystal(crystals, -1.5, 2.2, -4.4, 2.2, 0xc89aff, -0.35)
  crystal(crystals, 1.5, 2.2, -4.4, 2.2, 0x9ef0ff, 0.35)
  extras.push(livingCrystals(crystals, 1.3, steps))

  const aura = softGlow(new THREE.SphereGeometry(1.4, 20, 14), 0x9ef0ff, 0.25)
  aura.position.set(0, 4, -4.6)
  extras.push(aura)
  steps.push(t => {
    // The same 1.3 as the crystals' pace keeps both swelling together.
    aura.scale.setScalar(1 + 0.2 * Math.sin(1.3 * t))
  })
}
