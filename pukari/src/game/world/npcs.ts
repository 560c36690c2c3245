/** The people of a place: who is there. How they spend their day stands in `routines.ts`. */

import { createCharacter, lookForRole } from '../../engine/characters.ts'
import { NimbrelCharacter } from '../../engine/nimbrel.ts'
import type { World } from './base.ts'
import type { Npc, NpcDefinition } from './npc.ts'

export { freeSpot, updateNPCs } from './routines.ts'
export { spawnRegionNPCs, spawnSummitNPCs } from './townspeople.ts'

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
