/** The towns that one can fly to. */
import { REGIONS, SUMMIT } from '../../data/regions.ts'
import { TYPES } from '../../data/types.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'
import { row } from './parts.ts'

export interface TravelOptions {
  title?: string | undefined
  text?: string | undefined
}

/** Resolves with the region, 16 for the summit, or null when the player stays. */
export async function openTravel(
  game: Game,
  {
    title = 'Flugtaxi',
    text = 'Fliege zu jedem Heilzentrum, das du schon besucht hast.',
  }: TravelOptions = {},
): Promise<number | null> {
  const { visited, flags } = game.save
  let goal: number | null = null
  const choose = (region: number) => () => {
    goal = region
    screen.close()
  }
  const rows = REGIONS.map(
    ({ id, town, name, types }) =>
      visited[id] &&
      row({
        title: `${id + 1}. ${town}`,
        text: name,
        end: types.map(type => TYPES[type].icon).join(' '),
        onclick: choose(id),
      }),
  )
  const summit = flags['summitDone'] && row({ title: '★ Sternengipfel', onclick: choose(SUMMIT) })
  const body = [h('p.muted.intro', null, text), h('div.list', null, [rows, summit || null])]
  const screen = openLive(game.ui, () => panel(game, title, body, { small: true }), {
    onBack: () => screen.close(),
  })
  await screen.closed
  return goal
}
