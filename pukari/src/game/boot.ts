/** Start-up, the change from one phase of the game to the next, and what game and page tell each other. */
import { loadDisplayFont } from '../core/display-font.ts'
import { PROFILES } from '../core/profiles.ts'
import { playerTrainerLook } from '../engine/characters.ts'
import { preloadModels } from '../engine/models.ts'
import { sendForPerson } from '../engine/nimbrel.ts'
import type { Game } from './base.ts'
import { startLoop } from './loop.ts'
import { autosave, foreign, saveNow } from './saving.ts'
import { type GameState, TRANSITIONS } from './states.ts'

/** Milliseconds after which the creatures' models begin to arrive. */
const MODELS_WAIT = 4000
/** What browsers let sound begin with. A mouse counts when it goes down, a finger when it lifts. */
const GESTURES = ['pointerdown', 'pointerup', 'touchend', 'click', 'keydown']

/** Whether the game is in that phase afterwards. */
export function setState(game: Game, next: GameState): boolean {
  if (next === game.state) return true
  if (!TRANSITIONS[game.state].includes(next)) {
    console.warn('PUKARI: invalid transition', game.state, '→', next)
    return false
  }
  game.state = next
  document.body.dataset['state'] = next
  game.input.flush()
  game.hud.show(next === 'world')
  return true
}

export async function boot(game: Game, progress: (fraction: number, text?: string) => void): Promise<void> {
  progress(0.2, 'Welt vorbereiten …')
  startLoop(game)
  // whoever goes on, and whom new players see first
  sendForPerson(game.store.load(game.slot).save?.player.look ?? playerTrainerLook('m'), 'soon')
  // signs are painted only once, while the region is built
  await loadDisplayFont()
  await game.world.loadRegion(0, 'start', (fraction, text) => progress(0.2 + 0.7 * fraction, text))
  setTimeout(() => preloadModels().catch(() => {}), MODELS_WAIT)
  game.world.buildPlayer()
  if (game.world.player) game.world.player.root.visible = false
  progress(1, 'Bereit')
  game.setState('title')
  game.showTitle()
}

export function listenToSettings(game: Game): void {
  const { settings, renderer, ui } = game
  settings.on('change', key => {
    if (key === 'adaptive') renderer.adaptive = settings.get('adaptive')
    // also in the middle of a sentence
    if (key === 'muted' || key === 'voice') ui.voice.stop()
    if (key !== 'graphics') return
    const name = settings.get('graphics') ?? 'medium'
    game.quality = PROFILES[name]
    renderer.setProfile(name)
    ui.toast(`Grafikprofil: ${game.quality.label} (gilt vollständig ab dem nächsten Gebietswechsel)`)
  })
}

export function listenToPage(game: Game): void {
  const { renderer, world, battleScene, preview, audio, radio, ledger, ui } = game
  renderer.onResize = (width, height) => {
    for (const camera of [world.camera, battleScene.camera]) {
      camera.aspect = width / height
      camera.updateProjectionMatrix()
    }
    world.fitLens()
    preview.resize()
  }
  renderer.resize()

  for (const gesture of GESTURES) {
    const wake = () => {
      ledger.touched = true
      audio.unlock()
      radio.resume()
    }
    // on its way down, since many a button keeps its presses to itself
    addEventListener(gesture, wake, { capture: true })
  }
  addEventListener('click', () => ui.voice.unlock(), { capture: true })
  document.addEventListener('visibilitychange', () => {
    if (document.hidden && game.state === 'world') autosave(game)
    // a call or the locked screen has silenced the game
    if (!document.hidden && audio.ctx) audio.unlock()
  })
  // iPhones leave the page shifted after their keyboard has gone
  addEventListener('focusout', () => scrollTo(0, 0))
  addEventListener('pagehide', () => {
    if (game.state === 'world') autosave(game)
  })
  // where another device has played on, the player chooses at once, with little to give up
  addEventListener('velmora-cloud-state', () => {
    const asked = ledger.other || globalThis.VelmoraCloud?.leaving
    if (game.state === 'world' && !asked && foreign(game)) saveNow(game)
  })
  // the page reloads for a newer save, and from now on nothing is written any more
  addEventListener('velmora-cloud-leave', () => {
    if (game.state === 'world' && !foreign(game)) autosave(game)
  })
}

export async function toggleFullscreen({ ui }: Game): Promise<void> {
  try {
    if (document.fullscreenElement) await document.exitFullscreen()
    else await document.documentElement.requestFullscreen()
  } catch {
    ui.toast('Vollbild ist hier nicht verfügbar.')
  }
}
