/**
 * Shows one screen of the interface with a stand-in for the game: `screen` names a row of the registry, `save`
 * is "rich" (default), "new" or "all", `device` what the player holds, `figures` asks for real ones. Tools photograph it once `__ready` is set.
 */
import { loadDisplayFont } from '../core/display-font.ts'
import { own } from '../core/lookup.ts'
import { SCREENS } from './screens/registry.ts'
import { makeGame } from './screens/stand-in.ts'

const hooks = globalThis as { __ready?: boolean; __error?: string; __pukari?: unknown }
const query = new URLSearchParams(location.search)

async function open(): Promise<void> {
  await loadDisplayFont()
  const game = makeGame(document.querySelector<HTMLElement>('#ui')!, query)
  hooks.__pukari = game
  const show = own(SCREENS, query.get('screen') ?? 'index')
  if (!show) throw new Error('No such screen')
  const shown = (await show(game, query)) as { update?(dt: number): void } | undefined

  let last = performance.now()
  requestAnimationFrame(function frame(now) {
    const dt = Math.min(0.05, (now - last) / 1000)
    last = now
    game.input.update(dt)
    game.ui.handleInput(game.input)
    game.input.endFrame()
    game.preview.update(dt)
    shown?.update?.(dt)
    requestAnimationFrame(frame)
  })
  await document.fonts.ready
  hooks.__ready = true
}

open().catch((error: Error) => {
  console.error(error)
  hooks.__error = error.message
  document.body.append(`Fehler: ${error.message}`)
})
