/** A ring of lava round a giant's anvil. */
import { type Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { fire, glowMesh } from '../light.ts'
import { bent, count, onRing, paving, SIDES, slab, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Static stonework goes into the builder b, while what moves or glows takes another route: the
 * lava mesh is pushed to extras, and its pulse is a callback in steps that receives a time t. The
 * four bowls and their fires share the corners at 4.2, but bowl() knows nothing of the flames.
 * Their height of 2.5 is set here, so a bowl made taller needs the same change in the fire call.
 */
export function forge({ b, extras, flames, steps }: VenuePiece): void {
  slab(b, 5.6, 6, 0.7, 0x2e2626, 0.05, 8)
  paving(b, 0.41, 0x382e2c, { from: 2.5, to: 4.1, rows: 2, length: 1.5, vary: 0.3 })
  for (const k of count(8)) {
    const stone = new THREE.BoxGeometry(3.8, 0.1, 0.4)
    b.add(stone, varied(0x4a3a36, k, 0.2), onRing((k * Math.PI) / 4, 2.3, 0.42))
  }
  // Eight segments make the torus an octagon, and the eighth-of-pi turn puts its flat sides square
  // to the axes. Scaling comes after the ring is laid down, since only then is y its thickness.
  const channel = new THREE.TorusGeometry(4.5, 0.22, 4, 8)
    .rotateZ(Math.PI / 8)
    .rotateX(Math.PI / 2)
    .scale(1, 0.35, 1)
  const lava = glowMesh(channel, 0xff6a2a, 0.9)
  lava.position.y = 0.44
  extras.push(lava)
  steps.push(t => {
    // Swings between 0.6 and 0.9.
    lava.material.opacity = 0.75 + 0.15 * Math.sin(2 * t)
  })

  for (const x of SIDES) for (const z of SIDES) bowl(b, 4.2 * x, 4.2 * z)
  for (const x of SIDES) for (const z of SIDES) fire(flames, 4.2 * x, 2.5, 4.2 * z, 1.3, steps)
  anvil(b)
}

function bowl(b: Builder, x: number, z: number): void {
  b.cyl(0.35, 0.55, 2, 0x3a2e2a, x, 1.2, z, 6, { shade: 0.25 })
  b.cyl(0.9, 1.05, 0.68, 0x2e2626, x, 0.05, z, 8)
  b.cyl(0.62, 0.7, 0.22, 0x4a3a36, x, 0.5, z, 6)
  b.cyl(0.9, 0.4, 0.6, 0x5a4a44, x, 2.4, z, 12, { shade: 0.35 })
  b.add(new THREE.TorusGeometry(0.88, 0.07, 5, 18), 0x7a665c, matrix(x, 2.7, z, Math.PI / 2))
  // At radius 0.8 the disc just fits inside the rim, whose inner edge is 0.88 - 0.07 = 0.81.
  b.cyl(0.8, 0.8, 0.04, 0xd8502a, x, 2.7, z, 12)
}

function anvil(b: Builder): void {
  const z = -4.1
  b.box(1.4, 0.9, 1, 0x3a3434, 0, 0.9, z, 0, { shade: 0.2 })
  b.box(1.7, 0.25, 1.3, 0x332c2c, 0, 0.52, z)
  b.cyl(0.62, 0.42, 0.3, 0x3a3434, 0, 1.8, z, 8)
  b.box(0.6, 0.7, 0.5, 0x2a2626, 0, 1.6, z)
  b.box(2.4, 0.5, 0.9, 0x4a4446, 0, 2.15, z)
  b.box(2.3, 0.04, 0.8, 0x7d767a, 0, 2.41, z)
  // The horn starts at x 1.15, a little inside the body, which ends at 1.2, so no gap shows at the
  // joint.
  const horn = bent(
    [
      [1.15, 2.15, z],
      [1.62, 2.16, z - 0.05],
      [2.15, 2.28, z - 0.42],
    ],
    { from: 0.42, to: 0.03, sides: 8 },
  )
  b.add(horn, 0x4a4446)
  b.box(0.16, 1.4, 0.16, 0x6a4a32, -0.6, 2.9, z)
  b.box(0.7, 0.4, 0.4, 0x2a2626, -0.6, 3.6, z)
  for (const side of SIDES) b.box(0.08, 0.44, 0.44, 0x7d767a, -0.6 + side * 0.33, 3.6, z)
}
