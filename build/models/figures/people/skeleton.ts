/** The one skeleton and rest pose of all adventurers: at ease, elbows bent, so that things in their hands stand upright. */

import { fromTurn, rotate, type Turn } from '../../core/rotation.ts'
import type { Sketch } from '../../core/sketch.ts'
import { add, cross, dot, scale, subtract, unit, type Vec } from '../../core/vector.ts'

/** Where the joints are; of pairs the left one. */
export const joint = {
  hips: [0, 0.42, -0.02],
  spine: [0, 0.46, -0.01],
  chest: [0, 0.505, 0.005],
  head: [0, 0.605, 0],
  shoulder: [0.105, 0.555, -0.002],
  elbow: [0.181, 0.47, -0.02],
  wrist: [0.197, 0.408, 0.046],
  grip: [0.202, 0.38, 0.083],
  hip: [0.062, 0.345, -0.005],
  knee: [0.067, 0.2, 0.006],
  ankle: [0.07, 0.062, -0.012],
} as const satisfies Record<string, Vec>

/** How a thing stands in the left hand: its shaft leans forward and out, its face looks outward. */
export const gripTurn: Turn = [22, 25, 0]

/** Directions as the left hand sees them: along the shaft it holds, ahead from the wrist, and out to its back. */
export const shaft = rotate(fromTurn(gripTurn), [0, 1, 0])
const ahead = unit(
  subtract(subtract(joint.grip, joint.wrist), scale(shaft, dot(subtract(joint.grip, joint.wrist), shaft))),
)
const outward = cross(shaft, ahead)

/** A place near the left hand, measured from the middle of what it holds. */
export const atGrip = (out: number, up: number, front: number): Vec =>
  add(joint.grip, add(add(scale(outward, out), scale(shaft, up)), scale(ahead, front)))

export const knuckles = atGrip(0.025, 0, 0.012)
export const knuckles2 = atGrip(0.008, 0, 0.04)

export type Bones = ReturnType<typeof skeleton>

export function skeleton(figure: Sketch) {
  const hips = figure.bone('hips', joint.hips)
  const spine = hips.bone('spine', joint.spine)
  const chest = spine.bone('chest', joint.chest)
  const head = chest.bone('head', joint.head)
  const arm = chest.both.bone('arm', joint.shoulder)
  const arm2 = arm.bone('arm2', joint.elbow)
  const hand = arm2.bone('hand', joint.wrist)
  hand.bone('handslot', joint.grip, gripTurn)
  const fingers = hand.bone('fingers', knuckles)
  const fingers2 = fingers.bone('fingers2', knuckles2)
  const leg = hips.both.bone('leg', joint.hip)
  const leg2 = leg.bone('leg2', joint.knee)
  const foot = leg2.bone('foot', joint.ankle)
  const eye = head.both.bone('eye', [0.0525, 0.78, 0.13])
  const gaze = eye.bone('gaze', [0.0525, 0.78, 0.14])
  const lash = head.both.bone('lash', [0.0525, 0.78, 0.13])
  const brow = head.both.bone('brow', [0.055, 0.84, 0.13])
  const mouth = head.bone('mouth', [0, 0.692, 0.14])
  const gape = mouth.bone('gape', [0, 0.687, 0.14])
  /** Whatever sprouts from the crown. */
  const tuft = head.bone('tuft', [0, 0.955, -0.02]).loose(0.3)
  /** Whatever dangles from the back of the head. */
  const tail = head.bone('tail', [0, 0.86, -0.15]).loose(0.3)
  const cape = chest.bone('cape', [0, 0.575, -0.08]).loose(0.15)
  const cape2 = cape.bone('cape2', [0, 0.45, -0.115]).loose(0.25)
  const cape3 = cape2.bone('cape3', [0, 0.33, -0.135]).loose(0.4)
  return {
    hips,
    spine,
    chest,
    head,
    arm,
    arm2,
    hand,
    fingers,
    fingers2,
    leg,
    leg2,
    foot,
    eye,
    gaze,
    lash,
    brow,
    mouth,
    gape,
    tuft,
    tail,
    cape,
    cape2,
    cape3,
  }
}
