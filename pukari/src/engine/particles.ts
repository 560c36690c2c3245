/** Sparks, flames, leaves and clouds that fly by themselves: all of a scene in one draw call. */
import { type ParticleShape, particleAtlas, shapeIndex } from './particles/atlas.ts'
import { ATTRIBUTES, particleMaterial, STRIDE } from './particles/material.ts'
import { THREE } from './three.ts'

export type { ParticleShape } from './particles/atlas.ts'

/** How particles of one kind look and fly. Pairs run from birth to death. */
export interface Grain {
  readonly shape: ParticleShape
  readonly colour: readonly [number, number]
  /** Metres. */
  readonly size: readonly [number, number]
  /** Seconds; some die a little earlier, unless they are `even`. */
  readonly life: number
  /** All alike in size and life. */
  readonly even?: true
  /** 1 adds light, 0 covers what is behind. */
  readonly glow?: number
  /** Metres from the given point in which they are born. */
  readonly around?: number
  /** They start `around` the point and all meet in it. */
  readonly inward?: true
  /** Metres per second in any direction, and upwards in addition. */
  readonly out?: number
  readonly up?: number
  /** Metres per second², negative ones fall. */
  readonly gravity?: number
  /** Share of its speed that the air takes in a second. */
  readonly drag?: number
  /** Radians per second about the upright axis through the given point. */
  readonly swirl?: number
  /** Radians per second about itself. */
  readonly spin?: number
  /** Seconds of its way that a particle covers in length. */
  readonly stretch?: number
  /** Lies on the ground instead of facing the camera. */
  readonly flat?: true
}

export interface Emission {
  /** Metres per second that all of them have in common. */
  aim?: THREE.Vector3
  /** Seconds until the first is born, and until the last one follows. */
  delay?: number
  over?: number
  /** Of sizes, distances and speeds. */
  scale?: number
}

const CAPACITY = 1400
/** The flight is computed in closed form, which needs some air. */
export const LEAST_DRAG = 0.2

const NO_AIM = new THREE.Vector3()
const ALIKE: Emission = {}

export class Particles {
  readonly mesh: THREE.Mesh<THREE.InstancedBufferGeometry, THREE.ShaderMaterial>
  readonly #buffer = new THREE.InstancedInterleavedBuffer(new Float32Array(CAPACITY * STRIDE), STRIDE, 1)
  readonly #uniforms = {
    atlas: { value: particleAtlas() as THREE.Texture },
    time: { value: 0 },
    light: { value: 1 },
  }
  #next = 0
  /** When the last one dies. */
  #end = 0

  constructor() {
    this.#buffer.setUsage(THREE.DynamicDrawUsage)
    const geometry = new THREE.InstancedBufferGeometry()
    const corners = [-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0]
    geometry.setAttribute('position', new THREE.Float32BufferAttribute(corners, 3))
    geometry.setIndex([0, 1, 2, 0, 2, 3])
    ATTRIBUTES.forEach((name, i) => {
      geometry.setAttribute(name, new THREE.InterleavedBufferAttribute(this.#buffer, 4, i * 4))
    })
    geometry.instanceCount = 0
    this.mesh = new THREE.Mesh(geometry, particleMaterial(this.#uniforms))
    this.mesh.frustumCulled = false
    // over water and other things that can be seen through
    this.mesh.renderOrder = 5
  }

  get time(): number {
    return this.#uniforms.time.value
  }

  /** How bright it is, 0 to 1, for what doesn't shine by itself. */
  set light(value: number) {
    this.#uniforms.light.value = value
  }

  update(dt: number): void {
    this.#uniforms.time.value += dt
    const { geometry } = this.mesh
    if (geometry.instanceCount > 0 && this.time > this.#end) this.clear()
  }

  clear(): void {
    this.mesh.geometry.instanceCount = 0
    this.#next = 0
    this.#end = 0
    // small numbers keep the shader exact
    this.#uniforms.time.value = 0
  }

  /** The oldest make room when there are too many. */
  emit(grain: Grain, at: THREE.Vector3, n = 1, emission = ALIKE): void {
    const { delay = 0, over = 0 } = emission
    const { geometry } = this.mesh
    const first = this.#next
    for (let i = 0; i < n; i++) {
      const birth = this.time + delay + (over * i) / n
      this.#write(((first + i) % CAPACITY) * STRIDE, grain, at, emission, birth)
    }
    const beyond = first + n - CAPACITY
    this.#buffer.addUpdateRange(first * STRIDE, Math.min(n, CAPACITY - first) * STRIDE)
    if (beyond > 0) this.#buffer.addUpdateRange(0, beyond * STRIDE)
    this.#next = (first + n) % CAPACITY
    geometry.instanceCount = Math.min(CAPACITY, Math.max(geometry.instanceCount, first + n))
    this.#end = Math.max(this.#end, this.time + delay + over + grain.life)
    this.#buffer.needsUpdate = true
  }

  #write(offset: number, grain: Grain, at: THREE.Vector3, emission: Emission, birth: number): void {
    const { aim = NO_AIM, scale = 1 } = emission
    const { around = 0, out = 0, up = 0, even, inward } = grain
    const data = this.#buffer.array
    const life = grain.life * (even ? 1 : 0.65 + 0.35 * Math.random())
    const bulk = scale * (even ? 1 : 0.7 + 0.6 * Math.random())

    const angle = Math.random() * 2 * Math.PI
    const height = grain.flat ? 0 : 2 * Math.random() - 1
    const level = Math.sqrt(1 - height * height)
    const x = Math.cos(angle) * level
    const z = Math.sin(angle) * level
    const start = scale * around * (inward ? 0.7 + 0.3 * Math.random() : Math.random())
    const speed = inward ? -start / life : scale * out * (0.35 + 0.65 * Math.random())

    data[offset] = at.x
    data[offset + 1] = at.y
    data[offset + 2] = at.z
    data[offset + 3] = birth
    data[offset + 4] = x * start
    data[offset + 5] = height * start
    data[offset + 6] = z * start
    data[offset + 7] = grain.swirl ?? 0
    data[offset + 8] = aim.x + x * speed
    data[offset + 9] = aim.y + height * speed + scale * up * Math.random()
    data[offset + 10] = aim.z + z * speed
    data[offset + 11] = life
    data[offset + 12] = grain.gravity ?? 0
    data[offset + 13] = Math.max(LEAST_DRAG, grain.drag ?? 0)
    data[offset + 14] = (grain.spin ?? 0) * (Math.random() < 0.5 ? -1 : 1)
    data[offset + 15] = grain.stretch ?? 0
    data[offset + 16] = grain.size[0] * bulk
    data[offset + 17] = grain.size[1] * bulk
    data[offset + 18] = shapeIndex(grain.shape)
    data[offset + 19] = grain.glow ?? 1
    writeColour(data, offset + 20, grain.colour[0])
    data[offset + 23] = grain.spin === undefined ? 0 : Math.random() * 2 * Math.PI
    writeColour(data, offset + 24, grain.colour[1])
    data[offset + 27] = grain.flat ? 1 : 0
  }
}

function writeColour(data: THREE.TypedArray, offset: number, colour: number): void {
  data[offset] = (colour >> 16) / 255
  data[offset + 1] = ((colour >> 8) & 255) / 255
  data[offset + 2] = (colour & 255) / 255
}

/** The speed at which a particle arrives after that many seconds, whatever its gravity and drag. */
export function speedTo(
  from: THREE.Vector3,
  to: THREE.Vector3,
  seconds: number,
  { gravity = 0, drag = 0 }: Pick<Grain, 'gravity' | 'drag'> = {},
): THREE.Vector3 {
  const air = Math.max(LEAST_DRAG, drag)
  const falling = gravity / air
  const way = to.clone().sub(from)
  way.y -= falling * seconds
  way.multiplyScalar(air / (1 - Math.exp(-air * seconds)))
  way.y += falling
  return way
}
