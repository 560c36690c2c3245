/** One creature sets out, another one arrives. */
import { nameOf } from '../../logic/link.ts'
import type { Monster } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

/** Milliseconds for which each of the two is seen. */
const FAREWELL = 1300
const WELCOME = 1500
/** Milliseconds for which they wait for the figure of the one who comes. */
const PATIENCE = 4000

const pause = (ms: number) => new Promise(done => setTimeout(done, ms))

export async function tradeScene(
  game: Game,
  given: Monster,
  received: Monster,
  { name }: { name: string },
): Promise<void> {
  const { ui, preview, audio } = game
  const view = h('div#tradeview.view')
  const line = h('p.trade-line', null, `${nameOf(given)} reist zu ${name} …`)
  const screen = ui.push({
    el: panel(game, '🔁 Tausch', [view, line], { small: true, hints: [], close: false }),
    onBack: () => {},
  })
  const show = (m: Monster) => preview.showCreature(m.id, { shiny: m.shiny === true })
  await new Promise(requestAnimationFrame)
  preview.attach(view)
  show(given)
  await pause(FAREWELL)
  line.textContent = `… und ${nameOf(received)} kommt zu dir!`
  const creature = show(received)
  await Promise.race([creature.ready, pause(PATIENCE)])
  creature.play('happy', 1.2)
  audio.sfx('item')
  await pause(WELCOME)
  preview.detach()
  ui.pop(screen)
}
