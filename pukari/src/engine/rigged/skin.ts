/** Welds all that a figure consists of into one skin, so that it is drawn in one go. */
import { THREE } from '../three.ts'

export interface Piece {
  geometry: THREE.BufferGeometry
  /** Its colour, where the figure's picture doesn't say it. */
  colour?: THREE.Color
  /** Places it in the figure's space at rest. */
  matrix?: THREE.Matrix4
  /** Too thin for a dark edge. */
  edgeless?: boolean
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
  /** Lengths of the three runs. */
  readonly coarse: number
  readonly fine: number
  readonly edge: number

  constructor(pieces: readonly Piece[]) {
    super()
    const vertices = pieces.reduce((sum, { geometry }) => sum + geometry.getAttribute('position').count, 0)
    const data = {
      position: new Float32Array(vertices * 6),
      normal: new Float32Array(vertices * 6),
      color: new Uint8Array(vertices * 8),
      uv: new Float32Array(pieces.every(({ colour }) => colour) ? 0 : vertices * 4),
      skinIndex: new Uint8Array(vertices * 8),
      skinWeight: new Float32Array(vertices * 8),
    }
    const triangles: number[] = []
    const edge: number[] = []
    let first = 0
    for (const piece of pieces) {
      copyVertices(piece, data, first)
      const index = piece.geometry.getIndex()
      const count = piece.geometry.getAttribute('position').count
      const corner = (i: number) => first + (index ? index.getX(i) : i)
      for (let i = 0; i < (index?.count ?? count); i += 3) {
        const [a, b, c] = [corner(i), corner(i + 1), corner(i + 2)]
        triangles.push(a, b, c)
        if (!piece.edgeless) edge.push(vertices + a, vertices + c, vertices + b)
      }
      first += count
    }
    // the edge has vertices of its own, which say that they are one
    for (const array of Object.values(data)) array.copyWithin(array.length / 2, 0, array.length / 2)
    for (let at = vertices; at < 2 * vertices; at++) data.color[at * 4 + 3] = EDGE

    const coarse = coarsen(triangles, data)
    this.coarse = coarse.length
    this.fine = triangles.length
    this.edge = edge.length
    this.setIndex([...coarse, ...triangles, ...edge])
    this.setAttribute('position', new THREE.BufferAttribute(data.position, 3))
    this.setAttribute('normal', new THREE.BufferAttribute(data.normal, 3))
    this.setAttribute('color', new THREE.BufferAttribute(data.color, 4, true))
    if (data.uv.length > 0) this.setAttribute('uv', new THREE.BufferAttribute(data.uv, 2))
    this.setAttribute('skinIndex', new THREE.BufferAttribute(data.skinIndex, 4))
    this.setAttribute('skinWeight', new THREE.BufferAttribute(data.skinWeight, 4))
  }
}

interface VertexData {
  position: Float32Array
  normal: Float32Array
  color: Uint8Array
  /** Empty where no piece takes its colours from a picture. */
  uv: Float32Array
  skinIndex: Uint8Array
  skinWeight: Float32Array
}

const point = new THREE.Vector3()
const white = new THREE.Color(1, 1, 1)

function copyVertices({ geometry, matrix, colour, bone }: Piece, data: VertexData, first: number): void {
  const { position, normal, uv, skinIndex, skinWeight } = geometry.attributes
  const turn = matrix && new THREE.Matrix3().getNormalMatrix(matrix)
  const { r, g, b } = colour ?? white
  const paint = [r * 255, g * 255, b * 255, colour ? PLAIN : PICTURE]
  for (let i = 0; i < position!.count; i++) {
    const at = first + i
    point.fromBufferAttribute(position!, i)
    if (matrix) point.applyMatrix4(matrix)
    point.toArray(data.position, at * 3)
    point.fromBufferAttribute(normal!, i)
    if (turn) point.applyMatrix3(turn).normalize()
    point.toArray(data.normal, at * 3)
    data.color.set(paint, at * 4)
    if (!colour) data.uv.set([uv!.getX(i), uv!.getY(i)], at * 2)
    for (let j = 0; j < 4; j++) {
      data.skinIndex[at * 4 + j] = bone ?? skinIndex!.getComponent(i, j)
      data.skinWeight[at * 4 + j] = bone === undefined ? skinWeight!.getComponent(i, j) : Number(j === 0)
    }
  }
}

/** The triangles that are left when all vertices of one colour in one cell become one. */
function coarsen(triangles: readonly number[], { position, color, uv }: VertexData): number[] {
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
