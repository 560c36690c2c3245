/** What the tower's points buy. */
import { ITEMS } from '../../data/items.ts'
import { count } from '../../logic/items.ts'
import { buy, ensureTower, TOWER_SHOP, type TowerWare } from '../../logic/tower.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { row } from '../menus/parts.ts'
import { tellOutcome } from '../outcome.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

/** Settles when the player leaves. */
export function openTowerShop(game: Game): Promise<void> {
  const { ui, save } = game
  const purchase = (ware: TowerWare) => () => {
    const result = buy(save, ware)
    const text = result.ok ? `${ITEMS[ware.item].name} erhalten!` : result.text
    tellOutcome(game, { ok: result.ok, text }, 'item', '◆')
    if (result.ok) game.saveNow()
    screen.redraw(ware.item)
  }
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        '◆ TP-Tausch',
        [
          h('div.pills', null, h('span.pill', null, `◆ ${ensureTower(save).tp} TP`)),
          h(
            'div.list',
            null,
            TOWER_SHOP.map(ware => {
              const { name, desc } = ITEMS[ware.item]
              return row({
                title: name,
                text: desc,
                end: `${ware.tp} TP`,
                // points are dear: whoever taps on doesn't mean another one
                key: `${ware.item}-after-${count(save.bag, ware.item)}`,
                onclick: purchase(ware),
              })
            }),
          ),
        ],
        { small: true },
      ),
    { onBack: () => screen.close() },
  )
  return screen.closed
}
