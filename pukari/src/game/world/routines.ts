/** How people spend their day: they talk, go where a story sends them, keep their hours, or stroll. No garbage here. */
import type { ScheduleSlot, Spot } from '../../logic/layout.ts'
import type { World } from './base.ts'
import type { Npc } from './npc.ts'
import { turnTowards } from './turning.ts'

/** Metres per second. */
const STROLL = 1.6
const SCRIPTED = 3
/** Metres at which a place counts as reached. */
const ARRIVED = 0.4
const SCRIPT_ARRIVED = 0.3
/** Metres to the player that nobody steps into. */
const MANNERS = 1
/** Ways round an obstacle, in radians from the straight one to the side where it is passed, as they are tried. */
const STEER = [0, 0.8, 1.6, 2.4, -0.8, -1.6, -2.4] as const
/** Seconds for which a way round is kept: whoever turned back at once would stand in the same corner again. */
const DETOUR = 0.6
/** Seconds without getting on before somebody gives up. */
const PATIENCE = 3
/** Shares of what is missing to a direction, each second. */
const TURN = { talk: 8, script: 10, stroll: 6 }
/** Farther off, in parts of what can be seen, a figure is not drawn. */
const FAR = 0.7
/** Metres behind the camera at which a figure may still reach into the picture. */
const BEHIND = 2

/** The nearest point where one can walk. */
export function freeSpot(world: World, x: number, z: number, ignore?: Npc): Spot {
  if (!world.blocked(x, z, ignore)) return { x, z }
  for (let radius = 0.5; radius <= 6; radius += 0.5) {
    for (let step = 0; step < 12; step++) {
      const angle = (step * Math.PI) / 6
      const spot = { x: x + radius * Math.cos(angle), z: z + radius * Math.sin(angle) }
      if (!world.blocked(spot.x, spot.z, ignore)) return spot
    }
  }
  return { x, z }
}

export function updateNPCs(world: World, dt: number): void {
  // a scripted walk may end with its figure being taken away
  for (let i = world.npcs.length - 1; i >= 0; i--) updateNpc(world, world.npcs[i]!, dt)
}

function updateNpc(world: World, npc: Npc, dt: number): void {
  const { ch } = npc
  if (world.player && (npc.facePlayer || (npc === world.cam.talk.npc && !npc.walkTo))) {
    const { x, z } = world.player.root.position
    const { position } = ch.root
    turnTowards(ch.root, Math.atan2(x - position.x, z - position.z), TURN.talk * dt)
    stand(npc)
  } else if (npc.walkTo) {
    if (!followScript(world, npc, dt)) return
  } else {
    chooseTarget(world, npc, dt)
    if (npc.target) ch.setLocomotion(walk(world, npc, npc.target, dt))
    else stand(npc)
  }
  ch.root.visible = inView(world, ch.root.position)
  ch.update(dt)
}

/** Whoever was beaten hangs their head until they speak or leave. */
function stand({ ch }: Npc): void {
  if (ch.target !== 'defeat') ch.setLocomotion(0)
}

/** Skinned figures are drawn wherever they stand, unless somebody hides them. */
function inView({ camera, game }: World, { x, z }: THREE.Vector3): boolean {
  const { elements } = camera.matrixWorld
  const dx = x - elements[12]!
  const dz = z - elements[14]!
  // the camera looks along its own −z
  const ahead = -(dx * elements[8]! + dz * elements[10]!)
  const reach = FAR * game.quality.drawDistance
  return ahead > -BEHIND && dx * dx + dz * dz < reach * reach
}

/** Straight on, through whatever stands there. False when the way's end took the figure away. */
function followScript(world: World, npc: Npc, dt: number): boolean {
  const { walkTo, ch } = npc
  const { position } = ch.root
  const dx = walkTo!.x - position.x
  const dz = walkTo!.z - position.z
  const d = Math.hypot(dx, dz)
  if (d < SCRIPT_ARRIVED) {
    npc.walkTo = null
    ch.setLocomotion(0)
    walkTo!.done?.()
    return world.npcs.includes(npc)
  }
  const speed = walkTo!.speed ?? SCRIPTED
  const step = Math.min(d, speed * dt)
  position.x += (dx / d) * step
  position.z += (dz / d) * step
  position.y = world.height(position.x, position.z)
  turnTowards(ch.root, Math.atan2(dx, dz), TURN.script * dt)
  ch.setLocomotion(speed)
  return true
}

function covers({ from, to }: ScheduleSlot, minute: number): boolean {
  return from < to ? minute >= from && minute < to : minute >= from || minute < to
}

function chooseTarget(world: World, npc: Npc, dt: number): void {
  const { schedule, home } = npc
  if (schedule) {
    for (const slot of schedule) {
      if (!covers(slot, world.save.worldTime)) continue
      if (npc.target?.slot === slot) return
      const { x, z } = slot.at
      npc.target = { ...freeSpot(world, x + 2 * Math.random() - 1, z + 2 * Math.random() - 1, npc), slot }
      return
    }
    return
  }
  if (npc.trainer || npc.interior || npc.target) return
  npc.wait -= dt
  if (npc.wait < 0) {
    npc.target = { x: home.x + 4 * Math.random() - 2, z: home.z + 4 * Math.random() - 2 }
  }
}

/** Gives the speed of this frame. */
function walk(world: World, npc: Npc, target: NonNullable<Npc['target']>, dt: number): number {
  const { position } = npc.ch.root
  const dx = target.x - position.x
  const dz = target.z - position.z
  const d = Math.hypot(dx, dz)
  let speed = 0
  if (d > ARRIVED) speed = stepAround(world, npc, dx / d, dz / d, dt)
  else if (!npc.schedule) rest(npc, 2 + 5 * Math.random())
  position.y = world.height(position.x, position.z)
  return speed
}

function stepAround(world: World, npc: Npc, dirX: number, dirZ: number, dt: number): number {
  npc.detour -= dt
  if (npc.detour > 0 && stepTo(world, npc, npc.way, dt)) return detoured(npc, dt)
  const straight = Math.atan2(dirX, dirZ)
  for (const turn of STEER) {
    const way = straight + turn * npc.side
    if (!stepTo(world, npc, way, dt)) continue
    if (turn === 0) {
      npc.stuck = 0
      return STROLL
    }
    if (turn < 0) npc.side = -npc.side
    npc.way = way
    npc.detour = DETOUR
    return detoured(npc, dt)
  }
  if (!npc.schedule) {
    rest(npc, 2)
    return 0
  }
  npc.stuck += dt
  isStuck(npc)
  return 0
}

/** Whether there was room. */
function stepTo(world: World, npc: Npc, yaw: number, dt: number): boolean {
  const { root } = npc.ch
  const x = root.position.x + STROLL * dt * Math.sin(yaw)
  const z = root.position.z + STROLL * dt * Math.cos(yaw)
  if (world.blocked(x, z, npc) || crowdsPlayer(world, root.position, x, z)) return false
  root.position.x = x
  root.position.z = z
  turnTowards(root, yaw, TURN.stroll * dt)
  return true
}

function detoured(npc: Npc, dt: number): number {
  npc.stuck += 0.4 * dt
  return isStuck(npc) ? 0 : STROLL
}

/** Whoever is too close already may still step away. */
function crowdsPlayer({ player }: World, from: THREE.Vector3, x: number, z: number): boolean {
  if (!player) return false
  const { position } = player.root
  const away = Math.hypot(position.x - x, position.z - z)
  return away < MANNERS && away < Math.hypot(position.x - from.x, position.z - from.z)
}

/** Whoever keeps hours stays where it is until the next one. */
function isStuck(npc: Npc): boolean {
  if (npc.stuck <= PATIENCE) return false
  const { x, z } = npc.ch.root.position
  const slot = npc.target?.slot
  rest(npc, 2 + 3 * Math.random())
  if (slot) npc.target = { x, z, slot }
  return true
}

function rest(npc: Npc, seconds: number): void {
  npc.target = null
  npc.wait = seconds
  npc.stuck = 0
}
