/** Where in space a mesh is, to the metre: a whole quarter of a town is one mesh, and mostly air. */
import { THREE } from '../three.ts'

/** Metres. */
const CELL = 1

const corners = [new THREE.Vector3(), new THREE.Vector3(), new THREE.Vector3()] as const
const point = new THREE.Vector3()

export class Filled {
  readonly box = new THREE.Box3()
  readonly #size: readonly [x: number, y: number, z: number]
  readonly #cells: Uint8Array

  constructor({ geometry, matrixWorld }: THREE.Mesh) {
    const { box } = this
    box
      .copy(geometry.boundingBox!)
      .applyMatrix4(matrixWorld)
      .expandByScalar(2 * CELL)
    const size = box.getSize(point).divideScalar(CELL)
    this.#size = [Math.ceil(size.x), Math.ceil(size.y), Math.ceil(size.z)]
    this.#cells = new Uint8Array(this.#size[0] * this.#size[1] * this.#size[2])
    const position = geometry.getAttribute('position')
    const { index } = geometry
    const count = index?.count ?? position.count
    for (let at = 0; at < count; at += 3) {
      for (const [k, corner] of corners.entries()) {
        corner.fromBufferAttribute(position, index ? index.getX(at + k) : at + k).applyMatrix4(matrixWorld)
      }
      this.#fill()
    }
    for (const step of [1, this.#size[0], this.#size[0] * this.#size[1]]) this.#grow(step)
  }

  /** The cells of one triangle. */
  #fill(): void {
    const [a, b, c] = corners
    const longest = Math.max(a.distanceToSquared(b), b.distanceToSquared(c), c.distanceToSquared(a))
    const steps = Math.max(1, Math.ceil(Math.sqrt(longest) / CELL))
    for (let i = 0; i <= steps; i++) {
      for (let j = 0; j <= steps - i; j++) {
        point.copy(a).multiplyScalar(steps - i - j)
        point.addScaledVector(b, i).addScaledVector(c, j).divideScalar(steps)
        this.#cells[this.#cellAt(point.x, point.y, point.z)] = 1
      }
    }
  }

  /** By a cell to both sides: what is close to the line of sight is in the way as well. */
  #grow(step: number): void {
    const cells = this.#cells
    for (let i = step; i < cells.length; i++) if (cells[i] === 1 && !cells[i - step]) cells[i - step] = 2
    for (let i = cells.length - 1; i >= step; i--) if (cells[i - step] === 1) cells[i] = 1
    for (let i = 0; i < cells.length; i++) if (cells[i]) cells[i] = 1
  }

  #cellAt(x: number, y: number, z: number): number {
    const [width, height] = this.#size
    const { min } = this.box
    const i = Math.floor((x - min.x) / CELL)
    const j = Math.floor((y - min.y) / CELL)
    const k = Math.floor((z - min.z) / CELL)
    return i + width * (j + height * k)
  }

  crosses(from: THREE.Vector3, to: THREE.Vector3): boolean {
    const steps = Math.ceil(from.distanceTo(to) / CELL)
    for (let i = 0; i < steps; i++) {
      point.lerpVectors(from, to, i / steps)
      if (this.box.containsPoint(point) && this.#cells[this.#cellAt(point.x, point.y, point.z)]) return true
    }
    return false
  }
}
