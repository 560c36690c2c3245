/** A well-travelled backpack with a tin cup on it, seen from behind for most of the journey. */
import { times } from '../../colour.ts'
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { band, cushion } from './shapes.ts'
import { outermost, type Spot, type Wear } from './wearer.ts'

const LEATHER = 0x6c4426
const BRASS = 0xe8b23a
const TIN = 0xf4f1e8
const RIM = 0x3c66c8

/** `chest` is where the bone that carries it rests, `wide` the width of the head; all sizes are shares of it. */
export function backpack(
  wear: Wear,
  carrier: string,
  body: THREE.BufferGeometry,
  chest: THREE.Vector3,
  wide: number,
  colour: number,
): void {
  const at = (x: number, y: number, z: number, rx = 0, ry = 0, rz = 0) =>
    matrix(chest.x + x * wide, chest.y + y * wide, chest.z - z * wide, rx, ry, rz)
  const soft = (width: number, height: number, depth: number, edge?: number) =>
    cushion(width * wide, height * wide, depth * wide, edge)

  wear(carrier, soft(0.64, 0.68, 0.36), colour, at(0, -0.03, 0.43))
  const lid = times(colour, 0.78)
  wear(carrier, soft(0.68, 0.3, 0.42), lid, at(0, 0.25, 0.44, -0.1))
  wear(carrier, soft(0.42, 0.26, 0.16), times(colour, 0.9), at(0, -0.19, 0.61))
  for (const side of [-1, 1]) {
    const x = 0.17 * side
    wear(carrier, soft(0.07, 0.4, 0.05, 6), LEATHER, at(x, 0.1, 0.645))
    wear(carrier, soft(0.1, 0.08, 0.05, 6), BRASS, at(x, 0.03, 0.66))
  }
  cup(wear, at(0.4, -0.1, 0.5, 0.2, 0, 0.35), wide)

  for (const strap of strapsOn(body, chest, wide))
    wear(carrier, band(strap, 0.1 * wide, 0.03 * wide), LEATHER)
}

const straps = new WeakMap<THREE.BufferGeometry, Spot[][]>()

/** Where the straps lie: from the back over the shoulders to below the arms. */
function strapsOn(body: THREE.BufferGeometry, chest: THREE.Vector3, wide: number): Spot[][] {
  const known = straps.get(body)
  if (known) return known
  const found = [-1, 1].map(side => {
    const inside = chest.clone().add(new THREE.Vector3(0.21 * wide * side, -0.02 * wide, 0))
    return [-1, -0.55, -0.1, 0.35, 0.8, 1.25, 1.7, 2.1].flatMap(
      angle => outermost(body, inside, new THREE.Vector3(0, Math.cos(angle), Math.sin(angle))) ?? [],
    )
  })
  const whole = found.filter(({ length }) => length > 1)
  straps.set(body, whole)
  return whole
}

/** It dangles a little later than the rest. */
function cup(wear: Wear, place: THREE.Matrix4, wide: number): void {
  const r = 0.1 * wide
  const profile = [
    [0, -1],
    [0.85, -1],
    [1, 1],
    [0.85, 1],
    [0.7, -0.8],
    [0, -0.8],
  ].map(([x, y]) => new THREE.Vector2(x! * r, y! * r))
  const bone = 'cape'
  wear(bone, new THREE.LatheGeometry(profile, 12), TIN, place)
  wear(bone, new THREE.TorusGeometry(r, 0.13 * r, 4, 12).rotateX(Math.PI / 2).translate(0, r, 0), RIM, place)
  wear(bone, new THREE.TorusGeometry(0.55 * r, 0.14 * r, 4, 10).translate(1.2 * r, 0, 0), TIN, place)
}
