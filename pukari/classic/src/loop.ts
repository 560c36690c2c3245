/** One frame after the other: input, walking, what is near, picture and melody. */
import { HABITAT_RADIUS, HABITATS } from './data/places.ts'
import { gamepadPoll, stick } from './input/gamepad.ts'
import { joystick } from './input/joystick.ts'
import { isRunning, keyVector } from './input/keyboard.ts'
import { drawMinimap } from './minimap.ts'
import { nearest } from './rules/nearby.ts'
import { directionToNext } from './rules/progress.ts'
import { collidersOf, stepInCave, stepOutside } from './rules/walk.ts'
import type { Scene } from './scene/scene.ts'
import { findWild } from './screens/battle.ts'
import { settleOther } from './screens/saves.ts'
import { $, hideOldMessage, persist } from './shell.ts'
import { soundtrack } from './sound.ts'
import { forest, game, notePosition } from './state.ts'

const colliders = collidersOf(forest)

/** Metres a second. */
const SPEED = 7
const RUN = 1.45
/** A stick that is barely touched doesn't count. */
const LEAST = 0.12
/** Seconds of walking until the place is saved and somebody may turn up. */
const STRIDE = 1.8

let walked = 0

function walk(dt: number): void {
  const { player, cave, controls } = game
  player.moving = false
  if (game.state !== 'world') return
  const keys = keyVector()
  const dx = keys.x + joystick.x + stick.x
  const dz = keys.y + joystick.y + stick.y
  const length = Math.hypot(dx, dz)
  if (length <= LEAST) return

  const running = isRunning()
  const step = (SPEED * controls.speed * (running ? RUN : 1) * dt) / length
  Object.assign(
    player,
    cave ? stepInCave(player, dx * step, dz * step) : stepOutside(player, dx * step, dz * step, colliders),
  )
  player.turn = Math.atan2(dx, dz)
  player.phase += dt * (running ? 17 : 11)
  player.moving = true
  walked += dt
  if (walked <= STRIDE) return
  walked = 0
  endStride()
}

function endStride(): void {
  if (game.cave) {
    if (Math.random() < 0.3) findWild(game.cave.type)
    return
  }
  notePosition()
  persist()
  const { x, z } = game.save
  const habitat = HABITATS.find(place => Math.hypot(place.x - x, place.z - z) <= HABITAT_RADIUS)
  if (habitat && game.save.team.length > 0 && Math.random() < 0.38) findWild(habitat.type)
}

function look(): void {
  game.near = nearest(game.player, !!game.cave)
  setText('interact', game.near ? `✦ ${game.near.action}` : 'Aktion · E')
  setText(
    'objective',
    game.cave ? 'Höhlenexpedition · Drei Kristalle finden' : directionToNext(game.save, game.player),
  )
}

/** Writing the same text again would lay out the page in every frame. */
function setText(id: string, text: string): void {
  const element = $(id)
  if (element.textContent !== text) element.textContent = text
}

const LONGEST_FRAME = 0.05
const MAP_EVERY = 400

export function run(scene: Scene): void {
  let last = performance.now()
  let time = 0
  let mapDue = 0

  function animate(): void {
    requestAnimationFrame(animate)
    const now = performance.now()
    const dt = Math.min(LONGEST_FRAME, (now - last) / 1000)
    last = now
    time += dt
    gamepadPoll()
    if (game.state === 'world' && game.slots.other) settleOther()
    walk(dt)
    look()
    soundtrack()
    if (now >= mapDue) {
      drawMinimap()
      mapDue = now + MAP_EVERY
    }
    hideOldMessage()
    scene.draw(game, time, dt)
  }
  animate()
}
