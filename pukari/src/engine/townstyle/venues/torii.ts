/** A shrine among cherry trees, behind two red gates. */
import { gableRoof } from '../../buildings/roofs.ts'
import { TILES } from '../../buildings/tiles.ts'
import { type Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { Plant } from '../../vegetation/plant.ts'
import { foliage, grown } from '../nature.ts'
import { bent, count, type Point, SIDES, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'
import { lightBox } from '../wares.ts'

/**
 * The court is laid first, then two gates in front, the shrine at the back and a lantern and a
 * cherry tree on either side. Stone and timber go into b and lantern light into glow. Both trees
 * are collected in a single Plant, which grown() turns into one object for extras. Nothing here
 * adds a callback of its own.
 */
const RED = 0xc8382c
const BLACK = 0x2a2222
const BLOSSOMS = [0xf7b3cc, 0xf5a0bd, 0xfccde0, 0xf7b3cc] as const

export function torii({ b, glow, extras }: VenuePiece): void {
  b.box(10.4, 0.5, 10.4, 0xcfc6b4, 0, 0.1, 0, 0, { shade: 0.25 })
  for (const row of count(5)) {
    // Rows alternate between six and seven stones over the same width of 10, so the joints do not
    // line up from row to row.
    const stones = 6 + (row % 2)
    for (const i of count(stones)) {
      const w = 10 / stones
      const tone = varied(row % 2 ? 0xe2d8c6 : 0xd6ccb8, 5 * row + i, 0.1)
      // The first of six stones has its middle at 0.5 * 1.667 - 5 = -4.17.
      b.box(w - 0.06, 0.04, 1.9, tone, (i + 0.5) * w - 5, 0.36, 2 * row - 4)
    }
  }
  gate(b, 4.6)
  gate(b, 2.2)
  shrine(b)
  const trees = new Plant()
  for (const side of SIDES) {
    stoneLantern(b, glow, side * 4.2, -2.6)
    cherryTree(trees, side)
  }
  extras.push(grown(trees))
}

function gate(b: Builder, z: number): void {
  for (const side of SIDES) {
    b.cyl(0.26, 0.3, 4.2, RED, side * 2.8, 2.4, z, 12, { shade: 0.15 })
    b.cyl(0.36, 0.36, 0.4, BLACK, side * 2.8, 0.5, z, 12)
    b.cyl(0.31, 0.31, 0.12, 0xd8b04a, side * 2.8, 0.76, z, 12)
  }
  // both beams swing up towards their ends
  b.add(swung(7.6, 0.35, 0.5, 0.34), BLACK, matrix(0, 4.65, z))
  // Where this shorter beam ends, at 3.6, the black one above has risen 0.29, so its own rise of
  // 0.3 keeps the two nearly parallel.
  b.add(swung(7.2, 0.3, 0.42, 0.3), RED, matrix(0, 4.35, z))
  b.box(6.2, 0.22, 0.32, RED, 0, 3.7, z)
  // Caps over the ends of the crossbar, which stops at 3.1.
  for (const side of SIDES) b.box(0.2, 0.3, 0.4, BLACK, side * 3.14, 3.7, z)
  b.box(0.3, 0.6, 0.12, BLACK, 0, 4.05, z + 0.17)
  b.box(0.16, 0.44, 0.04, 0xd8b04a, 0, 4.05, z + 0.24)
}

/**
 * Bends a straight beam by lifting its vertices. The cube keeps the middle almost flat: halfway to
 * the end the lift is an eighth of rise, and at the end it is the whole.
 */
function swung(w: number, h: number, d: number, rise: number): THREE.BufferGeometry {
  // The ten divisions along the width provide the vertices for the curve; with one, the beam would
  // stay straight.
  const beam = new THREE.BoxGeometry(w, h, d, 10, 1, 1)
  const position = beam.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    position.setY(i, position.getY(i) + rise * Math.abs((2 * position.getX(i)) / w) ** 3)
  }
  // The slopes have changed, so the box's own normals no longer fit.
  beam.computeVertexNormals()
  return beam
}

function shrine(b: Builder): void {
  b.box(3.4, 0.5, 1.8, 0x8a7a68, 0, 0.6, -4.3, 0, { shade: 0.2 })
  b.box(1.4, 0.22, 0.4, 0x9a8a78, 0, 0.46, -3.25)
  b.box(2.6, 1.6, 1.4, 0x6a3a2a, 0, 1.6, -4.3, 0, { shade: 0.2 })
  for (const side of SIDES) {
    b.box(0.18, 1.6, 0.18, RED, side * 1.28, 1.6, -3.62)
    // The panels lie just before the wall's front at -3.6, and the bars reach a little further
    // forward so that they show.
    b.box(0.5, 1.2, 0.06, 0xf3e6d0, side * 0.82, 1.55, -3.59)
    b.box(0.04, 1.2, 0.08, 0x6a3a2a, side * 0.82, 1.55, -3.57)
    b.box(0.5, 0.04, 0.08, 0x6a3a2a, side * 0.82, 1.55, -3.57)
  }
  b.box(2.8, 0.16, 0.2, RED, 0, 2.3, -3.6)
  gableRoof(b, 2.4, -4.3, {
    span: 2.4,
    length: 3.6,
    height: 0.9,
    overhang: 0.35,
    colour: 0x3a3a46,
    cover: TILES,
    edge: 0x5a2e26,
    sway: 0.12,
  })
  b.box(0.8, 0.8, 0.1, 0xd8b04a, 0, 1.7, -3.57)
  // a straw rope with paper hangs before the plate
  b.add(
    bent(
      [
        [-1.2, 2.26, -3.42],
        [0, 2.06, -3.36],
        [1.2, 2.26, -3.42],
      ],
      { from: 0.07, to: 0.07, sides: 6, pieces: 8 },
    ),
    0xe8dcb0,
  )
  // The strips hang at -0.75, -0.25, 0.25 and 0.75, with their tops at 2.11, near the sagging
  // rope.
  for (const i of count(4)) b.box(0.12, 0.26, 0.02, 0xffffff, 0.5 * i - 0.75, 1.98, -3.37)
}

function stoneLantern(b: Builder, glow: Builder, x: number, z: number): void {
  b.cyl(0.42, 0.5, 0.25, 0x9a948a, x, 0.46, z, 6)
  b.cyl(0.2, 0.24, 0.9, 0x9a948a, x, 1, z, 6)
  b.cyl(0.45, 0.25, 0.14, 0x9a948a, x, 1.46, z, 6)
  lightBox(b, glow, [0.7, 0.55, 0.7], 0xa8a296, 0xffd890, matrix(x, 1.8, z))
  // Turned by an eighth so that the four-sided roof lies square on the lamp box; its sides of 0.99
  // overhang the box's 0.7.
  b.add(new THREE.ConeGeometry(0.7, 0.45, 4), 0x8a847a, matrix(x, 2.3, z, 0, Math.PI / 4))
  b.sphere(0.1, 0x8a847a, x, 2.55, z, 1, 1.3, 1, 6)
}

/**
 * Multiplying by side mirrors the trunk's bends, so the two trees lean symmetrically.
 */
function cherryTree(tree: Plant, side: number): void {
  const x = side * 4.4
  const trunk: Point[] = [
    [x, 0.3, -4.6],
    [x + 0.14 * side, 1.6, -4.55],
    [x - 0.1 * side, 3.4, -4.6],
  ]
  tree.add(bent(trunk, { from: 0.34, to: 0.2, sides: 8 }), 0x5a3a2c)
  for (const [i, colour] of BLOSSOMS.entries()) {
    // Steps of 1.6 radians, just over a quarter turn, set four clumps round the trunk at
    // alternating heights of 3.6 and 4.1.
    const at: Point = [x + 0.9 * Math.cos(1.6 * i), 3.6 + 0.5 * (i % 2), -4.6 + 0.8 * Math.sin(1.6 * i)]
    // Branches fork from the trunk's middle point and end at the centre of their blossom clump,
    // which hides the tip.
    tree.add(bent([trunk[1]!, at], { from: 0.14, to: 0.06, sides: 5, pieces: 1 }), 0x5a3a2c)
    // Adding side gives the two trees different seeds for the same clump.
    foliage(tree, i % 2 ? 1.3 : 1, colour, at, { kind: 'blossoms', seed: i + side })
  }
}
