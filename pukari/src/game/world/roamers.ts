/** Wild creatures that roam their meadows in plain sight. */
import { createRng, type Rng } from '../../core/rng.ts'
import { LAST_REGION } from '../../data/regions.ts'
import { SPECIES, type Species, type SpeciesId } from '../../data/species.ts'
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { freeFigure } from '../../engine/dispose.ts'
import { isOn } from '../../logic/cheats.ts'
import { levelRange, type Pool, regionPool } from '../../logic/encounters.ts'
import type { Layout } from '../../logic/layout.ts'
import { canFight } from '../common.ts'
import type { World } from './base.ts'
import type { WildRoamer } from './creatures.ts'
import { freeSpot } from './routines.ts'
import { turnTowards } from './turning.ts'

/** Metres to the player: it notices, calms down, and touches. */
const NOTICES = 7
const CALMS = 10
const TOUCHES = 1.2
/** Metres per second. */
const SPEED = { flee: 4.5, charge: 3.2, stroll: 1.3 }
/** Parts of its home's radius beyond which it never goes. */
const LEASH = 2.2
/** Seconds after a charge. */
const RECOVERY = 8
/** Parts of what can be seen. */
const VISIBLE = 0.6

const REACTIONS: Readonly<Record<Species['behavior'], WildRoamer['state']>> = {
  shy: 'flee',
  aggressive: 'charge',
  curious: 'watch',
  playful: 'watch',
  sleepy: 'idle',
}

/** Another arrangement with every visit. */
export function spawnWild(world: World, region: number, { grass }: Layout): void {
  const pool = regionPool(region, 'grass')
  if (pool.length === 0 || grass.length === 0) return
  const rng = createRng(`wild:${region}:${Date.now()}`)
  const count = Math.max(3, Math.round(7 * world.game.quality.vegetation))
  for (let i = 0; i < count; i++) {
    const meadow = grass[i % grass.length]!
    const id = pick(pool, rng)
    const across = (rng.next() - 0.5) * meadow.w
    const along = (rng.next() - 0.5) * meadow.d
    // out of a tree or a pond it would never find
    const { x, z } = freeSpot(world, meadow.x + across, meadow.z + along)
    const lv = rng.int(...levelRange(Math.min(LAST_REGION, region)))
    const g = rng.next() < 0.5 ? 'w' : 'm'
    const wait = 3 * rng.next()
    const c = createCreature(id, { outline: false })
    c.root.scale.setScalar(displayScale(id, 'world'))
    c.root.position.set(x, world.height(x, z), z)
    world.scene.add(c.root)
    const home = { x: meadow.x, z: meadow.z, r: 0.45 * Math.max(meadow.w, meadow.d) }
    const { behavior } = SPECIES[id]
    world.wild.push({ id, c, lv, g, home, target: null, wait, behavior, state: 'idle', cooldown: 0 })
  }
}

function pick(pool: Pool, rng: Rng): SpeciesId {
  let rest = rng.next() * pool.reduce((sum, [, weight]) => sum + weight, 0)
  for (const [id, weight] of pool) {
    rest -= weight
    if (rest <= 0) return id
  }
  return pool[0]![0]
}

export function updateWild(world: World, dt: number, active: boolean): void {
  const { player, wild, game, save } = world
  if (!player) return
  const { position } = player.root
  const reach = VISIBLE * game.quality.drawDistance
  const fights = canFight(save)
  for (const roamer of wild) {
    const { c } = roamer
    const here = c.root.position
    const dx = position.x - here.x
    const dz = position.z - here.z
    const d = Math.hypot(dx, dz) || 1
    roamer.cooldown -= dt
    if (active && d < NOTICES && roamer.cooldown < 0) roamer.state = REACTIONS[roamer.behavior]
    else if (d > CALMS) roamer.state = 'idle'
    if (!fights && roamer.state === 'charge') roamer.state = 'watch'

    if (roamer.state === 'charge' && d < TOUCHES) {
      // whoever is busy or wants no encounters has it waiting at their feet, not running on the spot
      roamer.state = 'watch'
      if (active) roamer.cooldown = RECOVERY
      if (active && !isOn(save, 'noenc')) {
        game.encounterFromWild(roamer)
        return
      }
    }
    const speed = act(world, roamer, dx / d, dz / d, dt)
    here.y += (world.height(here.x, here.z) - here.y) * Math.min(1, 10 * dt)
    c.root.visible = d < reach
    c.setMoving(speed)
    c.update(dt)
  }
}

/** `dirX` and `dirZ` point to the player. Gives the speed of this frame. */
function act(world: World, roamer: WildRoamer, dirX: number, dirZ: number, dt: number): number {
  switch (roamer.state) {
    case 'flee':
      return move(world, roamer, -dirX, -dirZ, SPEED.flee, dt)
    case 'charge':
      return move(world, roamer, dirX, dirZ, SPEED.charge, dt)
    case 'watch':
      turnTowards(roamer.c.root, Math.atan2(dirX, dirZ), 5 * dt)
      if (roamer.behavior === 'playful' && Math.random() < 0.5 * dt) roamer.c.play('happy', 0.8)
      return 0
    case 'idle':
      return stroll(world, roamer, dt)
  }
}

function stroll(world: World, roamer: WildRoamer, dt: number): number {
  const { c, home, target } = roamer
  if (!target) {
    roamer.wait -= dt
    if (roamer.wait < 0) {
      const offset = () => home.r * (2 * Math.random() - 1)
      roamer.target = { x: home.x + offset(), z: home.z + offset() }
    } else if (roamer.behavior === 'sleepy' && !c.action) c.play('sleep', 3)
    return 0
  }
  const { x, z } = c.root.position
  const d = Math.hypot(target.x - x, target.z - z)
  if (d < 0.5) {
    roamer.target = null
    roamer.wait = 2 + 4 * Math.random()
    return 0
  }
  return move(world, roamer, (target.x - x) / d, (target.z - z) / d, SPEED.stroll, dt)
}

/** Whoever can't go on stands: one that flees cowers, one that charges glares. */
function move(
  world: World,
  roamer: WildRoamer,
  dirX: number,
  dirZ: number,
  speed: number,
  dt: number,
): number {
  const { c, home } = roamer
  const { position } = c.root
  const x = position.x + dirX * speed * dt
  const z = position.z + dirZ * speed * dt
  if (Math.hypot(x - home.x, z - home.z) > LEASH * home.r || world.blocked(x, z)) {
    roamer.target = null
    if (roamer.state === 'charge') turnTowards(c.root, Math.atan2(dirX, dirZ), 8 * dt)
    return 0
  }
  position.x = x
  position.z = z
  turnTowards(c.root, Math.atan2(dirX, dirZ), 8 * dt)
  return speed
}

/** After its battle. */
export function removeWild({ wild }: World, roamer: WildRoamer): void {
  const at = wild.indexOf(roamer)
  // a defeat has taken the whole region away
  if (at < 0) return
  wild.splice(at, 1)
  freeFigure(roamer.c)
}
