/**
 * Finds what stands between the camera and those whom the picture is about, and lets it dissolve. All of it runs in
 * each frame: no garbage.
 */
import { Filled } from './covers/filled.ts'
import {
  BEFORE,
  dissolving,
  dissolvingPlant,
  GONE,
  NARROWEST,
  STEP,
  shown,
  WIDE,
} from './materials/dissolve.ts'
import { THREE } from './three.ts'

/** Whom the picture is about: everybody between two hearts, in world coordinates. */
export interface Group {
  readonly from: THREE.Vector3
  readonly to: THREE.Vector3
  /** Metres around them that have to be seen; 0 for a picture of the land alone. */
  r: number
  /** Height of what they stand on. */
  floor: number
}

/** The cameras say it anew in each frame. */
export const inPicture: Group = { from: new THREE.Vector3(), to: new THREE.Vector3(), r: 0, floor: 0 }

/** A house or a gate: all of it goes when its core is in the way. */
export interface House {
  readonly core: THREE.Box3
  readonly whole: THREE.Box3
  /**
   * A `piece`, such as a bench or a lamp, goes as soon as a part of it would. Of what stands `around` people, such as
   * a dome, only the side towards the camera goes.
   */
  readonly kind?: 'piece' | 'around'
}

interface Cover {
  readonly mesh: THREE.Mesh
  readonly plain: THREE.Material
  readonly thin: THREE.Material
  readonly box: THREE.Box3
  /** Of what never moves: where within its box it is. */
  readonly filled: Filled | null
}

interface Plants {
  readonly mesh: THREE.InstancedMesh
  readonly plain: THREE.Material
  readonly thin: THREE.Material
  /** Of the crown, at a scale of 1. */
  readonly width: number
  readonly height: number
}

/** Metres to the camera that a post keeps, and its greatest width. */
const IN_FACE = 3.8
const POST = 1.5
/** Seconds in which a house goes and comes. */
const GOING = 0.25
/** Metres above its floor that stay of a house. */
const CARPET = 0.07
/** Metres by which whatever goes is taken larger than it is, or its outer faces would flicker. */
const RIM = 0.02
/** Nobody is lost behind plants that are lower, in metres. */
const LOW = 1.1
/** Further than any camera sees. */
const FAR = 1e4
/** Height in which a crown can be in the way, and how far from it one is still hidden. */
const CROWN = { top: 7, margin: 0.9 }

const eye = new THREE.Vector3()
/** Where the camera looks. */
const ahead = new THREE.Vector3()
/** Both ends of the group and its middle. */
const hearts = [new THREE.Vector3(), new THREE.Vector3(), new THREE.Vector3()] as const

export class Covers {
  #things: Cover[] = []
  readonly #plants: Plants[] = []
  readonly #houses: (House & { gone: number })[]
  readonly #twins = hiddenGroup()
  readonly #prepared = new WeakSet<THREE.Material>()

  constructor(root: THREE.Object3D, houses: readonly House[]) {
    this.#houses = []
    this.addHouses(houses)
    root.add(this.#twins)
  }

  addHouses(houses: readonly House[]): void {
    this.#houses.push(...houses.map(house => ({ ...house, gone: 0 })))
    // a house takes along what stands half in it
    this.#houses.sort((a, b) => Number(a.kind === 'piece') - Number(b.kind === 'piece'))
  }

  /** `stays` for what never moves. */
  add(mesh: THREE.Mesh, stays: boolean, twins = this.#twins): void {
    const { material: plain, geometry } = mesh
    // one sees through light and glass as it is
    if (Array.isArray(plain) || plain.transparent) return
    if (!geometry.boundingBox) geometry.computeBoundingBox()
    const filled = stays ? new Filled(mesh) : null
    const thin = dissolving(plain)
    this.#things.push({ mesh, plain, thin, filled, box: filled?.box ?? new THREE.Box3() })
    this.#prepare(mesh, thin, twins)
  }

  /** All that doesn't come in instances. */
  addTree(root: THREE.Object3D): void {
    const meshes: THREE.Mesh[] = []
    root.traverse(thing => {
      if (thing instanceof THREE.Mesh && !(thing instanceof THREE.InstancedMesh)) meshes.push(thing)
    })
    const twins = hiddenGroup()
    root.add(twins)
    for (const mesh of meshes) this.add(mesh, false, twins)
  }

  /** For what is taken away before the place itself. */
  removeTree(root: THREE.Object3D): void {
    const gone = new Set<THREE.Object3D>()
    root.traverse(part => gone.add(part))
    this.#things = this.#things.filter(({ mesh, plain }) => {
      if (!gone.has(mesh)) return true
      // whoever frees the tree finds only what it wears
      mesh.material = plain
      return false
    })
  }

  addPlants(mesh: THREE.InstancedMesh): void {
    const plain = mesh.material as THREE.Material
    const { width, height } = crownOf(mesh.geometry)
    if (height < LOW) return
    const thin = dissolvingPlant(plain, width, height)
    this.#plants.push({ mesh, plain, thin, width, height })
    this.#prepare(mesh, thin, this.#twins)
  }

  /** Its shader is built together with all others of the scene, long before anybody walks behind it. */
  #prepare(mesh: THREE.Mesh, thin: THREE.Material, twins: THREE.Group): void {
    if (this.#prepared.has(thin)) return
    this.#prepared.add(thin)
    const sample = mesh.clone(false)
    sample.material = thin
    twins.add(sample)
  }

  /** After the camera has moved, with its matrices up to date. */
  update(camera: THREE.Camera, dt: number): void {
    const { from, to, r, floor } = inPicture
    eye.setFromMatrixPosition(camera.matrixWorld)
    hearts[0].copy(from)
    hearts[1].copy(to)
    hearts[2].lerpVectors(from, to, 0.5)
    const { uShown } = shown
    uShown.value[0]!.set(from.x - eye.x, from.y - eye.y, from.z - eye.z, r)
    uShown.value[1]!.set(to.x - eye.x, to.y - eye.y, to.z - eye.z, r)
    shown.uFloor.value = floor - eye.y
    ahead.setFromMatrixColumn(camera.matrixWorld, 2).negate()
    this.#takeHouses(r > 0, dt)
    for (const thing of this.#things) {
      const { mesh, plain, thin } = thing
      const hides = r > 0 && mesh.visible && (this.#isGoing(thing) || isBetween(thing, r))
      mesh.material = hides ? thin : plain
    }
    for (const plants of this.#plants) {
      plants.mesh.material = r > 0 && somePlant(plants) ? plants.thin : plants.plain
    }
  }

  #takeHouses(isWanted: boolean, dt: number): void {
    const { uGone, uGoing } = shown
    let taken = 0
    for (const house of this.#houses) {
      const { whole, kind } = house
      const goes = isWanted && (kind === 'piece' ? this.#takesPiece(whole) : isCrossed(house.core))
      house.gone = Math.min(1, Math.max(0, house.gone + (goes ? dt : -dt) / GOING))
      if (house.gone === 0 || taken === GONE) continue
      const { min, max } = whole
      const x = (min.x + max.x) / 2 - eye.x
      const z = (min.z + max.z) / 2 - eye.z
      uGone.value[taken]!.set(x, z, (max.x - min.x) / 2 + RIM, (max.z - min.z) / 2 + RIM)
      // a porch carries whoever stands on it
      const carries = isOver(whole, inPicture.from) || isOver(whole, inPicture.to)
      const floor = carries ? Math.max(min.y, inPicture.floor) : min.y
      const isPiece = kind === 'piece'
      const from = floor + (isPiece ? -RIM : kind ? 0 : CARPET) - eye.y
      const to = isPiece ? max.y + RIM - eye.y : FAR
      uGoing.value[taken++]!.set(house.gone, from, to, kind === 'around' ? clearDepth() : FAR)
    }
    for (let i = taken; i < GONE; i++) uGoing.value[i]!.x = 0
  }

  #takesPiece(piece: THREE.Box3): boolean {
    if (isTouched(piece) || isInFace(piece)) return true
    // of a beam that is higher than the camera one sees the end only from right below
    if (piece.min.y > eye.y && !isOverhead(piece)) return false
    for (const { kind, gone, whole } of this.#houses) {
      if (kind === 'piece') return false
      if (gone > 0 && !kind && whole.intersectsBox(piece) && !isWithin(whole, piece)) return true
    }
    return false
  }

  #isGoing({ box }: Cover): boolean {
    for (const { gone, whole } of this.#houses) if (gone > 0 && whole.intersectsBox(box)) return true
    return false
  }
}

function hiddenGroup(): THREE.Group {
  const group = new THREE.Group()
  group.visible = false
  return group
}

/** A post right before the camera fills the picture, even beside those whom it shows. */
function isInFace({ min, max }: THREE.Box3): boolean {
  const away = Math.hypot((min.x + max.x) / 2 - eye.x, (min.z + max.z) / 2 - eye.z)
  return away < IN_FACE && Math.max(max.x - min.x, max.z - min.z) < POST && max.y - min.y > LOW
}

const point = new THREE.Vector3()
const upper = new THREE.Box3()
/** Metres from one look at the line of sight to the next. */
const LOOK = 0.4

/** Whether one looks along below it. */
function isOverhead({ min, max }: THREE.Box3): boolean {
  upper.min.set(min.x, -FAR, min.z)
  upper.max.set(max.x, FAR, max.z)
  return crosses(upper, hearts[2], LOOK)
}

/** Whether the view that opens around the group reaches into a thing. */
function isTouched(box: THREE.Box3): boolean {
  const { r, floor } = inPicture
  upper.copy(box)
  upper.min.y = Math.max(box.min.y, floor + STEP)
  if (upper.isEmpty()) return false
  for (const heart of hearts) {
    if (!crosses(upper, heart, r)) continue
    const far = eye.distanceTo(heart)
    for (let way = 0; way < far - BEFORE; way += LOOK) {
      const share = way / far
      const opening = r * (NARROWEST + (1 - NARROWEST) * share)
      if (upper.distanceToPoint(point.lerpVectors(eye, heart, share)) < opening) return true
    }
  }
  return false
}

/** Whether the whole piece goes with a house, of which the floor stays. */
const isWithin = (house: THREE.Box3, piece: THREE.Box3): boolean =>
  house.containsBox(piece) && piece.min.y > house.min.y + CARPET

const isOver = ({ min, max }: THREE.Box3, { x, z }: THREE.Vector3): boolean =>
  x > min.x && x < max.x && z > min.z && z < max.z

function crownOf({ attributes: { position } }: THREE.BufferGeometry): { width: number; height: number } {
  let width = 0
  let height = 0
  for (let i = 0; i < position!.count; i++) {
    const y = position!.getY(i)
    height = Math.max(height, y)
    if (y < CROWN.top) width = Math.max(width, Math.hypot(position!.getX(i), position!.getZ(i)))
  }
  return { width, height }
}

function isBetween({ mesh, filled, box }: Cover, r: number): boolean {
  if (!filled) box.copy(mesh.geometry.boundingBox!).applyMatrix4(mesh.matrixWorld)
  for (const heart of hearts) {
    if (crosses(box, heart, r) && (!filled || filled.crosses(eye, heart))) return true
  }
  return false
}

/** Metres that the camera sees before it comes to the group. */
function clearDepth(): number {
  const depthOf = (heart: THREE.Vector3) => point.subVectors(heart, eye).dot(ahead)
  return Math.min(depthOf(hearts[0]), depthOf(hearts[1])) - BEFORE
}

function isCrossed(core: THREE.Box3): boolean {
  for (const heart of hearts) if (crosses(core, heart, 0)) return true
  return false
}

/** Whether the line of sight enters the box, or passes within `r` metres. */
function crosses({ min, max }: THREE.Box3, heart: THREE.Vector3, r: number): boolean {
  span.enter = 0
  span.leave = 1
  cut(eye.x, heart.x, min.x - r, max.x + r)
  cut(eye.y, heart.y, min.y - r, max.y + r)
  cut(eye.z, heart.z, min.z - r, max.z + r)
  return span.enter < span.leave
}

/** The part of the way that is left. */
const span = { enter: 0, leave: 1 }

/** Leaves the part between `low` and `high`. */
function cut(start: number, end: number, low: number, high: number): void {
  const way = end - start || 1e-9
  const first = (low - start) / way
  const last = (high - start) / way
  span.enter = Math.max(span.enter, Math.min(first, last))
  span.leave = Math.min(span.leave, Math.max(first, last))
}

function somePlant({ mesh, width }: Plants): boolean {
  const { instanceMatrix, count } = mesh
  const places = instanceMatrix.array
  for (let at = 0; at < 16 * count; at += 16) {
    const x = places[at + 12]! - eye.x
    const z = places[at + 14]! - eye.z
    const scale = Math.hypot(places[at + 4]!, places[at + 5]!, places[at + 6]!)
    const reach = width * scale + CROWN.margin + Math.max(0, inPicture.r - WIDE)
    for (const heart of hearts) {
      const dx = heart.x - eye.x
      const dz = heart.z - eye.z
      const along = Math.min(1, Math.max(0, (x * dx + z * dz) / (dx * dx + dz * dz)))
      if ((x - along * dx) ** 2 + (z - along * dz) ** 2 < reach * reach) return true
    }
  }
  return false
}
