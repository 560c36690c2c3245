/** The shape of the head, and what lies on it: shells of hair and cloth, and everything drawn on the face. */
import { type Point, surface } from './shapes.ts'

/*
 * The head's radius is 1 and its middle lies at height 1. Directions are in degrees: `azimuth` goes round from the nose
 * (0) towards the left ear (90), `polar` down from the crown (0) to the chin (180).
 */

export const EYE_HEIGHT = 1
export const MOUTH_HEIGHT = 0.56

const { cos, sin, sqrt, max, min, exp, PI } = Math
const radians = (degrees: number) => (degrees * PI) / 180

const HALF_HEIGHT = 1
/** Chubby cheeks: wider below the eyes than above. `up` runs from -1 to 1. */
const halfWidth = (up: number) => 0.95 + 0.075 * exp(-(((up + 0.36) / 0.34) ** 2))
const halfDepth = (up: number) => 0.93 + 0.03 * exp(-(((up + 0.3) / 0.35) ** 2))

/** A place on the head, or as far outside it as `lift` says. */
export function onHead(azimuth: number, polar: number, lift = 0): Point {
  const around = radians(azimuth)
  const down = radians(polar)
  const up = cos(down)
  return [
    sin(down) * sin(around) * (halfWidth(up) + lift),
    1 + up * (HALF_HEIGHT + lift),
    sin(down) * cos(around) * (halfDepth(up) + lift),
  ]
}

/** How far ahead the face lies there. */
export function faceDepth(x: number, y: number): number {
  const up = max(-1, min(1, (y - 1) / HALF_HEIGHT))
  return halfDepth(up) * sqrt(max(0, 1 - up * up - (x / halfWidth(up)) ** 2))
}

export function skull(): THREE.BufferGeometry {
  const azimuths = Array.from({ length: 20 }, (_, i) => 18 * i)
  return woven(azimuths, 11, (azimuth, t) => onHead(azimuth, 180 * t))
}

/** Closed round the head, from the top (t = 0) down to t = 1. */
function woven(
  azimuths: readonly number[],
  rows: number,
  at: (azimuth: number, t: number, column: number) => Point,
): THREE.BufferGeometry {
  const columns = azimuths.length
  const positions: number[] = []
  const indices: number[] = []
  for (let row = 0; row <= rows; row++) {
    for (const [column, azimuth] of azimuths.entries()) positions.push(...at(azimuth, row / rows, column))
  }
  for (let row = 0; row < rows; row++) {
    for (let i = 0; i < columns; i++) {
      const next = (i + 1) % columns
      const high = row * columns
      const low = high + columns
      indices.push(high + i, low + i, high + next, high + next, low + i, low + next)
    }
  }
  return surface(positions, indices)
}

export interface ShellOptions {
  /** How far it stands off the head. */
  lift?: number
  /** How straight it hangs where the head narrows, 0 to 1. */
  fall?: number
  /** How much the ends of locks stand out against the gaps between them. */
  locks?: number
  /** More lift at the crown. */
  crown?: number
  /** More lift at the back of the head. */
  back?: number
  /** Where the edge turns in to; hair meets the skin, a hat lies on the hair. */
  edge?: number
}

/** How low a shell reaches, as pairs of azimuth and polar from -180 up to, but without, 180. */
export type Hem = readonly (readonly [azimuth: number, polar: number])[]

/** The same on both sides, given from the nose to the back of the head. */
export const mirrored = (half: Hem): Hem => [
  ...half
    .filter(([azimuth]) => azimuth > 0)
    .map(([azimuth, polar]) => [-azimuth, polar] as const)
    .reverse(),
  ...half.filter(([azimuth]) => azimuth < 180),
]

const WIDEST_COLUMN = 16

/** Hair, a cap or a beard: it covers the head from the crown to its hem, where it meets the skin. */
export function shell(
  hem: Hem,
  { lift = 0.1, fall = 0, locks = 0.03, crown = 0, back = 0, edge = -0.03 }: ShellOptions = {},
): THREE.BufferGeometry {
  const ends = withoutGaps(hem)
  const rows = 8
  return woven(
    ends.map(([azimuth]) => azimuth),
    rows,
    (azimuth, t, column) => {
      const end = ends[column]![1]
      const neighbours = (ends[(column + 1) % ends.length]![1] + ends.at(column - 1)![1]) / 2
      const relief = max(-1, min(1, (end - neighbours) / 8)) * locks
      // the last row turns in under the edge
      const along = min(1, (t * rows) / (rows - 1))
      const off =
        t === 1
          ? edge
          : lift +
            crown * (1 - along) ** 2 +
            relief * along +
            back * max(0, -cos(radians(azimuth))) * sin(PI * along)
      return hanging(azimuth, end * along - (t === 1 ? 3 : 0), off, fall)
    },
  )
}

/** How high and how low a band reaches at each azimuth, in steps of at most 20 degrees. */
export type Band = readonly (readonly [azimuth: number, top: number, bottom: number])[]

/** Covers a part of the head between two edges, such as a beard or a mask. */
export function band(edges: Band, lift: number, rows = 6): THREE.BufferGeometry {
  return woven(
    edges.map(([azimuth]) => azimuth),
    rows,
    (azimuth, t, column) => {
      const [, top, bottom] = edges[column]!
      const isEdge = t === 0 || t === 1
      return onHead(azimuth, top + (bottom - top) * t, isEdge ? -0.02 : lift * min(1, (bottom - top) / 16))
    },
  )
}

/** A darker strand on a shell, from one height down to another. */
export function wisp(azimuth: number, from: number, to: number, { lift = 0.1, fall = 0 }: ShellOptions = {}) {
  const positions: number[] = []
  const indices: number[] = []
  const steps = 5
  for (let i = 0; i <= steps; i++) {
    const polar = from + ((to - from) * i) / steps
    const width = 0.4 + 4.6 * sin((PI * i) / steps)
    for (const side of [-1, 1]) positions.push(...hanging(azimuth + side * width, polar, lift + 0.012, fall))
    if (i > 0) indices.push(2 * i - 2, 2 * i, 2 * i - 1, 2 * i - 1, 2 * i, 2 * i + 1)
  }
  return surface(positions, indices)
}

/** Below the widest place hair leaves the head and hangs down. */
function hanging(azimuth: number, polar: number, lift: number, fall: number): Point {
  const [x, y, z] = onHead(azimuth, min(polar, 180), lift)
  if (!fall || polar <= 90) return [x, y, z]
  const [wideX, wideY, wideZ] = onHead(azimuth, 90, lift)
  const mix = (from: number, to: number) => from + (to - from) * fall
  return [mix(x, wideX), mix(y, wideY - radians(polar - 90)), mix(z, wideZ)]
}

function withoutGaps(hem: Hem): Hem {
  return hem.flatMap(([azimuth, polar], i) => {
    const [nextAzimuth, nextPolar] = hem[i + 1] ?? [hem[0]![0] + 360, hem[0]![1]]
    const pieces = Math.ceil((nextAzimuth - azimuth) / WIDEST_COLUMN)
    return Array.from({ length: pieces }, (_, k) => {
      const t = k / pieces
      return [azimuth + (nextAzimuth - azimuth) * t, polar + (nextPolar - polar) * t] as const
    })
  })
}

export type Spot = readonly [x: number, y: number]

export interface DrawOptions {
  /** How far above the skin. */
  lift?: number
  /** Height of the middle of what bulges, by the place. */
  bulge?: (x: number, y: number) => number
}

const nothing = () => 0

/** An oval that lies on the face. */
export function oval(
  [x, y]: Spot,
  rx: number,
  ry: number,
  { lift = 0.012, bulge = nothing }: DrawOptions = {},
  corners = 14,
): THREE.BufferGeometry {
  const positions = [x, y, faceDepth(x, y) + lift + bulge(x, y)]
  const indices: number[] = []
  const rings = 2
  for (let ring = 1; ring <= rings; ring++) {
    for (let i = 0; i < corners; i++) {
      const angle = (2 * PI * i) / corners
      const u = x + (cos(angle) * rx * ring) / rings
      const v = y + (sin(angle) * ry * ring) / rings
      positions.push(u, v, faceDepth(u, v) + lift + bulge(u, v))
      const next = (i + 1) % corners
      if (ring === 1) indices.push(0, 1 + i, 1 + next)
      else {
        const outer = 1 + (ring - 1) * corners
        const inner = outer - corners
        indices.push(inner + i, outer + i, outer + next, inner + i, outer + next, inner + next)
      }
    }
  }
  return surface(positions, indices)
}

/** A line on the face, each point with half its thickness there. It runs from the left of the picture to the right. */
export function stroke(
  points: readonly (readonly [x: number, y: number, thick: number])[],
  { lift = 0.012, bulge = nothing }: DrawOptions = {},
): THREE.BufferGeometry {
  const upper = points.map(([x, y, thick]) => [x, y + thick] as const)
  const lower = points.map(([x, y, thick]) => [x, y - thick] as const)
  return between(upper, lower, { lift, bulge })
}

/** Fills the face between two lines of as many points, both from the left of the picture to the right. */
export function between(
  upper: readonly Spot[],
  lower: readonly Spot[],
  { lift = 0.012, bulge = nothing }: DrawOptions = {},
): THREE.BufferGeometry {
  const positions: number[] = []
  const indices: number[] = []
  for (const [i, top] of upper.entries()) {
    for (const [x, y] of [top, lower[i]!]) positions.push(x, y, faceDepth(x, y) + lift + bulge(x, y))
    const at = 2 * i
    if (i > 0) indices.push(at - 2, at - 1, at, at, at - 1, at + 1)
  }
  return surface(positions, indices)
}
