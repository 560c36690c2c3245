/** An explorer's goggles, pushed up onto the forehead; their strap lies round any hair and hood. */
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { band } from './shapes.ts'
import { boxOf, FRAME, roundAbout, type Wear } from './wearer.ts'

const GLASS = 0x8ff0ff
const BUCKLE = 0xd6dbe2
/** Radians by which the strap is lower behind than in front. */
const TILT = 0.3

/** `r` is half the width of the head, and all sizes are shares of it. */
export function goggles(
  wear: Wear,
  shapes: readonly THREE.BufferGeometry[],
  r: number,
  strap: number,
  lens = GLASS,
): void {
  const skull = boxOf(shapes[0]!)
  const middle = skull.getCenter(new THREE.Vector3()).setY(skull.max.y - 0.8 * r)
  const spots = roundAbout(shapes, middle, TILT, 0.1 * r)
  wear('head', band(spots, 0.2 * r, 0.05 * r, true), strap)

  const behind = spots[spots.length / 2]!.at
  wear(
    'head',
    new THREE.BoxGeometry(0.2 * r, 0.24 * r, 0.08 * r),
    BUCKLE,
    matrix(behind.x, behind.y, behind.z - 0.06 * r, TILT),
  )

  const { y, z } = spots[0]!.at
  for (const side of [-1, 1]) {
    const place = matrix(middle.x + 0.29 * r * side, y + 0.02 * r, z + 0.02 * r, -TILT, 0.16 * side)
    const rim = new THREE.CylinderGeometry(0.25 * r, 0.27 * r, 0.17 * r, 16).rotateX(Math.PI / 2)
    wear('head', rim, FRAME, place)
    wear('head', new THREE.CircleGeometry(0.2 * r, 16).translate(0, 0, 0.09 * r), lens, place)
    wear(
      'head',
      new THREE.CircleGeometry(0.05 * r, 8).translate(-0.07 * r, 0.08 * r, 0.1 * r),
      0xffffff,
      place,
    )
  }
}
