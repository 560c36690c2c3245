/** What the battles need of the game that they belong to. */
import type { Audio } from '../../core/audio.ts'
import type { GraphicsProfile } from '../../core/profiles.ts'
import type { Rng } from '../../core/rng.ts'
import type { MoveId } from '../../data/moves.ts'
import type { Renderer } from '../../engine/renderer.ts'
import type { Sky } from '../../engine/sky.ts'
import type { Monster } from '../../logic/monster.ts'
import type { Save } from '../../logic/save.ts'
import type { UI } from '../../ui/ui.ts'
import type { World } from '../world.ts'

export interface BattleGame {
  readonly save: Save
  readonly quality: GraphicsProfile
  readonly rng: Rng
  readonly audio: Audio
  readonly ui: UI
  readonly renderer: Pick<Renderer, 'precompile'>
  readonly sky: Pick<Sky, 'night' | 'uniforms'>
  readonly world: Pick<
    World,
    | 'scene'
    | 'current'
    | 'player'
    | 'follower'
    | 'mount'
    | 'npcs'
    | 'wild'
    | 'extras'
    | 'weather'
    | 'height'
    | 'waterAt'
  >
  /** The figure of a friend who explores with the player. */
  readonly coop: { readonly ghost: { readonly root: { visible: boolean } } | null } | null
  isNight(): boolean
  /** Whether the creature learned the move. */
  offerMove(m: Monster, move: MoveId): Promise<boolean>
  /** Grants what the collection has earned. */
  dexRewards(): void
}
