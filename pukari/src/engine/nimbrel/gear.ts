/** What trainers wear over their clothes, made of simple shapes that are measured to the figure. */
import type { NimbrelLook } from '../characters/look.ts'
import { times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import type { Piece } from '../rigged/skin.ts'
import { THREE } from '../three.ts'

export type Gear = Pick<NimbrelLook, 'cap' | 'lens' | 'backpack' | 'belt' | 'glasses' | 'apron' | 'nursecap'>

export interface Wearer {
  head: THREE.BufferGeometry
  body: THREE.BufferGeometry
  /** Index of a bone, and its place at rest. */
  bone(name: string): { index: number; at: THREE.Vector3 } | undefined
}

const FRAME = 0x2a2d36
const LENS = 0x8ff0ff
const CAPSULE = { upper: 0xf5cd77, lower: 0x2ab0c0 }

export function gearPieces(gear: Gear, { head, body, bone }: Wearer): Piece[] {
  const pieces: Piece[] = []
  /** Adds a shape to a bone; shapes of bones that the figure lacks are left out. */
  const wear = (name: string, geometry: THREE.BufferGeometry, colour: number, place: THREE.Matrix4) => {
    const index = bone(name)?.index
    if (index !== undefined) {
      const edgeless = colour === FRAME
      pieces.push({ geometry, colour: new THREE.Color(colour), matrix: place, bone: index, edgeless })
    }
  }
  const skull = boxOf(head)
  const wide = skull.max.x - skull.min.x
  const r = wide / 2
  const middle = skull.getCenter(new THREE.Vector3())

  if (gear.cap !== null) {
    const y = skull.max.y - 0.5 * r
    const { min, max } = boxOf(head, y - 0.12 * r, y + 0.12 * r)
    const [across, deep] = [(max.x - min.x) / 2, (max.z - min.z) / 2]
    const z = (min.z + max.z) / 2
    const band = matrix(middle.x, y, z, Math.PI / 2, 0, 0, across / r, deep / r, 1.25)
    wear('head', new THREE.TorusGeometry(r, 0.08 * r, 6, 24), gear.cap, band)
    for (const x of [middle.x - 0.3 * r, middle.x + 0.3 * r]) {
      const rim = new THREE.CylinderGeometry(0.22 * r, 0.24 * r, 0.16 * r, 16)
      wear('head', rim, FRAME, matrix(x, y + 0.06 * r, max.z, Math.PI / 2 - 0.25))
      const glass = new THREE.CircleGeometry(0.17 * r, 16)
      wear('head', glass, gear.lens ?? LENS, matrix(x, y + 0.08 * r, max.z + 0.085 * r, -0.25))
    }
  }
  if (gear.glasses) {
    const y = bone('eyeL')?.at.y ?? skull.min.y + 0.44 * (skull.max.y - skull.min.y)
    const apart = Math.abs(bone('eyeL')?.at.x ?? 0.36 * r)
    const { max } = boxOf(head, y - 0.2 * r, y + 0.2 * r)
    for (const side of [-1, 1]) {
      const x = middle.x + side * apart
      wear('head', new THREE.TorusGeometry(0.3 * r, 0.025 * r, 5, 20), FRAME, matrix(x, y, max.z))
      const temple = new THREE.BoxGeometry(0.03 * r, 0.05 * r, 0.9 * r)
      const hinge = matrix(middle.x + side * (apart + 0.36 * r), y, max.z - 0.44 * r, 0, side * 0.16)
      wear('head', temple, FRAME, hinge)
    }
    const bridge = new THREE.BoxGeometry(2 * apart - 0.58 * r, 0.05 * r, 0.04 * r)
    wear('head', bridge, FRAME, matrix(middle.x, y + 0.03 * r, max.z))
  }
  if (gear.nursecap !== undefined) {
    const z = middle.z + 0.25 * r
    const cap = softBox(0.9 * r, 0.32 * r, 0.5 * r)
    wear('head', cap, 0xffffff, matrix(middle.x, skull.max.y - 0.12 * r, z))
    const band = softBox(0.92 * r, 0.08 * r, 0.52 * r)
    wear('head', band, gear.nursecap, matrix(middle.x, skull.max.y - 0.2 * r, z))
  }
  const hips = bone('hips')
  if (gear.apron !== undefined && hips) {
    const { min, max } = boxOf(body, hips.at.y - 0.3 * r, hips.at.y + 0.3 * r, hips.index)
    const [across, deep] = [(max.x - min.x) / 2, (max.z - min.z) / 2]
    const low = boxOf(body).min.y
    const long = hips.at.y + 0.2 * r - low
    // the front of a skirt, a little wider at its hem
    const cloth = new THREE.CylinderGeometry(1.04, 1.2, long, 8, 1, true, -1.1, 2.2)
    wear(
      'hips',
      cloth,
      gear.apron,
      matrix(middle.x, low + long / 2, (min.z + max.z) / 2, 0, 0, 0, across, 1, deep),
    )
  }
  const back = bone('chest') ? 'chest' : 'spine'
  const carrier = bone(back)
  if (gear.backpack !== null && carrier) {
    const { x, y, z } = carrier.at
    const bag = softBox(0.62 * wide, 0.7 * wide, 0.3 * wide)
    wear(back, bag, gear.backpack, matrix(x, y, z - 0.42 * wide))
    const pocket = softBox(0.46 * wide, 0.26 * wide, 0.14 * wide)
    wear(back, pocket, times(gear.backpack, 0.75), matrix(x, y - 0.14 * wide, z - 0.58 * wide))
  }
  if (gear.belt && hips) {
    const k = 0.05 * wide
    for (const angle of [-0.6, 0, 0.6]) {
      const x = hips.at.x + Math.sin(angle) * 0.42 * wide
      const z = hips.at.z + Math.cos(angle) * 0.36 * wide
      const y = hips.at.y + 0.05 * wide
      const capsule = (up: number, from: number) =>
        new THREE.SphereGeometry(k, 8, 4, 0, 2 * Math.PI, from, Math.PI / 2).translate(0, up * k, 0)
      wear('hips', new THREE.CylinderGeometry(k, k, 1.6 * k, 8, 1, true), CAPSULE.lower, matrix(x, y, z))
      wear('hips', capsule(0.8, 0), CAPSULE.upper, matrix(x, y, z))
      wear('hips', capsule(-0.8, Math.PI / 2), CAPSULE.lower, matrix(x, y, z))
    }
  }
  return pieces
}

/** The box around the part of a shape that lies between two heights, and hangs on one bone where it is given. */
function boxOf(geometry: THREE.BufferGeometry, low = -Infinity, high = Infinity, bone?: number): THREE.Box3 {
  const box = new THREE.Box3()
  const places = geometry.getAttribute('position')
  const bones = geometry.getAttribute('skinIndex')
  const place = new THREE.Vector3()
  for (let i = 0; i < places.count; i++) {
    place.fromBufferAttribute(places, i)
    if (bone !== undefined && bones.getX(i) !== bone) continue
    if (place.y >= low && place.y <= high) box.expandByPoint(place)
  }
  return box
}

/** A box with rounded edges. */
function softBox(width: number, height: number, depth: number): THREE.BufferGeometry {
  const half = new THREE.Vector3(width, height, depth).multiplyScalar(0.5)
  const radius = 0.4 * Math.min(half.x, half.y, half.z)
  const core = half.clone().subScalar(radius)
  const box = new THREE.BoxGeometry(2, 2, 2, 3, 3, 3)
  const position = box.getAttribute('position')
  const normal = box.getAttribute('normal')
  const place = new THREE.Vector3()
  const out = new THREE.Vector3()
  for (let i = 0; i < position.count; i++) {
    place.fromBufferAttribute(position, i)
    // the outermost points bend outwards, those between lie flat on their side
    out.set(Math.trunc(place.x), Math.trunc(place.y), Math.trunc(place.z)).normalize()
    place.set(Math.sign(place.x), Math.sign(place.y), Math.sign(place.z)).multiply(core)
    place.addScaledVector(out, radius)
    position.setXYZ(i, place.x, place.y, place.z)
    normal.setXYZ(i, out.x, out.y, out.z)
  }
  return box
}
