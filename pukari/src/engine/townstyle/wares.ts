/** Small things that stand about in several towns. */
import { times } from '../colour.ts'
import { type Builder, lathe, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { SIDES } from './shapes.ts'

/** A barrel with two hoops, standing on `y`. */
export function barrel(
  b: Builder,
  x: number,
  y: number,
  z: number,
  r: number,
  h: number,
  colour: number,
): void {
  const body = lathe(
    [
      [0, 0],
      [0.82 * r, 0],
      [r, 0.5 * h],
      [0.82 * r, h],
      [0.7 * r, h],
      [0.7 * r, h - 0.05],
      [0, h - 0.05],
    ],
    10,
  )
  b.add(body, colour, matrix(x, y, z), { shade: 0.25 })
  for (const at of [0.26, 0.74]) b.cyl(0.97 * r, 0.97 * r, 0.07, 0x3a3f46, x, y + at * h, z, 10)
}

/** A wooden box with a frame of battens, standing on `y`. */
export function crate(b: Builder, x: number, y: number, z: number, s: number, colour: number, yaw = 0): void {
  const box = matrix(x, y + s / 2, z, 0, yaw)
  const batten = 0.12 * s
  const edge = times(colour, 0.78)
  b.add(new THREE.BoxGeometry(0.95 * s, 0.95 * s, 0.95 * s), colour, box)
  const at = (s - batten) / 2
  for (const side of SIDES) {
    for (const other of SIDES) {
      const post = new THREE.BoxGeometry(batten, s, batten).translate(side * at, 0, other * at)
      const rail = new THREE.BoxGeometry(s - 2 * batten, batten, batten).translate(0, side * at, other * at)
      const beam = new THREE.BoxGeometry(batten, batten, s - 2 * batten).translate(side * at, other * at, 0)
      for (const part of [post, rail, beam]) b.add(part, edge, box)
    }
  }
}

/** The box of a lantern, with a lit pane on all four sides, centred on the place `at`. */
export function lightBox(
  b: Builder,
  glow: Builder,
  [w, h, d]: readonly [number, number, number],
  colour: number,
  light: number,
  at: THREE.Matrix4,
): void {
  b.add(new THREE.BoxGeometry(w, 0.22 * h, d).translate(0, 0.39 * h, 0), colour, at)
  b.add(new THREE.BoxGeometry(w, 0.22 * h, d).translate(0, -0.39 * h, 0), colour, at)
  for (const x of SIDES) {
    for (const z of SIDES) {
      const corner = new THREE.BoxGeometry(0.14 * w, 0.56 * h, 0.14 * d)
      b.add(corner.translate(x * 0.43 * w, 0, z * 0.43 * d), colour, at)
    }
  }
  glow.add(new THREE.BoxGeometry(0.8 * w, 0.58 * h, 0.8 * d), light, at)
}
