/** What happens to the player by itself: trainers who see them, and stories that they walk into. */
import { trainerById } from '../../data/trainers.ts'
import type { World } from './base.ts'
import type { Npc } from './npc.ts'
import { angDiff } from './turning.ts'

/** Metres that a trainer sees who has no range of their own, and radians to either side. */
const SIGHT = 7
const HALF_VIEW = 0.55
/** Metres from which the professor calls the player over. */
const CALL = 3.2

export function checkTrainerSight(world: World): void {
  const { game, player, npcs } = world
  // whoever saw the player while a script runs could not challenge, and would not look again
  if (!player || game.busy > 0) return
  const seer = npcs.find(npc => isOnWatch(world, npc) && sees(npc, player.root.position))
  if (!seer) return
  seer.spotted = true
  game.trainerSpotted(seer)
}

/** Champions, leaders, league and guild wait until they are spoken to, and so do the arena's pupils. */
function isOnWatch({ save }: World, npc: Npc): boolean {
  const { trainer, champion, leader, league, guild, walkTo, spotted } = npc
  if (!trainer || champion || leader || league !== undefined || guild || walkTo || spotted) return false
  if (save.trainers[trainer]) return false
  const kind = trainerById(trainer)?.kind
  return kind !== undefined && kind !== 'gymTrainer'
}

function sees({ ch, sight = SIGHT }: Npc, { x, z }: THREE.Vector3): boolean {
  const { position, rotation } = ch.root
  const dx = x - position.x
  const dz = z - position.z
  return Math.hypot(dx, dz) <= sight && Math.abs(angDiff(Math.atan2(dx, dz), rotation.y)) <= HALF_VIEW
}

export function checkAutoTriggers({ game, current, save, player, npcs }: World): void {
  if (game.busy > 0) return
  game.storyTriggers()
  if (current?.region !== 0 || save.flags.metUlme || !player || game.busy > 0) return
  const ulme = npcs.find(({ id }) => id === 'ulme')
  if (!ulme) return
  const { position } = ulme.ch.root
  const { x, z } = player.root.position
  if (Math.hypot(position.x - x, position.z - z) < CALL) game.script(() => game.talkToNPC(ulme))
}
