/** Welds all that a figure consists of into one skin, so that it is drawn in one go. */
import { THREE } from '../three.ts'

export interface Piece {
  geometry: THREE.BufferGeometry
  /** Its colour, where the figure's picture doesn't say it. */
  colour?: THREE.Color
  /** Places it in the figure's space at rest. */
  matrix?: THREE.Matrix4
  /** Index of the bone that carries all of it; without one the piece knows its bones itself. */
  bone?: number
}

/** What the alpha of a vertex colour says about the surface; `material.ts` reads it. */
const PICTURE = 255
const PLAIN = 128
const EDGE = 0

/** Cells of a distant figure: this many to its height. */
const COARSE = 26

/**
 * Its triangles come in three runs: a coarse figure for the distance and for shadows, the figure itself, and its
 * dark edge, which is the figure once more, turned inside out.
 */
export class Skin extends THREE.BufferGeometry {
  readonly coarse: number
  readonly fine: number

  constructor(pieces: readonly Piece[]) {
    super()
    const vertices = pieces.reduce((sum, { geometry }) => sum + geometry.getAttribute('position').count, 0)
    const hasPicture = pieces.some(({ colour }) => !colour)
    const position = new Float32Array(vertices * 6)
    const normal = new Float32Array(vertices * 6)
    const color = new Uint8Array(vertices * 8)
    const uv = new Float32Array(hasPicture ? vertices * 4 : 0)
    const skinIndex = new Uint8Array(vertices * 8)
    const skinWeight = new Float32Array(vertices * 8)
    const triangles: number[] = []

    let first = 0
    for (const piece of pieces) {
      const { geometry, matrix, colour, bone } = piece
      const {
        position: places,
        normal: normals,
        uv: uvs,
        skinIndex: bones,
        skinWeight: weights,
      } = geometry.attributes
      const turn = matrix && new THREE.Matrix3().getNormalMatrix(matrix)
      for (let i = 0; i < places!.count; i++) {
        const at = first + i
        point.fromBufferAttribute(places!, i)
        if (matrix) point.applyMatrix4(matrix)
        point.toArray(position, at * 3)
        point.fromBufferAttribute(normals!, i)
        if (turn) point.applyMatrix3(turn).normalize()
        point.toArray(normal, at * 3)
        const { r, g, b } = colour ?? white
        color.set([r * 255, g * 255, b * 255, colour ? PLAIN : PICTURE], at * 4)
        if (hasPicture && !colour) uv.set([uvs!.getX(i), uvs!.getY(i)], at * 2)
        if (bone !== undefined) {
          skinIndex[at * 4] = bone
          skinWeight[at * 4] = 1
          continue
        }
        for (let j = 0; j < 4; j++) {
          skinIndex[at * 4 + j] = bones!.getComponent(i, j)
          skinWeight[at * 4 + j] = weights!.getComponent(i, j)
        }
      }
      const index = geometry.getIndex()
      const corners = index?.count ?? places!.count
      for (let i = 0; i < corners; i++) triangles.push(first + (index ? index.getX(i) : i))
      first += places!.count
    }

    // the edge has vertices of its own, which say that they are one
    for (const array of [position, normal, color, uv, skinIndex, skinWeight]) {
      array.copyWithin(array.length / 2, 0, array.length / 2)
    }
    for (let at = vertices; at < 2 * vertices; at++) color[at * 4 + 3] = EDGE

    const coarse = coarsen(triangles, position, color, uv)
    const edge = triangles.map((_, i) => vertices + triangles[i % 3 === 0 ? i : i % 3 === 1 ? i + 1 : i - 1]!)
    this.coarse = coarse.length
    this.fine = triangles.length
    this.setIndex([...coarse, ...triangles, ...edge])
    this.setAttribute('position', new THREE.BufferAttribute(position, 3))
    this.setAttribute('normal', new THREE.BufferAttribute(normal, 3))
    this.setAttribute('color', new THREE.BufferAttribute(color, 4, true))
    if (hasPicture) this.setAttribute('uv', new THREE.BufferAttribute(uv, 2))
    this.setAttribute('skinIndex', new THREE.BufferAttribute(skinIndex, 4))
    this.setAttribute('skinWeight', new THREE.BufferAttribute(skinWeight, 4))
  }
}

const point = new THREE.Vector3()
const white = new THREE.Color(1, 1, 1)

/** The triangles that are left when all vertices of one colour in one cell become one. */
function coarsen(
  triangles: readonly number[],
  position: Float32Array,
  color: Uint8Array,
  uv: Float32Array,
): number[] {
  let height = 0
  for (let i = 1; i < position.length / 2; i += 3) height = Math.max(height, position[i]!)
  const cells = new Map<string, number>()
  const moved = new Map<number, number>()
  const placeOf = (at: number) => {
    const known = moved.get(at)
    if (known !== undefined) return known
    const cell = [0, 1, 2].map(axis => Math.round((position[at * 3 + axis]! * COARSE) / height))
    const field = uv.length > 0 ? [Math.floor(uv[at * 2]! * 8), Math.floor(uv[at * 2 + 1]! * 4)] : []
    const key = [...cell, ...color.subarray(at * 4, at * 4 + 3), ...field].join()
    const place = cells.get(key) ?? at
    cells.set(key, place)
    moved.set(at, place)
    return place
  }
  const left: number[] = []
  for (let i = 0; i < triangles.length; i += 3) {
    const [a, b, c] = [placeOf(triangles[i]!), placeOf(triangles[i + 1]!), placeOf(triangles[i + 2]!)]
    if (a !== b && b !== c && c !== a) left.push(a, b, c)
  }
  return left
}
