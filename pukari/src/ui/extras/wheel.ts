/** The prize wheel, once a day. */
import { spinWheel, WHEEL, wheelReady } from '../../logic/daily.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { mainButton } from '../menus/parts.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

const SECTOR = 360 / WHEEL.length
const TURNS = 5
/** Milliseconds until the wheel stands still. */
const SPIN = 3200

/** Settles when the player leaves. */
export function openWheel(game: Game): Promise<void> {
  const { ui, save, audio, rng } = game
  const ready = wheelReady(save)
  const disc = h(
    'div.wheel',
    null,
    WHEEL.map(({ label }, i) =>
      h('span.prize', { style: { '--turn': `${i * SECTOR}deg` } }, h('b', null, label)),
    ),
  )
  const text = h(
    'p.wheel-text',
    { role: 'status' },
    ready
      ? 'Einmal am Tag darfst du drehen. Viel Glück!'
      : 'Heute schon gedreht – morgen gibt es einen neuen Versuch.',
  )
  const start = mainButton('🎡 Drehen', spin, {
    class: !ready && 'disabled',
    'data-autofocus': '',
  })
  let spun = !ready
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        '🎡 Glücksrad',
        [
          h('div.wheel-frame', null, [h('span.pointer', { 'aria-hidden': 'true' }, '▼'), disc]),
          text,
          h('div.buttons.centre', null, start),
        ],
        { small: true },
      ),
    { onBack: () => screen.close() },
  )
  return screen.closed

  function spin(): void {
    if (spun) return
    spun = true
    start.classList.add('disabled')
    const won = spinWheel(save, rng)
    if (!won) {
      audio.sfx('error')
      return
    }
    // the prize is in the bag before the wheel turns
    game.saveNow()
    audio.sfx('confirm')
    disc.style.setProperty('--spin', `${360 * TURNS + 360 - won.index * SECTOR}deg`)
    setTimeout(() => {
      audio.sfx('item')
      text.textContent = `Gewonnen: ${won.prize.label}!`
      ui.toast(`Glücksrad: ${won.prize.label}`, '🎡')
    }, SPIN)
  }
}
