/** Divides the plants of a land into pieces that are shown or left out together. */
import { THREE } from '../three.ts'

/** Numbers that describe one plant: x, y, z, scale, yaw, colour and the ground's rise along x and z. */
const STRIDE = 8

/** The plants of one type that stand close together. */
export interface Chunk {
  sphere: THREE.Sphere
  count: number
  /** 16 numbers for each plant. */
  transforms: Float32Array
  /** 3 numbers for each plant. */
  colours: Float32Array
  level: 'none' | 'high' | 'low'
  shaded: boolean
}

/** Metres that a plant of scale 1 may reach away from where it stands. */
const REACH = 6
/** Spheres are centred above the ground, about in the middle of the trees. */
const LIFT = 3

const UP = new THREE.Vector3(0, 1, 0)
const up = new THREE.Vector3()
const foot = new THREE.Vector3()
const size = new THREE.Vector3()
const lean = new THREE.Quaternion()
const turn = new THREE.Quaternion()
const transform = new THREE.Matrix4()

/** `items` are the plants' numbers in a row; `extent` is how much further than others they reach. */
export function makeChunk(items: readonly number[], extent = 0): Chunk {
  const count = items.length / STRIDE
  const centre = new THREE.Vector3()
  for (let at = 0; at < items.length; at += STRIDE) {
    centre.x += items[at]! / count
    centre.y += items[at + 1]! / count
    centre.z += items[at + 2]! / count
  }
  let radius = 0
  const transforms = new Float32Array(count * 16)
  const colours = new Float32Array(count * 3)
  for (let i = 0, at = 0; i < count; i++, at += STRIDE) {
    const x = items[at]!
    const z = items[at + 2]!
    const s = items[at + 3]!
    const ry = items[at + 4]!
    const colour = items[at + 5]!
    const riseX = items[at + 6]!
    const riseZ = items[at + 7]!
    radius = Math.max(radius, Math.hypot(x - centre.x, z - centre.z) + REACH * s + extent)
    transform.compose(
      foot.set(x, items[at + 1]!, z),
      lean
        .setFromUnitVectors(UP, up.set(-riseX, 1, -riseZ).normalize())
        .multiply(turn.setFromAxisAngle(UP, ry)),
      size.setScalar(s),
    )
    transform.toArray(transforms, i * 16)
    colours[i * 3] = (colour >> 16) / 255
    colours[i * 3 + 1] = ((colour >> 8) & 255) / 255
    colours[i * 3 + 2] = (colour & 255) / 255
  }
  centre.y += LIFT
  return {
    sphere: new THREE.Sphere(centre, radius),
    count,
    transforms,
    colours,
    level: 'none',
    shaded: false,
  }
}
