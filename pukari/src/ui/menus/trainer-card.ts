/** The menu's page about the player. */
import { REGIONS } from '../../data/regions.ts'
import { SPECIES_IDS } from '../../data/species.ts'
import { caughtCount, LEAGUE_TRIALS } from '../../logic/progress.ts'
import { fmtTime } from '../panel.ts'
import { seal } from '../seal.ts'
import { h } from '../ui.ts'
import { button } from './parts.ts'
import type { TabView } from './tab.ts'

export const trainerTab: TabView = (game, redraw) => {
  const { save } = game
  const facts = [
    ['Spielzeit', fmtTime(save.playTime)],
    ['Pukaribuch', `${caughtCount(save)} / ${SPECIES_IDS.length}`],
    ['Siegel', `${save.badges} / ${REGIONS.length}`],
    ['Champions', `${Object.keys(save.champions).length} / ${REGIONS.length}`],
    ['Sternenliga', `${save.league} / ${LEAGUE_TRIALS}`],
    ['Siege', save.stats['wins'] ?? 0],
    ['Sternmünzen', `★ ${save.coins}`],
  ] as const
  const dress = async () => {
    await game.openWardrobe()
    redraw()
  }
  return h('div.two.trainer', null, [
    h('div.trainer-side', null, [
      h('div#cardview.view'),
      h('div.trainer-name', null, save.player.name),
      button('👕 Umkleiden', dress),
    ]),
    h('div', null, [
      h(
        'table.facts',
        null,
        facts.map(([label, value]) => h('tr', null, [h('th', null, label), h('td', null, value)])),
      ),
      h('h3', null, 'Licht-Siegel'),
      h(
        'div.badge-case',
        null,
        REGIONS.map(({ id }) => seal(id, save.badges > id)),
      ),
    ]),
  ])
}
