/** Bends arms and legs so that they point or stand where they shall; everything is said for the left side. */
import type { Pose } from '../../core/pose.ts'
import {
  fromTurn,
  inverse,
  multiply,
  type Quat,
  rotate,
  swing,
  type Turn,
  toTurn,
} from '../../core/rotation.ts'
import { add, clamp, dot, length, mirrored, scale, subtract, unit, type Vec } from '../../core/vector.ts'

export const sides = [
  ['L', 1],
  ['R', -1],
] as const

/** A left turn as the side needs it. */
export const onSide = ([nod, look, tip]: Turn, side: 1 | -1): Turn => [nod, look * side, tip * side]

/** Where the joints of a body rest; of pairs the left one. */
export interface Limbs {
  hips: Vec
  shoulder: Vec
  elbow: Vec
  wrist: Vec
  hip: Vec
  knee: Vec
  ankle: Vec
}

export interface Foot {
  /** The ankle's place; of the right foot its mirrored twin's. */
  at: Vec
  /** Degrees: toes down, toes out. */
  pitch?: number
  out?: number
}

/** Brings one direction onto another and keeps what shows ahead pointing there. */
function aim(from: Vec, to: Vec, ahead: Vec): Quat {
  const across = (v: Vec, along: Vec) => unit(subtract(v, scale(along, dot(v, along))))
  const turn = swing(from, to)
  return multiply(swing(rotate(turn, across([0, 0, 1], from)), across(ahead, to)), turn)
}

export function limbsOf(joint: Limbs) {
  const upperArm = unit(subtract(joint.elbow, joint.shoulder))
  const foreArm = unit(subtract(joint.wrist, joint.elbow))

  /** Turns that make the upper and the lower arm point as wanted. */
  function armTowards(upper: Vec, fore: Vec): { arm: Turn; arm2: Turn } {
    const arm = swing(upperArm, upper)
    return { arm: toTurn(arm), arm2: toTurn(swing(foreArm, rotate(inverse(arm), fore))) }
  }

  const thigh = subtract(joint.knee, joint.hip)
  const shin = subtract(joint.ankle, joint.knee)

  function legTo(move: Vec, hips: Quat, { at, pitch = 0, out = 0 }: Foot): Record<string, Turn> {
    const hip = add(add(joint.hips, move), rotate(hips, subtract(joint.hip, joint.hips)))
    const way = subtract(at, hip)
    const [a, b] = [length(thigh), length(shin)]
    const reach = Math.min(length(way), (a + b) * 0.9995)
    const along = unit(way)
    const ahead = rotate(fromTurn([0, out * 0.6, 0]), [0, 0, 1])
    const kneeward = unit(subtract(ahead, scale(along, dot(ahead, along))))
    const cosine = clamp((a * a + reach * reach - b * b) / (2 * a * reach), -1, 1)
    const knee = add(scale(along, a * cosine), scale(kneeward, a * Math.sqrt(1 - cosine * cosine)))
    const upper = aim(unit(thigh), unit(knee), ahead)
    const lower = aim(unit(shin), unit(subtract(scale(along, reach), knee)), ahead)
    return {
      leg: toTurn(multiply(inverse(hips), upper)),
      leg2: toTurn(multiply(inverse(upper), lower)),
      foot: toTurn(multiply(inverse(lower), fromTurn([pitch, out, 0]))),
    }
  }

  /** Legs that carry the hips, moved and turned as they are, on feet that stay where they stand. */
  function standing(move: Vec, turn: Turn, feet: Record<'L' | 'R', Foot>): Pose {
    const pose: Pose = {}
    for (const [letter, side] of sides) {
      const turns = legTo(side === 1 ? move : mirrored(move), fromTurn(onSide(turn, side)), feet[letter])
      for (const [name, each] of Object.entries(turns)) pose[`${name}${letter}`] = onSide(each, side)
    }
    return pose
  }

  return { upperArm, foreArm, armTowards, standing }
}
