/** The poses of everybody built in code: each a small formula of time, so that no keyframes are needed. */

// biome-ignore format: one row for the trunk, one for the limbs
export const BONES = [
  'hips', 'torso', 'neck', 'head',
  'armL', 'armR', 'elbowL', 'elbowR', 'thighL', 'thighR', 'kneeL', 'kneeR',
] as const
export type BoneName = (typeof BONES)[number]

// biome-ignore format: one row of names
export const CLIP_NAMES = [
  'idle', 'walk', 'run', 'talk', 'interact', 'throw', 'cheer', 'defeat', 'wave', 'look', 'sad', 'ride',
] as const
export type ClipName = (typeof CLIP_NAMES)[number]

/** What a clip reads of the figure. */
export interface Moment {
  /** The figure's own clock in seconds. */
  t: number
  /** Of the gait, in radians. */
  phase: number
  /** How far a clip that plays once has come, 0 to 1; 1 when it is held. */
  progress: number
  /** How far an old back leans forward at rest, in radians. */
  stoop: number
}

interface Turn {
  x: number
  y: number
  z: number
}

/** Sums up what the clips say, each by its weight. It is made once for each figure and used in every frame. */
export class Pose {
  /**
   * Radians. The figure looks along +z: a positive x swings a hanging limb back, bends a knee and tips the
   * trunk or the head forward.
   */
  readonly turns = Object.fromEntries(BONES.map(name => [name, { x: 0, y: 0, z: 0 }])) as Record<
    BoneName,
    Turn
  >
  /** Metres by which the hips rise. */
  lift = 0
  weight = 0

  clear(): void {
    for (const name of BONES) {
      const turn = this.turns[name]
      turn.x = turn.y = turn.z = 0
    }
    this.lift = 0
  }

  bend(name: BoneName, x: number, y = 0, z = 0): void {
    const turn = this.turns[name]
    turn.x += x * this.weight
    turn.y += y * this.weight
    turn.z += z * this.weight
  }

  /** Both limbs alike; `z` spreads them. */
  both(limb: 'arm' | 'elbow' | 'thigh' | 'knee', x: number, z = 0): void {
    this.bend(`${limb}L`, x, 0, z)
    this.bend(`${limb}R`, x, 0, -z)
  }

  rise(metres: number): void {
    this.lift += metres * this.weight
  }
}

/** Raised arms spread this far, in radians, to pass beside the large heads. */
const PAST_HEAD = 0.6

type Clip = (pose: Pose, moment: Moment) => void

const { sin, cos, abs, max, min, PI } = Math

/** Under standing, and half as much under talking and looking about. */
export const breathe: Clip = (pose, { t, stoop }) => {
  const breath = 0.02 * sin(1.6 * t)
  pose.bend('torso', breath + stoop)
  pose.both('arm', 0, breath - 0.08)
  pose.both('elbow', -0.12)
}

function stride(pose: Pose, phase: number, swing: number, lean: number, elbows: number, bob: number): void {
  const step = sin(phase)
  const lifted = cos(phase)
  pose.bend('thighL', -swing * step)
  pose.bend('thighR', swing * step)
  // a leg is bent on its way to the front, and carries the body back
  pose.bend('kneeL', 1.3 * swing * max(0, lifted))
  pose.bend('kneeR', 1.3 * swing * max(0, -lifted))
  pose.bend('armL', 0.8 * swing * step, 0, -0.1)
  pose.bend('armR', -0.8 * swing * step, 0, 0.1)
  pose.both('elbow', elbows)
  pose.bend('torso', lean, 0.08 * step)
  pose.bend('head', -0.6 * lean, -0.06 * step)
  pose.rise(-bob * abs(step))
}

export const CLIPS: Readonly<Record<ClipName, Clip>> = {
  idle: (pose, { t }) => pose.bend('head', 0.03 * sin(0.7 * t), 0.12 * sin(0.43 * t)),

  walk: (pose, { phase }) => stride(pose, phase, 0.55, 0.06, -0.45, 0.03),

  run: (pose, { phase }) => stride(pose, phase, 0.95, 0.22, -1.25, 0.06),

  talk: (pose, { t }) => {
    const right = sin(3.1 * t)
    const left = sin(2.3 * t + 1)
    pose.bend('armR', -0.5 - 0.25 * right, 0, 0.25)
    pose.bend('elbowR', -0.9 - 0.3 * left)
    pose.bend('armL', -0.15 + 0.15 * left, 0, -0.18)
    pose.bend('elbowL', -0.5)
    pose.bend('head', 0.07 * sin(4.2 * t), 0.1 * sin(1.3 * t), 0.05 * sin(1.9 * t))
  },

  interact: (pose, { progress }) => {
    const reach = sin(PI * min(1, 1.4 * progress))
    pose.bend('armR', -1.3 * reach, 0, 0.1)
    pose.bend('elbowR', -0.3 * reach)
    pose.bend('torso', 0.15 * reach)
    pose.bend('head', 0.25 * reach)
  },

  throw: (pose, { progress: u }) => {
    const windUp = u < 0.45 ? u / 0.45 : 1 - (u - 0.45) / 0.55
    const release = u < 0.45 ? 0 : min(1, (u - 0.45) / 0.2)
    const sinking = u > 0.65 ? 1 - 1.5 * (u - 0.65) : 1
    pose.bend(
      'armR',
      -2.6 * windUp * (1 - release) - 1.6 * release * sinking,
      0,
      -PAST_HEAD * windUp * (1 - release),
    )
    pose.bend('elbowR', -1.2 * windUp)
    pose.bend('torso', -0.15 * windUp + 0.25 * release, -0.6 * windUp + 0.4 * release)
    pose.bend('thighL', -0.5 * release)
    pose.bend('kneeR', 0.4 * release)
    pose.bend('armL', -0.8 * windUp, 0, -0.3)
  },

  cheer: (pose, { t }) => {
    const jump = abs(sin(7 * t))
    pose.both('arm', -2.7, PAST_HEAD)
    pose.both('elbow', -0.2)
    pose.bend('head', -0.25)
    pose.rise(0.12 * jump)
    pose.both('knee', 0.6 * jump)
    pose.both('thigh', -0.3 * jump)
  },

  defeat: pose => {
    pose.bend('head', 0.55)
    pose.bend('torso', 0.35)
    pose.both('arm', 0.2, -0.05)
    pose.both('knee', 0.5)
    pose.both('thigh', -0.4)
    pose.rise(-0.12)
  },

  wave: (pose, { t }) => {
    pose.bend('armR', -2.6, 0, -PAST_HEAD + 0.25 * sin(10 * t))
    pose.bend('elbowR', -0.5)
    pose.bend('head', -0.1, 0.1, 0.1)
  },

  look: (pose, { t }) => pose.bend('head', -0.1, 0.6 * sin(1.5 * t)),

  sad: pose => {
    pose.bend('head', 0.35)
    pose.bend('torso', 0.15)
    pose.both('arm', 0.05, -0.02)
  },

  ride: pose => {
    pose.both('thigh', -1.35, 0.4)
    pose.both('knee', 1.25)
    pose.bend('torso', 0.18)
    pose.both('arm', -0.7, -0.25)
    pose.both('elbow', -0.6)
  },
}
