/** What a body plan tells those who add head, tail and wings. */
import type { Sculpture } from './sculpture.ts'
import type { Place } from './solids.ts'
import type { Traits } from './traits.ts'

/** What a body offers to the rest of the figure, in the space of the pivot `body`. */
export interface Frame {
  /** Centre of the head. */
  head: Place
  headRadius: number
  bodyTop: number
  /** Where a tail grows, and the pivot that carries it. */
  tail: Place
  tailOn?: string
  /** Half its girth, which is also how high it lies once it has fallen. */
  lying: number
  /** Along its back, from the shoulders to the rump, just above the skin. */
  back: readonly Place[]
  /** Pivots of its legs, in the order of their gait. */
  legs: readonly string[]
}

export type Plan = (body: Sculpture, traits: Traits) => Frame

/** Sides of a body: its left is at +x. */
export const BOTH = [
  ['L', 1],
  ['R', -1],
] as const
