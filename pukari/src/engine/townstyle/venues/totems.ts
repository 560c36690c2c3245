/** A clearing where the ancestors look on. */
import { times } from '../../colour.ts'
import { type Builder, lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { fire } from '../light.ts'
import { count, fromFront, onRing, ring, SIDES, slab, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * The ground, five totems and a stone hearth are merged into b, and the fire is given flames and
 * steps to fill. The hearth sits off centre at (3.6, 3.2), and its stones, logs and fire each
 * repeat that position, so they have to be moved together. The type's colour is the fifth in the
 * palette that totem() cycles through.
 */
export function totems({ b, flames, steps, typeColor }: VenuePiece): void {
  slab(b, 5.4, 5.6, 0.5, 0x7a5a3c, 0.1, 36, { jitter: 0.1 })
  for (const k of [1, 2, 3, 4]) ring(b, 1.15 * k, 0.34, 0x5e4430, 0.05)
  const colours = [0xd8664e, 0x4f9a5a, 0xf5cd77, 0x3d8bc1, typeColor]
  // The tallest stands in the middle, as index 2 lands straight behind.
  for (const [i, h] of [4, 4.6, 5.6, 4.6, 4].entries()) totem(b, i, h, colours)

  for (const i of count(8)) {
    const [x, z] = fromFront((i * Math.PI) / 4, 0.8)
    const stone = lumpy(new THREE.IcosahedronGeometry(0.3, 1), 0.2, i + 1)
    b.add(stone, varied(0x8d8f7a, i, 0.25), matrix(3.6 + x, 0.45, 3.2 + z, 0, i, 0, 1, 0.7, 1))
  }
  b.cyl(0.7, 0.7, 0.06, 0x3a2a22, 3.6, 0.37, 3.2, 12)
  for (const i of count(3)) {
    const log = new THREE.CylinderGeometry(0.1, 0.1, 1.2, 7).rotateX(Math.PI / 2)
    // Turns of 1.05, about 60 degrees, cross the three logs into a star of six ends.
    b.add(log, varied(0x5a3a24, i, 0.3), matrix(3.6, 0.5, 3.2, 0, 1.05 * i))
  }
  fire(flames, 3.6, 0.45, 3.2, 1.1, steps)
}

function totem(b: Builder, i: number, h: number, colours: readonly number[]): void {
  // Height 0 here means that the parts below carry heights from the ground. They are built round
  // the totem's own axis, and this shared matrix then turns and moves them into place.
  const place = onRing(Math.PI + (i - 2) * 0.62, 4.6, 0)
  const add = (part: THREE.BufferGeometry, colour: number) => b.add(part, colour, place)
  const box = (w: number, height: number, d: number, colour: number, x: number, y: number, z: number) =>
    add(new THREE.BoxGeometry(w, height, d).translate(x, y, z), colour)

  b.add(new THREE.CylinderGeometry(0.42, 0.5, h, 10).translate(0, 0.3 + h / 2, 0), 0x8a6040, place, {
    shade: 0.25,
  })
  // the faces look at the middle
  for (const s of count(3)) {
    // The three faces divide the pole by its height: at h = 4 they sit at 1.2, 2.2 and 3.2.
    const y = 1.2 + (s * (h - 1)) / 3
    // Starting one colour further per totem keeps faces on the same level different.
    const colour = colours[(i + s) % 5]!
    box(0.9, 0.7, 0.2, colour, 0, y, -0.42)
    box(0.5, 0.12, 0.24, 0x2a2018, 0, y + 0.12, -0.45)
    box(0.94, 0.1, 0.24, times(colour, 0.72), 0, y + 0.34, -0.42)
    for (const side of SIDES) {
      box(0.13, 0.13, 0.06, 0xfff6e0, side * 0.24, y + 0.01, -0.53)
      // The pupils lie further forward than the whites, which would otherwise cover them.
      box(0.06, 0.08, 0.06, 0x2a2018, side * 0.22, y + 0.01, -0.55)
    }
    add(new THREE.ConeGeometry(0.1, 0.28, 4).rotateX(-Math.PI / 2).translate(0, y - 0.04, -0.6), colour)
    box(0.42, 0.07, 0.05, 0x2a2018, 0, y - 0.22, -0.53)
    // Only the middle face, s = 1, shows teeth.
    if (s % 2) for (const side of SIDES) box(0.07, 0.09, 0.06, 0xfff6e0, side * 0.12, y - 0.22, -0.54)
  }
  const wing = colours[i % 5]!
  box(2.2, 0.3, 0.5, wing, 0, h + 0.1, 0)
  for (const side of SIDES) {
    box(0.5, 0.2, 0.52, times(wing, 0.75), side * 0.86, h - 0.1, 0)
    box(0.12, 0.32, 0.52, 0xfff6e0, side * 0.74, h + 0.1, 0)
  }
  // The base rests on the wing's top: h + 0.55 - 0.3 equals h + 0.1 + 0.15.
  const point = new THREE.ConeGeometry(0.35, 0.6, 4).rotateY(Math.PI / 4).translate(0, h + 0.55, 0)
  add(point, 0xf5cd77)
}
