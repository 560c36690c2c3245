/** What plants are put together from. */
import { createRng } from '../../core/rng.ts'
import { mix, times } from '../colour.ts'
import { lumpy, matrix, type PartOptions } from '../geometry.ts'
import type { SprayKind } from '../textures/leaves.ts'
import { THREE } from '../three.ts'
import type { Plant, Triple } from './plant.ts'

/** A model for close by and one for far away. Both belong to the caller. */
export interface Levels {
  high: THREE.BufferGeometry
  low: THREE.BufferGeometry
}

const GOLDEN_ANGLE = 2.39996

const out = new THREE.Vector3()
const up = new THREE.Vector3()
const side = new THREE.Vector3()
const foot = new THREE.Vector3()

interface Crown {
  kind?: SprayKind
  at: Triple
  scale?: Triple
  /** Shapes it. */
  seed?: number
  /** Sprays of leaves that cover it. */
  sprays: number
  /** Half the width of a spray in metres. */
  size: number
}

/** A crown: a dark core in a coat of leaves. */
export function crown(
  plant: Plant,
  r: number,
  colour: number,
  { kind = 'leaves', at, scale = [1, 1, 1], seed = 1, sprays, size }: Crown,
): void {
  const core = lumpy(new THREE.IcosahedronGeometry(0.8 * r, 1), 0.16, seed)
  plant.add(core, times(colour, 0.78), matrix(...at, 0, 0, 0, ...scale), { shade: 0.15 })

  const { next } = createRng(`crown:${seed}`)
  const middle = new THREE.Vector3(...at)
  for (let i = 0; i < sprays; i++) {
    // from the top down to where the crown is open from below
    const y = 1 - (1.7 * (i + 0.5)) / sprays
    const ring = Math.sqrt(1 - y * y)
    const angle = GOLDEN_ANGLE * i + seed
    out.set(ring * Math.cos(angle), y, ring * Math.sin(angle))
    foot
      .set(out.x * scale[0], out.y * scale[1], out.z * scale[2])
      .multiplyScalar(0.84 * r)
      .add(middle)
    // lies on the crown like a scale, but never quite flat
    up.set(next() - 0.5, next() - 0.5, next() - 0.5).addScaledVector(out, -0.35 * next())
    side.crossVectors(up, out.addScaledVector(up, 0.7)).setLength(size * (0.85 + 0.4 * next()))
    up.crossVectors(out, side).setLength(2 * side.length())
    foot.addScaledVector(up, -0.5)
    const tone = times(
      mix(colour, 0xf2f0a8, 0.1 * Math.max(0, y)),
      (0.86 + 0.16 * y) * (0.94 + 0.12 * next()),
    )
    plant.spray(kind, tone, foot, up, side, middle)
  }
}

export function cone(
  plant: Plant,
  r: number,
  h: number,
  sides: number,
  colour: number,
  transform: THREE.Matrix4,
  options?: PartOptions,
): void {
  plant.add(new THREE.ConeGeometry(r, h, sides), colour, transform, options)
}

/** A cylinder that leans or hangs. */
export function limb(
  plant: Plant,
  top: number,
  bottom: number,
  h: number,
  sides: number,
  colour: number,
  transform: THREE.Matrix4,
  options?: PartOptions,
): void {
  plant.add(new THREE.CylinderGeometry(top, bottom, h, sides, 1, true), colour, transform, options)
}

/**
 * A place on a ring of radius r, `angle` counted from +x to +z. The part's own +x looks outwards there, and its
 * top leans that way by `tilt`.
 */
export function onRing(angle: number, r: number, y: number, tilt = 0): THREE.Matrix4 {
  return matrix(r * Math.cos(angle), y, r * Math.sin(angle), 0, -angle, -tilt)
}
