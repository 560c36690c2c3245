/** The title screen, and the ways from it into the game. */
import { start } from './screens/opening.ts'
import { chooseSaveSlot, restartGame } from './screens/saves.ts'
import { $, toast, transition } from './shell.ts'
import { game } from './state.ts'

export function wireTitle(): void {
  $('continue').onclick = enterGame
  $('newgame').onclick = () => {
    // Without a team there is nothing to overwrite, so the question of restartGame() is skipped.
    if (game.save.team.length === 0) enterGame()
    else leaveTitle(restartGame)
  }
  $('slotselect').onclick = () => leaveTitle(chooseSaveSlot)
}

export function showTitle(): void {
  const { save, slots } = game
  // While this is false, returnToWorld() leads to the title instead of the world.
  game.booted = false
  transition('title')
  document.body.classList.remove('playing')
  $('boot').className = 'ready'
  $('slotinfo').textContent =
    `Speicherplatz ${slots.current} · ${save.badges}/16 Orden · ${save.team.length} im Team`
  $('continue').textContent = save.team.length > 0 ? 'Abenteuer fortsetzen' : 'Abenteuer beginnen'
}

export function enterGame(): void {
  leaveTitle(() => {
    transition('world')
    if (game.save.team.length === 0) start()
    else toast('Willkommen zurück in der Pukari-Region!')
  })
}

/**
 * `booted` has to be set before next() runs: a dialog opened there ends in close(), which returns
 * to the world only if the flag is true.
 */
function leaveTitle(next: () => void): void {
  game.booted = true
  $('boot').className = 'hidden'
  document.body.classList.add('playing')
  next()
}
