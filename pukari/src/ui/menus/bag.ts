/** The menu's page with the player's items. */
import { CATEGORY_NAMES, ITEM_ORDER, ITEMS, type ItemCategory, type ItemId } from '../../data/items.ts'
import { count, usableOutside } from '../../logic/items.ts'
import type { Game } from '../game.ts'
import { h } from '../ui.ts'
import { row } from './parts.ts'
import type { TabView } from './tab.ts'
import { useItemFlow } from './use-item.ts'

export const bagTab: TabView = (game, redraw) => {
  const { bag, coins } = game.save
  const groups = new Map<ItemCategory, ItemId[]>()
  for (const id of ITEM_ORDER) {
    if (count(bag, id) === 0) continue
    const { category } = ITEMS[id]
    groups.set(category, [...(groups.get(category) ?? []), id])
  }
  return [
    h('span.pill.coins', null, `★ ${coins} Sternmünzen`),
    groups.size === 0 && h('p.muted', null, 'Deine Tasche ist leer.'),
    [...groups].map(([category, ids]) => [
      h('h3', null, CATEGORY_NAMES[category]),
      h(
        'div.list.columns',
        null,
        ids.map(id =>
          row({
            title: ITEMS[id].name,
            text: ITEMS[id].desc,
            end: `×${count(bag, id)}`,
            onclick: () => choose(game, id, () => redraw(id)),
            key: id,
          }),
        ),
      ),
    ]),
  ]
}

function choose(game: Game, id: ItemId, redraw: () => void): void {
  const { name, desc, category } = ITEMS[id]
  if (usableOutside(id)) useItemFlow(game, id, redraw)
  else if (category === 'held') useItemFlow(game, id, redraw, true)
  else game.ui.say(`${name}: ${desc}`)
}
