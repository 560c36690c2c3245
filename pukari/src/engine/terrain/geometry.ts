/** The mesh of a region's ground. */
import { CELL, CELLS, HALF, type Layout } from '../../logic/layout.ts'
import { THREE } from '../three.ts'

const SIDE = CELLS + 1

/**
 * The height grid as it is: people and things are set on the same triangles. The attribute `shore` tells the metres to
 * the next water.
 */
export function buildTerrainGeometry({
  heights,
  waterDist,
}: Pick<Layout, 'heights' | 'waterDist'>): THREE.BufferGeometry {
  const positions = new Float32Array(SIDE * SIDE * 3)
  const uvs = new Float32Array(SIDE * SIDE * 2)
  for (let j = 0, at = 0; j < SIDE; j++) {
    for (let i = 0; i < SIDE; i++, at++) {
      positions[at * 3] = i * CELL - HALF
      positions[at * 3 + 1] = heights[at]!
      positions[at * 3 + 2] = j * CELL - HALF
      uvs[at * 2] = i / CELLS
      uvs[at * 2 + 1] = 1 - j / CELLS
    }
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.BufferAttribute(positions, 3))
  geometry.setAttribute('normal', new THREE.BufferAttribute(normals(heights), 3))
  geometry.setAttribute('uv', new THREE.BufferAttribute(uvs, 2))
  geometry.setAttribute('shore', new THREE.BufferAttribute(waterDist, 1))
  geometry.setIndex(new THREE.BufferAttribute(triangles(), 1))
  geometry.computeBoundingSphere()
  return geometry
}

function triangles(): Uint32Array {
  const index = new Uint32Array(CELLS * CELLS * 6)
  let at = 0
  for (let j = 0; j < CELLS; j++) {
    for (let i = 0; i < CELLS; i++) {
      const a = j * SIDE + i
      const b = a + 1
      const c = a + SIDE
      const d = c + 1
      for (const corner of [a, c, b, b, c, d]) index[at++] = corner
    }
  }
  return index
}

/** Smooth, from the slope between each point's neighbours. */
function normals(heights: Float32Array): Float32Array {
  const result = new Float32Array(SIDE * SIDE * 3)
  const height = (i: number, j: number) =>
    heights[Math.min(CELLS, Math.max(0, j)) * SIDE + Math.min(CELLS, Math.max(0, i))]!
  for (let j = 0, at = 0; j < SIDE; j++) {
    for (let i = 0; i < SIDE; i++, at += 3) {
      const x = height(i - 1, j) - height(i + 1, j)
      const z = height(i, j - 1) - height(i, j + 1)
      const length = Math.hypot(x, 2 * CELL, z)
      result[at] = x / length
      result[at + 1] = (2 * CELL) / length
      result[at + 2] = z / length
    }
  }
  return result
}
