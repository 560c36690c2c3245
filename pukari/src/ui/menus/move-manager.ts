/** Forgets moves, and brings back those that a creature could have learned. */
import { MOVES, type MoveId } from '../../data/moves.ts'
import { calledName } from '../../logic/called.ts'
import { forgetMove, MAX_MOVES, type Monster, relearnableMoves } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { type Children, h } from '../ui.ts'
import { moveLine } from './move-line.ts'
import { button } from './parts.ts'

export const RELEARN_PRICE = 80

export function openMoveManager(game: Game, m: Monster, done: () => void): void {
  const { ui, save } = game
  const name = calledName(m)
  const screen = openLive(ui, () => panel(game, `Attacken · ${name}`, body(), { small: true }), {
    onBack: () => screen.close(),
    onMenu: () => screen.close(),
    onClose: done,
  })

  function body(): Children {
    const lost = relearnableMoves(m)
    return [
      h('h3', null, `Bekannte Attacken (${m.moves.length}/${MAX_MOVES})`),
      h(
        'div.list',
        null,
        m.moves.map(({ id }, slot) =>
          h('div.row', null, [
            moveLine(id),
            button('Vergessen', () => forget(slot, id), {
              disabled: m.moves.length === 1,
              dataset: { key: `forget-${id}` },
            }),
          ]),
        ),
      ),
      h('h3', null, 'Attacken-Erinnerer'),
      h(
        'p.muted.intro',
        null,
        `Bringt ${name} Attacken bei, die es bis Level ${m.lv} hätte lernen können. Preis je Attacke: ★${RELEARN_PRICE} (du hast ★${save.coins}).`,
      ),
      lost.length === 0 && h('p', null, 'Im Moment gibt es nichts zu erinnern.'),
      h(
        'div.list',
        null,
        lost.map(id =>
          h('div.row', null, [
            moveLine(id),
            button(`Lernen ★${RELEARN_PRICE}`, () => relearn(id), { dataset: { key: `learn-${id}` } }),
          ]),
        ),
      ),
    ]
  }

  async function forget(slot: number, id: MoveId): Promise<void> {
    const question = `${name} soll ${MOVES[id].name} vergessen?`
    const answer = await ui.ask(question, ['Ja, vergessen', 'Nein'], { cancelIndex: 1, focus: 1 })
    if (answer === 0 && forgetMove(m, slot)) {
      ui.audio.sfx('back')
      ui.toast(`${MOVES[id].name} vergessen.`)
    }
    screen.redraw(`forget-${id}`)
  }

  async function relearn(id: MoveId): Promise<void> {
    if (save.coins < RELEARN_PRICE) {
      ui.audio.sfx('error')
      ui.toast('Nicht genug Sternmünzen.')
      return
    }
    if (await game.offerMove(m, id)) {
      save.coins -= RELEARN_PRICE
      ui.audio.sfx('item')
    }
    screen.redraw(`learn-${id}`)
  }
}
