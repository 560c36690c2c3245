/** Where the companion waits while the player stands: beside them and in the picture, however narrow it is. */
import { THREE } from '../../engine/three.ts'
import type { Spot } from '../../logic/layout.ts'
import type { World } from './base.ts'
import type { Follower } from './creatures.ts'
import { turnTowards } from './turning.ts'

/** Seconds until it looks for a better place, and again. */
const PATIENCE = 0.6
/** Metres per second, and share of what is missing to a turn. */
const PACE = 2.2
const TURN = 6
const ARRIVED = 0.05
/** Metres by which the player has to move. */
const STEP = 0.02
/** Tails and wing tips may leave the picture: so much of half its length counts, and so many metres at most. */
const BODY = 0.8
const GREATEST = 0.95
/** Half the player's width, with some air. */
const ELBOW = 0.4
/** Metres behind the player, as the camera sees it, that are tried. */
const BEHIND = [0.2, 0.7, 1.2, 1.7, 2.2, 2.7] as const
/** Parts of it that have to be seen, from the best on: in a room the camera is close. */
const SEEN = [1, 0.7, 0.45] as const
/** Metres to the player on the way. */
const MANNERS = 1.1
/** Lower ones may sit before the player's feet, in metres. */
const LOW = 0.95

const box = new THREE.Box3()
const size = new THREE.Vector3()
const corner = new THREE.Vector3()

/** Moves it while the player stands; false when it should follow as usual. */
export function rest(world: World, dt: number): boolean {
  const follower = world.follower!
  const { x, z } = world.player!.root.position
  follower.rest ??= { x, z, still: 0, spot: null, girth: 0 }
  const state = follower.rest
  // walked on, or was taken elsewhere
  const hasMoved = Math.hypot(x - state.x, z - state.z) > STEP
  if (hasMoved || world.cine || world.cam.talk.npc) {
    state.x = x
    state.z = z
    state.still = 0
    state.spot = null
    return false
  }
  state.still += dt
  // whoever takes a photo has arranged everybody
  if (state.still > PATIENCE && !world.photo) {
    state.still = 0
    state.girth ||= girthOf(follower)
    const { position } = follower.c.root
    if (!isWell(world, state.spot ?? position, state.girth)) state.spot = findSpot(world) ?? state.spot
  }
  if (!state.spot) return false
  goTo(world, state.spot, dt)
  return true
}

function girthOf({ c: { root } }: Follower): number {
  const { y } = root.rotation
  root.rotation.y = 0
  root.updateMatrixWorld(true)
  box.setFromObject(root).getSize(size)
  root.rotation.y = y
  return box.isEmpty() ? 0 : Math.min(GREATEST, (BODY * Math.max(size.x, size.z)) / 2)
}

function findSpot(world: World): Spot | null {
  const { girth } = world.follower!.rest!
  for (const share of SEEN) {
    const spot = nearestSpot(world, share * girth)
    if (spot) return spot
  }
  return null
}

function nearestSpot(world: World, girth: number): Spot | null {
  const { player, follower, cam } = world
  const { position } = follower!.c.root
  const { x, z } = player!.root.position
  const [awayX, awayZ] = [-Math.sin(cam.yaw), -Math.cos(cam.yaw)]
  const aside = girth + ELBOW
  let best: Spot | null = null
  let least = Number.POSITIVE_INFINITY
  for (const behind of BEHIND) {
    for (const side of [aside, -aside]) {
      const spot = { x: x + behind * awayX - side * awayZ, z: z + behind * awayZ + side * awayX }
      const way = Math.hypot(spot.x - position.x, spot.z - position.z)
      if (way >= least || !isWell(world, spot, girth) || !isFree(world, position, spot)) continue
      best = spot
      least = way
    }
  }
  return best
}

/** Whether it can be seen there, and neither hides the player nor is hidden by them. */
function isWell({ player, follower, camera, cam, game }: World, { x, z }: Spot, girth: number): boolean {
  const { bodyTop = 1, root } = follower!.c
  const height = bodyTop * root.scale.y
  const [dx, dz] = [x - player!.root.position.x, z - player!.root.position.z]
  const aside = Math.abs(dx * Math.cos(cam.yaw) - dz * Math.sin(cam.yaw))
  const isBefore = dx * Math.sin(cam.yaw) + dz * Math.cos(cam.yaw) > 0
  if (aside < girth + ELBOW - 0.1 && !(isBefore && height < LOW)) return false

  camera.updateMatrixWorld()
  const { left, right } = game.ui.free()
  for (const side of [-girth, girth]) {
    corner.set(x + side * Math.cos(cam.yaw), root.position.y, z - side * Math.sin(cam.yaw)).project(camera)
    const across = (1 + corner.x) / 2
    if (across < left || across > right || Math.abs(corner.y) > 1) return false
  }
  return true
}

/** There and on the way, which doesn't lead through the player. */
function isFree(world: World, from: Spot, to: Spot): boolean {
  const player = world.player!.root.position
  for (const share of [0.2, 0.4, 0.6, 0.8, 1]) {
    const x = from.x + (to.x - from.x) * share
    const z = from.z + (to.z - from.z) * share
    if (world.blocked(x, z) || Math.hypot(x - player.x, z - player.z) < MANNERS) return false
  }
  return true
}

function goTo(world: World, spot: Spot, dt: number): void {
  const { c } = world.follower!
  const { position } = c.root
  const player = world.player!.root.position
  const [dx, dz] = [spot.x - position.x, spot.z - position.z]
  const way = Math.hypot(dx, dz)
  const isThere = way < ARRIVED
  const step = isThere ? 0 : Math.min(1, (PACE * dt) / way)
  position.x += dx * step
  position.z += dz * step
  position.y = world.height(position.x, position.z)
  c.setMoving(isThere ? 0 : PACE)
  const towards = isThere ? Math.atan2(player.x - position.x, player.z - position.z) : Math.atan2(dx, dz)
  turnTowards(c.root, towards, Math.min(1, TURN * dt))
}
