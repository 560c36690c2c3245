/** Somebody who is being built: what those who add hair, clothes and gear know and can do. */
import type { PersonJoints } from './joints.ts'
import type { ResolvedLook } from './look-classic.ts'
import type { Measures } from './measures.ts'
import type { Holds } from './skin.ts'

/** Somebody being built. */
export interface Sitter {
  readonly look: ResolvedLook
  readonly size: Measures
  readonly joints: PersonJoints
  /** Adds a part in the measures of a person of 1.72 m. */
  add(joint: keyof PersonJoints, part: THREE.BufferGeometry, colour: number, options?: Draping): void
  /** Adds a part of the head, as if the head's radius were 1. */
  addToHead(
    part: THREE.BufferGeometry,
    colour: number,
    options?: Draping & { joint?: 'eyes' | 'mouth' },
  ): void
}

export interface Draping {
  shade?: number
  holds?: Holds
}
