/** Clips as poses over time. A pose turns bones away from the rest pose; what it doesn't name stays at rest. */
import type { Turn } from './rotation.ts'
import { clamp, mix, type Vec } from './vector.ts'

/**
 * What a bone does: turns (a bare triple), moves, or grows. `move` of `root` is how high the figure leaps; on the
 * ground the feet hold it by themselves.
 */
export type Gesture = Turn | { turn?: Turn; move?: Vec; size?: number | Vec }

/**
 * Gestures by bone. The name of a pair without L or R means both, the right one mirrored. Names that a figure has no
 * bone for are ignored, so that common clips fit many figures.
 */
export type Pose = Record<string, Gesture>

export interface Clip {
  seconds: number
  /** The pose at a moment from 0 to 1. */
  at(moment: number): Pose
  isLoop: boolean
  /** Key frames a second, where the usual few miss quick beats. */
  rate?: number
  /** Keeps everything above the ground and not just the feet, as when a body slumps. */
  isLimp?: boolean
  /** Its feet already stand where they belong, so the ground doesn't move the figure. */
  isPlaced?: boolean
}
export type ClipSet = Record<string, Clip>

interface FullGesture {
  turn: Turn
  move: Vec
  size: Vec
}

export function fullGesture(gesture: Gesture | undefined): FullGesture {
  if (!gesture) return { turn: [0, 0, 0], move: [0, 0, 0], size: [1, 1, 1] }
  if (isTurn(gesture)) return { turn: gesture, move: [0, 0, 0], size: [1, 1, 1] }
  const { turn = [0, 0, 0], move = [0, 0, 0], size = 1 } = gesture
  return { turn, move, size: typeof size === 'number' ? [size, size, size] : size }
}

const isTurn = (gesture: Gesture): gesture is Turn => Array.isArray(gesture)

/** Combines two gestures channel by channel. */
function blend(a: Gesture | undefined, b: Gesture | undefined, each: Mixer, eachSize: Mixer = each): Gesture {
  const [p, q] = [fullGesture(a), fullGesture(b)]
  const both = (x: Vec, y: Vec, f: Mixer): Vec => [f(x[0], y[0]), f(x[1], y[1]), f(x[2], y[2])]
  return {
    turn: both(p.turn, q.turn, each),
    move: both(p.move, q.move, each),
    size: both(p.size, q.size, eachSize),
  }
}

type Mixer = (a: number, b: number) => number

function combine(a: Pose, b: Pose, each: Mixer, eachSize?: Mixer): Pose {
  const names = new Set([...Object.keys(a), ...Object.keys(b)])
  return Object.fromEntries([...names].map(name => [name, blend(a[name], b[name], each, eachSize)]))
}

/** Poses on top of each other. */
export const onTop = (...poses: readonly Pose[]): Pose =>
  poses.reduce((a, b) =>
    combine(
      a,
      b,
      (x, y) => x + y,
      (x, y) => x * y,
    ),
  )

/** A loop, described for every moment. */
export const loop = (seconds: number, at: (moment: number) => Pose): Clip => ({ seconds, at, isLoop: true })

/** A swing to and fro that starts at 0: `lag` (0 to 1) lets it follow later, `times` repeats it within the loop. */
export function sway(moment: number, reach: number, lag = 0, times = 1): number {
  const wave = (at: number) => Math.sin(2 * Math.PI * at)
  return reach * (wave(moment * times - lag) + wave(lag))
}

/** 0 to 1 and back to 0 between two moments of a clip. */
export const swell = (moment: number, from: number, to: number): number =>
  moment > from && moment < to ? Math.sin(((moment - from) / (to - from)) * Math.PI) : 0

/** The same gesture along a row of bones such as a tail: `name`, `name2`, `name3` … */
export const along = (name: string, count: number, gesture: (index: number) => Gesture): Pose =>
  Object.fromEntries(
    Array.from({ length: count }, (_, i) => [i === 0 ? name : `${name}${i + 1}`, gesture(i)]),
  )

/**
 * An action from pose to pose: `[[0.25, windUp], [0.5, strike]]`. It leaves rest softly and, unless the last pose
 * stands at 1, comes back to it.
 */
export function act(seconds: number, poses: readonly (readonly [moment: number, pose: Pose])[]): Clip {
  const keys = [[0, {}] as const, ...poses]
  if (keys[keys.length - 1]![0] < 1) keys.push([1, {}])
  return {
    seconds,
    isLoop: false,
    at(moment) {
      const next = Math.max(
        1,
        keys.findIndex(([at]) => at >= moment),
      )
      const [from, to] = [keys[next - 1]!, keys[next]!]
      const t = clamp((moment - from[0]) / (to[0] - from[0]))
      const eased = t * t * (3 - 2 * t)
      return combine(from[1], to[1], (a, b) => mix(a, b, eased))
    },
  }
}

/** Adds something of a figure's own to some of its clips. */
export function spice(clips: ClipSet, extras: Record<string, (moment: number) => Pose>): ClipSet {
  const spiced = Object.entries(extras).map(([name, extra]): [string, Clip] => {
    const clip = clips[name]
    if (!clip) throw new Error(`There is no clip ${name} to spice.`)
    return [name, { ...clip, at: moment => onTop(clip.at(moment), extra(moment)) }]
  })
  return { ...clips, ...Object.fromEntries(spiced) }
}

/**
 * Lets some bones turn by another share of what a set of clips asks of them; below 0 they turn the other way. Arms that
 * are raised at rest, for example, have to come down where others rise.
 */
export function tempered(clips: ClipSet, shares: Record<string, number>): ClipSet {
  const temper = (pose: Pose): Pose =>
    Object.fromEntries(
      Object.entries(pose).map(([name, gesture]) => {
        const share = shares[name] ?? shares[name.replace(/[LR]$/, '')]
        if (share === undefined) return [name, gesture]
        const full = fullGesture(gesture)
        return [name, { ...full, turn: [full.turn[0] * share, full.turn[1] * share, full.turn[2] * share] }]
      }),
    )
  return Object.fromEntries(
    Object.entries(clips).map(([name, clip]) => [name, { ...clip, at: moment => temper(clip.at(moment)) }]),
  )
}
