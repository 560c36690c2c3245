/** An altar of marble, carried by clouds. */
import { type Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial, softGlow } from '../light.ts'
import { puff } from '../nature.ts'
import { count, fromFront, paving, SIDES, slab } from '../shapes.ts'
import { statue, wing } from '../statue.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Lays a round floor in thin layers, surrounds it with clouds except towards the player, and puts
 * two winged figures behind the champion. These go into the shared builder and stand still once
 * merged. The halo and the column of light have materials of their own, so they join the extras,
 * and a single step moves the halo.
 */
const GOLD = 0xd8b04a

export function cloudaltar({ b, extras, steps }: VenuePiece): void {
  slab(b, 5.4, 5.6, 0.6, 0xffffff, 0.05, 40)
  b.cyl(4.8, 4.8, 0.03, 0xe0d0de, 0, 0.365, 0, 40)
  paving(b, 0.385, 0xf2e6f0, { from: 0, to: 3.6, rows: 3, length: 1.2, gap: 0.04, vary: 0.06 })
  paving(b, 0.385, 0xf2e6f0, { from: 3.9, to: 4.75, rows: 1, length: 1.4, gap: 0.04, vary: 0.06 })
  b.add(new THREE.RingGeometry(3.6, 3.9, 48).rotateX(-Math.PI / 2), GOLD, matrix(0, 0.41, 0))
  for (const k of count(16)) {
    const angle = (k * Math.PI) / 8
    // Keeps the front open: k = 0, 1 and 15 drop out, as cos 22.5° = 0.92, while k = 2 with cos
    // 45° = 0.71 stays.
    if (Math.cos(angle) > 0.85) continue
    const [x, z] = fromFront(angle, 5.7)
    cloud(b, 0.8 + 0.25 * (k % 3), x, z, k)
  }
  for (const side of SIDES) guardian(b, side)

  const halo = new THREE.Mesh(
    new THREE.TorusGeometry(2.2, 0.14, 8, 48),
    emissiveMaterial(0xffd27a, 0xffb83a, 0.8),
  )
  halo.position.set(0, 6.4, -1.5)
  halo.rotation.x = Math.PI / 2
  const column = softGlow(new THREE.CylinderGeometry(2.1, 2.1, 5.6, 32, 1, true), 0xfff0c0, 0.12)
  // Reaches from 0.7 to 6.3, up to just below the halo's mean height.
  column.position.set(0, 3.5, -1.5)
  extras.push(halo, column)
  steps.push(t => {
    halo.position.y = 6.4 + 0.25 * Math.sin(t)
    // Euler order XYZ turns about z before the tilt, so the halo spins about its own axis and
    // stays level.
    halo.rotation.z = 0.4 * t
  })
}

function cloud(b: Builder, r: number, x: number, z: number, seed: number): void {
  puff(b, 1.25 * r, 0xfaf6ff, [x, 0.3, z], { squash: 0.62, seed, detail: 4, bulges: 15, crease: 0.32 })
}

function guardian(b: Builder, side: number): void {
  const x = side * 3.6
  const z = -4.2
  b.box(1.2, 1.2, 1.2, 0xe6e2f0, x, 0.9, z, 0, { shade: 0.12 })
  b.box(1.4, 0.2, 1.4, GOLD, x, 1.6, z)
  // The feet rest on the gold plate, whose top is at 1.6 + 0.2 / 2.
  statue(b, x, 1.7, z)
  // the wing on the champion's side
  wing(b, x, z - 0.2, {
    side: -side,
    feathers: 5,
    from: 0.4,
    step: 0.35,
    y: 3.4,
    drop: 0.12,
    w: 0.22,
    length: 2.4,
    lean: 0.5,
    spread: 0.18,
  })
}
