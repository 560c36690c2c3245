/** One frame of the world, in the order in which everything depends on each other. */
import { globalUniforms } from '../../engine/materials.ts'
import type { World } from './base.ts'
import { pulseBeacons } from './beacons.ts'
import { updateBystanders } from './bystanders.ts'
import { cineCamera, photoCamera, updateCamera } from './cameras.ts'
import { cheatLook } from './cheat-look.ts'
import { checkEncounters } from './encounters.ts'
import { updateFollower } from './follower.ts'
import type { WorldInput } from './game.ts'
import { holdFlight } from './mounts.ts'
import { movePlayer } from './movement.ts'
import { updateWild } from './roamers.ts'
import { updateNPCs } from './routines.ts'
import { hearSteps } from './steps.ts'
import { findNear } from './things.ts'
import { checkAutoTriggers, checkTrainerSight } from './triggers.ts'

export function update(world: World, dt: number, input: WorldInput, active: boolean): number | undefined {
  const { player, current } = world
  if (!current || !player) return
  const t = globalUniforms.uTime.value

  let speed = 0
  if (active) speed = movePlayer(world, dt, input)
  else if (!world.mount) player.setLocomotion(0)
  if (world.lift !== undefined && world.mount) speed = holdFlight(world)
  player.update(dt)
  cheatLook(world, dt)
  updateFollower(world, dt, speed)
  hearSteps(world, speed)

  updateNPCs(world, dt)
  updateWild(world, dt, active)
  for (const puzzle of world.puzzles) puzzle.update(dt)
  for (const extra of world.extras) extra.update(dt)
  pulseBeacons(world, t)

  moveCamera(world, dt, input, active)
  updateBystanders(world, dt)
  // after the camera: only what it sees now is drawn
  animatePlace(world, t, dt)

  world.near = active ? findNear(world) : null
  if (active) meet(world, speed)
  return speed
}

function moveCamera(world: World, dt: number, input: WorldInput, active: boolean): void {
  const look = input.takeCamera()
  if (world.photo) photoCamera(world, look)
  else if (world.cine) cineCamera(world, dt)
  else updateCamera(world, dt, active ? look : STILL)
}

const STILL = { x: 0, y: 0, zoom: 0 } as const

function animatePlace({ current, player, camera, game }: World, t: number, dt: number): void {
  if (current?.type === 'region') {
    current.map.night = game.sky.night
    current.map.update(t, dt, camera, player!.root.position)
  }
  if (current?.type !== 'interior') return
  for (const animate of current.interior.animators) animate(t)
  camera.updateWorldMatrix(true, false)
  current.interior.covers.update(camera, dt)
}

/** What the player's steps set off. */
function meet(world: World, speed: number): void {
  const { game, player, puzzles } = world
  const { x, z } = player!.root.position
  for (const puzzle of puzzles) {
    const result = puzzle.step(x, z)
    if (result) game.onPuzzleResult(puzzle, result)
  }
  if (speed > 0) checkEncounters(world)
  checkTrainerSight(world)
  checkAutoTriggers(world)
}
