/**
 * The volumes that bodies are made of. Each knows its distance from any point (negative inside), which is what
 * lets volumes melt into each other. Lengths are in figure heights, angles in degrees.
 */
import { fromTurn, inverse, rotate, type Turn } from './rotation.ts'
import { add, clamp, curve, length, mirrored, mix, scale, subtract, type Vec } from './vector.ts'

export interface Shape {
  distance(x: number, y: number, z: number): number
  /** A sphere that holds the whole volume. */
  centre: Vec
  reach: number
  /** Half the thickness of its thinnest place, so that a mesh can be fine enough. */
  thin: number
}

/** A point of a tube and the tube's radius there. */
export type Knot = readonly [x: number, y: number, z: number, radius: number]

/** Melts the smaller of two distances into the other over the width `melt`, without a kink in the surface. */
export function meld(a: number, b: number, melt: number): number {
  if (melt <= 0) return Math.min(a, b)
  const h = Math.max(melt - Math.abs(a - b), 0) / melt
  return Math.min(a, b) - (h * h * h * melt) / 6
}

/** Builds the shape at the origin, then turns and places it. */
function placed(
  at: Vec,
  turn: Turn | undefined,
  { reach, thin }: { reach: number; thin: number },
  distance: Shape['distance'],
): Shape {
  const [ax, ay, az] = at
  if (!turn) return { centre: at, reach, thin, distance: (x, y, z) => distance(x - ax, y - ay, z - az) }
  const back = inverse(fromTurn(turn))
  const [rx, ry, rz] = [rotate(back, [1, 0, 0]), rotate(back, [0, 1, 0]), rotate(back, [0, 0, 1])]
  return {
    centre: at,
    reach,
    thin,
    distance(x, y, z) {
      const [px, py, pz] = [x - ax, y - ay, z - az]
      return distance(
        rx[0] * px + ry[0] * py + rz[0] * pz,
        rx[1] * px + ry[1] * py + rz[1] * pz,
        rx[2] * px + ry[2] * py + rz[2] * pz,
      )
    },
  }
}

/** A ball, or an egg with a radius for each axis. */
export function ball(at: Vec, radius: number | Vec, turn?: Turn): Shape {
  if (typeof radius === 'number') {
    return placed(
      at,
      undefined,
      { reach: radius, thin: radius },
      (x, y, z) => Math.sqrt(x * x + y * y + z * z) - radius,
    )
  }
  const [a, b, c] = radius
  const smallest = Math.min(a, b, c)
  return placed(at, turn, { reach: Math.max(a, b, c), thin: smallest }, (x, y, z) => {
    const near = Math.hypot(x / a, y / b, z / c)
    const slope = Math.hypot(x / (a * a), y / (b * b), z / (c * c))
    return slope < 1e-9 ? -smallest : (near * (near - 1)) / slope
  })
}

/** A soft tube through its knots, thick and thin as they say: limbs, tails, horns, necks. */
export function tube(...knots: Knot[]): Shape {
  const points = curve(knots, 6)
  const centre = scale(
    points.reduce<Vec>((sum, [x, y, z]) => add(sum, [x, y, z]), [0, 0, 0]),
    1 / points.length,
  )
  const reach = Math.max(...points.map(([x, y, z, r]) => length(subtract([x, y, z], centre)) + r))
  const spans = points.slice(1).map(([x, y, z, r], i) => {
    const [fx, fy, fz, fr] = points[i]!
    const [dx, dy, dz] = [x - fx, y - fy, z - fz]
    return { fx, fy, fz, fr, dx, dy, dz, dr: r - fr, size: dx * dx + dy * dy + dz * dz || 1e-12 }
  })
  return {
    centre,
    reach,
    thin: Math.min(...knots.map(knot => knot[3])),
    distance(x, y, z) {
      let nearest = Infinity
      for (const s of spans) {
        const [px, py, pz] = [x - s.fx, y - s.fy, z - s.fz]
        const t = clamp((px * s.dx + py * s.dy + pz * s.dz) / s.size)
        const [qx, qy, qz] = [px - s.dx * t, py - s.dy * t, pz - s.dz * t]
        nearest = Math.min(nearest, Math.sqrt(qx * qx + qy * qy + qz * qz) - s.fr - s.dr * t)
      }
      return nearest
    },
  }
}

/** A cross-section of a column: its middle, its height and its half width and half depth. */
export type Girth = readonly [x: number, y: number, z: number, rx: number, rz: number]

/**
 * An upright body of oval cross-sections with flat ends: trunks, coats, skirts, boots, cuffs. Cross-sections are given
 * from `at`, lowest first.
 */
export function column(
  at: Vec,
  girths: readonly Girth[],
  { round = 0.01, turn }: { round?: number; turn?: Turn } = {},
): Shape {
  const sections = curve(girths, 5)
  const [low, high] = [sections[0]![1], sections.at(-1)![1]]
  const [middle, half] = [(low + high) / 2, (high - low) / 2]
  const widest = Math.max(...sections.map(([x, , z, rx, rz]) => Math.hypot(x, z) + Math.max(rx, rz)))
  const thin = Math.min(half, ...sections.map(([, , , rx, rz]) => Math.min(rx, rz)))
  return placed(at, turn, { reach: Math.hypot(widest, Math.max(-low, high)), thin }, (x, y, z) => {
    let i = 1
    while (i < sections.length - 1 && sections[i]![1] < y) i++
    const [from, to] = [sections[i - 1]!, sections[i]!]
    const t = clamp((y - from[1]) / (to[1] - from[1]))
    const [px, pz] = [x - mix(from[0], to[0], t), z - mix(from[2], to[2], t)]
    const [rx, rz] = [mix(from[3], to[3], t), mix(from[4], to[4], t)]
    const near = Math.hypot(px / rx, pz / rz)
    const slope = Math.hypot(px / (rx * rx), pz / (rz * rz))
    const aside = slope < 1e-9 ? -Math.min(rx, rz) : (near * (near - 1)) / slope
    const [outside, above] = [aside + round, Math.abs(y - middle) - half + round]
    return (
      Math.hypot(Math.max(outside, 0), Math.max(above, 0)) + Math.min(Math.max(outside, above), 0) - round
    )
  })
}

/** A box with rounded edges; `size` is its full width, height and depth. */
export function block(at: Vec, size: Vec, round = 0.02, turn?: Turn): Shape {
  const [hx, hy, hz] = [size[0] / 2 - round, size[1] / 2 - round, size[2] / 2 - round]
  return placed(at, turn, { reach: length(size) / 2, thin: Math.min(...size) / 2 }, (x, y, z) => {
    const [qx, qy, qz] = [Math.abs(x) - hx, Math.abs(y) - hy, Math.abs(z) - hz]
    const outside = Math.hypot(Math.max(qx, 0), Math.max(qy, 0), Math.max(qz, 0))
    return outside + Math.min(Math.max(qx, qy, qz), 0) - round
  })
}

/** A flat-lying ring (its hole looks up): collars, belts, brims. `radius` may differ along x and z. */
export function ring(
  at: Vec,
  radius: number | readonly [x: number, z: number],
  thick: number,
  turn?: Turn,
): Shape {
  const [rx, rz] = typeof radius === 'number' ? [radius, radius] : radius
  const mean = (rx + rz) / 2
  return placed(at, turn, { reach: Math.max(rx, rz) + thick, thin: thick }, (x, y, z) => {
    const out = (Math.hypot((x * mean) / rx, (z * mean) / rz) - mean) * (Math.min(rx, rz) / mean)
    return Math.hypot(out, y) - thick
  })
}

export interface PlateOptions {
  at: Vec
  /** Full thickness; the edges are round. */
  thick: number
  turn?: Turn
  /** Bends the plate like a bowl: how far a point one height from the middle comes forward. */
  bend?: number
  /** Keeps the corners of the outline instead of running a soft curve through its points. */
  corners?: boolean
}

/** A thin plate with any outline, standing upright and facing forward: wings, fins, leaves, ears, crowns. */
export function plate(
  outline: readonly (readonly [x: number, y: number])[],
  { at, thick, turn, bend = 0, corners = false }: PlateOptions,
): Shape {
  const round = thick / 2
  const points = corners ? outline : curve(outline, 5, true)
  const flat = Math.max(...points.map(([x, y]) => Math.hypot(x, y)))
  const reach = Math.hypot(flat, Math.abs(bend) * flat * flat) + round
  return placed(at, turn, { reach, thin: round }, (x, y, z) => {
    const inPlane = outlineDistance(points, x, y) + round
    const across = Math.abs(z - bend * (x * x + y * y))
    return (inPlane > 0 ? Math.hypot(inPlane, across) : Math.max(across, inPlane)) - round
  })
}

/** Everything that lies in front of an outline, for stains with a shape: stripes, hearts, inner ears. */
export function stencil(
  outline: readonly (readonly [x: number, y: number])[],
  { at, turn, corners = false }: Pick<PlateOptions, 'at' | 'turn' | 'corners'>,
): Shape {
  const points = corners ? outline : curve(outline, 5, true)
  return placed(at, turn, { reach: Infinity, thin: Infinity }, (x, y, z) =>
    Math.max(outlineDistance(points, x, y), -z),
  )
}

function outlineDistance(points: readonly (readonly [number, number])[], x: number, y: number): number {
  let nearest = Infinity
  let inside = false
  let [bx, by] = points[points.length - 1]!
  for (const [ax, ay] of points) {
    const [ex, ey, wx, wy] = [bx - ax, by - ay, x - ax, y - ay]
    const t = clamp((wx * ex + wy * ey) / (ex * ex + ey * ey || 1e-12))
    const [qx, qy] = [wx - ex * t, wy - ey * t]
    nearest = Math.min(nearest, qx * qx + qy * qy)
    if (ay > y !== by > y && x < (ex * (y - ay)) / ey + ax) inside = !inside
    bx = ax
    by = ay
  }
  return Math.sqrt(nearest) * (inside ? -1 : 1)
}

/** Several shapes as one, melted together. */
export function join(melt: number, ...shapes: Shape[]): Shape {
  const centre = scale(
    shapes.reduce<Vec>((sum, s) => add(sum, s.centre), [0, 0, 0]),
    1 / shapes.length,
  )
  return {
    centre,
    reach: Math.max(...shapes.map(s => length(subtract(s.centre, centre)) + s.reach)) + melt / 6,
    thin: Math.min(...shapes.map(s => s.thin)),
    distance: (x, y, z) => shapes.reduce((near, s) => meld(near, s.distance(x, y, z), melt), Infinity),
  }
}

/** The first shape without the second. */
export function without(shape: Shape, hole: Shape, melt = 0): Shape {
  return {
    ...shape,
    distance: (x, y, z) => -meld(-shape.distance(x, y, z), hole.distance(x, y, z), melt),
  }
}

/** The same shape, thicker all round: what is worn over it. */
export const swollen = (shape: Shape, by: number): Shape => ({
  ...shape,
  reach: shape.reach + by,
  thin: shape.thin + by,
  distance: (x, y, z) => shape.distance(x, y, z) - by,
})

/** Only what both shapes share. */
export function within(shape: Shape, other: Shape, melt = 0): Shape {
  return {
    ...(shape.reach < other.reach ? shape : other),
    distance: (x, y, z) => -meld(-shape.distance(x, y, z), -other.distance(x, y, z), melt),
  }
}

/**
 * Ribs and grooves round the upright axis through the shape's middle: folds of cloth, cactus, pumpkin; on a `half`, a
 * wavy edge. `fade` lets them grow from one height to another.
 */
export function fluted(
  shape: Shape,
  ribs: number,
  depth: number,
  [from, to]: readonly [from: number, to: number] = [0, 0],
): Shape {
  const [cx, , cz] = shape.centre
  return {
    ...shape,
    reach: shape.reach + depth,
    distance(x, y, z) {
      const wave = Math.cos(Math.atan2(x - cx, z - cz) * ribs)
      const share = from === to ? 1 : clamp((y - from) / (to - from))
      return shape.distance(x, y, z) - wave * depth * share
    },
  }
}

/** The shape's wall alone: a shell around its surface, for cloaks, hoods and open hats. */
export function hollow(shape: Shape, thick: number): Shape {
  return {
    centre: shape.centre,
    reach: shape.reach + thick / 2,
    thin: thick / 2,
    distance: (x, y, z) => Math.abs(shape.distance(x, y, z)) - thick / 2,
  }
}

/** Everything on one side of a plane through `at`; `towards` points into the volume. */
export function half(at: Vec, towards: Vec): Shape {
  const size = length(towards)
  const [nx, ny, nz] = scale(towards, 1 / size)
  return {
    centre: at,
    reach: Infinity,
    thin: Infinity,
    distance: (x, y, z) => (at[0] - x) * nx + (at[1] - y) * ny + (at[2] - z) * nz,
  }
}

export function mirror(shape: Shape): Shape {
  return {
    ...shape,
    centre: mirrored(shape.centre),
    distance: (x, y, z) => shape.distance(-x, y, z),
  }
}
