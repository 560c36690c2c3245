/** The people of a place: who is there. How they spend their day stands in `routines.ts`. */

import type { Look } from '../../engine/characters/look.ts'
import { createCharacter, lookForRole } from '../../engine/characters.ts'
import { NimbrelCharacter } from '../../engine/nimbrel.ts'
import type { World } from './base.ts'
import type { Npc, NpcDefinition } from './npc.ts'
import { ULME_LOOK } from './townspeople.ts'

export { freeSpot, updateNPCs } from './routines.ts'
export { spawnRegionNPCs, spawnSummitNPCs } from './townspeople.ts'

/** Seconds before a newcomer may stroll off. */
const FIRST_WAIT = 3

/** The same for everybody wherever one meets them. */
export function lookOf({ id, role, name = id, look }: NpcDefinition): Look {
  if (look) return look
  if (name === 'Professor Ulme') return ULME_LOOK
  // also when he has left the guild
  if (name.startsWith('Brix')) return lookForRole('brix')
  return lookForRole(role, name)
}

export function addNPC(world: World, definition: NpcDefinition): Npc {
  const { x, z, nimbrel, ry = 6 * Math.random() } = definition
  const outline = world.game.quality.outlines
  const ch = nimbrel
    ? new NimbrelCharacter(nimbrel, { outline })
    : createCharacter(lookOf(definition), { outline })
  ch.root.position.set(x, world.height(x, z), z)
  ch.root.rotation.y = ry
  world.scene.add(ch.root)
  const wait = FIRST_WAIT * Math.random()
  const strolls = { home: { x, z }, target: null, wait, stuck: 0, side: 1, way: 0, detour: 0 }
  const npc: Npc = { ...definition, ry, ch, ...strolls }
  world.npcs.push(npc)
  return npc
}
