/** Turns the camera to those who talk with the player, so that both faces are in the picture, and back again. */
import type { World } from './base.ts'
import { addToGroup, clearGroup, countBefore, fitGroup } from './group-view.ts'
import type { Npc } from './npc.ts'
import { angDiff } from './turning.ts'

/** Metres in which somebody is meant who only looks, and in which one hears who speaks. */
const EARSHOT = 7
const CALL = 12
const NEAREST = 4
/** Seconds in which the camera gets there, and back. */
const COMES = 0.7
const GOES = 0.5
/** Radians between the line from one to the other and the line of sight, the best first. */
const ASIDE = [1.05, -1.05, 0.75, -0.75, 1.35, -1.35, 0.4, -0.4] as const
/** How much worse a view is for a turn by one radian, each place in that list, a hidden face, and a metre too far. */
const COST = { turn: 0.5, place: 0.1, hidden: 1, away: 0.3 }
/** Metres from which people are small. An upright window goes that far to show two from the side who stand apart. */
const SMALL = 8

export function updateTalkView(world: World, dt: number): void {
  const { talk } = world.cam
  const npc = partnerOf(world)
  if (npc) {
    clearGroup()
    addToGroup(world.player!.root)
    addToGroup(npc.ch.root)
    if (npc !== talk.npc) talk.yaw = yawFor(world, npc)
    fitGroup(world, talk, NEAREST)
  }
  talk.npc = npc
  talk.share = Math.min(1, Math.max(0, talk.share + (npc ? dt / COMES : -dt / GOES)))
}

/** Who speaks, or else the closest of those who have turned to the player. */
function partnerOf({ npcs, player, game, cam }: World): Npc | null {
  if (game.busy === 0) return null
  const { speaker } = cam.talk
  if (speaker && speaker.root.position.distanceTo(player!.root.position) < CALL) {
    for (const npc of npcs) if (npc.ch === speaker) return npc
  }
  let closest: Npc | null = null
  let least = EARSHOT
  for (const npc of npcs) {
    const away = npc.ch.root.position.distanceTo(player!.root.position)
    if (!npc.facePlayer || away >= least) continue
    closest = npc
    least = away
  }
  return closest
}

/** From the side, where one sees two faces and not a head before the other; the player's own view turns little. */
function yawFor(world: World, npc: Npc): number {
  const { talk, yaw: before } = world.cam
  const player = world.player!.root.position
  const { x, z } = npc.ch.root.position
  const line = Math.atan2(player.x - x, player.z - z)
  let best = line
  let least = Number.POSITIVE_INFINITY
  for (const [place, aside] of ASIDE.entries()) {
    talk.yaw = line + aside
    fitGroup(world, talk, NEAREST)
    const turn = Math.abs(angDiff(talk.yaw, before))
    const away = Math.max(0, talk.dist - SMALL)
    const cost =
      COST.turn * turn + COST.place * place + COST.hidden * countBefore(world, talk) + COST.away * away
    if (cost >= least) continue
    best = talk.yaw
    least = cost
  }
  return best
}
