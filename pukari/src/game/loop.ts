/** The main loop, the world's clock, and the flows that run beside it. */
import { globalUniforms } from '../engine/materials.ts'
import { THREE } from '../engine/three.ts'
import { isOn } from '../logic/cheats.ts'
import { DAY, isNightAt } from '../logic/daytime.ts'
import { openPauseMenu } from '../ui/menus.ts'
import type { Game } from './base.ts'
import { reasonOf } from './common.ts'
import { interact } from './objects.ts'
import { toggleRide } from './riding.ts'
import { autosave, settleOther } from './saving.ts'
import { titleCamera } from './title.ts'
import { recover } from './travel.ts'

/** Seconds that one frame may at most stand for. */
const LONGEST_STEP = 0.05
/** Seconds. */
const AUTOSAVE = 30
const MUSIC_CHECK = 3
/** Minutes. */
const ALWAYS_DAY = 660
const TITLE_TIME = 600
/** Where the light falls behind the title. */
const TITLE_FOCUS = new THREE.Vector3(0, 0, 14)

export function startLoop(game: Game): void {
  const frame = () => {
    // first, so that a failure further down doesn't end the game
    requestAnimationFrame(frame)
    game.clock.update()
    const passed = game.clock.getDelta()
    runFrame(game, Math.min(LONGEST_STEP, passed))
    game.renderer.adapt(passed)
  }
  requestAnimationFrame(frame)
}

function runFrame(game: Game, dt: number): void {
  const { input, ui, state, radio, radioBar } = game
  globalUniforms.uTime.value += dt
  input.update(dt)
  if (input.active) game.ledger.touched = true
  if (ui.blocking) ui.handleInput(input)

  const active = game.state === 'world' && !ui.blocking && game.busy === 0
  if (active && game.ledger.other) game.script(() => settleOther(game))
  else if (active) worldInput(game)
  if (game.state === 'world') tickTime(game, dt)

  const playing = game.state === 'world' || game.state === 'battle'
  radio.update(dt)
  radioBar.update(playing)
  showDisco(game, playing && isOn(game.save, 'disco'))

  if (game.state === 'battle') drawBattle(game, dt)
  else drawWorld(game, dt, active && state === game.state)
  game.preview.update(dt)
  game.hud.update(dt)
  input.endFrame()
}

function showDisco(game: Game, on: boolean): void {
  if (game.cheatDisco === on) return
  game.cheatDisco = on
  document.body.classList.toggle('cheat-disco', on)
}

function drawBattle(game: Game, dt: number): void {
  const { battleScene, world, sky, renderer, save } = game
  battleScene.update(dt)
  const { current } = world
  if (battleScene.inWorld && current?.type === 'region') {
    const { camera, focus } = battleScene
    current.map.night = sky.night
    current.map.update(globalUniforms.uTime.value, dt, camera, focus)
    sky.update(dt, save.worldTime, focus, camera)
    renderer.render(world.scene, camera, 'day')
  } else {
    renderer.render(battleScene.scene, battleScene.camera, 'battle')
  }
}

function drawWorld(game: Game, dt: number, active: boolean): void {
  const { world, sky, renderer, save, coop } = game
  // while a place is built, a loading screen covers everything
  if (!world.current) return
  const state = game.state === 'boot' ? 'title' : game.state
  if (state === 'title') titleCamera(game, dt)
  else world.update(dt, game.input, active)
  if (coop && state === 'world') coop.update(dt)
  const { player, camera } = world
  if (state !== 'title' && player) sky.update(dt, save.worldTime, player.root.position, camera)
  else sky.update(dt, TITLE_TIME, TITLE_FOCUS, camera)
  renderer.render(world.scene, camera, world.current?.type === 'interior' ? 'indoor' : 'day')
}

export function tickTime(game: Game, dt: number): void {
  const { save } = game
  const before = Math.floor(save.playTime)
  save.playTime += dt
  if (!isOn(save, 'freeze')) save.worldTime = timeOfDay(game, dt)

  game.autosaveT += dt
  if (game.autosaveT > AUTOSAVE) {
    game.autosaveT = 0
    autosave(game)
  }
  // stories, the camp and the healing centre's jingle choose their own music
  if (game.busy > 0 || game.ui.blocking) return
  const seconds = Math.floor(save.playTime)
  if (seconds !== before && seconds % MUSIC_CHECK === 0) game.updateMusic()
}

/** One second is one minute of the game's day. */
function timeOfDay({ settings, save }: Game, dt: number): number {
  const cycle = settings.get('dayCycle')
  if (cycle === 'day') return ALWAYS_DAY
  if (cycle === 'realtime') {
    const now = new Date()
    return now.getHours() * 60 + now.getMinutes()
  }
  return (save.worldTime + dt) % DAY
}

export const isNight = ({ save }: Game): boolean => isNightAt(save.worldTime)

export function worldInput(game: Game): void {
  const { input, audio, world } = game
  if (input.pressed('menu')) {
    audio.sfx('confirm')
    openPauseMenu(game, 'team')
  } else if (input.pressed('team')) {
    openPauseMenu(game, 'team')
  } else if (input.pressed('map')) {
    openPauseMenu(game, 'map')
  } else if (input.pressed('ride')) {
    toggleRide(game)
  } else if (input.pressed('confirm') && world.near) {
    const thing = world.near
    game.script(() => interact(game, thing))
  }
  input.pressed('back')
}

export async function script(game: Game, flow: () => unknown): Promise<void> {
  if (game.busy > 0) return
  game.busy++
  try {
    await flow()
  } catch (error) {
    console.error('PUKARI script error', error)
    game.ui.toast(`Fehler: ${reasonOf(error)}`, '⚠')
    await recover(game)
  } finally {
    game.busy--
    game.input.flush()
  }
}
