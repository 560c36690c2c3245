/** What the world needs of the game that it belongs to. */
import type { Input } from '../../core/input.ts'
import type { GraphicsProfile } from '../../core/profiles.ts'
import type { Settings } from '../../core/settings.ts'
import type { Renderer } from '../../engine/renderer.ts'
import type { Sky } from '../../engine/sky.ts'
import type { Habitat } from '../../logic/encounters.ts'
import type { Save } from '../../logic/save.ts'
import type { PuzzleResult, PuzzleView } from '../../world/types.ts'
import type { Part } from '../framing.ts'
import type { WildRoamer } from './creatures.ts'
import type { Npc } from './npc.ts'

/** What the player's devices tell the world in a frame. */
export type WorldInput = Pick<Input, 'move' | 'held' | 'takeCamera'>

/** A battle at one of the shadow guild's sites that the player hasn't won yet. */
export interface OpenGuildBattle {
  /** Trainer id. */
  id: string
  name: string
  /** The role that the figure is dressed for. */
  look: string
  where: 'camp' | 'station'
}

export interface WorldGame {
  readonly save: Save
  readonly quality: GraphicsProfile
  readonly settings: Pick<Settings, 'get'>
  readonly renderer: Pick<Renderer, 'precompile' | 'precompileRoom'>
  /** Made after the world, for the world's scene. */
  readonly sky: Sky
  readonly audio: { sfx(name: 'step'): void }
  readonly ui: { toast(text: string, icon?: string): void; free(): Part }
  /** Scripts and journeys under way; the world takes input only while there are none. */
  readonly busy: number
  /** Whether the present region's north gate lets the player through. */
  northOpen(): boolean
  guildBattlesAt(site: number): OpenGuildBattle[]
  /** Runs a story or an activity, unless another one is under way. */
  script(run: () => unknown): unknown
  storyTriggers(): void
  talkToNPC(npc: Npc): unknown
  trainerSpotted(npc: Npc): unknown
  randomEncounter(habitat: Habitat): unknown
  encounterFromWild(roamer: WildRoamer): unknown
  /** Metres that the player has just walked. */
  onSteps(metres: number): void
  onPuzzleResult(view: PuzzleView, result: PuzzleResult): void
}
