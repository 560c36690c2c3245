/** The round forms that people and their clothes are made of. All share their corners, so that they shade smoothly. */
import { THREE } from '../three.ts'

export type Point = readonly [x: number, y: number, z: number]

/** A place on the way of a sweep with the half width and half depth there; one number makes it round. */
export type Ring = readonly [x: number, y: number, z: number, width: number, depth?: number]

export interface SweepOptions {
  sides?: number
  /** Further rings between two given ones, on a smooth curve. */
  steps?: number
  /** 2 is an ellipse; 4 and more a box with round edges. */
  square?: number
  /** How the ends close: like a ball, flat with a soft edge, or not at all; "tip" closes only the last one. */
  ends?: 'round' | 'flat' | 'open' | 'tip'
}

const X = new THREE.Vector3(1, 0, 0)
const Z = new THREE.Vector3(0, 0, 1)

/** Rings that close an end: how far ahead, against its thickness, and how wide. */
const ROUND = [
  [1, 0.02],
  [0.87, 0.5],
  [0.5, 0.87],
] as const
const SMALL = [
  [0.95, 0.02],
  [0.65, 0.72],
] as const
const FLAT = [
  [0.12, 0.02],
  [0.12, 0.86],
] as const

/**
 * Skin round a line of rings. Width runs along x and depth along z where the line climbs; where it runs forward, depth
 * is height; where it runs sideways, width runs along z and depth is height.
 */
export function sweep(
  rings: readonly Ring[],
  { sides = 10, steps = 0, square = 2, ends = 'round' }: SweepOptions = {},
): THREE.BufferGeometry {
  const line = (steps ? smoothed(rings, steps) : rings).map(([x, y, z, width, depth = width]) => ({
    at: new THREE.Vector3(x, y, z),
    width,
    depth,
  }))
  const positions: number[] = []
  const indices: number[] = []
  const way = new THREE.Vector3()
  const across = new THREE.Vector3()
  const through = new THREE.Vector3()
  const first = line[0]!
  const last = line.at(-1)!
  const whole = last.at.clone().sub(first.at)
  const side = Math.abs(whole.x) > 0.9 * whole.length() ? Z : X
  // a hem that turns in goes back down inside: its rings must not turn with it
  const isUpright = line.every(({ at }) => at.x === first.at.x && at.z === first.at.z)
  let rows = 0

  /** Lays a ring round `at`, moved along the way and shrunk. */
  function lay(at: THREE.Vector3, width: number, depth: number, ahead: number, size: number): void {
    for (let i = 0; i < sides; i++) {
      const angle = ((i + 0.5) / sides) * 2 * Math.PI
      const u = corner(Math.cos(angle), square) * width * size
      const v = corner(Math.sin(angle), square) * depth * size
      positions.push(
        at.x + way.x * ahead + across.x * u + through.x * v,
        at.y + way.y * ahead + across.y * u + through.y * v,
        at.z + way.z * ahead + across.z * u + through.z * v,
      )
    }
    rows++
  }

  function close({ at, width, depth }: (typeof line)[0], isStart: boolean): void {
    const thin = Math.min(width, depth)
    // the outermost ring has almost no size
    const dome = ends === 'flat' ? FLAT : sides > 8 ? ROUND : SMALL
    for (const [ahead, size] of isStart ? dome : dome.toReversed()) {
      lay(at, width, depth, ahead * thin * (isStart ? -1 : 1), size)
    }
  }

  for (const [i, ring] of line.entries()) {
    if (isUpright) way.set(0, whole.y < 0 ? -1 : 1, 0)
    else {
      const before = line[Math.max(i - 1, 0)]!
      const after = line[Math.min(i + 1, line.length - 1)]!
      way.subVectors(after.at, before.at).normalize()
    }
    across.copy(side).addScaledVector(way, -side.dot(way)).normalize()
    through.crossVectors(across, way)
    if (i === 0 && ends !== 'open' && ends !== 'tip') close(ring, true)
    lay(ring.at, ring.width, ring.depth, 0, 1)
    if (i === line.length - 1 && ends !== 'open') close(ring, false)
  }
  for (let row = 1; row < rows; row++) {
    for (let i = 0; i < sides; i++) {
      const next = (i + 1) % sides
      const low = (row - 1) * sides
      const high = row * sides
      indices.push(low + i, high + i, low + next, low + next, high + i, high + next)
    }
  }
  return surface(positions, indices)
}

const corner = (value: number, square: number) => Math.sign(value) * Math.abs(value) ** (2 / square)

/** Catmull–Rom: the curve passes through every ring. */
function smoothed(rings: readonly Ring[], steps: number): Ring[] {
  const all = rings.map(([x, y, z, width, depth = width]) => [x, y, z, width, depth])
  const line: Ring[] = []
  for (let i = 0; i < all.length - 1; i++) {
    const [a, b, c, d] = [
      all[Math.max(0, i - 1)]!,
      all[i]!,
      all[i + 1]!,
      all[Math.min(all.length - 1, i + 2)]!,
    ]
    for (let step = 0; step <= steps; step++) {
      const t = step / (steps + 1)
      const at = b.map((from, k) => {
        const [before, to, after] = [a[k]!, c[k]!, d[k]!]
        const bend = 2 * before - 5 * from + 4 * to - after
        const twist = 3 * (from - to) + after - before
        return from + 0.5 * t * (to - before + t * (bend + t * twist))
      })
      line.push([at[0]!, at[1]!, at[2]!, Math.max(0.0005, at[3]!), Math.max(0.0005, at[4]!)])
    }
  }
  line.push(rings.at(-1)!)
  return line
}

/** A surface of corners and triangles, shaded smoothly. */
export function surface(positions: number[], indices: number[]): THREE.BufferGeometry {
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(positions, 3))
  geometry.setIndex(indices)
  geometry.computeVertexNormals()
  return geometry
}

export function ball([x, y, z]: Point, rx: number, ry = rx, rz = rx, detail = 10): THREE.BufferGeometry {
  const sphere = new THREE.SphereGeometry(1, detail, Math.max(5, Math.round(detail * 0.7)))
  return sphere.applyMatrix4(new THREE.Matrix4().makeScale(rx, ry, rz).setPosition(x, y, z))
}

/** A box with round edges; sizes are its whole edges. */
export function block([x, y, z]: Point, w: number, h: number, d: number, square = 5): THREE.BufferGeometry {
  // the soft edge of a flat end lies outside its ring
  const edge = 0.06 * Math.min(w, d)
  return sweep(
    [
      [x, y - h / 2 + edge, z, w / 2, d / 2],
      [x, y + h / 2 - edge, z, w / 2, d / 2],
    ],
    { sides: 8, square, ends: 'flat' },
  )
}

/** An upright cylinder with soft edges, `height` round its middle. */
export function drum([x, y, z]: Point, radius: number, height: number, { top = radius, sides = 8 } = {}) {
  return sweep(
    [
      [x, y - height / 2, z, radius],
      [x, y + height / 2, z, top],
    ],
    { sides, ends: 'flat' },
  )
}
