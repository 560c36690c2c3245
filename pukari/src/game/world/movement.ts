/** How the player walks, runs, rides and swims. */
import { THREE } from '../../engine/three.ts'
import { isOn } from '../../logic/cheats.ts'
import { HALF } from '../../logic/layout.ts'
import { RIDE_SPEED, SURF_SPEED } from '../../logic/ride.ts'
import { FREE, WATER, type WalkGrid } from '../../logic/walkgrid.ts'
import type { World } from './base.ts'
import { keepTurn } from './cameras.ts'
import type { WorldInput } from './game.ts'
import { PERSON } from './ground.ts'
import { saddle, setMount } from './mounts.ts'
import type { Npc } from './npc.ts'
import { rescue } from './rescue.ts'
import { angDiff, turnTowards } from './turning.ts'

/** Metres per second. */
const WALK_SPEED = 4
const RUN_SPEED = 7.2
const TURBO = 2
/** A stick that is hardly touched moves nobody. */
const DEAD_ZONE = 0.05
/** Shares of what is missing, each second. */
const TURN = 12
const RISE = 18
const CAMERA_SWING = 0.8

/** Around the feet, so that no arm goes through a wall. */
const RING = Array.from({ length: 8 }, (_, k) => ({
  x: 0.32 * Math.cos((k * Math.PI) / 4),
  z: 0.32 * Math.sin((k * Math.PI) / 4),
}))
/** Metres from the middle to the edge that leads the way, where there is no room for the whole ring. */
const EDGE = 0.228
/** Whoever walks straighter than this against a wall stands still. */
const LEAST_SLIDE = 0.08
/** Metres to either side at which a way round is looked for, the nearest first, and ahead from there. */
const ROUND = [0.35, -0.35, 0.7, -0.7, 1.05, -1.05] as const
const AHEAD = 0.7
/** Share of the speed that is left beside somebody. */
const SIDEWAYS = 0.8
/** From the water to where one sets foot on land. */
const LANDING = 1.2
/** How deep a swimmer lies in the water. */
const DRAUGHT = 0.25
/** Above the region's water level, where no surface is drawn. */
const UNSEEN_SURFACE = 0.15
const GHOST_LIMIT = HALF - 6

const SKY = 40
const ray = new THREE.Raycaster(new THREE.Vector3(0, SKY, 0), new THREE.Vector3(0, -1, 0), 0, 2 * SKY)
const hits: THREE.Intersection[] = []

export function groundAt(world: World, x: number, z: number): number {
  return world.mount?.mode === 'surf' ? floatingAt(world, x, z) : world.height(x, z)
}

/** Where somebody in the water floats, and the ground wherever that is higher. */
export function floatingAt(world: World, x: number, z: number): number {
  const ground = world.height(x, z)
  if (world.current?.type !== 'region') return ground
  const surface = waterAt(world, x, z)
  const floating = surface === null ? world.current.layout.waterLevel + UNSEEN_SURFACE : surface - DRAUGHT
  return Math.max(ground, floating)
}

/** Rivers lie above lakes and the sea, so only the surface itself knows its height. */
export function waterAt({ current }: World, x: number, z: number): number | null {
  if (current?.type !== 'region') return null
  ray.ray.origin.x = x
  ray.ray.origin.z = z
  hits.length = 0
  ray.intersectObjects(current.map.surfaces, false, hits)
  return hits[0]?.point.y ?? null
}

export function movePlayer(world: World, dt: number, input: WorldInput): number {
  const { player } = world
  if (!player || !world.current) return 0
  rescue(world)
  const push = Math.min(1, Math.hypot(input.move.x, input.move.y))
  const speed = push < DEAD_ZONE ? 0 : advance(world, dt, input, push)

  followGround(world, dt)
  if (world.mount) {
    // only once, or no gesture would ever be seen on a mount
    if (player.target !== 'ride') player.hold('ride')
  } else {
    if (player.target === 'ride') player.hold('idle')
    player.setLocomotion(speed)
  }
  return speed
}

/** `push` is how far the stick is pushed. Returns the speed, 0 where nothing gives way. */
function advance(world: World, dt: number, input: WorldInput, push: number): number {
  const { player, cam, game } = world
  const { move } = input
  keepTurn(world)
  const heading = cam.yaw + Math.atan2(move.x, move.y)
  turnTowards(player!.root, heading, TURN * dt)

  const wanted = topSpeed(world, input) * push
  // what a wall takes away counts neither as speed nor as steps
  const speed = wanted * take(world, Math.sin(heading), Math.cos(heading), wanted * dt)
  if (speed === 0) return 0
  const step = speed * dt
  world.metresSinceCheck += step
  game.onSteps(step)
  if (game.settings.get('camAuto') && move.y < -0.3) {
    cam.yaw += angDiff(player!.root.rotation.y + Math.PI, cam.yaw) * dt * CAMERA_SWING
  }
  return speed
}

function topSpeed({ mount, game, save }: World, input: WorldInput): number {
  const { settings } = game
  const runs = input.held('run') !== settings.get('autoRun')
  const onFoot = runs ? RUN_SPEED : WALK_SPEED
  const speed = mount ? (mount.mode === 'surf' ? SURF_SPEED : RIDE_SPEED) : onFoot
  return speed * settings.get('walkSpeed') * (isOn(save, 'turbo') ? TURBO : 1)
}

/** Goes there, or slides along whatever is in the way. Returns the share of the step that was possible. */
function take(world: World, dx: number, dz: number, step: number): number {
  const { position } = world.player!.root
  const { x, z } = position
  const fits = testFor(world, x, z)
  const toX = x + dx * step
  const toZ = z + dz * step
  if (fits(world, toX, toZ, dx, dz)) {
    position.x = toX
    position.z = toZ
    return 1
  }
  if (fits === swims && land(world, x + dx * LANDING, z + dz * LANDING)) return 0
  if (Math.abs(dx) > LEAST_SLIDE && fits(world, toX, z, dx, dz)) {
    position.x = toX
    return Math.abs(dx)
  }
  if (Math.abs(dz) > LEAST_SLIDE && fits(world, x, toZ, dx, dz)) {
    position.z = toZ
    return Math.abs(dz)
  }
  return passRound(world, fits, dx, dz, step)
}

/** Goes sideways where somebody or a corner ends so soon that the way ahead is free beside it. */
function passRound(world: World, fits: Test, dx: number, dz: number, step: number): number {
  const { position } = world.player!.root
  const { x, z } = position
  for (const aside of ROUND) {
    const besideX = x + aside * dz
    const besideZ = z - aside * dx
    const wayX = Math.sign(aside) * dz
    const wayZ = -Math.sign(aside) * dx
    const leadsOn =
      fits(world, besideX + AHEAD * dx, besideZ + AHEAD * dz, dx, dz) &&
      fits(world, besideX, besideZ, wayX, wayZ) &&
      fits(world, x + wayX * step, z + wayZ * step, wayX, wayZ)
    if (!leadsOn) continue
    position.x = x + wayX * step
    position.z = z + wayZ * step
    return SIDEWAYS
  }
  return 0
}

/** Whether the player can be at x, z, coming along dx, dz. */
type Test = (world: World, x: number, z: number, dx: number, dz: number) => boolean

function testFor({ current, mount, save }: World, x: number, z: number): Test {
  if (current?.type !== 'region') return edgesFit
  if (mount?.mode === 'surf') return swims
  if (!mount && isOn(save, 'ghost')) return haunts
  // whoever already touches something must be able to walk away from it
  return ringIsFree(current.map.grid, x, z) ? bodyFits : edgesFit
}

const edgesFit: Test = (world, x, z, dx, dz) =>
  isOpen(world, x, z) &&
  isOpen(world, x + EDGE * Math.sign(dx), z) &&
  isOpen(world, x, z + EDGE * Math.sign(dz))

const bodyFits: Test = (world, x, z) =>
  world.current?.type === 'region' && ringIsFree(world.current.map.grid, x, z) && isOpen(world, x, z)

const haunts: Test = ({ current }, x, z) =>
  current?.type === 'region' &&
  Math.max(Math.abs(x), Math.abs(z)) <= GHOST_LIMIT &&
  current.map.grid.at(x, z) !== WATER

const swims: Test = (world, x, z) => {
  const { current } = world
  if (current?.type !== 'region' || current.map.grid.at(x, z) !== WATER) return false
  const someone = personAt(world, x, z)
  return !someone || someone === personHere(world)
}

/** Whoever has come too close doesn't hold the player. */
const isOpen = (world: World, x: number, z: number) => !world.blocked(x, z, personHere(world))

function personHere(world: World): Npc | undefined {
  const { x, z } = world.player!.root.position
  return personAt(world, x, z)
}

function personAt({ npcs }: World, x: number, z: number): Npc | undefined {
  for (const npc of npcs) {
    const { position } = npc.ch.root
    if (Math.hypot(position.x - x, position.z - z) < PERSON) return npc
  }
  return undefined
}

function ringIsFree(grid: WalkGrid, x: number, z: number): boolean {
  for (const point of RING) if (grid.at(x + point.x, z + point.z) !== FREE) return false
  return true
}

function land(world: World, x: number, z: number): boolean {
  if (world.blocked(x, z)) return false
  const { position } = world.player!.root
  position.x = x
  position.z = z
  setMount(world, null)
  world.game.ui.toast('Du gehst an Land.', '🌊')
  return true
}

function followGround(world: World, dt: number): void {
  const { player, mount, follower } = world
  const { position } = player!.root
  const ground = world.groundAt(position.x, position.z)
  // rises and sinks with the creature below, or a rider would sink into its back uphill
  if (mount && follower) position.y += ground - follower.c.root.position.y
  position.y += (ground + saddle(world) - position.y) * Math.min(1, RISE * dt)
}
