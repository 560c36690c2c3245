/** How tall, broad and long-limbed a procedural person is. */
import { own } from '../../core/lookup.ts'

interface BodyType {
  /** Metres. */
  height: number
  width: number
  head: number
  hips?: number
  /** Radians by which the back leans forward. */
  stoop?: number
}

export const BODY: Readonly<Record<string, BodyType>> = {
  teen: { height: 1.55, width: 1, head: 1.08 },
  teenM: { height: 1.58, width: 1.05, head: 1.06 },
  teenF: { height: 1.53, width: 0.93, head: 1.08, hips: 1.12 },
  adult: { height: 1.72, width: 1.05, head: 1 },
  slim: { height: 1.78, width: 0.88, head: 0.98 },
  stocky: { height: 1.62, width: 1.3, head: 1.02 },
  elder: { height: 1.6, width: 1.05, head: 1, stoop: 0.18 },
  child: { height: 1.15, width: 0.9, head: 1.25 },
}

/**
 * Lengths in metres of a person of 1.72 m, for whoever draws or moves one. Trunk and arms are short under a large head,
 * as everybody's in this world.
 */
export const LENGTHS = {
  leg: 0.82,
  torso: 0.4,
  shoulder: 0.31,
  upperArm: 0.2,
  foreArm: 0.19,
  thigh: 0.41,
  shin: 0.394,
} as const

export interface Measures {
  /** 1 for a height of 1.72 m. */
  s: number
  /** Breadth against the usual, of the trunk and of the hips. */
  w: number
  hipW: number
  /** Metres. */
  legLen: number
  headR: number
  /** Metres: radius of the head as it is drawn. */
  skull: number
  /** Radians. */
  stoop: number
}

export function measure(body: string): Measures {
  const type = own(BODY, body) ?? BODY['adult']!
  const s = type.height / 1.72
  const isChild = body === 'child'
  const headR = 0.17 * s * type.head * 1.2 * (isChild ? 1.12 : 1)
  return {
    s,
    w: type.width,
    hipW: type.width * (type.hips ?? 1),
    legLen: LENGTHS.leg * s,
    headR,
    skull: headR * (isChild ? 1.2 : 1.45),
    stoop: type.stoop ?? 0,
  }
}
