/** Forms that the towns' pieces have in common. */
import { times } from '../colour.ts'
import { type Builder, matrix, type PartOptions } from '../geometry.ts'
import { THREE } from '../three.ts'

export type Point = readonly [x: number, y: number, z: number]

const { PI, cos, sin } = Math
const UP = new THREE.Vector3(0, 1, 0)
const ONE = new THREE.Vector3(1, 1, 1)

export const SIDES = [-1, 1] as const

/** `count` numbers from 0. */
export const count = (n: number): number[] => Array.from({ length: n }, (_, i) => i)

/** The colour, a little lighter or darker for each `i`, as boards and stones are. */
export function varied(colour: number, i: number, amount = 0.12): number {
  return times(colour, 1 + (((i * 0.618034 + 0.31) % 1) - 0.5) * amount)
}

/** Puts a part on a ring: it faces outwards there, and its top leans that way. The angle counts from +z. */
export function onRing(angle: number, r: number, y: number, lean = 0): THREE.Matrix4 {
  return new THREE.Matrix4().makeRotationY(angle).multiply(matrix(0, y, r, lean))
}

/** A place on a ring; angles count from straight ahead (+z) towards +x, as in all of a town's pieces. */
export function fromFront(angle: number, r: number): [x: number, z: number] {
  return [r * sin(angle), r * cos(angle)]
}

/** The same for angles that count from +x towards +z, as around the plaza. */
export function fromRight(angle: number, r: number): [x: number, z: number] {
  return [r * cos(angle), r * sin(angle)]
}

/** A ring around the vertical; with another `rx` it is tilted, and upright at 0. */
export function ring(
  b: Builder,
  r: number,
  y: number,
  colour: number,
  tube = 0.08,
  rx = PI / 2,
  segments = 40,
): void {
  b.add(new THREE.TorusGeometry(r, tube, 5, segments), colour, matrix(0, y, 0, rx))
}

/** A pointed crystal, 1.6·s tall. */
export function crystal(
  b: Builder,
  x: number,
  y: number,
  z: number,
  s: number,
  colour: number,
  tilt = 0,
  yaw = 0,
): void {
  const at = matrix(x, y, z, tilt, yaw, 0.6 * tilt, 0.55 * s, 1.6 * s, 0.55 * s)
  b.add(new THREE.OctahedronGeometry(0.5), colour, at)
}

export interface Bend {
  /** Radius at the first and the last point. */
  from: number
  to: number
  /** How much thicker it is half-way. */
  swell?: number
  sides?: number
  /** Pieces along the curve. */
  pieces?: number
}

/** A rope, a root or a branch: a round body along a smooth curve through the points. */
export function bent(
  points: readonly Point[],
  { from, to, swell = 0, sides = 5, pieces = 6 }: Bend,
): THREE.BufferGeometry {
  const curve = new THREE.CatmullRomCurve3(points.map(point => new THREE.Vector3(...point)))
  const tube = new THREE.TubeGeometry(curve, pieces, 1, sides)
  const position = tube.getAttribute('position')
  const centre = new THREE.Vector3()
  for (let i = 0; i < position.count; i++) {
    const along = Math.floor(i / (sides + 1)) / pieces
    const r = from + (to - from) * along + 4 * swell * along * (1 - along)
    curve.getPointAt(along, centre)
    position.setXYZ(
      i,
      centre.x + (position.getX(i) - centre.x) * r,
      centre.y + (position.getY(i) - centre.y) * r,
      centre.z + (position.getZ(i) - centre.z) * r,
    )
  }
  return tube
}

/** A straight rod between two points. */
export function rod(b: Builder, from: Point, to: Point, r: number, colour: number, sides = 4): void {
  const start = new THREE.Vector3(...from)
  const along = new THREE.Vector3(...to).sub(start)
  const length = along.length()
  const turned = new THREE.Quaternion().setFromUnitVectors(UP, along.normalize())
  const middle = start.addScaledVector(along, length / 2)
  const at = new THREE.Matrix4().compose(middle, turned, ONE)
  b.add(new THREE.CylinderGeometry(r, r, length, sides, 1, true), colour, at)
}

/** A rope between two points, whose middle hangs `sag` metres below the straight line. */
export function rope(b: Builder, from: Point, to: Point, r: number, colour: number, sag: number): void {
  const middle: Point = [(from[0] + to[0]) / 2, (from[1] + to[1]) / 2 - sag, (from[2] + to[2]) / 2]
  b.add(bent([from, middle, to], { from: r, to: r, sides: 4, pieces: 5 }), colour)
}

/** A round slab with a bevelled edge, centred on the height `y`. */
export function slab(
  b: Builder,
  top: number,
  foot: number,
  h: number,
  colour: number,
  y: number,
  sides = 32,
  options?: PartOptions,
): void {
  const bevel = Math.min(0.12, h / 4)
  const profile = [
    [foot, -h / 2],
    [top + 0.02, h / 2 - bevel],
    [top - bevel, h / 2],
    [0.001, h / 2],
  ] as const
  const body = new THREE.LatheGeometry(
    profile.map(([r, up]) => new THREE.Vector2(r, up)),
    sides,
  ).toNonIndexed()
  body.computeVertexNormals()
  b.add(body, colour, matrix(0, y, 0), options)
}

export interface Paving {
  /** Inner and outer radius. */
  from: number
  to: number
  /** How many stones lie side by side between the two. */
  rows: number
  /** Metres of a stone along the ring. */
  length?: number
  gap?: number
  vary?: number
}

/** Flat stones, laid in rings. Between them one sees what lies below. */
export function paving(
  b: Builder,
  y: number,
  colour: number,
  { from, to, rows, length = 1.1, gap = 0.05, vary = 0.13 }: Paving,
): void {
  const width = (to - from) / rows
  for (const row of count(rows)) {
    const inner = from + row * width + gap / 2
    const outer = inner + width - gap
    const middle = (inner + outer) / 2
    const stones = Math.max(3, Math.round((2 * PI * middle) / length))
    const turn = (2 * PI) / stones
    const joint = gap / middle
    for (const i of count(stones)) {
      const stone = new THREE.RingGeometry(
        Math.max(0.001, inner),
        outer,
        stones < 9 ? 4 : 1,
        1,
        (i + 0.5 * (row % 2)) * turn + joint / 2,
        turn - joint,
      )
      b.add(stone, varied(colour, i * 3 + row * 7, vary), matrix(0, y, 0, -PI / 2))
    }
  }
}

/** A bar with four edges that runs to a point at both ends, lying along z. */
export function ray(w: number, h: number, d: number): THREE.BufferGeometry {
  return new THREE.CylinderGeometry(0.5, 0.5, h, 4).scale(w, 1, d)
}

/** A crescent that opens towards +x: a disc without the part that another one, `offset` beside it, covers. */
export function crescent(outer: number, inner: number, offset: number, depth: number): THREE.BufferGeometry {
  /** Where the two outlines meet. */
  const x = (outer ** 2 - inner ** 2 + offset ** 2) / (2 * offset)
  const outerHorn = Math.acos(x / outer)
  const innerHorn = Math.acos((x - offset) / inner)
  const outline = new THREE.Shape()
    .absarc(0, 0, outer, outerHorn, 2 * PI - outerHorn, false)
    .absarc(offset, 0, inner, 2 * PI - innerHorn, innerHorn, true)
  return new THREE.ExtrudeGeometry(outline, { depth, bevelEnabled: false, curveSegments: 24 })
}

/** A feather of w × h, its tip up. */
export function feather(w: number, h: number, thickness: number): THREE.BufferGeometry {
  const outline = new THREE.Shape()
    .moveTo(-0.3 * w, -h / 2)
    .lineTo(0.3 * w, -h / 2)
    .lineTo(w / 2, 0.1 * h)
    .lineTo(0.36 * w, 0.4 * h)
    .lineTo(0, h / 2)
    .lineTo(-0.36 * w, 0.4 * h)
    .lineTo(-w / 2, 0.1 * h)
  const body = new THREE.ExtrudeGeometry(outline, { depth: thickness, bevelEnabled: false })
  return body.translate(0, 0, -thickness / 2)
}

/** Half a ring that stands upright on its ends at x = ±r. */
export function halfRing(r: number, tube: number, sides = 6, segments = 14): THREE.BufferGeometry {
  return new THREE.TorusGeometry(r, tube, sides, segments, PI)
}
