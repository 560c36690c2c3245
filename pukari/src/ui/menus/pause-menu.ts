/** The menu that the player opens in the world. */

import type { Action } from '../../core/input.ts'
import type { Game } from '../game.ts'
import { type LiveScreen, openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { showPlayer } from '../self-portrait.ts'
import { bagTab } from './bag.ts'
import { collectionTab } from './collection.ts'
import { mapTab } from './map.ts'
import { optionsTab } from './options.ts'
import { questsTab } from './quests.ts'
import { systemTab } from './system.ts'
import type { TabView } from './tab.ts'
import { teamTab } from './team.ts'
import { trainerTab } from './trainer-card.ts'

const TABS = {
  team: ['Team', teamTab],
  dex: ['Pukaribuch', collectionTab],
  bag: ['Tasche', bagTab],
  quests: ['Quests', questsTab],
  map: ['Karte', mapTab],
  card: ['Trainer', trainerTab],
  options: ['Optionen', optionsTab],
  system: ['System', systemTab],
} as const satisfies Record<string, readonly [label: string, view: TabView]>

export type TabId = keyof typeof TABS

const IDS = Object.keys(TABS) as TabId[]
const LABELS = IDS.map(id => [id, TABS[id][0]] as const)

const FULL_HINTS = [
  ['tabPrev', 'Reiter'],
  ['tabNext', ''],
  ['confirm', 'Wählen'],
  ['back', 'Schließen'],
] as const satisfies readonly (readonly [Action, string])[]
const ONLY_HINTS = FULL_HINTS.slice(2)

/** With `only`, the one tab stands alone. */
export function openPauseMenu(game: Game, tab: TabId = 'team', { only = false } = {}): LiveScreen {
  const { ui, preview } = game
  let shown = tab
  const screen = openLive(ui, draw, {
    onBack: () => screen.close(),
    onMenu: () => screen.close(),
    onTab: step => {
      if (!only) show(IDS.at((IDS.indexOf(shown) + step) % IDS.length)!)
    },
    onClose: () => preview.detach(),
    onDraw,
  })
  return screen

  function draw(live: LiveScreen): HTMLElement {
    const [label, view] = TABS[shown]
    const body = view(game, key => live.redraw(key))
    if (only) {
      const title = shown === 'options' ? 'Einstellungen' : label
      return panel(game, title, body, { hints: ONLY_HINTS, class: `menu tab-${shown}` })
    }
    return panel(game, 'Menü', body, {
      tabs: LABELS,
      active: shown,
      onTab: id => show(id as TabId),
      hints: FULL_HINTS,
      class: `menu tabbed tab-${shown}`,
    })
  }

  function show(id: TabId): void {
    shown = id
    screen.redraw()
  }

  function onDraw(): void {
    const tab = screen.el.querySelector<HTMLElement>('.tab.active')
    const tabs = tab?.parentElement
    if (tab && tabs) tabs.scrollLeft = tab.offsetLeft - (tabs.clientWidth - tab.offsetWidth) / 2
    lendPreview()
  }

  function lendPreview(): void {
    const card = screen.el.querySelector<HTMLElement>('#cardview')
    if (card) {
      preview.attach(card)
      showPlayer(preview, game.save.player.look)
    } else if (!screen.el.querySelector('#dexbig')) preview.detach()
  }
}
