/** What the game holds of a creature's figure, however it was built, and who builds which kind. */

export type CreatureAction = 'appear' | 'attack' | 'special' | 'hit' | 'faint' | 'happy' | 'cry' | 'sleep'

export interface CreatureOptions {
  outline?: boolean
  shiny?: boolean
  /** Keeps still in its best pose, without the sparks and the light around it. */
  portrait?: boolean
}

export interface Creature {
  readonly root: THREE.Object3D
  /** As a person's. */
  readonly ready?: Promise<void>
  /** What it is doing now beside standing or walking. */
  readonly action: CreatureAction | null
  /** Height of the highest point of its body, unscaled, for whoever sits on it or hangs a plate above it. */
  readonly bodyTop?: number
  /** As a person's; missing where nobody listens to its feet. */
  readonly stride?: number
  /**
   * "faint" and "sleep" keep their last pose until another action is played. `onDone` is called once at the end,
   * unless another action came first.
   */
  play(action: CreatureAction, seconds?: number, onDone?: () => void): void
  /** A short warm flash over the whole figure. */
  hitFlash(): void
  /** Metres per second of its gait, 0 when it stands. */
  setMoving(speed: number): void
  /** A glow over the whole figure; 0, 0, 0 clears it. */
  setTint(r: number, g: number, b: number): void
  update(dt: number): void
  /** Frees what this figure owns; `freeFigure` calls it. */
  dispose(): void
}

export type CreatureFactory = (speciesId: string, options: CreatureOptions) => Creature

/** Builders of particular body plans. Their modules register themselves, so that none is imported in a circle. */
export const creatureFactories = new Map<string, CreatureFactory>()
