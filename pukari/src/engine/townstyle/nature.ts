/** What has grown: crowns of leaves and blossoms, clouds, bark and rocks. */
import { solid } from '../buildings.ts'
import { type Builder, lumpy, matrix, smoothNormals } from '../geometry.ts'
import { foliageMaterial } from '../materials.ts'
import type { SprayKind } from '../textures/leaves.ts'
import { THREE } from '../three.ts'
import { crown } from '../vegetation/parts.ts'
import type { Plant } from '../vegetation/plant.ts'
import { count, type Point, varied } from './shapes.ts'

const point = new THREE.Vector3()
const tone = new THREE.Color()

/** Leaves or blossoms that cover a ball of the radius `r`. */
export function foliage(
  plant: Plant,
  r: number,
  colour: number,
  at: Point,
  { kind = 'leaves', squash = 0.8, seed = 1 }: { kind?: SprayKind; squash?: number; seed?: number } = {},
): void {
  const size = 0.3 + 0.26 * r
  const sprays = Math.round(8 * (r / size) ** 2)
  crown(plant, r, colour, { kind, at, scale: [1, squash, 1], seed, sprays, size })
}

/** The finished plant, whose crown moves with the wind as all of the region's do. */
export function grown(plant: Plant, sway = 1): THREE.Mesh {
  return solid(plant, foliageMaterial({ sway }))
}

interface Puff {
  /** Height over width. */
  squash?: number
  seed?: number
  /** How finely the ball is divided. */
  detail?: number
  bulges?: number
  /** How much darker the creases are. */
  crease?: number
}

/** A ball of many small bulges: a cloud, or a bush in full bloom. */
export function puff(
  b: Builder,
  r: number,
  colour: number,
  [x, y, z]: Point,
  { squash = 0.8, seed = 1, detail = 5, bulges = 18, crease = 0.4 }: Puff = {},
): void {
  const ball = new THREE.IcosahedronGeometry(1, detail)
  const position = ball.getAttribute('position')
  const colours = new Float32Array(position.count * 3)
  const tops = count(bulges).map(i => spiral(i, bulges, seed))
  /** Angle between two neighbours, so that their bulges touch. */
  const reach = 2.5 / Math.sqrt(bulges)
  for (let i = 0; i < position.count; i++) {
    point.fromBufferAttribute(position, i).normalize()
    let closest = -1
    for (const top of tops) closest = Math.max(closest, point.dot(top))
    const near = Math.acos(Math.min(1, closest)) / reach
    const bulge = Math.sqrt(Math.max(0, 1 - near * near))
    tone.set(colour).multiplyScalar(1 - crease * (1 - bulge) - 0.1 * crease * (1 - point.y))
    colours.set([tone.r, tone.g, tone.b], 3 * i)
    point.multiplyScalar(r * (0.72 + 0.28 * bulge))
    position.setXYZ(i, point.x, point.y, point.z)
  }
  ball.setAttribute('color', new THREE.BufferAttribute(colours, 3))
  ball.computeVertexNormals()
  smoothNormals(ball)
  // what is soft lets light through: its underside is never dark
  const normal = ball.getAttribute('normal')
  for (let i = 0; i < normal.count; i++) {
    point.fromBufferAttribute(normal, i)
    point.y += 0.55
    normal.setXYZ(i, ...point.normalize().toArray())
  }
  b.add(ball, null, matrix(x, y, z, 0, 0, 0, 1, squash, 1))
}

/** One of `n` directions that lie evenly around a ball. */
function spiral(i: number, n: number, seed: number): THREE.Vector3 {
  const y = 1 - (2 * (i + 0.5)) / n
  const angle = 2.39996 * i + 1.7 * seed
  const r = Math.sqrt(1 - y * y)
  return new THREE.Vector3(r * Math.cos(angle), y, r * Math.sin(angle))
}

/** A trunk with furrows, standing on (x, y, z). */
export function bole(
  b: Builder,
  top: number,
  foot: number,
  h: number,
  colour: number,
  [x, y, z]: Point,
  furrows = 11,
): void {
  const sides = 2 * furrows
  const trunk = new THREE.CylinderGeometry(top, foot, h, sides, 4)
  const position = trunk.getAttribute('position')
  const colours = new Float32Array(position.count * 3)
  for (let i = 0; i < position.count; i++) {
    const angle = Math.atan2(position.getX(i), position.getZ(i))
    const up = position.getY(i) / h + 0.5
    const ridge = Math.cos(furrows * angle + 1.2 * Math.sin(4 * up + 3 * angle))
    // the foot spreads into its roots
    const flare = 1 + 0.16 * (1 - up) ** 3 * (1 + Math.cos(5 * angle))
    const out = flare * (1 + 0.05 * ridge)
    position.setXYZ(i, position.getX(i) * out, position.getY(i), position.getZ(i) * out)
    tone.set(colour).multiplyScalar((0.92 + 0.16 * ridge) * (0.82 + 0.18 * up))
    colours.set([tone.r, tone.g, tone.b], 3 * i)
  }
  trunk.setAttribute('color', new THREE.BufferAttribute(colours, 3))
  trunk.computeVertexNormals()
  b.add(trunk, null, matrix(x, y + h / 2, z))
}

/** A few broken stones around a place, out of which something grows. */
export function rubble(b: Builder, x: number, z: number, y: number, r: number, colour: number): void {
  for (const i of count(4)) {
    const angle = 1.9 * i + x
    const size = r * (0.5 + 0.18 * (i % 3))
    const stone = lumpy(new THREE.IcosahedronGeometry(size, 0), 0.2, i + 1, false)
    const at = matrix(
      x + 0.55 * r * Math.cos(angle),
      y,
      z + 0.55 * r * Math.sin(angle),
      0,
      2 * i,
      0,
      1,
      0.7,
      1,
    )
    b.add(stone, varied(colour, i, 0.2), at)
  }
}
