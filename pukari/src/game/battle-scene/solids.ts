/** Boulders that fly and shatter, spikes that break out of the ground: what gives an attack weight. */
import { markShared } from '../../engine/dispose.ts'
import { lumpy } from '../../engine/geometry.ts'
import { limelit } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'

export type SolidShape = 'rock' | 'spike'

export interface Throw {
  /** Metres per second. */
  speed: THREE.Vector3
  /** Metres across. */
  size: number
  colour: number
  /** Height at which it bounces. */
  floor: number
  /** Seconds. */
  life: number
  delay?: number
}

interface Solid {
  shape: SolidShape
  at: THREE.Vector3
  speed: THREE.Vector3
  turn: THREE.Euler
  size: number
  floor: number
  age: number
  life: number
  used: boolean
}

const OF_EACH = 28
const GRAVITY = -14
/** Seconds in which a spike shoots up, and in which everything goes again. */
const RISING = 0.13
const GOING = 0.3

export class Solids {
  readonly root = new THREE.Group()
  readonly #meshes: Record<SolidShape, THREE.InstancedMesh>
  readonly #solids: Record<SolidShape, Solid[]>
  readonly #place = new THREE.Object3D()

  constructor() {
    // ice should gleam at night too
    const material = markShared(limelit(new THREE.MeshPhongMaterial({ flatShading: true, shininess: 35 })))
    const rock = lumpy(new THREE.IcosahedronGeometry(0.5, 1), 0.5, 4, false)
    const spike = new THREE.CylinderGeometry(0.02, 0.24, 1, 5).translate(0, 0.5, 0)
    const make = (geometry: THREE.BufferGeometry) => {
      const mesh = new THREE.InstancedMesh(markShared(geometry), material, OF_EACH)
      mesh.setColorAt(0, new THREE.Color())
      mesh.castShadow = true
      mesh.frustumCulled = false
      mesh.count = 0
      this.root.add(mesh)
      return mesh
    }
    this.#meshes = { rock: make(rock), spike: make(spike) }
    this.#solids = { rock: pool('rock'), spike: pool('spike') }
  }

  clear(): void {
    for (const solid of [...this.#solids.rock, ...this.#solids.spike]) solid.used = false
    this.update(0)
  }

  /** It flies, bounces and shrinks away. */
  fling(from: THREE.Vector3, { speed, size, colour, floor, life, delay = 0 }: Throw): void {
    this.#take('rock', from, size, colour, life, delay, floor)?.speed.copy(speed)
  }

  /** It grows out of the ground, leaning by the radians of `lean`, stands and sinks again. */
  raise(
    at: THREE.Vector3,
    size: number,
    colour: number,
    lean: readonly [x: number, z: number],
    life: number,
    delay = 0,
  ): void {
    this.#take('spike', at, size, colour, life, delay, at.y)?.turn.set(lean[0], 6 * Math.random(), lean[1])
  }

  update(dt: number): void {
    for (const shape of ['rock', 'spike'] as const) {
      const mesh = this.#meshes[shape]
      let last = 0
      for (const [i, solid] of this.#solids[shape].entries()) {
        if (solid.used) {
          move(solid, dt)
          last = i + 1
        }
        if (i < mesh.count || solid.used) this.#draw(mesh, i, solid)
      }
      if (last > 0 || mesh.count > 0) mesh.instanceMatrix.needsUpdate = true
      mesh.count = last
    }
  }

  #take(
    shape: SolidShape,
    at: THREE.Vector3,
    size: number,
    colour: number,
    life: number,
    delay: number,
    floor: number,
  ): Solid | undefined {
    const i = this.#solids[shape].findIndex(({ used }) => !used)
    const solid = this.#solids[shape][i]
    if (!solid) return undefined
    solid.at.copy(at)
    solid.speed.set(0, 0, 0)
    solid.turn.set(6 * Math.random(), 6 * Math.random(), 0)
    Object.assign(solid, { size, floor, life, age: -delay, used: true })
    const mesh = this.#meshes[shape]
    mesh.setColorAt(i, shade.set(colour))
    if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true
    return solid
  }

  #draw(mesh: THREE.InstancedMesh, i: number, { shape, at, turn, size, age, life, used }: Solid): void {
    const place = this.#place
    const shown = used && age >= 0 ? size * Math.min(1, (life - age) / GOING) : 0
    const height = shape === 'spike' ? shown * grown(age / RISING) : shown
    place.position.copy(at)
    place.rotation.copy(turn)
    place.scale.set(shown, Math.max(0, height), shown)
    place.updateMatrix()
    mesh.setMatrixAt(i, place.matrix)
  }
}

const shade = new THREE.Color()

const pool = (shape: SolidShape): Solid[] =>
  Array.from({ length: OF_EACH }, () => ({
    shape,
    at: new THREE.Vector3(),
    speed: new THREE.Vector3(),
    turn: new THREE.Euler(),
    size: 1,
    floor: 0,
    age: 0,
    life: 0,
    used: false,
  }))

function move(solid: Solid, dt: number): void {
  solid.age += dt
  if (solid.age >= solid.life) solid.used = false
  if (solid.age < 0 || solid.shape === 'spike') return
  const { at, speed, turn, floor, size } = solid
  speed.y += GRAVITY * dt
  at.addScaledVector(speed, dt)
  const ground = floor + size * 0.35
  if (at.y < ground) {
    at.y = ground
    speed.set(speed.x * 0.6, Math.abs(speed.y) * 0.35, speed.z * 0.6)
  }
  turn.x += speed.z * dt * 1.5
  turn.z -= speed.x * dt * 1.5
}

/** Shoots a little too far and comes back. */
function grown(u: number): number {
  const left = Math.max(0, 1 - u)
  return u < 1
    ? 1 - left * left * left
    : 1 + 0.14 * Math.sin(Math.min(Math.PI, (u - 1) * 1.6)) * Math.exp(1 - u)
}
