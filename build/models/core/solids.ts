/** Things with edges, built from few flat faces: blades, shields, buckles. They hang on a bone by `bone.solid`. */
import { ShapeUtils, Vector2 } from 'three'
import type { Mesh } from './mesh.ts'
import { fromTurn, rotate, type Turn } from './rotation.ts'
import { add, cross, dot, radians, scale, subtract, unit, type Vec } from './vector.ts'

type Point = readonly [x: number, y: number]

/** Gives flat triangles their normals; faces that meet at less than `crease` degrees look like one round surface. */
function shaded(corners: readonly Vec[], faces: readonly (readonly number[])[], crease: number): Mesh {
  const across = faces.map(([a, b, c]) =>
    cross(subtract(corners[b!]!, corners[a!]!), subtract(corners[c!]!, corners[a!]!)),
  )
  const around = corners.map((_, corner) => faces.flatMap((face, i) => (face.includes(corner) ? [i] : [])))
  const mesh: Mesh = { positions: [], normals: [], indices: [] }
  const known = new Map<string, number>()
  for (const [i, face] of faces.entries()) {
    const own = unit(across[i]!)
    for (const corner of face) {
      const kin = around[corner]!.filter(j => dot(unit(across[j]!), own) > Math.cos(radians(crease)))
      const normal = unit(kin.map(j => across[j]!).reduce(add))
      const key = `${corner}:${normal.map(value => value.toFixed(3))}`
      let index = known.get(key)
      if (index === undefined) {
        index = mesh.positions.length / 3
        known.set(key, index)
        mesh.positions.push(...corners[corner]!)
        mesh.normals.push(...normal)
      }
      mesh.indices.push(index)
    }
  }
  return mesh
}

/** Where places of a thing end up when the whole of it is turned and stands at `at`. */
export const placer =
  (at: Vec, turn: Turn = [0, 0, 0]) =>
  (corner: Vec): Vec =>
    add(at, rotate(fromTurn(turn), corner))

/** Flat faces between named places, each face turning left seen from outside: folded paper, crystals, cut stones. */
export const folded = (
  corners: readonly Vec[],
  faces: readonly (readonly [number, number, number])[],
  { at, turn }: { at: Vec; turn?: Turn },
): Mesh => shaded(corners.map(placer(at, turn)), faces, 10)

export interface SlabOptions {
  at: Vec
  thick: number
  /** How far the faces draw back from the edge, which is then sharp: half a blade's width gives it a ridge. */
  bevel?: number
  turn?: Turn
}

export const rectangle = (width: number, height: number): Point[] => [
  [-width / 2, -height / 2],
  [width / 2, -height / 2],
  [width / 2, height / 2],
  [-width / 2, height / 2],
]

/** A plate with any outline, facing forward: blades, boards, buckles. */
export function slab(outline: readonly Point[], { at, thick, bevel = 0, turn }: SlabOptions): Mesh {
  const isLeftTurning = !ShapeUtils.isClockWise(outline.map(([x, y]) => new Vector2(x, y)))
  const rim = isLeftTurning ? outline : outline.toReversed()
  const count = rim.length
  const inner = rim.map(([x, y], i): Point => {
    const [px, py] = rim[(i + count - 1) % count]!
    const [nx, ny] = rim[(i + 1) % count]!
    const [before, after] = [unit([py - y, x - px, 0]), unit([y - ny, nx - x, 0])]
    const inward = unit(add(before, after))
    const reach = bevel / Math.max(0.4, dot(inward, after))
    return [x + inward[0] * reach, y + inward[1] * reach]
  })
  const half = thick / 2
  const sharp = bevel > 0
  const front = inner.map(([x, y]): Vec => [x, y, half])
  const back = inner.map(([x, y]): Vec => [x, y, -half])
  const edge = sharp ? rim.map(([x, y]): Vec => [x, y, 0]) : []
  const cover = ShapeUtils.triangulateShape(
    inner.map(([x, y]) => new Vector2(x, y)),
    [],
  )
  const faces = [...cover, ...cover.map(([a, b, c]) => [a! + count, c! + count, b! + count])]
  const band = (upper: number, lower: number) => {
    for (let i = 0; i < count; i++) {
      const next = (i + 1) % count
      faces.push([upper + i, lower + i, lower + next], [upper + i, lower + next, upper + next])
    }
  }
  if (sharp) {
    band(0, 2 * count)
    band(2 * count, count)
  } else {
    band(0, count)
  }
  return shaded([...front, ...back, ...edge].map(placer(at, turn)), faces, 25)
}

export interface LatheOptions {
  at: Vec
  sides?: number
  turn?: Turn
  /** Moves each ring aside, by its height: bows, crooks, horns. */
  bend?: (y: number) => Point
}

/** A turned thing along y from a profile of radii and heights, lowest first: shafts, knobs, bosses, pots. */
export function lathe(
  profile: readonly (readonly [radius: number, y: number])[],
  { at, sides = 8, turn, bend = () => [0, 0] }: LatheOptions,
): Mesh {
  const middle = (y: number): Vec => [bend(y)[0], y, bend(y)[1]]
  const corners: Vec[] = [middle(profile[0]![1]), middle(profile.at(-1)![1])]
  const faces: number[][] = []
  for (const [ring, [radius, y]] of profile.entries()) {
    const first = corners.length
    for (let i = 0; i < sides; i++) {
      const angle = (i / sides) * 2 * Math.PI
      corners.push(add(middle(y), [Math.sin(angle) * radius, 0, Math.cos(angle) * radius]))
      const [a, b] = [first + i, first + ((i + 1) % sides)]
      if (ring > 0) faces.push([a, a - sides, b - sides], [a, b - sides, b])
      if (ring === 0) faces.push([0, b, a])
      if (ring === profile.length - 1) faces.push([1, a, b])
    }
  }
  const hasArea = ([a, b, c]: number[]) => {
    const [p, q, r] = [corners[a!]!, corners[b!]!, corners[c!]!]
    return Math.hypot(...cross(subtract(q, p), subtract(r, p))) > 1e-9
  }
  return shaded(corners.map(placer(at, turn)), faces.filter(hasArea), 50)
}

/** A small ball of few triangles: toes, berries, beads; four sides are enough for a mouse's eye. */
export function bead(at: Vec, radius: number, sides = 8): Mesh {
  const rings = Math.ceil(sides / 2)
  const mesh: Mesh = { positions: [], normals: [], indices: [] }
  for (let ring = 0; ring <= rings; ring++) {
    const down = (ring / rings) * Math.PI
    for (let i = 0; i < sides; i++) {
      const round = (i / sides) * 2 * Math.PI
      const out: Vec = [Math.sin(round) * Math.sin(down), Math.cos(down), Math.cos(round) * Math.sin(down)]
      mesh.normals.push(...out)
      mesh.positions.push(...add(at, scale(out, radius)))
      const [a, b] = [ring * sides + i, ring * sides + ((i + 1) % sides)]
      if (ring > 0 && ring < rings) mesh.indices.push(a - sides, a, b)
      if (ring > 1) mesh.indices.push(a - sides, b, b - sides)
    }
  }
  return mesh
}
