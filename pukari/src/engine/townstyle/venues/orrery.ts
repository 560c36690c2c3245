/** A plateau under the planets. */
import { solid } from '../../buildings.ts'
import { Builder, matrix } from '../../geometry.ts'
import { envMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial, softGlow } from '../light.ts'
import { count, fromRight, paving, ray, ring, SIDES, slab } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * The plateau, its star pattern and the corner columns go into b, and the lamps on the columns
 * into glow. planetarium() returns one group for extras and registers its own callbacks in the
 * steps array it is given. Those callbacks compute each pose directly from t, so they keep no
 * state between calls.
 */
const GOLD = 0xd7b25a

/**
 * The orbits repeat the radii of the three rings in planetarium(), so change both together. The
 * order counts as well: the index sets speed, starting angle and bobbing.
 */
const PLANETS = [
  { orbit: 3.2, r: 0.3, colour: 0x9ef0ff },
  { orbit: 2.4, r: 0.24, colour: 0xff9ec2 },
  { orbit: 1.6, r: 0.2, colour: 0xfff0a0 },
] as const

export function orrery({ b, glow, extras, steps }: VenuePiece): void {
  slab(b, 5.6, 5.9, 0.6, 0xe6e2f0, 0.05, 40)
  slab(b, 5.2, 5.2, 0.04, 0x3a3468, 0.36, 40)
  paving(b, 0.385, 0x47407a, { from: 0, to: 5.1, rows: 6, length: 0.95, gap: 0.04, vary: 0.3 })
  ring(b, 5.2, 0.36, GOLD, 0.05)
  ring(b, 2.3, 0.36, GOLD, 0.05)
  for (const k of count(5)) {
    b.add(ray(0.5, 0.04, 4.4), GOLD, matrix(0, 0.4, 0, 0, (k * 2 * Math.PI) / 5))
  }
  // stars lie scattered between the rays
  for (const k of count(22)) {
    // Multiples of 0.618 taken modulo 1 spread the radii evenly from 1.5 to 4.9 without a random
    // source, so the sky is the same each time. For k = 1 the radius is 1.5 + 0.618 * 3.4 = 3.6.
    const [x, z] = fromRight(2.4 * k, 1.5 + ((k * 0.618) % 1) * 3.4)
    for (const turn of [0, Math.PI / 2])
      b.add(ray(0.08, 0.02, 0.3), 0xfff0c0, matrix(x, 0.395, z, 0, k + turn))
  }

  for (const x of SIDES) {
    for (const z of SIDES) {
      b.cyl(0.3, 0.4, 3.4, 0xf1eef8, 4.2 * x, 2, 4.2 * z, 14, { shade: 0.12 })
      b.cyl(0.7, 0.8, 0.58, 0xe6e2f0, 4.2 * x, 0.05, 4.2 * z, 18)
      b.cyl(0.48, 0.54, 0.2, 0xe6e2f0, 4.2 * x, 0.46, 4.2 * z, 14)
      b.cyl(0.45, 0.45, 0.2, GOLD, 4.2 * x, 3.75, 4.2 * z, 14)
      glow.sphere(0.36, 0xfff0a0, 4.2 * x, 4.15, 4.2 * z, 1, 1, 1, 12)
    }
  }
  extras.push(planetarium(steps))
}

function planetarium(steps: VenuePiece['steps']): THREE.Group {
  const group = new THREE.Group()
  group.position.set(0, 6.4, -1.5)
  const orbits = new Builder()
  ring(orbits, 3.2, 0, GOLD, 0.07, Math.PI / 2, 56)
  ring(orbits, 2.4, 0, GOLD, 0.06, 0.4, 48)
  ring(orbits, 1.6, 0, 0xc8c2d8, 0.05, -0.5)
  // The rings are a mesh apart from sun and planets, so they can turn without carrying those
  // along.
  const rings = solid(orbits, envMaterial())
  const sun = softGlow(new THREE.SphereGeometry(0.6, 16, 12), 0xffe9a8, 0.95)
  group.add(rings, sun)
  steps.push(t => {
    rings.rotation.y = 0.15 * t
    sun.scale.setScalar(1 + 0.05 * Math.sin(2 * t))
  })
  for (const [i, { orbit, r, colour }] of PLANETS.entries()) {
    const planet = new THREE.Mesh(new THREE.SphereGeometry(r, 12, 8), emissiveMaterial(colour, colour, 0.5))
    group.add(planet)
    steps.push(t => {
      // Speeds are 0.5, 0.8 and 1.1, faster towards the sun; at t = 0 the planets stand at 0, 2
      // and 4 radians.
      const angle = t * (0.5 + 0.3 * i) + 2 * i
      // The factor i - 1 makes the outer and inner planets bob in opposite senses, while the
      // middle one stays level.
      planet.position.set(
        orbit * Math.cos(angle),
        0.4 * (i - 1) * Math.sin(0.7 * angle),
        orbit * Math.sin(angle),
      )
    })
  }
  return group
}
