/**
 * Draws thousands of plants with a few draw calls. The ground is divided into chunks; what lies in view is copied
 * into one instanced mesh for each type and level of detail, and only when the chunks in view have changed.
 */

import { atOnce, type Pace } from '../pace.ts'
import { THREE } from '../three.ts'
import { type Chunk, makeChunk } from './chunks.ts'
import type { FieldOptions, InstanceDefinition } from './definition.ts'
import { Stand } from './stand.ts'

const WHITE = 0xffffff

export class InstanceField {
  readonly root = new THREE.Group()
  readonly #options: Required<FieldOptions>
  /** What was added, by type and by the square that it stands in. */
  readonly #items = new Map<string, Map<number, number[]>>()
  readonly #stands: Stand[] = []
  readonly #frustum = new THREE.Frustum()
  readonly #projection = new THREE.Matrix4()

  constructor({ chunk = 40, lodDistance = 45, drawDistance = 140 }: FieldOptions = {}) {
    this.#options = { chunk, lodDistance, drawDistance }
    this.root.name = 'instances'
  }

  /** One mesh for each type, with the plants around the focus that are in view. */
  get near(): readonly THREE.InstancedMesh[] {
    return this.#stands.map(({ near }) => near)
  }

  get empty(): boolean {
    return this.#items.size === 0
  }

  /** `riseX` and `riseZ` lay it along a slope: metres of rise for each metre to the east and to the south. */
  add(
    type: string,
    x: number,
    y: number,
    z: number,
    s = 1,
    ry = 0,
    colour = WHITE,
    riseX = 0,
    riseZ = 0,
  ): void {
    const squares = this.#items.get(type) ?? new Map<number, number[]>()
    this.#items.set(type, squares)
    const { chunk } = this.#options
    const key = Math.floor(z / chunk) * 100_000 + Math.floor(x / chunk)
    const square = squares.get(key) ?? []
    squares.set(key, square)
    square.push(x, y, z, s, ry, colour, riseX, riseZ)
  }

  /** Types without a definition aren't drawn. What is added later isn't drawn either. */
  async build(
    definitions: Readonly<Partial<Record<string, InstanceDefinition>>>,
    pace: Pace = atOnce,
  ): Promise<THREE.Group> {
    for (const [type, squares] of this.#items) {
      const definition = definitions[type]
      if (!definition) continue
      const chunks: Chunk[] = []
      for (const items of squares.values()) {
        await pace()
        chunks.push(makeChunk(items, definition.extent))
      }
      const stand = new Stand(type, chunks, definition, this.#options)
      this.#stands.push(stand)
      this.root.add(...stand.meshes)
    }
    this.#items.clear()
    return this.root
  }

  /** Call it after the camera has moved. Distances count from `focus`. Returns how many chunks are in view. */
  update(camera: THREE.Camera, focus: THREE.Vector3): number {
    // otherwise only drawing a frame brings the camera's matrices up to date
    camera.updateWorldMatrix(true, false)
    this.#projection.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse)
    this.#frustum.setFromProjectionMatrix(this.#projection)
    let inView = 0
    for (const stand of this.#stands) inView += stand.update(this.#frustum, focus)
    return inView
  }

  /** Frees the instances; geometries and materials belong to others. */
  dispose(): void {
    for (const stand of this.#stands) for (const mesh of stand.meshes) mesh.dispose()
  }
}
