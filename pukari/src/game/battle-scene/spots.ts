/** Where everybody stands on a stage, and which way they look. */
import { THREE } from '../../engine/three.ts'
import type { SideIndex } from '../../logic/battle.ts'

type Spot = readonly [x: number, z: number]

/** Behind their creatures. */
export const TRAINER_SPOTS: readonly [Spot, Spot] = [
  [-5.6, 5.4],
  [5.4, -5.6],
]

/** In an upright window the opponent's head would seem to grow out of their only creature. */
const BESIDE: Spot = [3.75, -6.74]

export const opponentSpot = (pairs: boolean, isUpright: boolean): Spot =>
  isUpright && !pairs ? BESIDE : TRAINER_SPOTS[1]

const SINGLE: readonly [Spot, Spot] = [
  [-2.7, 2.4],
  [2.7, -2.4],
]

const DOUBLE: readonly [readonly Spot[], readonly Spot[]] = [
  [
    [-3.8, 1.6],
    [-1.2, 3.4],
  ],
  [
    [1.4, -3.4],
    [3.9, -1.4],
  ],
]

/** Radians about the upright axis, so that the sides look at each other. */
export const FACING: readonly [number, number] = [Math.atan2(5.2, -4.8), Math.atan2(-5.2, 4.8)]

/** `pairs` when two fight on each side. */
export function creatureSpot(pairs: boolean, side: SideIndex, slot: number): THREE.Vector3 {
  const [x, z] = (pairs ? DOUBLE[side][slot] : undefined) ?? SINGLE[side]
  return new THREE.Vector3(x, 0, z)
}
