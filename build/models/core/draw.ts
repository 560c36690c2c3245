/**
 * Things drawn on a finished surface: thin domed patches and strokes that hug whatever lies under them. A place given
 * by two numbers is looked for from the front, one given by three is the nearest point of the surface.
 */
import { type Field, meet, normalAt, snap } from './field.ts'
import type { Mesh } from './mesh.ts'
import type { Paint } from './paint.ts'
import { add, cross, curve, mix, radians, scale, subtract, unit, type Vec } from './vector.ts'

export type Spot = readonly [x: number, y: number] | Vec
export type Point = readonly [x: number, y: number]

export interface Drawing {
  paint: Paint
  /**
   * `side` is −1 for the mirrored twin, whose field is mirrored too; `level` counts the drawings that this one covers.
   */
  trace(field: Field, side: 1 | -1, level: number): Mesh
}

/** How far a drawing stands off what lies under it, and how deep its rim reaches below the surface. */
export const lift = 0.0035
const sunk = 0.006

function find(field: Field, spot: Spot): Vec {
  if (spot.length === 3) return snap(field, spot, 12)
  const found = meet(field, [spot[0], spot[1], 2], [0, 0, -1])
  if (!found) throw new Error(`No surface behind (${spot.join(', ')}): the drawing would float.`)
  return found
}

/** A small flat sheet touching the surface, on which outlines are drawn; `right` is the viewer's right. */
export interface Sheet {
  at: Vec
  right: Vec
  up: Vec
  out: Vec
}

/** `ahead` turns the sheet from the surface's own direction (0) to straight ahead (1). */
export function sheetAt(field: Field, spot: Spot, ahead: number): Sheet {
  const at = find(field, spot)
  const out = unit(add(scale(normalAt(field, at, 0.01), 1 - ahead), [0, 0, ahead]))
  const right = unit(Math.abs(out[1]) > 0.95 ? [1, 0, 0] : cross([0, 1, 0], out))
  return { at, right, up: cross(out, right), out }
}

/** Drops a point of the sheet onto the surface from `above`, then raises it by `height`. */
export function drop(
  field: Field,
  { at, right, up, out }: Sheet,
  [u, v]: Point,
  above: number,
  height: number,
): Vec {
  const level = add(at, add(scale(right, u), scale(up, v)))
  const found = meet(field, add(level, scale(out, above)), scale(out, -1), above + 0.2)
  return add(found ?? snap(field, level, 8), scale(out, height))
}

/** Smooth normals from the triangles themselves. */
export function withNormals(positions: number[], indices: number[]): Mesh {
  const normals = positions.map(() => 0)
  for (let i = 0; i < indices.length; i += 3) {
    const corners = indices.slice(i, i + 3)
    const [a, b, c] = corners.map(at => positions.slice(at * 3, at * 3 + 3) as unknown as Vec)
    const across = cross(subtract(b!, a!), subtract(c!, a!))
    for (const at of corners) for (let axis = 0; axis < 3; axis++) normals[at * 3 + axis]! += across[axis]!
  }
  for (let i = 0; i < normals.length; i += 3) {
    const [x, y, z] = unit([normals[i]!, normals[i + 1]!, normals[i + 2]!])
    normals[i] = x
    normals[i + 1] = y
    normals[i + 2] = z
  }
  return { positions, normals, indices }
}

/** Rings from the outline's middle to its rim, and one more that sinks into the surface. */
export function patch(
  field: Field,
  sheet: Sheet,
  outline: readonly Point[],
  rings: number,
  height: (u: number, v: number) => number,
): Mesh {
  const [cu, cv] = [0, 1].map(i => outline.reduce((sum, point) => sum + point[i]!, 0) / outline.length) as [
    number,
    number,
  ]
  // from no higher than needed: a hand may hang before the face
  const above = 0.01 + 0.8 * Math.max(...outline.map(([u, v]) => Math.hypot(u, v)))
  const positions: number[] = [...drop(field, sheet, [cu, cv], above, height(cu, cv))]
  for (let ring = 1; ring <= rings + 1; ring++) {
    const t = Math.min(1, ring / rings)
    for (const [pu, pv] of outline) {
      const [u, v] = [cu + (pu - cu) * t, cv + (pv - cv) * t]
      positions.push(...drop(field, sheet, [u, v], above, ring > rings ? -sunk : height(u, v)))
    }
  }
  const count = outline.length
  const indices: number[] = []
  for (let i = 0; i < count; i++) {
    const next = (i + 1) % count
    indices.push(0, 1 + i, 1 + next)
    for (let ring = 0; ring < rings; ring++) {
      const [a, b] = [1 + ring * count + i, 1 + ring * count + next]
      indices.push(a, a + count, b + count, a, b + count, b)
    }
  }
  return withNormals(positions, indices)
}

export const oval = (rx: number, ry: number, points: number, [cx, cy]: Point = [0, 0], tip = 0): Point[] =>
  Array.from({ length: points }, (_, i) => {
    const angle = (i / points) * 2 * Math.PI
    const [x, y] = [Math.cos(angle) * rx, Math.sin(angle) * ry]
    const [c, s] = [Math.cos(radians(tip)), Math.sin(radians(tip))]
    return [cx + x * c - y * s, cy + x * s + y * c]
  })

/** An oval spot: cheeks, freckles, nostrils, buttons. `dome` is how far its middle rises. */
export function spot(
  paint: Paint,
  at: Spot,
  radius: number | Point,
  { tip = 0, dome = 0, ahead = 0 }: { tip?: number; dome?: number; ahead?: number } = {},
): Drawing {
  const [rx, ry] = typeof radius === 'number' ? [radius, radius] : radius
  const large = Math.max(rx, ry)
  return {
    paint,
    trace: (field, _, level) =>
      patch(
        field,
        sheetAt(field, at, ahead),
        oval(rx, ry, large > 0.03 ? 16 : 10, [0, 0], tip),
        large > 0.03 ? 2 : 1,
        (u, v) => lift * (level + 1) + dome * Math.sqrt(Math.max(0, 1 - (u / rx) ** 2 - (v / ry) ** 2)),
      ),
  }
}

/** Points along straight edges, so that these can follow the surface. */
const split = (outline: readonly Point[], most: number): Point[] =>
  outline.flatMap(([x, y], i) => {
    const [nx, ny] = outline[(i + 1) % outline.length]!
    const count = Math.ceil(Math.hypot(nx - x, ny - y) / most)
    return Array.from({ length: count }, (_, j): Point => [mix(x, nx, j / count), mix(y, ny, j / count)])
  })

/** Any outline without deep bays, drawn round `at`: open mouths, noses, hearts, badges. */
export function shape(
  paint: Paint,
  at: Spot,
  outline: readonly Point[],
  { corners = false, dome = 0, ahead = 0 }: { corners?: boolean; dome?: number; ahead?: number } = {},
): Drawing {
  const points = corners ? split(outline, 0.025) : curve(outline, 4, true)
  const isLeftTurning =
    points.reduce((sum, [x, y], i) => {
      const [nx, ny] = points[(i + 1) % points.length]!
      return sum + x * ny - nx * y
    }, 0) > 0
  const turned = isLeftTurning ? points : points.toReversed()
  const reach = Math.max(...points.map(([x, y]) => Math.hypot(x, y)))
  return {
    paint,
    trace: (field, _, level) =>
      patch(field, sheetAt(field, at, ahead), turned, 3, (u, v) => {
        return lift * (level + 1) + dome * Math.sqrt(Math.max(0, 1 - (u * u + v * v) / (reach * reach)))
      }),
  }
}

/** Across a stroke from rim to rim, in halves of its width. */
const profile = [-1, -0.6, 0, 0.6, 1]

/** A soft line through the given places: mouths, whiskers, seams, scars. */
export function stroke(paint: Paint, width: number, ...spots: Spot[]): Drawing {
  return {
    paint,
    trace(field, _, level) {
      const places = curve(
        spots.map(place => find(field, place)),
        5,
      ).map(place => snap(field, place))
      const positions: number[] = []
      const indices: number[] = []
      const half = width / 2
      const crest = width / 4
      // ends look round when they are narrow and reach a little further
      const tip = 0.45 * half
      const reach = width / 3
      const last = places.length - 1
      for (const [i, place] of places.entries()) {
        const along = unit(subtract(places[Math.min(last, i + 1)]!, places[Math.max(0, i - 1)]!))
        const out = normalAt(field, place, 0.01)
        const aside = unit(cross(out, along))
        const end = i === 0 ? -1 : i === last ? 1 : 0
        const centre = add(place, scale(along, end * reach))
        const side = end === 0 ? half : tip
        for (const across of profile) {
          const inwards = 1 - Math.abs(across)
          const height = inwards === 0 ? -sunk : lift * (level + 1) + crest * inwards
          positions.push(...add(add(centre, scale(aside, across * side)), scale(out, height)))
        }
        if (i === 0) continue
        for (let j = 0; j < profile.length - 1; j++) {
          const a = (i - 1) * profile.length + j
          const b = a + profile.length
          indices.push(a, b + 1, a + 1, a, b, b + 1)
        }
      }
      return withNormals(positions, indices)
    },
  }
}
