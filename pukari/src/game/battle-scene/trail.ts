/** A glowing ribbon behind something that flies: hot and white in front, gone at the other end. */
import { markShared } from '../../engine/dispose.ts'
import { THREE } from '../../engine/three.ts'
import type { Clock } from './clock.ts'

const direction = new THREE.Vector3()
const side = new THREE.Vector3()

const newMaterial = (colour: number, alpha = { value: 1 }) =>
  new THREE.ShaderMaterial({
    uniforms: { colour: { value: new THREE.Color(colour) }, alpha },
    transparent: true,
    blending: THREE.AdditiveBlending,
    depthWrite: false,
    side: THREE.DoubleSide,
    forceSinglePass: true,
    vertexShader: `
  attribute float fade;
  varying float f;
  void main() {
    f = fade;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }`,
    fragmentShader: `
  uniform vec3 colour;
  uniform float alpha;
  varying float f;
  void main() {
    gl_FragColor = vec4(mix(colour, vec3(1.0), pow(f, 6.0)) * f * f * 0.8 * alpha, 1.0);
  }`,
  })

/** Keeps the shader for trails to come: it is built with the stage. */
export const trailKeeper = (): THREE.Object3D => {
  const mesh = new THREE.Mesh(new THREE.BufferGeometry(), markShared(newMaterial(0)))
  mesh.visible = false
  return mesh
}

export class Trail {
  readonly mesh: THREE.Mesh<THREE.BufferGeometry, THREE.ShaderMaterial>
  readonly #alpha = { value: 1 }
  readonly #n: number
  readonly #width: number
  /** The last positions, the newest at the end. */
  readonly #pts: THREE.Vector3[] = []
  readonly #vertices: THREE.BufferAttribute

  /** `n` points at most, `width` metres to each side. */
  constructor(colour: number, n = 18, width = 0.13) {
    this.#n = n
    this.#width = width
    const geometry = new THREE.BufferGeometry()
    this.#vertices = new THREE.BufferAttribute(new Float32Array(n * 6), 3)
    const fade = Float32Array.from({ length: 2 * n }, (_, i) => (i >> 1) / (n - 1))
    const strip = Array.from({ length: n - 1 }, (_, i) => [0, 1, 2, 1, 3, 2].map(corner => 2 * i + corner))
    geometry.setAttribute('position', this.#vertices)
    geometry.setAttribute('fade', new THREE.BufferAttribute(fade, 1))
    geometry.setIndex(strip.flat())
    this.mesh = new THREE.Mesh(geometry, newMaterial(colour, this.#alpha))
    this.mesh.frustumCulled = false
  }

  /** `eye` is where the camera stands, to which the ribbon turns its broad side. */
  push(position: THREE.Vector3, eye: THREE.Vector3): void {
    const pts = this.#pts
    // the oldest point is taken along as the newest
    const newest = pts.length < this.#n ? new THREE.Vector3() : pts.shift()!
    pts.push(newest.copy(position))
    for (let i = 0; i < this.#n; i++) {
      const at = pts.length - this.#n + i
      const q = pts[Math.max(0, at)]!
      const q2 = pts[Math.min(pts.length - 1, Math.max(1, at + 1))] ?? q
      direction.subVectors(q2, q)
      if (direction.length() < 0.001) direction.set(1, 0, 0)
      const width = (this.#width * i) / (this.#n - 1)
      side.subVectors(eye, q).crossVectors(direction, side).normalize().multiplyScalar(width)
      this.#vertices.setXYZ(2 * i, q.x + side.x, q.y + side.y, q.z + side.z)
      this.#vertices.setXYZ(2 * i + 1, q.x - side.x, q.y - side.y, q.z - side.z)
    }
    this.#vertices.needsUpdate = true
  }

  /** Goes out within `duration` ms, then frees itself. */
  async fade(clock: Clock, duration = 260): Promise<void> {
    const { geometry, material } = this.mesh
    await clock.tween(duration, u => {
      this.#alpha.value = 1 - u
    })
    this.mesh.removeFromParent()
    geometry.dispose()
    material.dispose()
  }
}
