/** What all kinds of plants are built with. */
import { Builder } from '../geometry.ts'
import { type SprayKind, sprayArea } from '../textures/leaves.ts'
import { THREE } from '../three.ts'

export type Triple = readonly [x: number, y: number, z: number]

type Vector = THREE.Vector3

/** Builds a plant: solid parts, and flat sprays of leaves that are cut out of the leaves' texture. */
export class Plant extends Builder {
  readonly #positions: number[] = []
  readonly #normals: number[] = []
  readonly #colours: number[] = []
  readonly #uvs: number[] = []

  /**
   * A rectangle that starts at `foot` and reaches along `up`, as far as `side` to both sides of it. It is lit as part
   * of a round crown about `middle`.
   */
  spray(kind: SprayKind, colour: number, foot: Vector, up: Vector, side: Vector, middle: Vector): void {
    this.#strip(kind, colour, [foot, up.clone().add(foot)], side, middle, [-1, 1], 0)
  }

  /** A long leaf that bends along the points, with its rib `fold` metres above its edges. */
  frond(colour: number, points: readonly Vector[], side: Vector, middle: Vector, fold: number): void {
    this.#strip('frond', colour, points, side, middle, [-1, 0, 1], fold)
  }

  /** Adds a plant that was built before, leaves and all. */
  graft(plant: THREE.BufferGeometry, frame: THREE.Matrix4): void {
    const placed = plant.clone().applyMatrix4(frame)
    const copy = (name: string, into: number[]) => {
      for (const value of placed.getAttribute(name).array) into.push(value)
    }
    copy('position', this.#positions)
    copy('normal', this.#normals)
    copy('color', this.#colours)
    copy('uv', this.#uvs)
    placed.dispose()
  }

  override get empty(): boolean {
    return super.empty && this.#positions.length === 0
  }

  #strip(
    kind: SprayKind,
    colour: number,
    points: readonly Vector[],
    side: Vector,
    middle: Vector,
    columns: readonly number[],
    fold: number,
  ): void {
    const [left, right, bottom, top] = sprayArea(kind)
    tone.set(colour)
    const add = (point: number, column: number) => {
      const across = columns[column]!
      corner.copy(points[point]!).addScaledVector(side, across)
      corner.y -= fold * Math.abs(across)
      this.#positions.push(corner.x, corner.y, corner.z)
      // light goes through leaves and comes from all around: a crown has no hard dark side
      corner.sub(middle).normalize()
      corner.y += 0.5
      corner.normalize()
      this.#normals.push(corner.x, corner.y, corner.z)
      this.#colours.push(tone.r, tone.g, tone.b)
      const along = point / (points.length - 1)
      this.#uvs.push(left + ((right - left) * (across + 1)) / 2, bottom + (top - bottom) * along)
    }
    for (let i = 0; i < points.length - 1; i++) {
      for (let k = 0; k < columns.length - 1; k++) {
        add(i, k)
        add(i, k + 1)
        add(i + 1, k)
        add(i + 1, k)
        add(i, k + 1)
        add(i + 1, k + 1)
      }
    }
  }

  override build(): THREE.BufferGeometry {
    const solid = super.build()
    const { count } = solid.getAttribute('position')
    const geometry = new THREE.BufferGeometry()
    const join = (name: string, size: number, start: ArrayLike<number>, rest: number[]) => {
      const values = new Float32Array(start.length + rest.length)
      values.set(start)
      values.set(rest, start.length)
      geometry.setAttribute(name, new THREE.BufferAttribute(values, size))
    }
    join('position', 3, solid.getAttribute('position').array, this.#positions)
    join('normal', 3, solid.getAttribute('normal').array, this.#normals)
    join('color', 3, solid.getAttribute('color').array, this.#colours)
    join('uv', 2, new Float32Array(2 * count), this.#uvs)
    solid.dispose()
    geometry.computeBoundingSphere()
    return geometry
  }
}

const tone = new THREE.Color()
const corner = new THREE.Vector3()
