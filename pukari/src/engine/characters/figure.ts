/** What the game holds of a person's figure, however it was built, and who builds which kind of look. */
import type { Look } from './look.ts'

export type TalkMood = 'talk' | 'happy' | 'sad' | 'surprised' | 'angry'

export interface FigureOptions {
  outline?: boolean
  /** Metres up to which it shows all its detail; others grow simpler sooner. */
  near?: number
  /** Stands in for a model that doesn't come, until it does; without it the figure stays empty so long. */
  fallback?: () => Figure
}

export interface Figure {
  readonly root: THREE.Object3D
  /** Settles once it can be seen; missing where it is there at once. */
  readonly ready?: Promise<void>
  /** `legLen` in metres, for the height of a seat. */
  readonly dims: { readonly legLen: number }
  /** The clip that it holds or returns to. */
  readonly target: string
  /** As last given to `setLocomotion`. */
  readonly speed: number
  /** How far it is through two steps, 0 to 1: a foot comes down at 0 and at a half. */
  readonly stride: number
  /** Keeps a pose until another clip is played. */
  hold(clip: string): void
  /** Plays a clip once for about that long, then returns to standing or walking. */
  play(clip: string, seconds?: number, onDone?: () => void): void
  /** Metres per second, 0 when it stands. */
  setLocomotion(speed: number): void
  setTalking(on: boolean, mood?: TalkMood): void
  update(dt: number): void
  /** Frees what this figure owns beside its tree; `freeFigure` calls it. */
  dispose?(): void
}

export type FigureFactory = (look: Look, options: FigureOptions) => Figure

/**
 * Builders of looks that aren't the procedural person: "nimbrel" (adventurers) and "fenro" (the fox hero).
 * Their modules register themselves, so that none is imported in a circle.
 */
export const figureFactories = new Map<'nimbrel' | 'fenro', FigureFactory>()
