/** The creature that walks behind the player, or carries them. */
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { freeFigure } from '../../engine/dispose.ts'
import type { Monster } from '../../logic/monster.ts'
import type { World } from './base.ts'
import { turnTowards } from './turning.ts'

/** Metres from the player to the creature that follows. */
const BEHIND = 1.4
/** It sets off beyond the one and stops at the other. */
const SETS_OFF = 1.7
const STOPS = 1.5
/** Too near to tell where the player is. */
const BESIDE = 0.3
/** Shares of what is missing, each second. */
const HURRY = 4
const RISE = 10
const TURN = 6
const SIDESTEP = 3
const MOUNTED_GAIT = 0.6
/** Metres of height from which on it would hide the player, and metres to the side that it keeps then. */
const TALL = 0.95
const ASIDE = 1.3

/** Makes it match the companion or the mount. */
export function refreshFollower(world: World): void {
  const { mount, save, scene, game, player } = world
  const isFit = (m: Monster) => m.uid === mount?.uid && m.hp > 0
  if (mount?.mode === 'ride' && !save.team.some(isFit)) world.mount = null

  const lead = leadOf(world)
  const shiny = lead?.shiny === true
  if (lead && world.follower?.id === lead.id && world.follower.shiny === shiny) {
    world.measureSeat()
    return
  }
  if (world.follower) freeFigure(world.follower.c)
  world.follower = null
  if (!lead) return

  const c = createCreature(lead.id, { outline: game.quality.outlines, shiny })
  c.root.scale.setScalar(displayScale(lead.id, 'world'))
  if (player) {
    const { x, y, z } = player.root.position
    c.root.position.set(x - 1.2, y, z + 1.2)
  }
  scene.add(c.root)
  world.follower = { id: lead.id, shiny, c }
  world.measureSeat()
}

function leadOf({ mount, save }: World): Monster | undefined {
  const { team, companion } = save
  if (mount) return team.find(({ uid }) => uid === mount.uid) ?? mount.m
  return team.find(({ uid, hp }) => uid === companion && hp > 0) ?? team.find(({ hp }) => hp > 0) ?? team[0]
}

/** Puts it right behind the player, or beside them when they have just come out of a door. */
export function standBehind(world: World): void {
  const { follower, player } = world
  if (!follower || !player) return
  const { position, rotation } = player.root
  for (const aside of [0, -1.3, 1.3, 0]) {
    const x = position.x - BEHIND * Math.sin(rotation.y + aside)
    const z = position.z - BEHIND * Math.cos(rotation.y + aside)
    follower.c.root.position.set(x, position.y, z)
    if (!world.blocked(x, z)) return
  }
}

/** Moves and animates it; `speed` is the player's. */
export function updateFollower(world: World, dt: number, speed: number): void {
  const { follower, player, mount } = world
  if (!follower || !player) return
  if (mount) carry(world, speed)
  else follow(world, dt)
  follower.c.update(dt)
}

function carry(world: World, speed: number): void {
  const { c } = world.follower!
  const { position, rotation } = world.player!.root
  const { x, z } = position
  c.root.position.set(x, world.groundAt(x, z) + (world.lift ?? 0), z)
  c.root.rotation.y = rotation.y
  c.setMoving(MOUNTED_GAIT * speed)
}

function follow(world: World, dt: number): void {
  const { c } = world.follower!
  const { position } = c.root
  const goal = world.player!.root.position
  const dx = goal.x - position.x
  const dz = goal.z - position.z
  const distance = Math.hypot(dx, dz)
  const pace = distance > SETS_OFF ? (distance - STOPS) * HURRY : 0
  const share = Math.min(1, pace * dt)
  position.x += dx * share
  position.z += dz * share
  if ((c.bodyTop ?? 1) * c.root.scale.y > TALL) giveView(world, position, Math.min(1, SIDESTEP * dt))
  c.setMoving(pace)
  position.y += (world.height(position.x, position.z) - position.y) * Math.min(1, RISE * dt)
  if (distance > BESIDE) turnTowards(c.root, Math.atan2(dx, dz), TURN * dt)
}

/** Steps out of the line from the camera to the player. */
function giveView(world: World, position: THREE.Vector3, share: number): void {
  const { cam, player } = world
  const { x, z } = player!.root.position
  const [towardsX, towardsZ] = [Math.sin(cam.yaw), Math.cos(cam.yaw)]
  const dx = position.x - x
  const dz = position.z - z
  const aside = dx * towardsZ - dz * towardsX
  if (dx * towardsX + dz * towardsZ < 0 || Math.abs(aside) > ASIDE) return
  const step = (aside < 0 ? -1 : 1) * (ASIDE - Math.abs(aside)) * share
  const to = { x: position.x + step * towardsZ, z: position.z - step * towardsX }
  if (!world.blocked(to.x, to.z)) Object.assign(position, to)
}
