/** The creature that walks behind the player, or carries them. */
import { type Creature, createCreature, displayScale } from '../../engine/creatures.ts'
import { freeFigure } from '../../engine/dispose.ts'
import { companionGone, dissolveAsCompanion } from '../../engine/materials/dissolve.ts'
import { sendForCreature } from '../../engine/models.ts'
import type { Monster } from '../../logic/monster.ts'
import type { World } from './base.ts'
import { slope } from './cameras.ts'
import { rest } from './resting.ts'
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
/** Where the camera stands lower, as on upright phones and above all in a talk, smaller ones are in the way, too. */
const TALL_UPRIGHT = 0.7
const TALL_IN_TALK = 0.4
/** Metres around the middle of a large companion that hide what is behind it. */
const GIRTH = 0.75
/** Head, horns and wings, as a part of its height. */
const CREST = 1.5
/** From where on people have to be seen, in metres above their feet. */
const KNEES = 0.3
/** How far it dissolves where there is no room to step aside, and by how much in a second. */
const GONE = 0.8
const GOING = 4

/** Makes it match the companion or the mount. */
export function refreshFollower(world: World): void {
  const { mount, save, scene, game } = world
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

  sendForCreature(lead.id, 'now')
  const c = createCreature(lead.id, { outline: game.quality.outlines, shiny })
  c.root.scale.setScalar(displayScale(lead.id, 'world'))
  // its model may still be on its way
  void Promise.resolve(c.ready).then(() => dissolveAsCompanion(c.root))
  scene.add(c.root)
  world.follower = { id: lead.id, shiny, c }
  standBehind(world)
  world.measureSeat()
}

export function leadOf({ mount, save }: World): Monster | undefined {
  const { team, companion } = save
  if (mount) return team.find(({ uid }) => uid === mount.uid) ?? mount.m
  return team.find(({ uid, hp }) => uid === companion && hp > 0) ?? team.find(({ hp }) => hp > 0) ?? team[0]
}

/** Puts it right behind the player, or beside them when it is large or they have just come out of a door. */
export function standBehind(world: World): void {
  const { follower, player } = world
  if (!follower || !player) return
  const { position, rotation } = player.root
  for (const aside of walksBeside(world) ? [-1.3, 1.3, 0] : [0, -1.3, 1.3, 0]) {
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
  else if (!rest(world, dt)) follow(world, dt)
  const goal = !mount && !world.photo && hidesSomebody(world) ? GONE : 0
  const missing = goal - companionGone.value
  companionGone.value += Math.sign(missing) * Math.min(Math.abs(missing), GOING * dt)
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
  if (walksBeside(world)) giveView(world, position, Math.min(1, SIDESTEP * dt))
  c.setMoving(pace)
  position.y += (world.height(position.x, position.z) - position.y) * Math.min(1, RISE * dt)
  if (distance > BESIDE) turnTowards(c.root, Math.atan2(dx, dz), TURN * dt)
}

const heightOf = ({ bodyTop = 1, root }: Creature): number => bodyTop * root.scale.y

const isTall = ({ follower, cam }: World): boolean =>
  heightOf(follower!.c) > (cam.talk.npc ? TALL_IN_TALK : TALL)

/** Under the low camera of an upright phone also smaller ones, which hide legs at most and so needn't dissolve. */
const walksBeside = (world: World): boolean =>
  isTall(world) || (heightOf(world.follower!.c) > TALL_UPRIGHT && slope(world) < world.cam.pitch)

/** Steps out of the line from the camera to the player, and to whoever talks with them. */
function giveView(world: World, position: THREE.Vector3, share: number): void {
  const { cam, player } = world
  const { x, z } = player!.root.position
  const { npc, yaw } = cam.talk
  const heading = npc ? yaw : cam.yaw
  const [towardsX, towardsZ] = [Math.sin(heading), Math.cos(heading)]
  const asideOf = (at: THREE.Vector3) => (at.x - x) * towardsZ - (at.z - z) * towardsX
  const aheadOf = (at: THREE.Vector3) => (at.x - x) * towardsX + (at.z - z) * towardsZ
  const aside = asideOf(position)
  const partner = npc ? asideOf(npc.ch.root.position) : 0
  // away from the partner, if there is one
  const side = (partner || -aside) < 0 ? 1 : -1
  const nearest = npc ? Math.min(0, aheadOf(npc.ch.root.position)) - GIRTH : 0
  if (aheadOf(position) < nearest || aside * side > ASIDE || aside * side < -Math.abs(partner) - ASIDE) return
  const step = (side * ASIDE - aside) * share
  const to = { x: position.x + step * towardsZ, z: position.z - step * towardsX }
  // out of what it stands in there is always a way
  if (!world.blocked(to.x, to.z) || world.blocked(position.x, position.z)) Object.assign(position, to)
}

/** Whether the camera can't see the player, or whoever talks with them, for a large companion. */
function hidesSomebody(world: World): boolean {
  if (!isTall(world)) return false
  const { follower, player, cam, camera } = world
  const { c } = follower!
  const height = heightOf(c)
  const { position: eye } = camera
  for (const figure of [player!, cam.talk.npc?.ch]) {
    if (!figure) continue
    const { x, y, z } = figure.root.position
    const [dx, dz] = [x - eye.x, z - eye.z]
    const [atX, atZ] = [c.root.position.x - eye.x, c.root.position.z - eye.z]
    const along = (atX * dx + atZ * dz) / (dx * dx + dz * dz)
    const sight = eye.y + along * (y + KNEES - eye.y)
    const isBetween = along > 0 && along < 1 && sight < c.root.position.y + CREST * height
    if (isBetween && Math.hypot(atX - along * dx, atZ - along * dz) < GIRTH) return true
  }
  return false
}
