/** Chooses what a creature holds. */
import { own } from '../../core/lookup.ts'
import { HELD_IDS, ITEMS } from '../../data/items.ts'
import { calledName } from '../../logic/called.ts'
import { count, giveHeld, takeHeld } from '../../logic/items.ts'
import type { Monster } from '../../logic/monster.ts'
import type { RuleResult } from '../../logic/rule.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { tellOutcome } from '../outcome.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'
import { row } from './parts.ts'

/** `done` runs after a choice only. */
export function openHeldPicker(game: Game, m: Monster, done: () => void): void {
  const { ui, save } = game
  const held = own(ITEMS, m.held)
  const owned = HELD_IDS.filter(id => count(save.bag, id) > 0)
  const rows = [
    held && row({ title: `${held.name} abnehmen`, onclick: () => choose(takeHeld(save.bag, m)) }),
    owned.map(id =>
      row({
        title: ITEMS[id].name,
        text: ITEMS[id].desc,
        end: `×${count(save.bag, id)}`,
        onclick: () => choose(giveHeld(save.bag, m, id)),
      }),
    ),
  ]
  const nothing = 'Keine Gegenstände zum Tragen. Beeren und Bänder gibt es im Laden.'
  const body = held || owned.length > 0 ? h('div.list', null, rows) : h('p.muted', null, nothing)
  const screen = openLive(ui, () => panel(game, `${calledName(m)} trägt …`, body, { small: true }), {
    onBack: () => screen.close(),
  })

  function choose(result: RuleResult): void {
    screen.close()
    tellOutcome(game, result, 'item', '🎒')
    done()
  }
}
