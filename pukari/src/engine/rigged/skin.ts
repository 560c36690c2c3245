/** Welds all that a figure consists of into one skin, so that it is drawn in one go. */
import { THREE } from '../three.ts'
import { simplify } from './simplify.ts'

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

/** Triangles of a figure some way off, of one far away, and of its shadow. */
const BUDGETS = [2100, 1100, 300]

/** A run of triangles: a figure, and behind it the dark edge, which is the figure once more, turned inside out. */
interface Run {
  start: number
  body: number
  edge: number
}

export class Skin extends THREE.BufferGeometry {
  /** From the finest to the coarsest, which is for shadows. */
  readonly levels: readonly [near: Run, middle: Run, far: Run, shadow: Run]

  /** What hangs on the `fine` bones, by index, keeps its triangles at any distance: without a mouth nobody smiles. */
  constructor(pieces: readonly Piece[], fine: ReadonlySet<number> = new Set()) {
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
    const corners: number[] = []
    const edgeless = new Uint8Array(vertices)
    let first = 0
    for (const piece of pieces) {
      copyVertices(piece, data, first)
      const index = piece.geometry.getIndex()
      const { count } = piece.geometry.getAttribute('position')
      for (let i = 0; i < (index?.count ?? count); i++) corners.push(first + (index ? index.getX(i) : i))
      if (piece.edgeless) edgeless.fill(1, first, first + count)
      first += count
    }
    // the edge has vertices of its own, which say that they are one
    for (const array of Object.values(data)) array.copyWithin(array.length / 2, 0, array.length / 2)
    for (let at = vertices; at < 2 * vertices; at++) data.color[at * 4 + 3] = EDGE

    const surface = { position: data.position.subarray(0, vertices * 3), looks: looksOf(data, vertices) }
    const isFine = (_: number, i: number) => fine.has(data.skinIndex[4 * corners[i - (i % 3)]!]!)
    const face = corners.filter(isFine)
    const bodies = [corners]
    let rest = Uint32Array.from(corners.filter((corner, i) => !isFine(corner, i)))
    for (const [i, budget] of BUDGETS.entries()) {
      const kept = i < 2 ? face : []
      rest = simplify(rest, surface, budget - kept.length / 3)
      bodies.push([...rest, ...kept])
    }
    const index: number[] = []
    const runs = bodies.map(body => {
      const start = index.length
      for (const corner of body) index.push(corner)
      for (let i = 0; i < body.length; i += 3) {
        const [a, b, c] = [body[i]!, body[i + 1]!, body[i + 2]!]
        if (!edgeless[a]) index.push(vertices + a, vertices + c, vertices + b)
      }
      return { start, body: body.length, edge: index.length - start - body.length }
    })
    this.levels = runs as unknown as Skin['levels']
    this.setIndex(index)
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

/** The colour of each vertex, or for fields of a picture any colour that tells them apart. */
function looksOf({ color, uv }: VertexData, vertices: number): Float32Array {
  const looks = new Float32Array(vertices * 3)
  for (let i = 0; i < vertices; i++) {
    if (color[i * 4 + 3] === PICTURE && uv.length > 0) {
      const field = Math.floor(uv[i * 2]! * 8) + 8 * Math.floor(uv[i * 2 + 1]! * 4)
      looks.set([(field % 3) / 2, (Math.floor(field / 3) % 3) / 2, Math.floor(field / 9) / 3], i * 3)
    } else for (let j = 0; j < 3; j++) looks[i * 3 + j] = color[i * 4 + j]! / 255
  }
  return looks
}
