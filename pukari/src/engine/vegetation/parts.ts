/** What plants are put together from. */
import { type Builder, lumpy, matrix, type PartOptions } from '../geometry.ts'
import { THREE } from '../three.ts'

/** A model for close by and one for far away. Both belong to the caller. */
export interface Levels {
  high: THREE.BufferGeometry
  low: THREE.BufferGeometry
}

type Triple = readonly [x: number, y: number, z: number]

/** A crown of leaves. The seed shapes it. */
export function canopy(
  b: Builder,
  r: number,
  colour: number,
  at: Triple,
  scale: Triple = [1, 1, 1],
  seed = 1,
  detail = 1,
): void {
  const crown = lumpy(new THREE.IcosahedronGeometry(r, detail + 1), 0.16, seed)
  b.add(crown, colour, matrix(...at, 0, seed, 0, ...scale), { shade: 0.35 })
}

/** A crown for far away. */
export function softForm(b: Builder, r: number, colour: number, at: Triple, scale: Triple): void {
  const crown = lumpy(new THREE.IcosahedronGeometry(r, 1), 0.08, 2)
  b.add(crown, colour, matrix(...at, 0, 0, 0, ...scale), { shade: 0.3 })
}

export function cone(
  b: Builder,
  r: number,
  h: number,
  sides: number,
  colour: number,
  transform: THREE.Matrix4,
  options?: PartOptions,
): void {
  b.add(new THREE.ConeGeometry(r, h, sides), colour, transform, options)
}

/** A cylinder that leans or hangs. */
export function limb(
  b: Builder,
  top: number,
  bottom: number,
  h: number,
  sides: number,
  colour: number,
  transform: THREE.Matrix4,
  options?: PartOptions,
): void {
  b.add(new THREE.CylinderGeometry(top, bottom, h, sides), colour, transform, options)
}

/**
 * A place on a ring of radius r, `angle` counted from +x to +z. The part's own +x looks outwards there, and its
 * top leans that way by `tilt`.
 */
export function onRing(angle: number, r: number, y: number, tilt = 0): THREE.Matrix4 {
  return matrix(r * Math.cos(angle), y, r * Math.sin(angle), 0, -angle, -tilt)
}
