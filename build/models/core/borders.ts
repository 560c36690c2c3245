/** Cuts a mesh where its colour changes, so that colours meet in a crisp line and every piece has just one. */
import { type Mesh, pointAt } from './mesh.ts'
import { between, cross, length, subtract, type Vec } from './vector.ts'

export interface Surface {
  /** Draws a point onto the surface. */
  snap(at: Vec): Vec
  normal(at: Vec): Vec
  /** The colour of the surface at a point. */
  paint(at: Vec): string
}

/** A mesh whose points each have one colour; pieces of two colours share places, but no points. */
export interface PaintedMesh extends Mesh {
  paints: string[]
}

export function cutByPaint(mesh: Mesh, surface: Surface): PaintedMesh {
  const count = mesh.positions.length / 3
  const places: Vec[] = Array.from({ length: count }, (_, i) => pointAt(mesh.positions, i))
  const normals: Vec[] = Array.from({ length: count }, (_, i) => pointAt(mesh.normals, i))
  const paints = places.map(place => surface.paint(place))

  const cuts = new Map<string, number>()
  const cut = (a: number, b: number): number => {
    const key = a < b ? `${a}-${b}` : `${b}-${a}`
    const known = cuts.get(key)
    if (known !== undefined) return known
    let [from, to] = [places[a]!, places[b]!]
    for (let round = 0; round < 10; round++) {
      const middle = between(from, to, 0.5)
      if (surface.paint(middle) === paints[a]) from = middle
      else to = middle
    }
    return addPlace(between(from, to, 0.5), key)
  }
  const addPlace = (rough: Vec, key?: string): number => {
    const place = surface.snap(rough)
    places.push(place)
    normals.push(surface.normal(place))
    if (key) cuts.set(key, places.length - 1)
    return places.length - 1
  }

  const out: PaintedMesh = { positions: [], normals: [], indices: [], paints: [] }
  const points = new Map<string, number>()
  const pointOf = (place: number, paint: string): number => {
    const key = `${place}${paint}`
    let point = points.get(key)
    if (point === undefined) {
      point = out.paints.length
      points.set(key, point)
      out.positions.push(...places[place]!)
      out.normals.push(...normals[place]!)
      out.paints.push(paint)
    }
    return point
  }
  const emit = (paint: string, ...triangle: number[]) => {
    for (const place of triangle) out.indices.push(pointOf(place, paint))
  }

  for (let i = 0; i < mesh.indices.length; i += 3) {
    let [a, b, c] = mesh.indices.slice(i, i + 3) as [number, number, number]
    const [pa, pb, pc] = [paints[a]!, paints[b]!, paints[c]!]
    if (pa === pb && pb === pc) {
      emit(pa, a, b, c)
    } else if (pa !== pb && pb !== pc && pc !== pa) {
      const [ab, bc, ca] = [cut(a, b), cut(b, c), cut(c, a)]
      const middle = addPlace(between(between(places[a]!, places[b]!, 0.5), places[c]!, 1 / 3))
      emit(pa, a, ab, middle, a, middle, ca)
      emit(pb, b, bc, middle, b, middle, ab)
      emit(pc, c, ca, middle, c, middle, bc)
    } else {
      // turn the triangle so that its first corner is the one of another colour
      if (pa === pb) [a, b, c] = [c, a, b]
      else if (pa === pc) [a, b, c] = [b, c, a]
      const [ab, ac] = [cut(a, b), cut(a, c)]
      emit(paints[a]!, a, ab, ac)
      emit(paints[b]!, ab, b, c, ab, c, ac)
    }
  }
  return out
}

/**
 * Marks the points that hold the shape of the colour borders: between two of them a border runs straight to within
 * `tolerance`.
 */
export function cornersOfBorders({ positions, indices, paints }: PaintedMesh, tolerance: number): Uint8Array {
  const placeOf = paints.map((_, i) => pointAt(positions, i).join())
  const paintsOf = new Map<string, Set<string>>()
  const edges: [string, string, string][] = []
  for (let i = 0; i < indices.length; i++) {
    const [a, b] = [indices[i]!, indices[i % 3 === 2 ? i - 2 : i + 1]!]
    const ends = [placeOf[a]!, placeOf[b]!].sort() as [string, string]
    const key = ends.join(';')
    const known = paintsOf.get(key)
    if (known) known.add(paints[a]!)
    else {
      paintsOf.set(key, new Set([paints[a]!]))
      edges.push([...ends, key])
    }
  }
  const next = new Map<string, string[]>()
  for (const [a, b, key] of edges) {
    if (paintsOf.get(key)!.size < 2) continue
    next.set(a, [...(next.get(a) ?? []), b])
    next.set(b, [...(next.get(b) ?? []), a])
  }

  const kept = new Set<string>()
  const seen = new Set<string>()
  for (const start of next.keys()) {
    if (seen.has(start)) continue
    const line = [start]
    seen.add(start)
    for (let at: string | undefined = start; at; ) {
      at = next.get(at)!.find(place => !seen.has(place))
      if (!at) break
      seen.add(at)
      line.push(at)
    }
    for (const place of bends(line.map(toVec), tolerance)) kept.add(line[place]!)
  }
  return Uint8Array.from(placeOf, place => (kept.has(place) ? 1 : 0))
}

const toVec = (place: string): Vec => place.split(',').map(Number) as unknown as Vec

/** The points of a line that a straight one between its neighbours would miss. */
function bends(line: readonly Vec[], tolerance: number): number[] {
  const kept = [0]
  let from = 0
  for (let to = 2; to < line.length; to++) {
    const along = subtract(line[to]!, line[from]!)
    const size = length(along) || 1
    const isStraight = line
      .slice(from + 1, to)
      .every(place => length(cross(along, subtract(place, line[from]!))) / size < tolerance)
    if (isStraight) continue
    from = to - 1
    kept.push(from)
  }
  return kept
}
