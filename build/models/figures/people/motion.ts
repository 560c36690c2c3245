/**
 * How people move: every part has key moments of its own, so that shoulders can follow hips and hands follow arms. Feet
 * stand where they are put, whatever the hips do above them.
 */
import type { Clip, Pose } from '../../core/pose.ts'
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
import {
  add,
  clamp,
  dot,
  length,
  mirrored,
  mix,
  radians,
  scale,
  subtract,
  unit,
  type Vec,
} from '../../core/vector.ts'
import { joint, palm } from './skeleton.ts'

/** Key moments from 0 to 1, each followed by its values. */
export type Track = readonly (readonly [moment: number, ...values: number[]])[]

/** Names that end in L or R hold for one side, mirrored on the right; without the letter they hold for both. */
type Sided<N extends string> = N | `${N}L` | `${N}R`

/** Missing tracks stay at rest. */
export type Tracks = {
  /** Moves the hips, in figure heights. */
  [name in 'sway']?: Track
} & {
  /** Degrees: nod, look, tip. */
  [name in 'hips' | 'spine' | 'chest' | 'head' | Sided<'hand' | 'brow'>]?: Track
} & {
  /** Degrees by which the wind of the way lifts the cape, at its shoulders, its middle and its hem. */
  [name in 'cape']?: Track
} & {
  /** Where the upper and the lower arm point to: out from the body, up, ahead. */
  [name in Sided<'upper' | 'fore'>]?: Track
} & {
  /** How far the ankle is from where it rests (out, up, ahead), and degrees: toes down, toes out. */
  [name in Sided<'foot'>]?: Track
} & {
  /** 0 is a closed hand, 1 an open one. */
  [name in Sided<'open'>]?: Track
} & {
  /**
   * Eyes: 0 closed, 1 open. Mouth: height and width against the resting smile, and degrees by which it is turned: 180
   * makes a frown. Gaze: to the left and up, −1 to 1.
   */
  [name in 'eyes' | 'mouth' | 'gaze']?: Track
}

/** A smooth curve through the keys; in a loop it closes. */
function valueAt(track: Track, moment: number, isLoop: boolean): number[] {
  const keys: (readonly number[])[] = isLoop
    ? [
        ...track.slice(-2).map(([at, ...rest]) => [at - 1, ...rest]),
        ...track,
        ...track.slice(0, 2).map(([at, ...rest]) => [at + 1, ...rest]),
      ]
    : [[track[0]![0] - 1, ...track[0]!.slice(1)], ...track, [track.at(-1)![0] + 1, ...track.at(-1)!.slice(1)]]
  const next = clamp(
    keys.findIndex(([at]) => at! > moment),
    1,
    keys.length - 1,
  )
  const [a, b, c, d] = [
    keys[next - 2] ?? keys[next - 1]!,
    keys[next - 1]!,
    keys[next]!,
    keys[next + 1] ?? keys[next]!,
  ]
  const span = c[0]! - b[0]!
  const t = clamp((moment - b[0]!) / span)
  return b.slice(1).map((from, i) => {
    const to = c[i + 1]!
    // no overshoot where a key is a turning point
    const slope = (before: readonly number[], key: readonly number[], after: readonly number[]) => {
      const [rise, fall] = [key[i + 1]! - before[i + 1]!, after[i + 1]! - key[i + 1]!]
      return rise * fall <= 0 ? 0 : (rise + fall) / (after[0]! - before[0]!)
    }
    const [m, n] = [slope(a, b, c) * span, slope(b, c, d) * span]
    return from + t * m + t * t * (3 * (to - from) - 2 * m - n) + t * t * t * (2 * (from - to) + m + n)
  })
}

const sides = [
  ['L', 1],
  ['R', -1],
] as const

const flipped = ([nod, look, tip]: Turn): Turn => [nod, -look, -tip]
const onSide = (turn: Turn, side: 1 | -1): Turn => (side === 1 ? turn : flipped(turn))

const upperArm = unit(subtract(joint.elbow, joint.shoulder))
const foreArm = unit(subtract(joint.wrist, joint.elbow))

/** Turns of the left arm that make it point as wanted. */
function armTowards(upper: Vec, fore: Vec): { arm: Turn; arm2: Turn } {
  const arm = swing(upperArm, upper)
  return { arm: toTurn(arm), arm2: toTurn(swing(foreArm, rotate(inverse(arm), fore))) }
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
  const flat = (v: Vec, along: Vec) => unit(subtract(v, scale(along, dot(v, along))))
  const turn = swing(from, to)
  return multiply(swing(rotate(turn, flat([0, 0, 1], from)), flat(ahead, to)), turn)
}

const thigh = subtract(joint.knee, joint.hip)
const shin = subtract(joint.ankle, joint.knee)

/** Bends a left leg under its hips so that the foot stands as wanted. */
function legTo(
  move: Vec,
  hips: Quat,
  { at, pitch = 0, out = 0 }: Foot,
): { leg: Turn; leg2: Turn; foot: Turn } {
  const hip = add(add(joint.hips, move), rotate(hips, subtract(joint.hip, joint.hips)))
  const way = subtract(at, hip)
  const [a, b] = [length(thigh), length(shin)]
  const reach = Math.min(length(way), (a + b) * 0.9995)
  const along = unit(way)
  const foot = fromTurn([pitch, out, 0])
  const ahead = rotate(fromTurn([0, out * 0.6, 0]), [0, 0, 1])
  const side = unit(subtract(ahead, scale(along, dot(ahead, along))))
  const cosine = clamp((a * a + reach * reach - b * b) / (2 * a * reach), -1, 1)
  const knee = add(scale(along, a * cosine), scale(side, a * Math.sqrt(1 - cosine * cosine)))
  const upper = aim(unit(thigh), unit(knee), ahead)
  const lower = aim(unit(shin), unit(subtract(scale(along, reach), knee)), ahead)
  return {
    leg: toTurn(multiply(inverse(hips), upper)),
    leg2: toTurn(multiply(inverse(upper), lower)),
    foot: toTurn(multiply(inverse(lower), foot)),
  }
}

/** Legs that carry the hips: one turn each for the joints of both sides. */
export function standing(move: Vec, turn: Turn, feet: Record<'L' | 'R', Foot>): Pose {
  const pose: Pose = {}
  for (const [letter, side] of sides) {
    const turns = legTo(side === 1 ? move : mirrored(move), fromTurn(onSide(turn, side)), feet[letter])
    for (const [name, each] of Object.entries(turns)) pose[`${name}${letter}`] = onSide(each, side)
  }
  return pose
}

const aboutShaft = (degrees: number): Turn => {
  const half = radians(degrees) / 2
  const [x, y, z] = scale(palm.shaft, Math.sin(half))
  return toTurn([x, y, z, Math.cos(half)])
}

export function poseAt(tracks: Tracks, moment: number, isLoop: boolean): Pose {
  const value = (name: string, rest: readonly number[]): number[] => {
    const track = (tracks as Record<string, Track | undefined>)[name]
    return track ? valueAt(track, moment, isLoop) : [...rest]
  }
  const sided = (name: string, letter: string, rest: readonly number[]) =>
    value(`${name}${letter}`, value(name, rest))
  const still = [0, 0, 0]
  const turn = (name: string) => value(name, still) as unknown as Turn
  const move = value('sway', still) as unknown as Vec
  const hips = turn('hips')
  const pose: Pose = {
    hips: { turn: hips, move },
    spine: turn('spine'),
    chest: turn('chest'),
    head: turn('head'),
  }
  const feet = { L: { at: joint.ankle as Vec }, R: { at: joint.ankle as Vec } } as Record<'L' | 'R', Foot>
  const [open = 1] = value('eyes', [1])
  const [tall = 1, wide = 1, frown = 0] = value('mouth', [1, 1])
  const [left = 0, up = 0] = value('gaze', [0, 0])
  pose['eye'] = { size: [1, Math.max(0.02, open), 1] }
  pose['mouth'] = { turn: [0, 0, frown], size: [wide, tall, 1] }
  for (const [i, lift] of value('cape', still).entries()) pose[`cape${i === 0 ? '' : i + 1}`] = [lift, 0, 0]
  for (const [letter, side] of sides) {
    const arms = armTowards(
      unit(sided('upper', letter, upperArm) as unknown as Vec),
      unit(sided('fore', letter, foreArm) as unknown as Vec),
    )
    pose[`arm${letter}`] = onSide(arms.arm, side)
    pose[`arm2${letter}`] = onSide(arms.arm2, side)
    pose[`hand${letter}`] = onSide(sided('hand', letter, still) as unknown as Turn, side)
    const [spread = 0] = sided('open', letter, [0])
    pose[`fingers${letter}`] = onSide(aboutShaft(50 * spread), side)
    pose[`fingers2${letter}`] = onSide(aboutShaft(78 * spread), side)
    const [raise = 0, , tip = 0] = sided('brow', letter, still)
    pose[`brow${letter}`] = { turn: onSide([0, 0, tip], side), move: [0, raise / 1000, 0] }
    // a closed eye is a soft arc of lashes, which slopes as the brow does
    pose[`lash${letter}`] = {
      turn: onSide([0, 0, tip * 0.7], side),
      size: [1, 0.55 + 0.45 * open, 1],
      move: [0, -0.012 * (1 - open), 0],
    }
    pose[`gaze${letter}`] = { move: [left * 0.005, up * 0.005, 0] }
    const [x = 0, y = 0, z = 0, pitch = 0, out = 0] = sided('foot', letter, [0, 0, 0, 0, 0])
    feet[letter] = { at: add(joint.ankle, [x, y, z]), pitch, out }
  }
  return { ...pose, ...standing(move, hips, feet) }
}

export interface Manner {
  isLoop?: boolean
  rate?: number
}

export const motion = (
  seconds: number,
  tracks: Tracks,
  { isLoop = false, rate = 24 }: Manner = {},
): Clip => ({
  seconds,
  isLoop,
  rate,
  isPlaced: true,
  at: moment => poseAt(tracks, moment, isLoop),
})

void mix
