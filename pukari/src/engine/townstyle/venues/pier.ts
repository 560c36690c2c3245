/** A captain's deck with mast, sail and wheel. */
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { count, type Point, rod, rope, SIDES, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'
import { barrel } from '../wares.ts'

/**
 * Nearly everything is merged into b by three helpers, for railings, rigging and wheel; the
 * lantern panes alone go into glow. Nothing here moves. The helpers share no variables but do rely
 * on the same coordinates: the shrouds end at two of the railing posts, and the lantern poles rise
 * from the front ones.
 */
const POST = 0x6a4e36
const HEMP = 0xe8dcc0
const IRON = 0x2f3a44

export function pier({ b, glow, typeColor }: VenuePiece): void {
  b.box(11.2, 0.4, 10.6, 0x5a4636, 0, 0.15, 0, 0, { shade: 0.3 })
  // Planks 0.7 wide at a spacing of 0.75 leave gaps of 0.05. Their tops lie at 0.5, the height the
  // barrels are given.
  for (const i of count(14)) {
    b.box(11, 0.16, 0.7, varied(i % 2 ? 0x8a6c4e : 0x9c7a56, i), 0, 0.42, -4.9 + 0.75 * i)
  }
  railings(b)
  rigging(b, typeColor)
  wheel(b)
  barrel(b, 4.2, 0.5, -4, 0.4, 0.9, 0x7a5232)
  barrel(b, 3.4, 0.5, -4.3, 0.4, 0.9, 0x7a5232)
  for (const side of SIDES) {
    b.cyl(0.06, 0.06, 2.2, IRON, side * 5.4, 2.2, 4.6, 6)
    b.cyl(0.05, 0.26, 0.2, IRON, side * 5.4, 3.58, 4.6, 4)
    b.box(0.36, 0.05, 0.36, IRON, side * 5.4, 3.1, 4.6)
    // The pane spans 3.12 to 3.48 and so fills the space between the tray below and the cap above.
    glow.box(0.3, 0.36, 0.3, 0xffe0a0, side * 5.4, 3.3, 4.6)
  }
}

function railings(b: Builder): void {
  const post = (x: number, z: number) => {
    b.cyl(0.12, 0.14, 1.4, POST, x, 1.1, z, 8, { shade: 0.2 })
    b.sphere(0.15, 0x9a7248, x, 1.83, z, 1, 0.8, 1, 8)
  }
  for (const side of SIDES) {
    const x = side * 5.4
    const stations = [-4.6, -2.3, 0, 2.3, 4.6]
    for (const [i, z] of stations.entries()) {
      post(x, z)
      // Each rope hangs from the previous station to this one, so the first has none.
      if (i > 0) rope(b, [x, 1.6, stations[i - 1]!], [x, 1.6, z], 0.05, HEMP, 0.14)
    }
    // The ring and its four bands share this matrix, so they stay together if it is changed.
    const buoy = matrix(side * 5.5, 1.1, -1, 0, Math.PI / 2)
    b.add(new THREE.TorusGeometry(0.42, 0.12, 7, 20), 0xff6a4a, buoy)
    for (const quarter of count(4)) {
      // A slightly thicker tube than the ring's, 0.13 against 0.12, so the bands cover its
      // surface.
      const band = new THREE.TorusGeometry(0.42, 0.13, 7, 3, 0.5).rotateZ((quarter * Math.PI) / 2)
      b.add(band, 0xfff6ea, buoy)
    }
  }
  for (const i of count(6)) {
    // Runs from -5.4 to 5.4 in five spans of 2.16.
    const x = -5.4 + 2.16 * i
    // the side railings end in the same corners
    if (i % 5) post(x, -5.15)
    if (i > 0) rope(b, [x - 2.16, 1.6, -5.15], [x, 1.6, -5.15], 0.05, HEMP, 0.14)
  }
}

function rigging(b: Builder, typeColor: number): void {
  b.cyl(0.22, 0.3, 10, 0x7a5a3c, 0, 5.4, -4.4, 12)
  b.cyl(0.1, 0.1, 6, POST, 0, 8.4, -4.4, 8)
  b.cyl(0.36, 0.3, 0.3, POST, 0, 9.5, -4.4, 12)
  b.add(new THREE.CylinderGeometry(0.1, 0.1, 6, 8), POST, matrix(0, 8.4, -4.25, 0, 0, Math.PI / 2))
  // The lower yard meets the foot of the sail, which sailcloth() puts at 8.42 - 4.45 = 3.97.
  b.add(new THREE.CylinderGeometry(0.08, 0.08, 5, 8), POST, matrix(0, 3.98, -3.95, 0, 0, Math.PI / 2))
  for (const i of count(5)) b.add(sailcloth(i), i % 2 ? 0xffffff : typeColor)
  for (const side of SIDES) {
    const masthead: Point = [side * 0.2, 9.5, -4.4]
    // These z values are the first two stations of the side railings.
    for (const z of [-4.6, -2.3]) rod(b, masthead, [side * 5.4, 1.75, z], 0.025, HEMP)
    rod(b, [side * 2.9, 8.4, -4.25], [0, 9.5, -4.4], 0.025, HEMP)
  }
  // Three sides and a squashed depth turn the cone into a flat flag. Its base lies at x 0.05, by
  // the mast.
  const pennant = new THREE.ConeGeometry(0.4, 1.6, 3).scale(1, 1, 0.15)
  b.add(pennant, 0xff8f7a, matrix(0.85, 10.2, -4.4, 0, 0, -Math.PI / 2))
}

/** One of five strips, from the top; together they belly forwards. */
function sailcloth(i: number): THREE.BufferGeometry {
  // The strip starts with a width of 1, so x runs from -0.5 to 0.5, and it needs the inner
  // vertices to bend.
  const strip = new THREE.BoxGeometry(1, 0.9, 0.06, 8, 3, 1)
  const position = strip.getAttribute('position')
  for (let n = 0; n < position.count; n++) {
    const x = position.getX(n)
    /** From the yard at 0 to the foot at 1. */
    const down = (i + 0.5 - position.getY(n) / 0.9) / 5
    // Bulges most at 47 percent of the way down; the side edges keep 45 percent of the depth, as 1
    // - 2.2 * 0.25 = 0.45.
    const belly = Math.sin(Math.PI * Math.min(1, 0.08 + 0.9 * down)) * (1 - 2.2 * x * x)
    // Position depends on down and x alone, apart from the cloth's thickness. The bottom of strip
    // 0 and the top of strip 1 both have down = 0.2, so the strips meet without a gap. The width
    // narrows from 5.7 to 4.3.
    position.setXYZ(n, x * (5.7 - 1.4 * down), 8.42 - 4.45 * down, -4.12 + 0.75 * belly + position.getZ(n))
  }
  // The old normals still belong to the flat box.
  strip.computeVertexNormals()
  return strip
}

function wheel(b: Builder): void {
  b.box(0.5, 1.2, 0.5, 0x7a5a3c, -3, 1.1, -3.4, 0, { shade: 0.3 })
  b.box(0.7, 0.14, 0.7, POST, -3, 0.57, -3.4)
  b.box(0.6, 0.1, 0.6, POST, -3, 1.72, -3.4)
  // Assembled round the origin, so that the spokes can turn about the hub before the wheel is
  // placed as a whole.
  const turned = new Builder()
    .add(new THREE.TorusGeometry(0.6, 0.07, 6, 24), 0x9a6a44)
    .add(new THREE.CylinderGeometry(0.14, 0.14, 0.3, 10).rotateX(Math.PI / 2), 0xd8b04a)
  for (const i of count(8)) {
    // The shift puts the spoke's foot at the hub; its end at about 0.85 reaches past the rim and
    // forms the handle.
    const spoke = new THREE.CylinderGeometry(0.03, 0.04, 0.85, 5).translate(0, 0.42, 0)
    turned.add(spoke.rotateZ((i * Math.PI) / 4), 0x9a6a44)
  }
  b.add(turned.build(), null, matrix(-3, 1.9, -3.1))
}
