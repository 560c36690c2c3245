/** Shows the plants of one type: those near the camera in detail, the others simply. */
import type { Chunk } from './chunks.ts'
import type { FieldOptions, InstanceDefinition } from './definition.ts'
import { ShadowSwarm, Swarm } from './swarm.ts'

/** The sun's shadows reach no further, but also plants behind the camera throw them into view. */
const SHADOW_DISTANCE = 38

/** All plants of one type in a field. */
export class Stand {
  readonly #chunks: readonly Chunk[]
  readonly #high: Swarm
  readonly #low: Swarm | undefined
  readonly #shadow: Swarm | undefined
  readonly #lodDistance: number
  readonly #drawDistance: number

  constructor(
    type: string,
    chunks: readonly Chunk[],
    { high, low, material, castShadow, receiveShadow = false, far = 1 }: InstanceDefinition,
    { lodDistance, drawDistance }: Required<FieldOptions>,
  ) {
    this.#chunks = chunks
    this.#lodDistance = low ? lodDistance : Number.POSITIVE_INFINITY
    this.#drawDistance = drawDistance * far
    this.#high = new Swarm(`${type} high`, high, material, receiveShadow)
    if (low) this.#low = new Swarm(`${type} low`, low, material, receiveShadow)
    if (castShadow) this.#shadow = new ShadowSwarm(`${type} shadow`, low ?? high, material)
  }

  get meshes(): THREE.InstancedMesh[] {
    return [this.#high, this.#low, this.#shadow].flatMap(swarm => swarm?.mesh ?? [])
  }

  /** Those nearby, in detail. */
  get near(): THREE.InstancedMesh {
    return this.#high.mesh
  }

  /** Returns how many chunks are in view. */
  update(frustum: THREE.Frustum, focus: THREE.Vector3): number {
    let inView = 0
    let viewChanged = false
    let shadowChanged = false
    for (const chunk of this.#chunks) {
      const distance = Math.max(0, chunk.sphere.center.distanceTo(focus) - chunk.sphere.radius)
      const level = this.#levelOf(chunk, distance, frustum)
      if (level !== 'none') inView++
      viewChanged ||= level !== chunk.level
      chunk.level = level
      const shaded = distance < SHADOW_DISTANCE
      shadowChanged ||= shaded !== chunk.shaded
      chunk.shaded = shaded
    }
    if (viewChanged) {
      this.#high.show(this.#chunks, isHigh)
      this.#low?.show(this.#chunks, isLow)
    }
    if (shadowChanged) this.#shadow?.show(this.#chunks, isShaded)
    return inView
  }

  #levelOf({ sphere }: Chunk, distance: number, frustum: THREE.Frustum): Chunk['level'] {
    if (distance >= this.#drawDistance || !frustum.intersectsSphere(sphere)) return 'none'
    return distance < this.#lodDistance ? 'high' : 'low'
  }
}

const isHigh = (chunk: Chunk) => chunk.level === 'high'
const isLow = (chunk: Chunk) => chunk.level === 'low'
const isShaded = (chunk: Chunk) => chunk.shaded
