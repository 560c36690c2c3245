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

export interface Measures {
  /** 1 for a height of 1.72 m; all lengths below are in metres. */
  s: number
  /** Breadth against the usual, of the trunk and of the hips. */
  w: number
  hipW: number
  legLen: number
  torso: number
  headR: number
  /** Radius of the head as it is drawn: large, as everybody's in this world. */
  skull: number
  upperArm: number
  foreArm: number
  thigh: number
  shin: number
  stoop: number
}

export function measure(body: string): Measures {
  const type = own(BODY, body) ?? BODY['adult']!
  const s = type.height / 1.72
  const legLen = 0.82 * s
  const headR = 0.17 * s * type.head * 1.2 * (body === 'child' ? 1.12 : 1)
  return {
    s,
    w: type.width,
    hipW: type.width * (type.hips ?? 1),
    legLen,
    torso: 0.58 * s,
    headR,
    skull: 1.25 * headR,
    upperArm: 0.28 * s,
    foreArm: 0.26 * s,
    thigh: 0.5 * legLen,
    shin: 0.48 * legLen,
    stoop: type.stoop ?? 0,
  }
}
