/** What trainers wear over their clothes, made of simple shapes that are measured to the figure. */
import type { NimbrelLook } from '../characters/look.ts'
import { matrix } from '../geometry.ts'
import type { Piece } from '../rigged/skin.ts'
import { THREE } from '../three.ts'
import { backpack } from './gear/backpack.ts'
import { goggles } from './gear/goggles.ts'
import { cushion } from './gear/shapes.ts'
import { boxOf, FRAME, outermost, type Wear } from './gear/wearer.ts'

export type Gear = Pick<NimbrelLook, 'cap' | 'lens' | 'backpack' | 'belt' | 'glasses' | 'apron' | 'nursecap'>

export interface Wearer {
  head: THREE.BufferGeometry
  /** What is worn over the hair. */
  hood?: readonly THREE.BufferGeometry[]
  body: THREE.BufferGeometry
  /** Index of a bone, and its place at rest. */
  bone(name: string): { index: number; at: THREE.Vector3 } | undefined
}

const CAPSULE = { upper: 0xf5cd77, lower: 0x2ab0c0 }

/**
 * Measures the head once and passes shares of its width to most shapes, so gear fits heads of
 * different sizes. The caller disposes of the geometries after building the skin, so every shape
 * must be made anew and not kept for later.
 */
export function gearPieces(gear: Gear, { head, hood = [], body, bone }: Wearer): Piece[] {
  const pieces: Piece[] = []
  /** Adds a shape to a bone; shapes of bones that the figure lacks are left out. */
  const wear: Wear = (name, geometry, colour, place) => {
    const index = bone(name)?.index
    // Compared with undefined, because 0 is a valid index.
    if (index === undefined) return
    const edgeless = colour === FRAME
    pieces.push({
      geometry,
      colour: new THREE.Color(colour),
      ...(place && { matrix: place }),
      bone: index,
      edgeless,
    })
  }
  const skull = boxOf(head)
  const middle = skull.getCenter(new THREE.Vector3())
  // further down, hair may stand off
  const { min, max } = boxOf(head, (middle.y + skull.max.y) / 2)
  const wide = max.x - min.x
  // Half the head's width in the upper quarter of its height: for a head from 1.2 to 1.6, measured
  // from 1.5 upwards.
  const r = wide / 2

  // Compared with null, since the colour 0, black, counts as worn.
  if (gear.cap !== null) goggles(wear, [head, ...hood], r, gear.cap, gear.lens)
  if (gear.glasses) {
    // Without an eye bone, the glasses sit at 44% of the head's height.
    const y = bone('eyeL')?.at.y ?? skull.min.y + 0.44 * (skull.max.y - skull.min.y)
    const apart = Math.abs(bone('eyeL')?.at.x ?? 0.36 * r)
    const { max } = boxOf(head, y - 0.2 * r, y + 0.2 * r)
    for (const side of [-1, 1]) {
      const x = middle.x + side * apart
      wear('head', new THREE.TorusGeometry(0.3 * r, 0.025 * r, 5, 20), FRAME, matrix(x, y, max.z))
      const temple = new THREE.BoxGeometry(0.03 * r, 0.05 * r, 0.9 * r)
      // The temple is 0.9 r long and centred 0.44 r behind the front, so it starts about at the
      // rim and runs back along the head.
      const hinge = matrix(middle.x + side * (apart + 0.36 * r), y, max.z - 0.44 * r, 0, side * 0.16)
      wear('head', temple, FRAME, hinge)
    }
    // The rims leave a gap of 2 * apart - 0.6 r; the bridge is 0.02 r longer and so reaches a
    // little into both.
    const bridge = new THREE.BoxGeometry(2 * apart - 0.58 * r, 0.05 * r, 0.04 * r)
    wear('head', bridge, FRAME, matrix(middle.x, y + 0.03 * r, max.z))
  }
  if (gear.nursecap !== undefined) {
    const tilt = 0.5
    // Looks for the surface half a radian forward of straight up; if none is found, the cap falls
    // back to the head's middle.
    const top = outermost(head, middle, new THREE.Vector3(0, Math.cos(tilt), Math.sin(tilt)))
    const { y, z } = top?.at ?? middle
    const place = matrix(middle.x, y, z, tilt)
    wear('head', cushion(0.9 * r, 0.4 * r, 0.42 * r, 6).translate(0, 0.12 * r, 0), 0xffffff, place)
    // Slightly wider and deeper than the white cap, so that the coloured band shows around it.
    wear('head', cushion(0.94 * r, 0.1 * r, 0.46 * r, 8), gear.nursecap, place)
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
    backpack(wear, back, body, carrier.at, wide, gear.backpack)
  }
  if (gear.belt && hips) {
    // Radius of a capsule. The tube is 1.6 k long and both caps add k, 3.6 k in all: with a head
    // 0.5 wide, k is 0.025 and the capsule 0.09 high.
    const k = 0.05 * wide
    for (const angle of [-0.6, 0, 0.6]) {
      const x = hips.at.x + Math.sin(angle) * 0.42 * wide
      const z = hips.at.z + Math.cos(angle) * 0.36 * wide
      const y = hips.at.y + 0.05 * wide
      // `from` picks the half of the sphere, 0 the upper and π/2 the lower; `up` moves it to that
      // end of the tube.
      const capsule = (up: number, from: number) =>
        new THREE.SphereGeometry(k, 8, 4, 0, 2 * Math.PI, from, Math.PI / 2).translate(0, up * k, 0)
      wear('hips', new THREE.CylinderGeometry(k, k, 1.6 * k, 8, 1, true), CAPSULE.lower, matrix(x, y, z))
      wear('hips', capsule(0.8, 0), CAPSULE.upper, matrix(x, y, z))
      wear('hips', capsule(-0.8, Math.PI / 2), CAPSULE.lower, matrix(x, y, z))
    }
  }
  return pieces
}
