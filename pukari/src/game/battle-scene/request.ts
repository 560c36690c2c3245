/** What a battle is fought with, as its callers ask for it. */
import type { Link } from '../../core/net.ts'
import type { Look } from '../../engine/characters/look.ts'
import type { BattleResult } from '../../logic/battle.ts'
import type { Monster } from '../../logic/monster.ts'
import type { Bag } from '../../logic/save.ts'
import type { WildRoamer } from '../world/creatures.ts'

export interface BattleRequest {
  kind: 'wild' | 'trainer'
  /** In order; its first living members start. */
  foeTeam: Monster[]
  /** Replaces the saved team. */
  playerTeam?: Monster[]
  /** Replaces the saved bag. */
  playerBag?: Bag
  format?: 'single' | 'double'
  /** Allowed in wild battles only, unless said otherwise. */
  canRun?: boolean
  canCatch?: boolean
  /** How well the opponent plays, 0 to 3. */
  ai?: number
  /** The opponent's. The battle works on a copy. */
  items?: Bag
  trainerName?: string
  trainerTitle?: string
  /** Without it the role "trainer" and the name decide. */
  trainerLook?: Look
  /** Who the opponent looks like; `battle` makes `trainerLook` of it. */
  trainerLookDef?: { role: string; name: string }
  /** In a double battle a second figure stands beside the opponent. */
  pair?: boolean
  /**
   * Books what the outcome brings. Called once, when the battle is decided and before anybody sees or asks anything
   * of it: whatever becomes of the page then, nothing is lost and nothing comes twice.
   */
  book?: (result: BattleResult) => void
  /** Coins announced after a win; the caller pays them. */
  reward?: number
  /** The opponent's words after a win. */
  defeatText?: string
  /** Track. */
  music?: string
  /** Filled in by `battle` where missing. */
  indoor?: boolean
  /** Set by `battle`. */
  region?: number
  /** A defeat costs nothing, and the battle has a stage of its own. */
  exhibition?: boolean
  /** Where in the world the opponent stands. */
  anchor?: { x: number; y: number; z: number }
  /** The roaming creature that is fought. */
  wildRef?: WildRoamer
  /** The opponent's last creature reaches its star stage. */
  foeStar?: boolean
  allyName?: string
  allyLook?: Look
  noXp?: boolean
  /** Takes the damage that this side dealt in the turn and gives the partner's. */
  raidShare?: (dealt: number, boss: Monster) => number | Promise<number>
  /** `host` is true on the device that computes the turns. */
  online?: { link: Link; host: boolean; name: string }
}

/** Another player, by the link to their device. */
export type Opponent = NonNullable<BattleRequest['online']>
