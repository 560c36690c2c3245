/**
 * A creature's body while it is being built. Soft volumes melt into one skin that bends at the joints; drawings lie
 * on that skin. Whatever is added is placed relative to a pivot.
 */
import { type Piece, Skin } from '../rigged/skin.ts'
import { THREE } from '../three.ts'
import type { Place, Solid, Surface } from './solids.ts'

export interface Pivot {
  readonly name: string
  readonly parent: string
  /** In the figure's space, at rest. */
  readonly at: THREE.Vector3
  /** How far around it the skin bends. */
  readonly bend: number
}

export interface Finish {
  /** Shines by itself. */
  isLit?: boolean
  /** Too fine or too bright for a dark edge around it. */
  hasNoEdge?: boolean
}

interface Part extends Finish {
  surface: Surface
  colour: number
  bone: string
}

interface Drawing extends Part {
  /** How far above the skin. */
  lift: number
}

interface SoftPart extends Part {
  surface: Solid
  /** The width over which it melts into others. */
  melt: number
  /** The pivot's place. */
  by: THREE.Vector3
}

const isSoft = (part: Part): part is SoftPart => 'melt' in part
const isDrawing = (part: Part): part is Drawing => 'lift' in part

export interface Mould {
  readonly pivots: readonly Pivot[]
  readonly skin: Skin
}

/** Alpha of a vertex colour that shines by itself; the figure's material reads it. */
const LIT = 96

/** Flesh this much deeper than a joint's other side no longer follows it. */
const JOINT_DEPTH = 0.12
/** Below the skin of its neighbours a point is never seen. */
const BURIED = -0.03

const STEP = 0.004
/** Near enough to the skin. */
const CLOSE = 5e-4
/** Farther flesh neither melts nor buries. */
const REACH = 0.2

/** How far the part is, or at least whether it is farther than `limit`. */
function away({ surface, by }: SoftPart, x: number, y: number, z: number, limit = Infinity): number {
  const [px, py, pz] = [x - by.x, y - by.y, z - by.z]
  const [cx, cy, cz] = surface.centre
  const [dx, dy, dz] = [px - cx, py - cy, pz - cz]
  const least = Math.sqrt(dx * dx + dy * dy + dz * dz) - surface.reach
  return least > limit ? least : surface.distance(px, py, pz)
}

function melted(parts: readonly SoftPart[], x: number, y: number, z: number): number {
  let nearest = Infinity
  for (const part of parts) {
    const { melt } = part
    const far = away(part, x, y, z, nearest + melt)
    const h = melt > 0 && nearest < Infinity ? Math.max(melt - Math.abs(nearest - far), 0) / melt : 0
    nearest = Math.min(nearest, far) - (h * h * melt) / 4
  }
  return nearest
}

/** To the nearest of the parts' surfaces, negative inside. */
function depthIn(parts: readonly SoftPart[], { x, y, z }: THREE.Vector3): number {
  let nearest = Infinity
  for (const part of parts) nearest = Math.min(nearest, away(part, x, y, z, nearest))
  return nearest
}

/** How far the skin is. `out` becomes its normal. */
function slope(parts: readonly SoftPart[], { x, y, z }: THREE.Vector3, out: THREE.Vector3): number {
  const here = melted(parts, x, y, z)
  out
    .set(
      melted(parts, x + STEP, y, z) - here,
      melted(parts, x, y + STEP, z) - here,
      melted(parts, x, y, z + STEP) - here,
    )
    .normalize()
  return here
}

/** Moves a point onto the skin. `out` becomes the skin's normal there. */
function settle(parts: readonly SoftPart[], point: THREE.Vector3, out: THREE.Vector3): void {
  let away = slope(parts, point, out)
  if (Math.abs(away) < CLOSE) return
  for (let i = 0; i < 3 && Math.abs(away) > CLOSE; i++) {
    point.addScaledVector(out, -away)
    away = melted(parts, point.x, point.y, point.z)
  }
  slope(parts, point, out)
}

/** Those that can reach one part's surface. */
function neighboursOf(part: SoftPart, soft: readonly SoftPart[]): SoftPart[] {
  const centreOf = ({ surface, by }: SoftPart) => new THREE.Vector3(...surface.centre).add(by)
  const centre = centreOf(part)
  return soft.filter(other => {
    const apart = centre.distanceTo(centreOf(other)) - part.surface.reach - other.surface.reach
    return other !== part && apart < REACH
  })
}

export class Sculpture {
  readonly #pivots: Pivot[] = []
  readonly #parts: Part[] = []

  /** Placed relative to its parent. */
  pivot(name: string, parent = '', at: Place = [0, 0, 0], bend = 0.22): void {
    const place = new THREE.Vector3(...at)
    if (parent) place.add(this.placeOf(parent))
    this.#pivots.push({ name, parent, at: place, bend })
  }

  placeOf(name: string): THREE.Vector3 {
    return this.#pivotNamed(name).at
  }

  #pivotNamed(name: string): Pivot {
    const pivot = this.#pivots.find(each => each.name === name)
    if (!pivot) throw new Error(`The creature has no ${name}`)
    return pivot
  }

  #moved(bone: string, { points, triangles, isFaceted = false }: Surface): Surface {
    const by = this.placeOf(bone)
    return { points: points.map(point => point.clone().add(by)), triangles, isFaceted }
  }

  /** Flesh, which melts into its neighbours over the width `melt`. */
  soft(bone: string, solid: Solid, colour: number, melt = 0.08, finish: Finish = {}): this {
    const part: SoftPart = { surface: solid, by: this.placeOf(bone), colour, bone, melt, ...finish }
    this.#parts.push(part)
    return this
  }

  /** Horn, leaf, crystal: what keeps its own edge. */
  hard(bone: string, surface: Surface, colour: number, finish: Finish = {}): this {
    this.#parts.push({ surface: this.#moved(bone, surface), colour, bone, ...finish })
    return this
  }

  /** Draws on the skin. The flat drawing is in the pivot's space, close to the skin; of two the higher one is seen. */
  draw(bone: string, flat: Surface, colour: number, lift: number, hasNoEdge = true): this {
    const drawing: Drawing = { surface: this.#moved(bone, flat), colour, bone, lift, hasNoEdge }
    this.#parts.push(drawing)
    return this
  }

  /** Where the skin is, and which way it looks, both relative to the pivot. */
  skinAt(bone: string, near: Place): { at: THREE.Vector3; out: THREE.Vector3 } {
    const skin = this.#fleshAround(bone)
    const by = this.placeOf(bone)
    const at = new THREE.Vector3(...near).add(by)
    const out = new THREE.Vector3()
    settle(skin, at, out)
    return { at: at.sub(by), out }
  }

  /** The same for a face: what is seen at (x, y) from the front. */
  faceAt(bone: string, x: number, y: number): { at: THREE.Vector3; out: THREE.Vector3 } {
    const skin = this.#fleshAround(bone)
    const by = this.placeOf(bone)
    const at = new THREE.Vector3(x, y, 2).add(by)
    const out = new THREE.Vector3()
    for (let i = 0; i < 24; i++) {
      const far = melted(skin, at.x, at.y, at.z)
      if (far < 1e-3) break
      at.z -= far
    }
    settle(skin, at, out)
    return { at: at.sub(by), out }
  }

  cast(): Mould {
    const soft = this.#parts.filter(isSoft)
    const pieces: Piece[] = []
    const lit: { from: number; to: number }[] = []
    let vertices = 0
    for (const part of this.#parts) {
      const geometry = isSoft(part) ? this.#fleshOf(part, soft) : this.#solidOf(part, soft)
      if (geometry.index!.count === 0) continue
      pieces.push({ geometry, colour: new THREE.Color(part.colour), edgeless: part.hasNoEdge === true })
      const from = vertices
      vertices += geometry.getAttribute('position').count
      if (part.isLit) lit.push({ from, to: vertices })
    }
    const skin = new Skin(pieces)
    for (const { geometry } of pieces) geometry.dispose()
    const colour = skin.getAttribute('color')
    for (const { from, to } of lit) for (let i = from; i < to; i++) colour.setW(i, LIT / 255)
    return { pivots: this.#pivots, skin }
  }

  #fleshOf(flesh: SoftPart, soft: readonly SoftPart[]): THREE.BufferGeometry {
    const { surface, bone, by } = flesh
    const others = neighboursOf(flesh, soft)
    // in the order in which they were added, for melting depends on it
    const near = soft.filter(part => part === flesh || others.includes(part))
    const points = surface.points.map(point => point.clone().add(by))
    const normals: THREE.Vector3[] = []
    const isBuried: boolean[] = []
    for (const point of points) {
      const depth = depthIn(others, point)
      const out = new THREE.Vector3()
      if (!surface.isFaceted) {
        if (depth < 0 || depth > REACH) slope(near, point, out)
        else settle(near, point, out)
      }
      normals.push(out)
      isBuried.push(depth < BURIED)
    }
    const triangles = keep(surface.triangles, corner => !isBuried[corner])
    return this.#geometry(points, surface.isFaceted ? flatNormals(points) : normals, triangles, bone, soft)
  }

  /** The flesh of a pivot, or of the nearest one towards the body that has any. */
  #fleshAround(bone: string): SoftPart[] {
    const flesh = this.#parts.filter(isSoft).filter(part => part.bone === bone)
    const { parent } = this.#pivotNamed(bone)
    return flesh.length > 0 || !parent ? flesh : this.#fleshAround(parent)
  }

  #solidOf(part: Part, soft: readonly SoftPart[]): THREE.BufferGeometry {
    const { surface, bone } = part
    const { points, triangles, isFaceted } = surface
    if (isDrawing(part)) {
      // only now is all the flesh there that may lie around it or over it
      const own = this.#fleshAround(bone)
      const others = soft.filter(each => !own.includes(each))
      const isBuried: boolean[] = []
      const normals = points.map(point => {
        const out = new THREE.Vector3()
        settle(own, point, out)
        isBuried.push(depthIn(others, point) < BURIED)
        settle(soft, point, out)
        point.addScaledVector(out, part.lift)
        return out
      })
      return this.#geometry(
        points,
        normals,
        keep(triangles, corner => !isBuried[corner]),
        bone,
        soft,
      )
    }
    return this.#geometry(
      points,
      isFaceted ? flatNormals(points) : smoothNormals(points, triangles),
      triangles,
      bone,
      soft,
    )
  }

  #geometry(
    points: readonly THREE.Vector3[],
    normals: readonly THREE.Vector3[],
    triangles: readonly number[],
    bone: string,
    soft: readonly SoftPart[],
  ): THREE.BufferGeometry {
    // what lies buried is left out
    const kept = [...new Set(triangles)]
    const places = new Map(kept.map((corner, i) => [corner, i]))
    const position = new Float32Array(kept.length * 3)
    const normal = new Float32Array(kept.length * 3)
    const bones = new Uint8Array(kept.length * 4)
    const weights = new Float32Array(kept.length * 4)
    const own = this.#indexOf(bone)
    for (const [i, corner] of kept.entries()) {
      const point = points[corner]!
      point.toArray(position, i * 3)
      normals[corner]!.toArray(normal, i * 3)
      const { other, share } = this.#hold(point, bone, soft)
      bones[i * 4] = own
      bones[i * 4 + 1] = this.#indexOf(other)
      weights[i * 4] = 1 - share
      weights[i * 4 + 1] = share
    }
    const geometry = new THREE.BufferGeometry()
    geometry.setAttribute('position', new THREE.BufferAttribute(position, 3))
    geometry.setAttribute('normal', new THREE.BufferAttribute(normal, 3))
    geometry.setAttribute('skinIndex', new THREE.BufferAttribute(bones, 4))
    geometry.setAttribute('skinWeight', new THREE.BufferAttribute(weights, 4))
    const index = Uint16Array.from(triangles, corner => places.get(corner)!)
    geometry.setIndex(new THREE.BufferAttribute(index, 1))
    return geometry
  }

  #indexOf(name: string): number {
    return this.#pivots.findIndex(pivot => pivot.name === name)
  }

  /** Around a joint both sides follow each other, each less the farther it is from the other's flesh. */
  #hold(point: THREE.Vector3, bone: string, soft: readonly SoftPart[]): { other: string; share: number } {
    const own = this.#pivotNamed(bone)
    let [other, share] = [bone, 0]
    for (const pivot of this.#pivots) {
      const joint = pivot.parent === bone ? pivot : pivot === own && pivot.parent ? own : null
      if (!joint) continue
      const near = 1.6 - point.distanceTo(joint.at) / joint.bend
      if (near <= 0) continue
      const neighbour = joint === own ? own.parent : pivot.name
      let depth = Infinity
      for (const part of soft) {
        if (part.bone === neighbour) depth = Math.min(depth, away(part, point.x, point.y, point.z, depth))
      }
      const pull = 0.5 * Math.min(1, near) * Math.min(1, Math.max(0, 1 - depth / JOINT_DEPTH))
      if (pull > share) [other, share] = [neighbour, pull]
    }
    return { other, share }
  }
}

/** The triangles with a corner that is worth keeping. */
function keep(triangles: readonly number[], isKept: (corner: number) => boolean): number[] {
  const kept: number[] = []
  for (let i = 0; i < triangles.length; i += 3) {
    const corners = triangles.slice(i, i + 3)
    if (corners.some(isKept)) kept.push(...corners)
  }
  return kept
}

function flatNormals(points: readonly THREE.Vector3[]): THREE.Vector3[] {
  const [side, other] = [new THREE.Vector3(), new THREE.Vector3()]
  const normals: THREE.Vector3[] = []
  for (let i = 0; i < points.length; i += 3) {
    side.subVectors(points[i + 1]!, points[i]!)
    other.subVectors(points[i + 2]!, points[i]!)
    const normal = new THREE.Vector3().crossVectors(side, other).normalize()
    normals.push(normal, normal, normal)
  }
  return normals
}

function smoothNormals(points: readonly THREE.Vector3[], triangles: readonly number[]): THREE.Vector3[] {
  const normals = points.map(() => new THREE.Vector3())
  const [side, other] = [new THREE.Vector3(), new THREE.Vector3()]
  for (let i = 0; i < triangles.length; i += 3) {
    const [a, b, c] = [triangles[i]!, triangles[i + 1]!, triangles[i + 2]!]
    side.subVectors(points[b]!, points[a]!)
    other.subVectors(points[c]!, points[a]!)
    side.cross(other)
    for (const corner of [a, b, c]) normals[corner]!.add(side)
  }
  return normals.map(normal => normal.normalize())
}
