/** Uses an item of the bag on a creature, or gives it to one to hold. */
import { ITEMS, type ItemId } from '../../data/items.ts'
import { diskCompatible, giveHeld, type Used, useFromBag } from '../../logic/items.ts'
import { knows, type Monster } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { monCard } from '../mon-card.ts'
import { tellOutcome } from '../outcome.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

/** `redraw` shows the bag anew. */
export function useItemFlow(game: Game, id: ItemId, redraw: () => void, give = false): void {
  const { ui, save } = game
  const { name, desc } = ITEMS[id]
  const title = give ? `${name} zum Tragen geben` : `${name} benutzen`
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        title,
        [
          h('p.muted.intro', null, desc),
          h(
            'div.list',
            null,
            save.team.map((m, i) =>
              monCard(game, m, i, () => (give ? hand(m) : use(m)), { 'data-learn': lesson(id, m) }),
            ),
          ),
        ],
        { small: true },
      ),
    { onBack: () => screen.close() },
  )

  function hand(m: Monster): void {
    const result = giveHeld(save.bag, m, id)
    screen.close()
    tellOutcome(game, result, 'item', '🎒')
    redraw()
  }

  async function use(m: Monster): Promise<void> {
    const result = useFromBag(save.bag, id, m, { night: game.isNight() })
    ui.audio.sfx(result.ok ? 'heal' : 'error')
    screen.close()
    redraw()
    await tellEffect(game, m, result)
    redraw()
  }
}

/** Told by the game, and decided by the player, what the item has set off. */
async function tellEffect(game: Game, m: Monster, result: Used): Promise<void> {
  const { teach, evolved, events } = result.ok ? result : {}
  if (teach) await game.offerMove(m, teach)
  else if (evolved) {
    await game.evolveInWorld(m, evolved)
    for (const move of evolved.offers) await game.offerMove(m, move)
  } else {
    game.ui.toast(result.text)
    if (events) await game.processGrowth(m, events)
  }
}

/** Whether the creature can learn what a disk teaches. */
function lesson(id: ItemId, m: Monster): string | null {
  const item = ITEMS[id]
  if (item.category !== 'disk') return null
  if (knows(m, item.move)) return 'Kennt es'
  return diskCompatible(id, m) ? 'Kann lernen' : 'Nicht möglich'
}
