/** Somebody who stands or walks about in the world. */
import type { RegionNpc } from '../../data/regions.ts'
import type { TownAdventurer } from '../../data/towns.ts'
import type { Figure } from '../../engine/characters/figure.ts'
import type { Look, NimbrelModel } from '../../engine/characters/look.ts'
import type { ScheduleSlot, Spot } from '../../logic/layout.ts'

export interface Npc extends NpcDefinition {
  ry: number
  ch: Figure
  /** Where it was placed, and strolls about. */
  home: Spot
  target: (Spot & { slot?: ScheduleSlot }) | null
  /** Seconds until it strolls on. */
  wait: number
  /** Seconds without getting on. */
  stuck: number
  /** On which side it passes obstacles, 1 or −1. */
  side: number
  /** Yaw of its way round one, and the seconds for which it still keeps to it. */
  way: number
  detour: number
  /** While a conversation runs. */
  facePlayer?: boolean
  /** Where a script sends it; `done` is called once on arrival. */
  walkTo?: (Spot & { speed?: number; done?: () => void }) | null
  /** It has seen the player. */
  spotted?: boolean
}

export interface NpcDefinition extends Spot {
  /** Unique in its place. */
  id: string
  role: string
  /** Beside the prompt, and as the speaker. */
  name?: string | undefined
  /** Any, when missing. */
  ry?: number
  /** Which conversation the game runs. */
  talk?: string | undefined
  /** A resident's own texts. */
  data?: RegionNpc
  /** Id of the quest that this person gives. */
  quest?: string
  adv?: TownAdventurer
  nimbrel?: NimbrelModel
  /** Instead of the role's. */
  look?: Look
  /** Trainer id of whoever battles. */
  trainer?: string | undefined
  /** How far a trainer sees, in metres. */
  sight?: number
  champion?: boolean
  guild?: boolean
  leader?: boolean | undefined
  professor?: boolean | undefined
  /** Place in the star league. */
  league?: number | undefined
  interior?: boolean
  schedule?: ScheduleSlot[]
}
