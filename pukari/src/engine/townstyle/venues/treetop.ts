/** A stage under a giant tree. */
import { type Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { Plant } from '../../vegetation/plant.ts'
import { bole, foliage, grown } from '../nature.ts'
import { bent, count, fromFront, onRing, type Point, rope, slab, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * A round stage is built into b, with a railing and lamps, and the lamps' lit spheres go into
 * glow. The tree is made apart as a Plant and ends up as one mesh in extras. The constant is the
 * trunk's z position behind the stage, and roots, crown and lamps are placed relative to it.
 */
const TRUNK = -5.4
const LEAVES = [0x5aa154, 0x4e8f48, 0x6fb35a] as const

export function treetop({ b, glow, extras }: VenuePiece): void {
  slab(b, 5.6, 5.6, 0.3, 0x7a5a3c, 0.33, 48)
  for (const k of count(24)) {
    // Each board is a wedge of a 24th of the circle, less 0.03 radians for the joint. The hole in
    // the middle is covered by the disc below.
    const board = new THREE.RingGeometry(0.3, 5.55, 2, 1, 0.015, Math.PI / 12 - 0.03).rotateX(-Math.PI / 2)
    b.add(board, varied(0x9a7048, k, 0.2), matrix(0, 0.495, 0, 0, (k * Math.PI) / 12))
  }
  b.cyl(0.7, 0.7, 0.04, 0x8a6240, 0, 0.49, 0, 16)
  extras.push(tree())
  railing(b)
  for (const k of count(6)) {
    // The angles run from 0.6 to 1.4 pi about the trunk, not about the stage.
    const [x, z] = fromFront(0.6 * Math.PI + k * 0.16 * Math.PI, 3.2)
    b.box(0.03, 3, 0.03, 0x6a5a40, x, 8.2, TRUNK + z)
    b.cyl(0.08, 0.16, 0.1, 0x6a5a40, x, 6.86, TRUNK + z, 8)
    glow.sphere(0.22, 0xffe08a, x, 6.6, TRUNK + z, 1, 1.2, 1, 10)
  }
}

function tree(): THREE.Mesh {
  const b = new Plant()
  bole(b, 1.5, 2.2, 13, 0x6a4a32, [0, 0, TRUNK], 13)
  for (const k of count(5)) {
    const root = bent(
      [
        [0, 2.9, 1.5],
        [0, 1.5, 1.95],
        [0.15, 0.6, 2.7],
        [0.4, -0.1, 3.9],
      ],
      { from: 0.3, to: 0.16, swell: 0.25, sides: 8, pieces: 8 },
    )
    // Half a turn is added so that the first root points backwards; none then runs straight at the
    // stage, and the nearest two pass 36 degrees to either side.
    b.add(root, 0x5e4230, matrix(0, 0, TRUNK, 0, (k * 2 * Math.PI) / 5 + Math.PI))
  }
  for (const i of count(9)) {
    const angle = (i * 2 * Math.PI) / 9
    const at: Point = [4 * Math.sin(angle), 12 + 1.4 * (i % 2), TRUNK + 3.4 * Math.cos(angle)]
    // Only the odd clumps, which are the higher ones, get a visible branch. It ends at the clump's
    // centre and so vanishes in the leaves.
    if (i % 2) b.add(bent([[0, 10, TRUNK], at], { from: 0.5, to: 0.2, sides: 6, pieces: 1 }), 0x6a4a32)
    foliage(b, 2.6 + 0.6 * (i % 3), LEAVES[i % 3]!, at, { squash: 0.7, seed: i })
  }
  foliage(b, 3.6, LEAVES[0], [0, 14.2, TRUNK], { squash: 0.75, seed: 11 })
  // so tall a tree hardly moves
  return grown(b, 0.1)
}

/** Open in front. */
function railing(b: Builder): void {
  // Ten posts from 36 to 324 degrees, 32 degrees apart, leave 72 degrees open.
  const angles = count(10).map(k => 0.2 * Math.PI + (k * 1.6 * Math.PI) / 9)
  for (const [k, angle] of angles.entries()) {
    const post = new THREE.CylinderGeometry(0.1, 0.12, 1.4, 7)
    b.add(post, 0x6a4a32, onRing(angle, 5.3, 1.1))
    const [x, z] = fromFront(angle, 5.3)
    b.sphere(0.14, 0x8a6240, x, 1.82, z, 1, 0.8, 1, 7)
    // The first post has no neighbour to take a rope from, and no rope joins the last to the
    // first, which keeps the entrance free.
    if (k === 0) continue
    const [x0, z0] = fromFront(angles[k - 1]!, 5.3)
    rope(b, [x0, 1.6, z0], [x, 1.6, z], 0.04, 0xd8c49a, 0.18)
  }
}
