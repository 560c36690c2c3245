/** Crystals, glowing mushrooms and cracks in the walls of a cave. */
import { mix, times } from '../../../engine/colour.ts'
import { matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import type { Prop } from '../parts.ts'

/** Something sparkles in the rock behind it. */
export const crack =
  (colour: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.add(new THREE.ConeGeometry(0.8, 2.4, 6), times(colour, 0.8), matrix(0, 1.2, 0, 0.2), { shade: 0.5 })
    // The tilt takes its sign from x, so both side crystals lean away from the middle: 0.225 on
    // the left, -0.24 on the right.
    for (const [i, x] of [-0.75, 0.8].entries())
      solid.add(new THREE.ConeGeometry(0.35, 1.3, 5), colour, matrix(x, 0.6, 0.1, 0.1, i, -0.3 * x), {
        shade: 0.5,
      })
    // The points run up the right edge and down the left one. Their order matters, as the shape
    // joins them in turn and closes itself.
    const split = new THREE.Shape(
      [
        [0, -0.95],
        [0.14, -0.3],
        [0.05, 0],
        [0.17, 0.4],
        [0, 1],
        [-0.1, 0.3],
        [-0.16, -0.1],
        [-0.07, -0.4],
      ].map(([x, y]) => new THREE.Vector2(x, y)),
    )
    bright.add(new THREE.ShapeGeometry(split), 0xfffbe0, matrix(0, 0.95, 0.66, -0.12))
    for (let i = 0; i < 7; i++)
      bright.add(
        new THREE.OctahedronGeometry(0.045),
        0xfff6c0,
        matrix(0.5 * Math.sin(2.3 * i), 0.4 + 0.28 * i, 0.6 + 0.05 * (i % 3)),
      )
    lamps.push({ x: 0, y: 1, z: 1.4, colour: mix(colour, 0xfff0c0, 0.6), power: 0.9, range: 5 })
  }

/** Mushrooms that need no sun. */
export const glowCaps =
  (colour: number, seed: number): Prop =>
  ({ solid, bright, lamps }) => {
    for (let i = 0; i < 4; i++) {
      // Gives 0.25, 0.45 or 0.65. The seed shifts the pattern so that neighbouring clumps differ:
      // cap 1 with seed 1 is 0.65 high.
      const h = 0.25 + 0.2 * ((i + seed) % 3)
      const [x, z] = [0.3 * Math.cos(1.8 * i), 0.3 * Math.sin(1.8 * i)]
      solid.cyl(0.03, 0.045, h, 0xb8b8a8, x, h / 2, z, 6)
      // A quarter turn from the pole leaves just the upper half of the sphere. It sits 0.02 below
      // the stem's end, so no gap shows.
      bright.add(
        new THREE.SphereGeometry(0.08 + 0.1 * h, 10, 5, 0, 7, 0, Math.PI / 2),
        mix(colour, 0xffffff, 0.2 * (i % 3)),
        matrix(x, h - 0.02, z, 0, 0, 0, 1, 0.75, 1),
      )
    }
    lamps.push({ x: 0, y: 0.7, z: 0, colour, power: 1.4, range: 4.5 })
  }

export const shards =
  (colour: number, seed: number): Prop =>
  ({ solid, bright, lamps }) => {
    for (let i = 0; i < 5; i++) {
      const shard = new THREE.ConeGeometry(0.14, 0.9 - 0.1 * i, 5).translate(0, 0.4, 0)
      // Tips the shard and moves it out, then turns it around the middle; the first stays upright
      // and the last leans by 0.6. The semicolon on the next line keeps its bracket from being
      // read as a call on this matrix.
      const lean = matrix(0, 0, 0, 0, 1.3 * i + seed).multiply(matrix(0, 0, 0.1, 0.15 * i))
      ;(i % 2 ? bright : solid).add(shard, mix(colour, 0xffffff, 0.12 * i), lean)
    }
    lamps.push({ x: 0, y: 0.8, z: 0, colour, power: 2, range: 6 })
  }
