/**
 * How people move: every part has key moments of its own, so that shoulders can follow hips and hands follow arms. Feet
 * stand where they are put, whatever the hips do above them.
 */
import type { Clip, Pose } from '../../core/pose.ts'
import { type Turn, toTurn } from '../../core/rotation.ts'
import { add, clamp, radians, scale, unit, type Vec } from '../../core/vector.ts'
import { type Foot, type Limbs, limbsOf, onSide, sides } from './limbs.ts'
import { joint, shaft } from './skeleton.ts'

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
  [name in 'hips' | 'spine' | 'chest' | 'head']?: Track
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
  /** Degrees by which the wind of the way lifts the cape, at its shoulders, its middle and its hem. */
  [name in 'cape']?: Track
} & {
  /** How far the eyes are open, 0 to 1. */
  [name in 'eyes']?: Track
} & {
  /** Where they look: to the left and up, −1 to 1. */
  [name in 'gaze']?: Track
} & {
  /** Thousandths of a height by which the brows rise, and degrees by which their outer ends do. */
  [name in 'brow']?: Track
} & {
  /**
   * How far the mouth opens (1 is closed, 4 laughs), its width against the resting smile, and degrees by which it is
   * turned: 180 makes a frown.
   */
  [name in 'mouth']?: Track
}

/** The keys round a moment; a loop goes on before its start and after its end, everything else stands still there. */
function around(track: Track, moment: number, isLoop: boolean): (readonly number[])[] {
  // what one key leaves out would be no number on the way there
  if (track.some(({ length }) => length !== track[0]!.length)) {
    throw new Error(`The keys of a track need equally many values: ${JSON.stringify(track)}`)
  }
  const shifted = (keys: Track, by: number) => keys.map(([at, ...values]) => [at + by, ...values])
  const [before, after] = isLoop ? [track.slice(-2), track.slice(0, 2)] : [track.slice(0, 1), track.slice(-1)]
  const keys = [...shifted(before, -1), ...track, ...shifted(after, 1)]
  const next = clamp(
    keys.findIndex(([at]) => at! > moment),
    1,
    keys.length - 1,
  )
  return [next - 2, next - 1, next, next + 1].map(i => keys[clamp(i, 0, keys.length - 1)]!)
}

/** A smooth curve through the keys that overshoots none of them. */
export function valueAt(track: Track, moment: number, isLoop: boolean): number[] {
  const [a, b, c, d] = around(track, moment, isLoop) as [number[], number[], number[], number[]]
  const span = c[0]! - b[0]!
  const t = clamp((moment - b[0]!) / span)
  const slope = (before: number[], key: number[], after: number[], i: number) => {
    const [rise, fall] = [key[i]! - before[i]!, after[i]! - key[i]!]
    return rise * fall <= 0 ? 0 : ((rise + fall) * span) / (after[0]! - before[0]!)
  }
  return b.slice(1).map((from, j) => {
    const to = c[j + 1]!
    return hermite(from, to, slope(a, b, c, j + 1), slope(b, c, d, j + 1), t)
  })
}

/** Runs from one value to another, leaving and arriving at the given speeds. */
export const hermite = (from: number, to: number, leaving: number, arriving: number, t: number): number =>
  from +
  t * leaving +
  t * t * (3 * (to - from) - 2 * leaving - arriving) +
  t * t * t * (2 * (from - to) + leaving + arriving)

type Values = (name: string, rest: readonly number[]) => number[]

const still = [0, 0, 0]

function trunk(value: Values): Pose {
  const pose: Pose = { hips: { turn: value('hips', still) as never, move: value('sway', still) as never } }
  for (const name of ['spine', 'chest', 'head']) pose[name] = value(name, still) as unknown as Turn
  for (const [i, lift] of value('cape', still).entries()) pose[`cape${i === 0 ? '' : i + 1}`] = [lift, 0, 0]
  return pose
}

function face(value: Values): Pose {
  const [open = 1] = value('eyes', [1])
  const [left = 0, up = 0] = value('gaze', [0, 0])
  const [raise = 0, slope = 0] = value('brow', [0, 0])
  const [gap = 1, width = 1, frown = 0] = value('mouth', [1, 1, 0])
  const gaze = { move: [left * 0.005, up * 0.005, 0] } as const
  return {
    eye: { size: [1, Math.max(0.02, open), 1] },
    gazeL: gaze,
    gazeR: gaze,
    // a closed eye is a soft arc of lashes, which slopes as the brow does
    lash: { turn: [0, 0, slope * 0.7], size: [1, 0.55 + 0.45 * open, 1], move: [0, -0.012 * (1 - open), 0] },
    brow: { turn: [0, 0, slope], move: [0, raise / 1000, 0] },
    mouth: { turn: [0, 0, frown], size: [width, 1, 1] },
    gape: { size: [1, Math.max(0.5, 1 + 4.2 * (gap - 1)), 1] },
  }
}

const aboutShaft = (degrees: number): Turn => {
  const half = radians(degrees) / 2
  const [x, y, z] = scale(shaft, Math.sin(half))
  return toTurn([x, y, z, Math.cos(half)])
}

/** What moves a body with the given joints. */
export function moverOf(joint: Limbs) {
  const { upperArm, foreArm, armTowards, standing } = limbsOf(joint)

  function arm(value: Values): Record<string, Turn> {
    const towards = (name: string, rest: Vec) => unit(value(name, rest) as unknown as Vec)
    const [open = 0] = value('open', [0])
    return {
      ...armTowards(towards('upper', upperArm), towards('fore', foreArm)),
      fingers: aboutShaft(50 * open),
      fingers2: aboutShaft(78 * open),
    }
  }

  function foot(value: Values): Foot {
    const [x = 0, y = 0, z = 0, pitch = 0, out = 0] = value('foot', [0, 0, 0, 0, 0])
    return { at: add(joint.ankle, [x, y, z]), pitch, out }
  }

  /** Everything but the legs, and where the feet shall stand. */
  function bodyAt(tracks: Tracks, moment: number, isLoop: boolean): [Pose, Record<'L' | 'R', Foot>] {
    const value: Values = (name, rest) => {
      const track = tracks[name as keyof Tracks]
      return track ? valueAt(track, moment, isLoop) : [...rest]
    }
    const pose = { ...trunk(value), ...face(value) }
    const feet = {} as Record<'L' | 'R', Foot>
    for (const [letter, side] of sides) {
      const own: Values = (name, rest) => value(`${name}${letter}`, value(name, rest))
      for (const [name, turn] of Object.entries(arm(own))) pose[`${name}${letter}`] = onSide(turn, side)
      feet[letter] = foot(own)
    }
    return [pose, feet]
  }

  /** Sets a body on its feet. */
  function onFeet(pose: Pose, feet: Record<'L' | 'R', Foot>): Pose {
    const { turn, move } = pose['hips'] as { turn: Turn; move: Vec }
    return { ...pose, ...standing(move, turn, feet) }
  }

  const motion = (
    seconds: number,
    tracks: Tracks,
    { isLoop = false, rate = 24 }: { isLoop?: boolean; rate?: number } = {},
  ): Clip => ({
    seconds,
    isLoop,
    rate,
    isPlaced: true,
    at: moment => onFeet(...bodyAt(tracks, moment, isLoop)),
  })

  return { bodyAt, onFeet, motion }
}

export type Mover = ReturnType<typeof moverOf>

export const people = moverOf(joint)
export const { motion } = people
