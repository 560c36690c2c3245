/** The people of a place: who is there. How they spend their day stands in `routines.ts`. */
import type { RegionNpc } from '../../data/regions.ts'
import type { TownAdventurer } from '../../data/towns.ts'
import type { Figure } from '../../engine/characters/figure.ts'
import type { Look, NimbrelModel } from '../../engine/characters/look.ts'
import { createCharacter, lookForRole } from '../../engine/characters.ts'
import { NimbrelCharacter } from '../../engine/nimbrel.ts'
import type { ScheduleSlot, Spot } from '../../logic/layout.ts'
import type { World } from '../world.ts'

export { freeSpot, updateNPCs } from './routines.ts'
export { spawnRegionNPCs, spawnSummitNPCs } from './townspeople.ts'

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

/** Seconds before a newcomer may stroll off. */
const FIRST_WAIT = 3

export function addNPC(world: World, definition: NpcDefinition): Npc {
  const { x, z, id, role, name, nimbrel, look, ry = 6 * Math.random() } = definition
  const outline = world.game.quality.outlines
  const ch = nimbrel
    ? new NimbrelCharacter(nimbrel, { outline })
    : createCharacter(look ?? lookForRole(role, name ?? id), { outline })
  ch.root.position.set(x, world.height(x, z), z)
  ch.root.rotation.y = ry
  world.scene.add(ch.root)
  const wait = FIRST_WAIT * Math.random()
  const strolls = { home: { x, z }, target: null, wait, stuck: 0, side: 1, way: 0, detour: 0 }
  const npc: Npc = { ...definition, ry, ch, ...strolls }
  world.npcs.push(npc)
  return npc
}
