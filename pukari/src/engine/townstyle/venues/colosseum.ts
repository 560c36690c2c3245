/** An arena of sandstone arches, open to the steppe. */
import type { Builder } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { fire } from '../light.ts'
import { count, halfRing, onRing, ring, SIDES, slab, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Sets up a sand floor, a broken ring of wall and four burning torches. The ring's segments
 * alternate between arches and solid walls by their index; each is modelled around its own origin,
 * then put in place by one matrix. Masonry goes into the shared builder, while the flames go into
 * their own group and add their flicker to the steps.
 */
const SEGMENTS = 14
/** Metres of a segment along the wall. */
const W = (2 * Math.PI * 6) / SEGMENTS + 0.05
const CORNICE = 0xb8885a

export function colosseum({ b, flames, steps, typeColor }: VenuePiece): void {
  slab(b, 5.6, 5.8, 0.4, 0xd8bc8a, 0, 36)
  b.cyl(5.2, 5.2, 0.04, 0xe8d2a8, 0, 0.22, 0, 36, { jitter: 0.05 })
  // raked into the sand
  for (const r of [1.6, 2.6, 3.6, 4.6]) ring(b, r, 0.225, 0xdcc294, 0.035)
  for (const k of count(SEGMENTS)) {
    const angle = ((k + 0.5) * 2 * Math.PI) / SEGMENTS
    // The half step centres the gap on +z: k = 0 and 13 lie 12.9° off it (cos 0.97) and are left
    // out, k = 1 at 38.6° (cos 0.78) is built.
    if (Math.cos(angle) <= 0.8) segment(b, k, onRing(angle, 6, 0), typeColor)
  }
  const torches = [
    [-4.2, 4.2],
    [4.2, 4.2],
    [-3, -4.8],
    [3, -4.8],
  ] as const
  for (const [x, z] of torches) {
    b.cyl(0.12, 0.16, 2.4, 0x4a3524, x, 1.4, z, 7)
    b.cyl(0.3, 0.16, 0.35, 0x4a3524, x, 2.7, z, 9)
    b.cyl(0.33, 0.33, 0.06, 0xd8b04a, x, 2.86, z, 9)
    // The flame's foot, at about 2.7, is sunk in the bowl, whose rim is at 2.89.
    fire(flames, x, 2.75, z, 0.9, steps)
  }
}

function segment(b: Builder, k: number, place: THREE.Matrix4, typeColor: number): void {
  // Shifts the box within the segment first, so that x runs along the wall and negative z points
  // into the arena.
  const box = (w: number, h: number, d: number, colour: number, x: number, y: number, z = 0) =>
    b.add(new THREE.BoxGeometry(w, h, d).translate(x, y, z), colour, place)
  box(W, 0.9, 0.9, 0xc49a62, 0, 0.45)
  box(W + 0.04, 0.12, 1.02, CORNICE, 0, 0.9)
  if (k % 2) {
    b.add(new THREE.BoxGeometry(W, 2.8, 0.9).translate(0, 2.3, 0), 0xd2b07a, place, { shade: 0.12 })
    box(W + 0.1, 0.3, 1.1, CORNICE, 0, 3.85)
    courses(b, place)
  } else {
    for (const side of SIDES) {
      box(0.4, 2.8, 0.9, 0xd2b07a, side * (W / 2 - 0.2), 2.3)
      box(0.5, 0.14, 0.98, CORNICE, side * (W / 2 - 0.2), 2.6)
    }
    // The bow's ends meet the inner edges of the pillars, W / 2 − 0.4 from the middle.
    const bow = halfRing(W / 2 - 0.4, 0.22, 8, 14)
      .scale(1, 1, 1.6)
      .translate(0, 2.6, 0)
    b.add(bow, 0xd8ba86, place)
    box(W + 0.1, 0.5, 1.1, CORNICE, 0, 3.8)
  }
  if (k % 3 === 0) {
    // Hangs on the arena's side, clear of the stones, which end at z = −0.49.
    const banner = new THREE.BoxGeometry(0.9, 1.8, 0.06).translate(0, 2.4, -0.5)
    b.add(banner, typeColor, place)
    box(1.1, 0.08, 0.1, 0x4a3524, 0, 3.32, -0.52)
    const emblem = new THREE.CylinderGeometry(0.24, 0.24, 0.08, 4).rotateX(Math.PI / 2)
    b.add(emblem.translate(0, 2.55, -0.5), 0xfff2d0, place)
    box(0.9, 0.1, 0.08, 0xfff2d0, 0, 1.72, -0.5)
  }
}

/** Stones that stand out of a wall on both faces. */
function courses(b: Builder, place: THREE.Matrix4): void {
  for (const row of count(4)) {
    // every other row ends with half stones
    const edges = row % 2 ? [-3, -1, 1, 3] : [-3, -2, 0, 2, 3]
    for (const [i, right] of edges.entries()) {
      // Edges bound the stones, so the first has no stone to its left.
      if (i === 0) continue
      const left = edges[i - 1]!
      // Edges count in sixths of W: from −1 to 1 is a third of the wall, about 0.86 m after the
      // joint.
      const w = ((right - left) * W) / 6 - 0.05
      const stone = new THREE.BoxGeometry(w, 0.56, 0.98)
      stone.translate(((right + left) * W) / 12, 1.32 + 0.62 * row, 0)
      b.add(stone, varied(0xd2b07a, 3 * row + i, 0.14), place)
    }
  }
}
