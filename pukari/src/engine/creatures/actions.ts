/** The movements of creatures built in code: how a body acts, from greeting to fainting. */
import type { CreatureAction } from './creature.ts'

/** Where the whole body stands for a moment, in metres and radians. */
export interface Pose {
  /** To its left, up and forward. */
  aside: number
  bob: number
  lunge: number
  /** Forward, to its left, and onto its right side. */
  lean: number
  yaw: number
  roll: number
  scale: number
  /** How far the arms reach forward and out. */
  reach: number
  spread: number
  /** How far the tail is raised. */
  tail: number
  /** Nod of the head in place of its sway, if any. */
  nod: number | null
  /** How far the eyes are open. */
  eyes: number
}

export function rest(pose: Pose, bob: number, roll: number): void {
  pose.aside = pose.lunge = pose.lean = pose.yaw = pose.reach = pose.spread = pose.tail = 0
  pose.bob = bob
  pose.roll = roll
  pose.scale = pose.eyes = 1
  pose.nod = null
}

/** What a fallen body rests on. */
export interface Build {
  bodyTop: number
  /** Falls onto its side, as whoever is longer than tall; the others fall on their back. */
  isLong: boolean
  /** Rolls over instead, its legs in the air. */
  rollsOver?: boolean
  /** How high its feet's axis is once it lies. */
  lying: number
}

/** `u` runs from 0 to 1 in the time of the action. */
export const ACTIONS: Readonly<Record<CreatureAction, (pose: Pose, u: number, build: Build) => void>> = {
  attack(pose, u) {
    const wave = Math.sin(Math.PI * u)
    pose.lunge = 1.1 * wave
    pose.lean = 0.3 * wave
    pose.reach = 1.5 * wave
  },
  special(pose, u) {
    const wave = Math.sin(Math.PI * u)
    pose.bob += 0.8 * wave
    pose.yaw = 2 * Math.PI * u
    pose.scale = 1 + 0.15 * wave
    pose.spread = 1.2 * wave
  },
  hit(pose, u) {
    const wave = Math.sin(Math.PI * u)
    pose.lunge = -0.45 * wave
    pose.lean = -0.25 * wave
    pose.roll = 0.12 * Math.sin(4 * Math.PI * u)
    pose.reach = 0.6 * wave
    pose.eyes = 1 - 0.7 * wave
  },
  faint(pose, u, { bodyTop, lying, isLong, rollsOver }) {
    const fall = u * u * (3 - 2 * u)
    pose.scale = 1 - 0.25 * u
    // it comes to rest on the ground, above the place where it stood
    pose.bob += (lying * pose.scale - pose.bob) * fall
    if (rollsOver) pose.roll = 3 * fall
    else if (isLong) {
      pose.roll = 1.5 * fall
      pose.aside = 0.45 * bodyTop * fall
    } else {
      pose.lean = -1.45 * fall
      pose.lunge = 0.5 * bodyTop * fall
      // or it would stick in the ground
      pose.tail = 1.4 * fall
    }
    pose.spread = 0.9 * fall
    pose.eyes = 0.15
  },
  happy(pose, u) {
    pose.bob += 0.5 * Math.abs(Math.sin(2 * Math.PI * u))
    pose.yaw = 0.6 * Math.sin(2 * Math.PI * u)
    pose.spread = 1.3 * Math.sin(Math.PI * u)
  },
  cry(pose, u) {
    const wave = Math.sin(Math.PI * u)
    pose.lean = -0.35 * wave
    pose.scale = 1 + 0.12 * wave
    pose.nod = -0.4 * wave
    pose.spread = 0.7 * wave
  },
  sleep(pose, u) {
    pose.lean = 0.2 * u
    pose.bob -= 0.1 * u
    pose.eyes = Math.max(0.12, 1 - 2 * u)
  },
  appear(pose, u) {
    pose.scale = u
  },
}

/** These keep their last pose until something else is played. */
export const isHeld = (action: CreatureAction): boolean => action === 'faint' || action === 'sleep'
