/** A ring of four coils between which lightning jumps. */
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { glowMesh, softGlow } from '../light.ts'
import { count, onRing, type Point, paving, rod, SIDES, slab } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Floor, warning plate and coils are merged into b, while the orbs and the arcs are separate
 * meshes in extras, each with its own callback in steps. The constant is the height of both, so
 * arcs and orbs stay level. lightning() draws at height 0 and the caller lifts the result, which
 * lets the callback shake an arc by its y position alone. The corner list feeds the coils first
 * and then the pairs that the arcs join.
 */
const CAP = 5.9

type Corner = readonly [x: number, z: number]

export function tesla({ b, extras, steps }: VenuePiece): void {
  slab(b, 5.6, 5.9, 0.7, 0x4a4f5a, 0.05, 24)
  slab(b, 4.9, 4.9, 0.04, 0x22262d, 0.41, 24)
  paving(b, 0.44, 0x2f343d, { from: 1.5, to: 4.85, rows: 3, length: 1.6, gap: 0.04, vary: 0.2 })
  for (const k of count(24)) {
    const stripe = new THREE.BoxGeometry(0.9, 0.06, 0.3)
    b.add(stripe, k % 2 ? 0xffe14d : 0x22252c, onRing((k * Math.PI) / 12, 5.3, 0.42))
  }
  // With three sides the cylinder is a triangular plate. The bolt must get the same turn of 0.3,
  // and sits just above the plate's top at 0.47.
  const warning = new THREE.CylinderGeometry(1.4, 1.4, 0.04, 3)
  b.add(warning, 0xffe14d, matrix(0, 0.45, 0, 0, 0.3))
  b.add(bolt(), 0x22252c, matrix(0, 0.475, 0, 0, 0.3))

  // The outer loop runs over z and the inner one over x, so the order is back left, back right,
  // front left, front right. The destructuring further down depends on it.
  const corners = SIDES.flatMap(z => SIDES.map(x => [4.2 * x, 4.2 * z] as const))
  for (const [i, [x, z]] of corners.entries()) {
    b.cyl(1, 1.15, 0.62, 0x4a4f5a, x, 0.05, z, 16)
    b.cyl(0.7, 0.9, 0.6, 0x3a3e46, x, 0.6, z, 12)
    b.cyl(0.76, 0.78, 0.1, 0xffe14d, x, 0.87, z, 12)
    b.cyl(0.5, 0.6, 0.2, 0x2c3038, x, 0.98, z, 12)
    b.cyl(0.25, 0.32, 4.6, 0xb86a3a, x, 3.1, z, 12)
    for (const turn of count(7)) {
      // The windings narrow from 0.42 to 0.3 as the core does.
      const winding = new THREE.TorusGeometry(0.42 - 0.02 * turn, 0.08, 6, 18)
      b.add(winding, 0xd8894a, matrix(x, 1.4 + 0.5 * turn, z, Math.PI / 2))
    }
    b.add(new THREE.TorusGeometry(0.85, 0.24, 10, 24), 0xc8ccd4, matrix(x, 5.5, z, Math.PI / 2))
    b.cyl(0.7, 0.5, 0.2, 0x8a909a, x, 5.5, z, 16)
    const orb = softGlow(new THREE.SphereGeometry(0.5, 14, 10), 0xbfe6ff, 0.9)
    orb.position.set(x, CAP, z)
    extras.push(orb)
    steps.push(t => {
      orb.scale.setScalar(1 + 0.15 * Math.sin(9 * t + 2 * i))
    })
  }

  // the front stays open
  const [backLeft, backRight, frontLeft, frontRight] = corners
  const gaps = [
    [backLeft, backRight],
    [backLeft, frontLeft],
    [backRight, frontRight],
  ] as const
  for (const [i, [from, to]] of gaps.entries()) {
    const arc = glowMesh(lightning(from!, to!), 0xd8f0ff, 0.7)
    arc.position.y = CAP
    extras.push(arc)
    steps.push(t => {
      // Lit for about 44 percent of each cycle. The shift of 2.1 is close to a third of a turn, so
      // the three arcs flash one after another with some overlap.
      arc.visible = Math.sin(5 * t + 2.1 * i) > 0.2
      arc.position.y = CAP + 0.2 * Math.sin(23 * t + i)
    })
  }
}

/** A jagged line between two coils, at height 0. */
function lightning([x0, z0]: Corner, [x1, z1]: Corner): THREE.BufferGeometry {
  const b = new Builder()
  const joints = 10
  const points = count(joints + 1).map((i): Point => {
    const t = i / joints
    // Both ends stay exact, so that the arc meets its coils; only the inner joints are displaced.
    if (i % joints === 0) return [x0 + (x1 - x0) * t, 0, z0 + (z1 - z0) * t]
    // Odd joints go up and even ones down, by an amount that varies with i. Joint 1 gets 0.34 *
    // 1.018 = 0.35, joint 2 gets -0.3 * 0.636 = -0.19.
    const up = (i % 2 ? 0.34 : -0.3) * (0.4 + ((i * 0.618) % 1))
    const aside = 0.5 * (((i * 0.414) % 1) - 0.5)
    return [x0 + (x1 - x0) * t + aside, up, z0 + (z1 - z0) * t + aside]
  })
  for (const i of count(joints)) rod(b, points[i]!, points[i + 1]!, 0.05, 0xffffff)
  return b.build()
}

/** The sign on the warning plate, lying flat. */
function bolt(): THREE.BufferGeometry {
  const outline = new THREE.Shape()
    .moveTo(0.12, 0.62)
    .lineTo(-0.3, -0.02)
    .lineTo(-0.03, -0.02)
    .lineTo(-0.14, -0.46)
    .lineTo(0.3, 0.16)
    .lineTo(0.03, 0.16)
  // The turn sends the shape's up direction to -z and makes its face look upwards.
  return new THREE.ShapeGeometry(outline).rotateX(-Math.PI / 2).translate(0, 0, 0.1)
}
