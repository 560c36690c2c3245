/** Affine transforms: the rows of a 3 × 4 matrix. */
import { type Quat, rotate } from './rotation.ts'
import type { Vec } from './vector.ts'

export type Transform = readonly number[]

export const atPlace = ([x, y, z]: Vec): Transform => [1, 0, 0, x, 0, 1, 0, y, 0, 0, 1, z]

/**
 * Sizes first, then turns, then moves: the turned and sized axes become the columns, and the place
 * fills the fourth.
 */
export function compose([x, y, z]: Vec, turn: Quat, size: Vec): Transform {
  const [a, b, c] = [
    rotate(turn, [size[0], 0, 0]),
    rotate(turn, [0, size[1], 0]),
    rotate(turn, [0, 0, size[2]]),
  ]
  return [a[0], b[0], c[0], x, a[1], b[1], c[1], y, a[2], b[2], c[2], z]
}

/**
 * The result applies `b` first, then `a`. The unwritten fourth row is 0, 0, 0, 1, so only the last
 * column adds the move of `a`: moves of 2 and 3 along x give 5.
 */
export function chain(a: Transform, b: Transform): Transform {
  const out: number[] = []
  for (let row = 0; row < 12; row += 4) {
    for (let column = 0; column < 4; column++) {
      out.push(
        a[row]! * b[column]! +
          a[row + 1]! * b[column + 4]! +
          a[row + 2]! * b[column + 8]! +
          (column === 3 ? a[row + 3]! : 0),
      )
    }
  }
  return out
}

export const apply = (t: Transform, [x, y, z]: Vec): Vec => [
  t[0]! * x + t[1]! * y + t[2]! * z + t[3]!,
  t[4]! * x + t[5]! * y + t[6]! * z + t[7]!,
  t[8]! * x + t[9]! * y + t[10]! * z + t[11]!,
]
