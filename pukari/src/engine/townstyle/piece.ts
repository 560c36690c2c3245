/** A town's piece while it is put together: a venue or the centre of a plaza. */
import { lampLight } from '../buildings.ts'
import { Builder } from '../geometry.ts'
import { envMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { outdoors } from './sunlit.ts'

/** Sets a pose from the time in seconds alone. */
export type Step = (t: number) => void

export interface Piece {
  /** What is solid and stands still. */
  b: Builder
  /** What lights up at night with the windows, in its own colours. */
  glow: Builder
  /** What moves or has a material of its own. */
  extras: THREE.Object3D[]
  flames: THREE.Group
  steps: Step[]
}

export function newPiece(): Piece {
  return { b: new Builder(), glow: new Builder(), extras: [], flames: new THREE.Group(), steps: [] }
}

/** Merges the two builders into a mesh each and adds the extras. */
export function pack(b: Builder, glow: Builder, extras: readonly THREE.Object3D[] = []): THREE.Group {
  const group = new THREE.Group()
  if (!b.empty) group.add(outdoors(b, envMaterial({ scale: 0.7, strength: 0.32 })))
  if (!glow.empty) group.add(lampLight(glow))
  for (const extra of extras) group.add(extra)
  return group
}

/** The finished group. Its user data carry `animate` when anything moves. */
export function complete({ b, glow, extras, flames, steps }: Piece): THREE.Group {
  const group = pack(b, glow, [...extras, ...flames.children])
  if (steps.length > 0) {
    group.userData['animate'] = (t: number) => {
      for (const step of steps) step(t)
    }
  }
  return group
}
