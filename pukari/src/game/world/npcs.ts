/** The people of a place: who is there, and how they spend their day. */
import type { RegionNpc } from '../../data/regions.ts'
import type { TownAdventurer } from '../../data/towns.ts'
import type { Figure } from '../../engine/characters/figure.ts'
import type { Look, NimbrelModel } from '../../engine/characters/look.ts'
import type { Layout, ScheduleSlot, Spot } from '../../logic/layout.ts'
import type { World } from '../world.ts'
import { notBuilt, post } from './not-built.ts'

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
  /** While a conversation runs. */
  facePlayer?: boolean
  /** Where a script sends it; `done` is called once on arrival. */
  walkTo?: (Spot & { speed?: number; done?: () => void }) | null
  /** It has seen the player. */
  spotted?: boolean
}

export function addNPC(world: World, definition: NpcDefinition): Npc {
  notBuilt('addNPC')
  const { x, z, ry = 0 } = definition
  const ch = post()
  ch.root.position.set(x, world.height(x, z), z)
  world.scene.add(ch.root)
  const npc: Npc = { ...definition, ry, ch, home: { x, z }, target: null, wait: 0, stuck: 0 }
  world.npcs.push(npc)
  return npc
}

export function spawnRegionNPCs(_world: World, _region: number, _layout: Layout): void {
  notBuilt('spawnRegionNPCs')
}

export function spawnSummitNPCs(_world: World): void {
  notBuilt('spawnSummitNPCs')
}

export function updateNPCs(_world: World, _dt: number): void {
  notBuilt('updateNPCs')
}

/** The nearest point where one can walk. */
export function freeSpot(_world: World, x: number, z: number, _ignore?: Npc): Spot {
  notBuilt('freeSpot')
  return { x, z }
}
