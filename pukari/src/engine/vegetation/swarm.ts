/** Many copies of one plant in a single draw call. */
import { THREE } from '../three.ts'
import type { Chunk } from './chunks.ts'

/** One instanced mesh that shows a changing choice of chunks. */
export class Swarm {
  readonly mesh: THREE.InstancedMesh
  #capacity = 0

  constructor(name: string, geometry: THREE.BufferGeometry, material: THREE.Material, receiveShadow = false) {
    this.mesh = new THREE.InstancedMesh(geometry, material, 0)
    this.mesh.name = name
    this.mesh.receiveShadow = receiveShadow
    this.mesh.visible = false
    // what it shows has been chosen already
    this.mesh.frustumCulled = false
    this.#reserve(64)
  }

  show(chunks: readonly Chunk[], isShown: (chunk: Chunk) => boolean): void {
    let count = 0
    for (const chunk of chunks) if (isShown(chunk)) count += chunk.count
    if (count > this.#capacity) this.#reserve(Math.max(count, 2 * this.#capacity))

    const { instanceMatrix, instanceColor } = this.mesh
    let at = 0
    for (const chunk of chunks) {
      if (!isShown(chunk)) continue
      instanceMatrix.array.set(chunk.transforms, at * 16)
      instanceColor!.array.set(chunk.colours, at * 3)
      at += chunk.count
    }
    upload(instanceMatrix, count)
    upload(instanceColor!, count)
    this.mesh.count = count
    this.mesh.visible = count > 0
  }

  #reserve(capacity: number): void {
    const { mesh } = this
    // frees the buffers on the graphics card; the library makes new ones for the new attributes
    mesh.dispose()
    mesh.instanceMatrix = new THREE.InstancedBufferAttribute(new Float32Array(capacity * 16), 16)
    mesh.instanceColor = new THREE.InstancedBufferAttribute(new Float32Array(capacity * 3), 3)
    this.#capacity = capacity
  }
}

/** Is drawn for the sun alone: no camera sees it, but its shadows. */
export class ShadowSwarm extends Swarm {
  constructor(name: string, geometry: THREE.BufferGeometry, material: THREE.Material) {
    super(name, geometry, material)
    this.mesh.castShadow = true
  }

  override show(chunks: readonly Chunk[], isShown: (chunk: Chunk) => boolean): void {
    super.show(chunks, isShown)
    const { mesh } = this
    const { count } = mesh
    mesh.count = 0
    mesh.onBeforeShadow = () => {
      mesh.count = count
    }
    mesh.onAfterShadow = () => {
      mesh.count = 0
    }
  }
}

function upload(attribute: THREE.InstancedBufferAttribute, count: number): void {
  attribute.clearUpdateRanges()
  attribute.addUpdateRange(0, count * attribute.itemSize)
  attribute.needsUpdate = true
}
