/** The volumes that creatures are made of: each has a closed surface, and knows how far away any point is. */
import { lumpy, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'

export type Place = readonly [x: number, y: number, z: number]

export interface Surface {
  readonly points: readonly THREE.Vector3[]
  /** Three indices of points for each triangle, counterclockwise from outside. */
  readonly triangles: readonly number[]
  /** Has sharp edges. */
  readonly isFaceted?: boolean
}

export interface Solid extends Surface {
  /** From a point to the surface, negative inside. */
  distance(x: number, y: number, z: number): number
  /** A ball around all of it, so that far points needn't ask for the exact distance. */
  centre: Place
  reach: number
}

/** Rows of equally many points, closed around; `ends` are the poles, or null where the surface stays open. */
function weave(rows: readonly THREE.Vector3[][], ends: readonly [THREE.Vector3, THREE.Vector3]): Surface {
  const sides = rows[0]!.length
  const points = [ends[0], ...rows.flat(), ends[1]]
  const last = points.length - 1
  const triangles: number[] = []
  for (let i = 0; i < sides; i++) {
    const next = (i + 1) % sides
    triangles.push(0, 1 + next, 1 + i)
    for (let row = 0; row < rows.length - 1; row++) {
      const [a, b] = [1 + row * sides + i, 1 + row * sides + next]
      triangles.push(a, b, a + sides, b, b + sides, a + sides)
    }
    triangles.push(last, last - sides + i, last - sides + next)
  }
  return { points, triangles }
}

/** An egg with a radius for each axis; `turn` in radians. `detail` is the count of its meridians. */
export function ball(at: Place, radius: number | Place, turn: Place = [0, 0, 0], detail = 12): Solid {
  const [rx, ry, rz] = typeof radius === 'number' ? [radius, radius, radius] : radius
  const place = matrix(...at, ...turn, rx, ry, rz)
  const parallels = Math.max(3, Math.round(detail * 0.6))
  const rows = Array.from({ length: parallels - 1 }, (_, row) => {
    const polar = Math.PI * (1 - (row + 1) / parallels)
    return Array.from({ length: detail }, (_, i) => {
      const angle = (i / detail) * 2 * Math.PI
      return new THREE.Vector3(
        Math.sin(polar) * Math.sin(angle),
        Math.cos(polar),
        Math.sin(polar) * Math.cos(angle),
      ).applyMatrix4(place)
    })
  })
  const pole = (y: number) => new THREE.Vector3(0, y, 0).applyMatrix4(place)
  const back = matrix(...at, ...turn).invert().elements
  const [ax, ay, az] = [1 / rx, 1 / ry, 1 / rz]
  return {
    ...weave(rows, [pole(-1), pole(1)]),
    centre: at,
    reach: Math.max(rx, ry, rz),
    distance(px, py, pz) {
      const x = (back[0]! * px + back[4]! * py + back[8]! * pz + back[12]!) * ax
      const y = (back[1]! * px + back[5]! * py + back[9]! * pz + back[13]!) * ay
      const z = (back[2]! * px + back[6]! * py + back[10]! * pz + back[14]!) * az
      const near = Math.sqrt(x * x + y * y + z * z)
      const slope = Math.sqrt(x * x * ax * ax + y * y * ay * ay + z * z * az * az)
      return slope < 1e-6 ? -Math.min(rx, ry, rz) : (near * (near - 1)) / slope
    },
  }
}

/** A point of a tube and the tube's radius there. */
export type Knot = readonly [x: number, y: number, z: number, radius: number]

export interface TubeOptions {
  sides?: number
  /** Rings between two knots. */
  steps?: number
  /** The direction in which a flat tube (a leaf, a feather, a fin) is wide. */
  wide?: Place
  /** Its thickness as a share of its width. */
  flat?: number
  /** Points instead of round ends. */
  pointed?: boolean
}

/** A soft tube through its knots: limbs, tails, horns, leaves. */
export function tube(
  knots: readonly Knot[],
  { sides = 8, steps = 2, wide = [1, 0, 0], flat = 1, pointed = false }: TubeOptions = {},
): Solid {
  const path = new THREE.CatmullRomCurve3(knots.map(([x, y, z]) => new THREE.Vector3(x, y, z)))
  const spans = (knots.length - 1) * steps
  const radiusAt = (t: number) => {
    const at = t * (knots.length - 1)
    const i = Math.min(knots.length - 2, Math.floor(at))
    const [from, to] = [knots[i]![3], knots[i + 1]![3]]
    const part = at - i
    return from + (to - from) * part * part * (3 - 2 * part)
  }
  const side = new THREE.Vector3()
  const across = new THREE.Vector3()
  const ring = (centre: THREE.Vector3, along: THREE.Vector3, radius: number) => {
    side.set(...wide).addScaledVector(along, -along.dot(side))
    if (side.lengthSq() < 1e-4) side.set(0, 1, 0).addScaledVector(along, -along.y)
    side.normalize()
    across.crossVectors(along, side)
    return Array.from({ length: sides }, (_, i) => {
      const angle = (i / sides) * 2 * Math.PI
      return centre
        .clone()
        .addScaledVector(side, Math.cos(angle) * radius)
        .addScaledVector(across, Math.sin(angle) * radius * flat)
    })
  }
  const centres: { at: THREE.Vector3; along: THREE.Vector3; radius: number }[] = []
  for (let i = 0; i <= spans; i++) {
    const t = i / spans
    centres.push({ at: path.getPoint(t), along: path.getTangent(t), radius: radiusAt(t) })
  }
  const [first, last] = [centres[0]!, centres.at(-1)!]
  const bulge = pointed ? 0 : 1
  const cap = ({ at, along, radius }: (typeof centres)[number], way: number) =>
    ring(at.clone().addScaledVector(along, way * radius * 0.6), along, radius * 0.78)
  const rows = centres.map(({ at, along, radius }) => ring(at, along, Math.max(radius, 1e-3)))
  if (!pointed) {
    if (first.radius > 0.01) rows.unshift(cap(first, -1))
    if (last.radius > 0.01) rows.push(cap(last, 1))
  }
  const middle = path.getPoint(0.5).toArray()
  return {
    ...weave(rows, [
      first.at.clone().addScaledVector(first.along, -first.radius * bulge),
      last.at.clone().addScaledVector(last.along, last.radius * bulge),
    ]),
    centre: middle,
    reach: Math.max(...centres.map(({ at, radius }) => at.distanceTo(new THREE.Vector3(...middle)) + radius)),
    distance(x, y, z) {
      let nearest = Infinity
      for (let i = 1; i < centres.length; i++) {
        const { at: a, radius: from } = centres[i - 1]!
        const { at: b, radius: to } = centres[i]!
        const [dx, dy, dz] = [b.x - a.x, b.y - a.y, b.z - a.z]
        const [px, py, pz] = [x - a.x, y - a.y, z - a.z]
        const t = Math.min(1, Math.max(0, (px * dx + py * dy + pz * dz) / (dx * dx + dy * dy + dz * dz || 1)))
        const [qx, qy, qz] = [px - dx * t, py - dy * t, pz - dz * t]
        nearest = Math.min(nearest, Math.sqrt(qx * qx + qy * qy + qz * qz) - from - (to - from) * t)
      }
      return nearest
    },
  }
}

/** A tube that grows from a place along `way` and bends off towards `bend`: horns, locks, flames, feathers. */
export function shoot(
  from: Place,
  way: Place,
  radii: readonly number[],
  { bend = [0, 0, 0], ...options }: TubeOptions & { bend?: Place } = {},
): Solid {
  const knots = radii.map((radius, i): Knot => {
    const t = i / (radii.length - 1)
    const along = (axis: 0 | 1 | 2) => from[axis] + way[axis] * t + bend[axis] * t * t
    return [along(0), along(1), along(2), radius]
  })
  return tube(knots, { pointed: radii.at(-1)! < 0.02, ...options })
}

/** Any closed geometry of the library with sharp edges, such as a crystal. */
export function faceted(geometry: THREE.BufferGeometry, place: THREE.Matrix4): Surface {
  const corners = geometry.index ? geometry.toNonIndexed() : geometry
  const position = corners.applyMatrix4(place).getAttribute('position')
  const points = Array.from({ length: position.count }, (_, i) =>
    new THREE.Vector3().fromBufferAttribute(position, i),
  )
  return { points, triangles: points.map((_, i) => i), isFaceted: true }
}

/** A stone with sharp edges that fills about that egg. */
export function rock(at: Place, radius: number | Place, seed: number, detail = 0): Solid {
  const [rx, ry, rz] = typeof radius === 'number' ? [radius, radius, radius] : radius
  const stone = lumpy(new THREE.DodecahedronGeometry(1, detail), 0.12, seed, false)
  return { ...ball(at, [rx, ry, rz]), ...faceted(stone, matrix(...at, 0, 0, 0, rx, ry, rz)) }
}

export function crystal(
  at: Place,
  [width, height]: readonly [number, number],
  turn: Place = [0, 0, 0],
): Surface {
  const place = matrix(...at, ...turn, width, height, width)
  return faceted(new THREE.OctahedronGeometry(1), place)
}

/** A plate with any outline, standing upright and facing forward; `round` runs a soft curve through its points. */
export function plate(
  outline: readonly (readonly [x: number, y: number])[],
  thick: number,
  place: THREE.Matrix4,
  round = false,
): Surface {
  const corners = outline.map(([x, y]) => new THREE.Vector2(x, y))
  const shape = new THREE.Shape()
  if (round) shape.moveTo(corners[0]!.x, corners[0]!.y).splineThru([...corners.slice(1), corners[0]!])
  else shape.setFromPoints(corners)
  const slab = new THREE.ExtrudeGeometry(shape, {
    depth: thick,
    bevelEnabled: false,
    curveSegments: 2,
  })
  return faceted(slab.translate(0, 0, -thick / 2), place)
}

/** A flat-lying ring. */
export function ring(at: Place, radius: number, thick: number, turn: Place = [0, 0, 0]): Surface {
  const points: THREE.Vector3[] = []
  const triangles: number[] = []
  const [around, sides] = [16, 5]
  const place = matrix(...at, ...turn)
  for (let i = 0; i < around; i++) {
    const a = (i / around) * 2 * Math.PI
    for (let j = 0; j < sides; j++) {
      const b = (j / sides) * 2 * Math.PI
      const out = radius + thick * Math.cos(b)
      points.push(
        new THREE.Vector3(Math.sin(a) * out, thick * Math.sin(b), Math.cos(a) * out).applyMatrix4(place),
      )
      const [next, up] = [((i + 1) % around) * sides, (j + 1) % sides]
      triangles.push(i * sides + j, next + j, i * sides + up, next + j, next + up, i * sides + up)
    }
  }
  return { points, triangles }
}
