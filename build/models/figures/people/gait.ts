/** Steps that match the speed they are made for: a foot on the ground moves back exactly as fast as the ground. */
import type { Clip } from '../../core/pose.ts'
import { add, mix, radians, smoothstep, type Vec } from '../../core/vector.ts'
import type { Foot } from './limbs.ts'
import { hermite, type Mover, people, type Tracks } from './motion.ts'
import { joint } from './skeleton.ts'

export interface Gait {
  seconds: number
  /** Heights a second. */
  speed: number
  /** Which part of a cycle a foot stays on the ground. */
  contact: number
  /** How far ahead of its rest a foot lands. */
  reach: number
  /** Toes up when the heel lands, toes down when they leave; degrees. */
  heel: number
  toe: number
  /** How high the ankle rises in passing. */
  lift: number
}

/** Steps for a body whose ankles rest at `ankle`, with the ends of its soles seen from there. */
export function gaitOf({ bodyAt, onFeet }: Mover, ankle: Vec, heelBehind: number, tipAhead: number) {
  /** Where the sole touches the ground first and last, seen from the ankle. */
  const heelAt: Vec = [0, -ankle[1], heelBehind]
  const tipAt: Vec = [0, -ankle[1], tipAhead]

  /** Where the ankle is when the foot has turned about a point of its sole. */
  function rolled(pitch: number): Vec {
    const pivot = pitch < 0 ? heelAt : tipAt
    const [c, s] = [Math.cos(radians(pitch)), Math.sin(radians(pitch))]
    const [y, z] = [-pivot[1], -pivot[2]]
    return [0, pivot[1] + y * c - z * s, pivot[2] + y * s + z * c]
  }

  /** The left foot at a moment of its own cycle, which begins when the heel lands. */
  function footAt({ seconds, speed, contact, reach, heel, toe, lift }: Gait, moment: number): Foot {
    const ground = -speed * seconds
    if (moment < contact) {
      const t = moment / contact
      const pitch = t < 0.5 ? -heel * (1 - smoothstep(0, 0.3, t)) : toe * smoothstep(0.45, 1, t) ** 1.3
      const [, y, z] = rolled(pitch)
      return { at: add(ankle, [0, y, reach + ground * moment + z]), pitch }
    }
    const t = (moment - contact) / (1 - contact)
    const [from, to] = [rolled(toe), rolled(-heel)]
    const span = 1 - contact
    // drawn back before it lands, as far as the leg is long enough for it
    const arriving = Math.max(-0.35, ground * span)
    const z = hermite(reach + ground * contact + from[2], reach + to[2], ground * span * 0.6, arriving, t)
    const y = mix(from[1], to[1], smoothstep(0, 1, t)) + lift * Math.sin(Math.PI * t ** 0.8)
    const pitch = mix(toe, -heel, smoothstep(0, 0.75, t))
    return { at: add(ankle, [0, y, z]), pitch }
  }

  /** Legs from the gait, everything above them from the tracks. */
  const walking = (gait: Gait, tracks: Tracks, rate: number): Clip => ({
    seconds: gait.seconds,
    isLoop: true,
    isPlaced: true,
    rate,
    at(moment) {
      const [pose] = bodyAt(tracks, moment, true)
      return onFeet(pose, { L: footAt(gait, moment % 1), R: footAt(gait, (moment + 0.5) % 1) })
    },
  })

  return walking
}

export const walking = gaitOf(people, joint.ankle, -0.04, 0.112)
