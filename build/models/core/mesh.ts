/** Triangles with smooth normals; three numbers a point. */
import type { Vec } from './vector.ts'

export interface Mesh {
  positions: number[]
  normals: number[]
  indices: number[]
}

export const pointAt = (numbers: ArrayLike<number>, index: number): Vec => [
  numbers[index * 3]!,
  numbers[index * 3 + 1]!,
  numbers[index * 3 + 2]!,
]

/**
 * Negating x turns each triangle inside out, so its last two corners change places to keep the
 * front outward: 0, 1, 2 becomes 0, 2, 1. The given arrays stay untouched.
 */
export function mirrorMesh({ positions, normals, indices }: Mesh): Mesh {
  const flip = (numbers: number[]) => numbers.map((value, i) => (i % 3 === 0 ? -value : value))
  const turned: number[] = []
  for (let i = 0; i < indices.length; i += 3) turned.push(indices[i]!, indices[i + 2]!, indices[i + 1]!)
  return { positions: flip(positions), normals: flip(normals), indices: turned }
}
