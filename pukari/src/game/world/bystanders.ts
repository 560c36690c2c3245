/** Whoever strolls between the camera and those of whom a story tells goes until the view is free again. */
import { Leaving } from '../../engine/materials/dissolve.ts'
import type { World } from './base.ts'
import { isInTheWay } from './group-view.ts'
import type { Npc } from './npc.ts'

/** So many at once; a crowd keeps its distance. */
const MOST = 3
/** Seconds in which somebody goes and comes. */
const GOING = 0.3
/** Metres to the line of sight at which somebody goes, and returns. */
const NEAR = { goes: 0.6, returns: 0.9 }

const places = Array.from({ length: MOST }, () => ({ leaving: new Leaving(), npc: null as Npc | null }))

/** After the camera has moved. */
export function updateBystanders(world: World, dt: number): void {
  const isTold = world.cine !== null || world.cam.talk.npc !== null
  for (const place of places) {
    const { npc, leaving } = place
    if (!npc) continue
    const { gone } = leaving
    const goes = isTold && isStranger(world, npc) && isInTheWay(world, npc.ch.root, NEAR.returns)
    gone.value = Math.min(1, Math.max(0, gone.value + (goes ? dt : -dt) / GOING))
    // the shadow too
    if (gone.value === 1) npc.ch.root.visible = false
    if (gone.value > 0) continue
    leaving.remove(npc.ch.root)
    place.npc = null
  }
  if (isTold) findMore(world)
}

function findMore(world: World): void {
  for (const npc of world.npcs) {
    if (!isStranger(world, npc) || !isInTheWay(world, npc.ch.root, NEAR.goes)) continue
    if (places.some(place => place.npc === npc)) continue
    const free = places.find(place => !place.npc)
    if (!free) return
    free.npc = npc
    free.leaving.add(npc.ch.root)
  }
}

/** A talk shows only who speaks; who has a part in a story looks at the player or goes where it sends them. */
const isStranger = ({ cine, cam }: World, npc: Npc): boolean =>
  !npc.walkTo && (cine ? !npc.facePlayer : npc !== cam.talk.npc)
