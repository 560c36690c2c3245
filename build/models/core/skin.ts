/** Lets the skin follow the bones: each point belongs to the bones whose volumes lie nearest. */
import type { Shape } from './shapes.ts'
import type { Joint } from './skeleton.ts'
import type { Vec } from './vector.ts'

/** Up to four joints and their weights, which add up to one. */
export type Influence = readonly (readonly [joint: number, weight: number])[]

export type InfluenceAt = (at: Vec) => Influence

export interface Hold {
  joint: number
  shape: Shape
}

/** `soft` is the width, in figure heights, over which the skin passes from one bone to the next. */
export function skinning(
  joints: readonly Joint[],
  holds: readonly Hold[],
  soft: number,
): (at: Vec) => Influence {
  return at => {
    const distances = new Map<number, number>()
    for (const { joint, shape } of holds) {
      const d = shape.distance(...at)
      if (d < (distances.get(joint) ?? Infinity)) distances.set(joint, d)
    }
    let nearest = -1
    for (const [joint, d] of distances) if (nearest < 0 || d < distances.get(nearest)!) nearest = joint
    if (nearest < 0) return [[0, 1]]
    const floor = distances.get(nearest)!
    const shares: [number, number][] = []
    for (const [joint, d] of distances) {
      // skin never sticks to a limb that merely hangs close by
      const isKin =
        joint === nearest || joints[joint]!.parent === nearest || joints[nearest]!.parent === joint
      const share = isKin ? Math.max(0, 1 - (d - floor) / soft) ** 2 : 0
      if (share > 0.01) shares.push([joint, share])
    }
    shares.sort((a, b) => b[1] - a[1])
    const kept = shares.slice(0, 4)
    const sum = kept.reduce((total, [, share]) => total + share, 0)
    return kept.map(([joint, share]) => [joint, share / sum])
  }
}
