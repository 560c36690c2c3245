/** The shop. */
import { ITEM_ORDER, ITEMS, type ItemId, sellPrice, shopStock } from '../../data/items.ts'
import { REGIONS } from '../../data/regions.ts'
import { isOn } from '../../logic/cheats.ts'
import { buy, count, sell } from '../../logic/items.ts'
import type { RuleResult } from '../../logic/rule.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { tellOutcome } from '../outcome.ts'
import { panel } from '../panel.ts'
import { type Children, h } from '../ui.ts'
import { button } from './parts.ts'

const QUANTITIES = [1, 5, 10]

/** Resolves when the player leaves. */
export function openShop(game: Game, clerk: string): Promise<void> {
  const { ui, save } = game
  let selling = false
  const screen = openLive(ui, () => panel(game, `Laden · ${clerk}`, body()), {
    onBack: () => screen.close(),
  })
  return screen.closed

  function body(): Children {
    return [
      h('div.buttons.counter.pinned', null, [
        h('span.pill.coins', null, `★ ${save.coins}`),
        mode('Kaufen', false),
        mode('Verkaufen', true),
      ]),
      selling ? saleList() : stockList(),
    ]
  }

  function mode(label: string, sells: boolean): HTMLElement {
    return button(
      label,
      () => {
        selling = sells
        screen.redraw(label)
      },
      { class: selling === sells && 'on', dataset: { key: label } },
    )
  }

  function stockList(): Children {
    const free = isOn(save, 'free')
    return [
      h(
        'div.list',
        null,
        shopStock(free ? REGIONS.length : save.badges).map(id => {
          const owned = count(save.bag, id)
          const deals =
            ITEMS[id].category === 'disk'
              ? // it lasts for ever: whoever taps on doesn't mean a second one
                deal('×1', `${id}-after-${owned}`, () => buy(save, id, 1))
              : QUANTITIES.map(n => deal(`×${n}`, `${id}-${n}`, () => buy(save, id, n)))
          return ware(id, `(im Besitz: ${owned})`, free ? 0 : (ITEMS[id].price ?? 0), deals)
        }),
      ),
      h(
        'p.muted.outro',
        null,
        'Bonus: Wer 10 Pukari-Kapseln auf einmal kauft, bekommt eine gratis dazu. Mit mehr Siegeln wächst das Sortiment.',
      ),
    ]
  }

  function saleList(): Children {
    const wares = ITEM_ORDER.filter(id => count(save.bag, id) > 0 && sellPrice(id) > 0)
    if (wares.length === 0) return h('p.muted', null, 'Nichts zu verkaufen.')
    return h(
      'div.list',
      null,
      wares.map(id =>
        ware(
          id,
          `×${count(save.bag, id)}`,
          sellPrice(id),
          deal('Verkaufen', id, () => sell(save, id)),
        ),
      ),
    )
  }

  function deal(label: string, key: string, trade: () => RuleResult): HTMLElement {
    return button(
      label,
      () => {
        tellOutcome(game, trade())
        // whoever sells one after the other must not go on with the next ware
        screen.redraw(selling && count(save.bag, key) === 0 ? 'Verkaufen' : key)
      },
      { class: selling && 'grave', dataset: { key } },
    )
  }
}

function ware(id: ItemId, owned: string, price: number, deals: Children): HTMLElement {
  return h('div.row.ware', null, [
    h('div.about', null, [
      h('div', null, [h('b', null, ITEMS[id].name), ' ', h('span.muted', null, owned)]),
      h('div.muted', null, ITEMS[id].desc),
    ]),
    h('div.end', null, `★${price}`),
    h('div.deals', null, deals),
  ])
}
