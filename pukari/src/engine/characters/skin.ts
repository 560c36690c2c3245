/** Merges all that a figure is made of into one mesh that follows its joints, so that it costs one draw call. */
import { characterMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { outlined } from './outline.ts'

/** The shares of other joints in a corner; the part's own joint holds the rest. */
export type Holds = (place: THREE.Vector3) => readonly (readonly [joint: THREE.Object3D, share: number])[]

export interface SkinPart {
  /** Brings the part into the joint's frame. */
  transform?: THREE.Matrix4
  /** How much darker its lowest point is than its top. */
  shade?: number
  /** Asked for places as the part has them, before the transform. */
  holds?: Holds
}

const place = new THREE.Vector3()
const direction = new THREE.Vector3()
const tone = new THREE.Color()
const toRoot = new THREE.Matrix4()
const normalTurn = new THREE.Matrix3()

export class Skin {
  readonly #root: THREE.Object3D
  readonly #joints: THREE.Object3D[] = []
  readonly #positions: number[] = []
  readonly #normals: number[] = []
  readonly #colours: number[] = []
  readonly #indices: number[] = []
  readonly #skinIndices: number[] = []
  readonly #skinWeights: number[] = []

  /** The joints below `root` stand as they do at rest. */
  constructor(root: THREE.Object3D) {
    this.#root = root
    root.updateMatrixWorld(true)
  }

  /** Takes the geometry over. Without a colour it keeps its own. */
  add(
    joint: THREE.Object3D,
    geometry: THREE.BufferGeometry,
    colour: number | null,
    { transform, shade = 0, holds }: SkinPart = {},
  ): this {
    const position = geometry.getAttribute('position')
    const normal = geometry.getAttribute('normal')
    const start = this.#positions.length / 3
    const own = this.#indexOf(joint)
    toRoot.copy(joint.matrixWorld)
    if (transform) toRoot.multiply(transform)
    normalTurn.getNormalMatrix(toRoot)
    geometry.computeBoundingBox()
    const { min, max } = geometry.boundingBox!
    const height = Math.max(0.001, max.y - min.y)
    const colours = colour === null ? geometry.getAttribute('color') : null
    if (colour !== null) tone.set(colour)

    for (let i = 0; i < position.count; i++) {
      place.fromBufferAttribute(position, i)
      if (colours) tone.fromBufferAttribute(colours as THREE.BufferAttribute, i)
      const light = 1 - (shade * (max.y - place.y)) / height
      this.#colours.push(tone.r * light, tone.g * light, tone.b * light)
      if (holds) this.#share(own, holds(place))
      else {
        this.#skinIndices.push(own, 0, 0, 0)
        this.#skinWeights.push(1, 0, 0, 0)
      }
      place.applyMatrix4(toRoot)
      direction.fromBufferAttribute(normal, i).applyMatrix3(normalTurn).normalize()
      this.#positions.push(place.x, place.y, place.z)
      this.#normals.push(direction.x, direction.y, direction.z)
    }
    const index = geometry.index
    const corners = index?.count ?? position.count
    for (let i = 0; i < corners; i++) this.#indices.push(start + (index ? index.getX(i) : i))
    geometry.dispose()
    return this
  }

  /** At most three others. */
  #share(own: number, others: ReturnType<Holds>): void {
    let rest = 1
    for (const [joint, share] of others) {
      this.#skinIndices.push(this.#indexOf(joint))
      this.#skinWeights.push(share)
      rest -= share
    }
    this.#skinIndices.push(own)
    this.#skinWeights.push(rest)
    for (let k = others.length + 1; k < 4; k++) {
      this.#skinIndices.push(0)
      this.#skinWeights.push(0)
    }
  }

  #indexOf(joint: THREE.Object3D): number {
    const known = this.#joints.indexOf(joint)
    return known >= 0 ? known : this.#joints.push(joint) - 1
  }

  /** Hangs the finished mesh on the root. */
  wear({ material = characterMaterial() as THREE.Material, outline = false } = {}): THREE.SkinnedMesh {
    const geometry = new THREE.BufferGeometry()
    geometry.setAttribute('position', new THREE.Float32BufferAttribute(this.#positions, 3))
    geometry.setAttribute('normal', new THREE.Float32BufferAttribute(this.#normals, 3))
    geometry.setAttribute('color', new THREE.Float32BufferAttribute(this.#colours, 3))
    geometry.setAttribute('skinIndex', new THREE.Uint16BufferAttribute(this.#skinIndices, 4))
    geometry.setAttribute('skinWeight', new THREE.Float32BufferAttribute(this.#skinWeights, 4))
    geometry.setIndex(this.#indices)
    geometry.computeBoundingSphere()

    const mesh = new THREE.SkinnedMesh(geometry, material)
    mesh.castShadow = true
    mesh.bind(new THREE.Skeleton(this.#joints as THREE.Bone[]), this.#root.matrixWorld)
    // wide enough for raised arms and a jump, so that it need not be measured in every pose
    mesh.boundingSphere = geometry.boundingSphere!.clone()
    mesh.boundingSphere.radius *= 1.4
    this.#root.add(mesh)
    if (outline) this.#root.add(outlined(mesh))
    return mesh
  }
}
