/** The menu's page with the world map. */
import { REGIONS, SUMMIT } from '../../data/regions.ts'
import { TYPES } from '../../data/types.ts'
import { regionUnlocked, summitOpen } from '../../logic/progress.ts'
import type { Save } from '../../logic/save.ts'
import type { Game } from '../game.ts'
import { regionMapPanel } from '../regionmap.ts'
import { h } from '../ui.ts'
import { button, row } from './parts.ts'
import type { TabView } from './tab.ts'
import { worldPicture } from './world-map.ts'

const SUMMIT_COLOUR = '#3c5fa8'

/** Per cent of the map; the way winds upwards. */
const NODES = [
  ...REGIONS.map((_, i) => {
    const up = Math.floor(i / 4)
    const column = up % 2 === 0 ? i % 4 : 3 - (i % 4)
    return { x: 12 + 25 * column, y: 86 - 20 * up }
  }),
  { x: 50, y: 8 },
]

export const mapTab: TabView = game => {
  const { save } = game
  return [
    regionMapPanel(game),
    h('h3', null, 'Weltkarte'),
    h('div.worldmap', null, [
      h('div.land', { html: worldPicture(NODES) }),
      NODES.map((_, region) => node(game, region)),
    ]),
    h('div.way', null, [
      button('🕊 Fliegen', () => game.flyMenu()),
      h('span.muted', null, ' Ab dem 5. Siegel trägt dich ein Flug-Pukari zu jedem besuchten Ort.'),
    ]),
    h('h3', null, 'Championübersicht'),
    h(
      'div.list.columns',
      null,
      REGIONS.map(({ name, gym, champion }, i) =>
        row({
          title: `${i + 1}. ${name}`,
          text: `Arena: ${gym.leader} · Champion: ${champion.name}`,
          end: `${save.badges > i ? '✦' : '◌'} ${save.champions[i] ? '♛' : '◌'}`,
        }),
      ),
    ),
  ]
}

function node(game: Game, region: number): HTMLElement {
  const { save, ui, world } = game
  const { x, y } = NODES[region]!
  const summit = region === SUMMIT
  const locked = !reachable(save, region)
  return h(
    'button.node.focusable',
    {
      type: 'button',
      class: [locked && 'locked', world.current?.region === region && 'here'].filter(Boolean).join(' '),
      'aria-label': summit ? 'Sternengipfel' : REGIONS[region]!.name,
      style: {
        left: `${x}%`,
        top: `${y}%`,
        '--region': summit ? SUMMIT_COLOUR : TYPES[REGIONS[region]!.types[0]].color,
      },
      onclick: () => ui.say(describe(save, region, locked)),
    },
    summit ? '★' : region + 1,
  )
}

const reachable = (save: Save, region: number): boolean =>
  region === SUMMIT ? summitOpen(save) : regionUnlocked(save, region)

function describe(save: Save, region: number, locked: boolean): string {
  if (region === SUMMIT) {
    const need = locked ? ' · erst mit allen Siegeln und Brix’ Zugangskarte' : ''
    return `Sternengipfel – Halle der Sternenliga${need}`
  }
  const { name, town, types } = REGIONS[region]!
  return [
    `${name} (${town})`,
    types.map(id => TYPES[id].name).join('/'),
    save.badges > region ? 'Siegel ✓' : 'Siegel offen',
    `Champion ${save.champions[region] ? '✓' : 'offen'}`,
    ...(locked ? ['noch nicht erreichbar'] : []),
  ].join(' · ')
}
