/** Centrepieces made of trees: a cherry, a stump, a tree on stilts of roots. */
import { type Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { Plant } from '../../vegetation/plant.ts'
import { bole, foliage, grown } from '../nature.ts'
import { bent, count, fromRight, type Point, ring, varied } from '../shapes.ts'
import { basin, type CentrePiece } from './base.ts'

const FIREFLY = 0xd6f07a

/** An old cherry tree in a raised bed. */
export function sakura({ b, extras }: CentrePiece): void {
  const bark = 0x5a3a2c
  const petals = [0xf7b3cc, 0xf5a0bd, 0xfccde0] as const
  b.cyl(3, 3.2, 0.6, 0xa8a296, 0, 0.3, 0, 24, { shade: 0.2 })
  b.cyl(2.7, 2.7, 0.1, 0x6f9a4a, 0, 0.6, 0, 24)
  for (const i of count(14)) {
    const [x, z] = fromRight(2.3 * i, 0.8 + 0.5 * (i % 4))
    b.add(new THREE.CylinderGeometry(0.12, 0.12, 0.01, 5), petals[0], matrix(x, 0.67, z, 0, 2.3 * i))
  }

  const tree = new Plant()
  const trunk: Point[] = [
    [0, 0.5, 0],
    [0.12, 1.4, 0.06],
    [-0.1, 2.6, -0.05],
    [0, 3.7, 0],
  ]
  tree.add(bent(trunk, { from: 0.6, to: 0.35, sides: 10 }), bark)
  for (const k of count(5)) {
    const root: Point[] = [
      [0, 0.9, 0.3],
      [0, 0.66, 0.8],
      [0, 0.55, 1.4],
    ]
    tree.add(bent(root, { from: 0.2, to: 0.05, sides: 5, pieces: 3 }), bark, matrix(0, 0, 0, 0, 1.3 * k))
  }
  const branches = [
    [0.48, 0.18],
    [-0.42, -0.24],
    [0.06, -0.48],
    [-0.3, 0.44],
  ] as const
  for (const [x, z] of branches) {
    const points: Point[] = [
      [0, 2.7, 0],
      [x, 3.5, z],
      [2.4 * x, 4.5, 2.4 * z],
    ]
    tree.add(bent(points, { from: 0.25, to: 0.12, sides: 7, pieces: 4 }), bark)
  }
  for (const i of count(8)) {
    const [x, z] = fromRight((i * Math.PI) / 4, 1.5)
    const at = [x, 4.6 + 0.6 * (i % 2), z] as const
    foliage(tree, 1.1 + 0.25 * (i % 3), petals[i % 3]!, at, { kind: 'blossoms', seed: i })
  }
  foliage(tree, 1.5, petals[2], [0, 5.6, 0], { kind: 'blossoms', seed: 9 })
  extras.push(grown(tree))
}

/** The stump of a tree older than the town. */
export function stump({ b, glow, extras }: CentrePiece): void {
  const wood = new Plant()
  bole(wood, 2.3, 2.6, 2.2, 0x7a5a3c, [0, 0, 0], 18)
  for (const k of count(6)) {
    const root: Point[] = [
      [0, 1.7, 2.1],
      [0, 0.95, 2.42],
      [0.1, 0.3, 2.95],
      [0.3, -0.08, 3.5],
    ]
    const body = bent(root, { from: 0.2, to: 0.12, swell: 0.22, sides: 8, pieces: 8 })
    wood.add(body, 0x6a4a32, matrix(0, 0, 0, 0, Math.PI / 2 - (k * Math.PI) / 3))
  }
  extras.push(grown(wood, 0))

  b.cyl(2.2, 2.2, 0.1, 0xc9a06a, 0, 2.22, 0, 20)
  for (const k of [1, 2, 3]) ring(b, 0.6 * k, 2.28, 0x9a7048, 0.04)
  for (const k of count(5)) {
    const [x, z] = fromRight(1.3 * k + 0.4, 1.5)
    toadstool(b, x, 2.3, z, k % 2 ? 0.8 : 0.5, k % 2 ? 0xd8664e : 0xf5cd77)
  }
  for (const k of count(4)) {
    const [x, z] = fromRight(1.7 * k, 2.2)
    glow.sphere(0.1, FIREFLY, x, 1.4 + 0.4 * (k % 2), z)
  }
}

/** A tree on stilts of roots, over a spring. */
export function roots(piece: CentrePiece): void {
  const { glow, extras, palette } = piece
  const leaves = [0x5aa154, 0x6fb35a, 0x4e8f48] as const
  basin(piece, 2.6, 0x8a7a5a, palette.water)
  const tree = new Plant()
  for (const k of count(7)) {
    const root: Point[] = [
      [0, 3.1, 0.25],
      [0, 2.5, 0.75],
      [0.12, 1.3, 1.75],
      [0, 0.35, 2.65],
      [0.15, -0.02, 3],
      [0.3, -0.12, 3.4],
    ]
    const body = bent(root, { from: 0.34, to: 0.1, swell: 0.05, sides: 8, pieces: 12 })
    tree.add(body, varied(0x6a4a32, k, 0.2), matrix(0, 0, 0, 0, (k * 2 * Math.PI) / 7))
  }
  tree.cyl(0.4, 0.7, 2.4, 0x5e4230, 0, 3.2, 0, 10)
  for (const i of count(5)) {
    const [x, z] = fromRight((i * 2 * Math.PI) / 5, 1)
    const at = [x, 4.6 + 0.4 * (i % 2), z] as const
    foliage(tree, 1 + 0.3 * (i % 2), leaves[i % 3]!, at, { squash: 0.75, seed: i })
  }
  extras.push(grown(tree))
  for (const k of count(6)) {
    const [x, z] = fromRight(1.1 * k, 2)
    glow.sphere(0.1, FIREFLY, x, 2.2 + 0.6 * (k % 3), z)
  }
}

function toadstool(b: Builder, x: number, y: number, z: number, s: number, colour: number): void {
  b.cyl(0.1, 0.12, s, 0xf3e8d6, x, y + s / 2, z, 8)
  b.sphere(0.35 * s + 0.15, colour, x, y + s, z, 1, 0.55, 1, 12)
}
