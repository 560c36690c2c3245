/** A jetty in the marsh, lit by mint-green lanterns. */
import { gableRoof } from '../../buildings/roofs.ts'
import { REED } from '../../buildings/tiles.ts'
import { type Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { count, fromFront, halfRing, SIDES, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'
import { lightBox } from '../wares.ts'

/**
 * A plank deck on piles carries an arch, two lantern poles, a roofed chest and a fringe of reeds.
 * Helpers that hang lanterns take both builders: frames and hooks go to b, the lit parts to glow.
 * Nothing moves and nothing is random, as the variation comes from loop indices. Left and right
 * come from a side factor that mirrors the x values.
 */
const MINT = 0x9be0c8
const WOOD = 0x3a3228
const IRON = 0x2a2420

export function stiltdeck({ b, glow }: VenuePiece): void {
  for (const i of count(13)) {
    const plank = varied(i % 2 ? 0x6e5a44 : 0x7a6650, i, 0.18)
    // Lengths cycle through 10.6, 10.46 and 10.32 with small shifts sideways, which makes the edge
    // of the deck ragged. A spacing of 0.8 leaves gaps of 0.04.
    b.box(10.6 - 0.14 * (i % 3), 0.14, 0.76, plank, 0.05 * ((i % 3) - 1), 0.45, -4.8 + 0.8 * i)
  }
  for (const x of [-5, 0, 5]) {
    // The beams' upper faces at 0.38 are just where the planks' undersides lie.
    b.box(0.2, 0.16, 10.2, 0x4a3a2c, x, 0.3, 0)
    for (const z of [-4.8, 0, 4.8]) b.cyl(0.18, 0.2, 1.6, 0x4a3a2c, x, -0.3, z, 7)
  }
  arch(b, glow)
  for (const side of SIDES) lanternPole(b, glow, side)
  chest(b)
  reeds(b)
}

function arch(b: Builder, glow: Builder): void {
  for (const side of SIDES) {
    b.cyl(0.14, 0.16, 4.2, WOOD, side * 3, 2.5, 4.6, 8)
    b.cyl(0.22, 0.26, 0.3, 0x4a3a2c, side * 3, 0.66, 4.6, 8)
  }
  // The half ring has the posts' distance of 3 as its radius and starts at their tops, 2.5 + 2.1 =
  // 4.6.
  b.add(halfRing(3, 0.12, 7, 22), WOOD, matrix(0, 4.6, 4.6))
  for (const k of count(5)) {
    const angle = ((k + 0.5) * Math.PI) / 5
    // the outer two hang clear of the posts
    const x = 2.7 * Math.cos(angle)
    // Height of the arch above x, from the circle of radius 3. As x stays within 2.7, the root is
    // never taken of a negative number. For k = 0, x is 2.57 and y about 6.15.
    const y = 4.6 + Math.sqrt(9 - x * x)
    b.box(0.04, 0.4, 0.04, IRON, x, y - 0.22, 4.6)
    b.cyl(0.1, 0.14, 0.08, IRON, x, y - 0.34, 4.6, 8)
    b.cyl(0.14, 0.1, 0.06, IRON, x, y - 0.87, 4.6, 8)
    glow.sphere(0.24, MINT, x, y - 0.6, 4.6, 1, 1.2, 1, 10)
  }
}

function lanternPole(b: Builder, glow: Builder, side: number): void {
  const x = side * 4.2
  b.cyl(0.12, 0.14, 4.6, WOOD, x, 2.7, -4.2, 8)
  // Subtracting a multiple of side makes the arm reach inwards on both poles.
  b.box(1.1, 0.1, 0.1, WOOD, x - 0.45 * side, 4.9, -4.2)
  const strut = new THREE.BoxGeometry(0.7, 0.07, 0.07)
  b.add(strut, WOOD, matrix(x - 0.28 * side, 4.62, -4.2, 0, 0, 0.75 * -side))
  const lamp = x - 0.9 * side
  b.box(0.03, 0.2, 0.03, IRON, lamp, 4.78, -4.2)
  lightBox(b, glow, [0.5, 0.6, 0.5], IRON, MINT, matrix(lamp, 4.4, -4.2))
  // A four-sided cone has its corners on the axes; the eighth of a turn lines its edges up with
  // the lamp box.
  b.add(new THREE.ConeGeometry(0.42, 0.2, 4), IRON, matrix(lamp, 4.78, -4.2, 0, Math.PI / 4))
}

function chest(b: Builder): void {
  b.box(3.4, 1.2, 1.2, 0x5a4a38, 0, 1, -4.4, 0, { shade: 0.25 })
  b.box(3.5, 0.12, 1.3, 0x6e5c46, 0, 1.58, -4.4)
  // Slightly taller and deeper than the chest, so the bands stand out from its faces.
  for (const x of [-1.2, 0, 1.2]) b.box(0.14, 1.24, 1.26, 0x3e4a46, x, 1.01, -4.4)
  b.box(0.34, 0.34, 0.1, 0xd8b04a, 0, 1.2, -3.74)
  for (const side of SIDES) b.cyl(0.08, 0.08, 1.2, WOOD, side * 1.5, 2.1, -4.4, 6)
  gableRoof(b, 2.6, -4.4, {
    span: 1.8,
    length: 3.8,
    height: 1,
    overhang: 0.3,
    colour: 0x4e5a52,
    cover: REED,
    edge: WOOD,
  })
}

function reeds(b: Builder): void {
  for (const k of count(18)) {
    // Steps of 2.4 radians scatter the clumps round the deck, on radii of 5.6, 5.9 and 6.2.
    const [x, z] = fromFront(2.4 * k, 5.6 + 0.3 * (k % 3))
    // the way in
    if (z > 0 && Math.abs(x) < 2.5) continue
    const h = 1.6 + 0.3 * (k % 4)
    const lean = matrix(x, 0.7, z, 0.1 * Math.sin(k), 0, 0.1 * Math.cos(k))
    b.add(new THREE.ConeGeometry(0.12, h, 4), varied(0x6a8a5a, k, 0.3), lean, { shade: 0.3 })
    const blade = new THREE.ConeGeometry(0.07, 0.7 * h, 3).translate(0.16, -0.15 * h, 0.08)
    b.add(blade, varied(0x7a9a62, k, 0.3), lean)
    // Only every third clump gets a stalk with a seed head; these are the ones on the inner radius
    // of 5.6.
    if (k % 3) continue
    b.cyl(0.02, 0.025, 1.9, 0x7a8a52, x, 0.95, z, 4)
    b.cyl(0.07, 0.07, 0.4, 0x6a4a30, x, 1.6, z, 7)
  }
}
