/** What the player could use, and which of it they mean. */
import { SPECIES } from '../../data/species.ts'
import { fishingWater, type Spot } from '../../logic/layout.ts'
import { isFainted } from '../../logic/monster.ts'
import { surfMount } from '../../logic/ride.ts'
import type { World } from './base.ts'
import type { WildRoamer } from './creatures.ts'
import type { Interactable } from './interactable.ts'
import type { Npc } from './npc.ts'
import { angDiff } from './turning.ts'

/** Metres beyond a thing's own reach from which it is still offered. */
const SLACK = 0.6
/** So close by it doesn't matter where the player looks. */
const AT_HAND = 0.8
/** What lies farther away than `BEHIND` must be within `VIEW` radians of where the player looks. */
const BEHIND = 1.2
const VIEW = 2
/** Metres that a radian of turning counts. */
const TURN_COST = 0.8
/** Metres from the player to the water that they would fish in. */
const CAST = 2.2

export function interactables(world: World): Interactable[] {
  const { current, puzzles, wild, npcs } = world
  if (!current) return []
  const things: Interactable[] = [...(current.type === 'region' ? current.map : current.interior).interact]
  if (current.type === 'interior') things.push(wayOut(current.interior.exit))
  for (const pv of puzzles) {
    for (const thing of pv.interact) if (!thing.hidden) things.push({ ...thing, pv })
    for (const thing of pv.dynamicInteract()) things.push({ ...thing, pv })
  }
  if (canBattle(world)) {
    for (const roamer of wild) if (roamer.c.root.visible) things.push(challenge(world, roamer))
  }
  // whoever a story sends away can't be stopped, unless they have something of their own to say
  for (const npc of npcs) if (!npc.walkTo || npc.talk) things.push(address(world, npc))
  return things.filter(thing => !isConsumed(world, thing))
}

function wayOut({ x, z }: Spot): Interactable {
  return { id: 'exit', kind: 'exit', x, z, r: 1.8, label: 'Ausgang', prompt: 'Hinausgehen' }
}

function canBattle({ save }: World): boolean {
  return Boolean(save.flags.firstQuest) && save.team.some(m => !isFainted(m))
}

function challenge({ save }: World, wild: WildRoamer): Interactable {
  const { x, z } = wild.c.root.position
  const label = save.dex[wild.id] ? SPECIES[wild.id].name : 'Wildes Pukari'
  return { id: 'wild', kind: 'wild', x, z, r: 1.7, label, prompt: 'Kämpfen', wild }
}

function address({ save }: World, npc: Npc): Interactable {
  const { x, z } = npc.ch.root.position
  const prompt = npc.trainer && !save.trainers[npc.trainer] ? 'Herausfordern' : 'Sprechen'
  return { id: `npc:${npc.id}`, kind: 'npc', x, z, r: 1.9, label: npc.name ?? '', prompt, npc }
}

/** Finds and cleared paths are gone for good; everything else can be used again. */
export function isConsumed({ save, current }: World, thing: Interactable): boolean {
  const { found, flags } = save
  switch (thing.kind) {
    case 'item': {
      const { id, flag } = thing.item
      return Boolean(found[id] || (flag !== undefined && flags[flag]))
    }
    case 'gatedItem':
      return Boolean(found[thing.reward.id])
    case 'obstacle':
      return Boolean(found[`obstacle:${current?.region}`])
    default:
      return false
  }
}

/** The thing that the player faces rather than the nearest one; without any, the water before them. */
export function findNear(world: World): Interactable | null {
  const { player } = world
  if (!player) return null
  const { position, rotation } = player.root
  let best: Interactable | null = null
  let least = Number.POSITIVE_INFINITY
  for (const thing of interactables(world)) {
    const dx = thing.x - position.x
    const dz = thing.z - position.z
    const distance = Math.hypot(dx, dz)
    if (distance > thing.r + SLACK) continue
    if (thing.kind === 'exit' && !looksOut(thing, rotation.y)) continue
    const turn = distance < AT_HAND ? 0 : Math.abs(angDiff(Math.atan2(dx, dz), rotation.y))
    if (turn > VIEW && distance > BEHIND) continue
    const score = distance + TURN_COST * turn
    if (score >= least) continue
    best = thing
    least = score
  }
  return best ?? findWater(world, position, rotation.y)
}

/** Whoever has just come in wants to stay. The door lies on the room's edge, seen from its middle. */
function looksOut({ x, z }: Spot, ry: number): boolean {
  return Math.abs(angDiff(Math.atan2(x, z), ry)) < VIEW
}

function findWater(world: World, { x, z }: Spot, ry: number): Interactable | null {
  const { current, save, mount } = world
  if (current?.type !== 'region' || !save.flags.firstQuest) return null
  const castX = x + CAST * Math.sin(ry)
  const castZ = z + CAST * Math.cos(ry)
  if (!fishingWater(current.layout, castX, castZ)) return null
  world.fishSpot ??= { id: 'fish', kind: 'fish', x: 0, z: 0, r: 1, label: 'Wasser' }
  const canSurf = mount?.mode !== 'surf' && surfMount(save) !== null
  return Object.assign(world.fishSpot, {
    x: castX,
    z: castZ,
    prompt: canSurf ? 'Surfen / Angeln' : 'Angeln',
  })
}
