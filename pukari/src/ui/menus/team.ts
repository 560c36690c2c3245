/** The menu's page with the player's creatures. */
import { counted } from '../../core/german.ts'
import { STATIONS } from '../../core/radio.ts'
import { eggHint } from '../../logic/daycare.ts'
import type { Egg } from '../../logic/save.ts'
import type { Game } from '../game.ts'
import { monCard } from '../mon-card.ts'
import { openRadio } from '../radio.ts'
import { type Children, h, hpBar } from '../ui.ts'
import { button } from './parts.ts'
import { openStatus } from './status.ts'
import type { TabView } from './tab.ts'

export const teamTab: TabView = (game, redraw) => {
  const { save, radio } = game
  const { station } = radio
  const listen = async () => {
    await openRadio(game)
    redraw('radio')
  }
  return [
    h(
      'p.muted.intro',
      null,
      'Wähle ein Pukari für Details. Das erste Pukari kämpft zuerst; deinen Begleiter wählst du frei (🐾).',
    ),
    h(
      'div.grid',
      null,
      save.team.map((m, i) =>
        monCard(game, m, i, () => openStatus(game, m, () => redraw(m.uid)), { dataset: { key: m.uid } }),
      ),
    ),
    save.eggs.length > 0 && [
      h('h3', null, `🥚 Eier (${save.eggs.length})`),
      h('div.grid', null, save.eggs.map(eggCard(game))),
    ],
    h('div.ways', null, [
      save.team.length > 0 &&
        way(
          [button('⛺ Pukari-Camp', () => game.openCamp())],
          ' Streicheln, spielen, füttern: Zuneigung stärkt im Kampf.',
        ),
      way(
        [button('🌐 Online: Tauschen & Kämpfen', () => game.openOnline())],
        ' Mit Freunden per Link, QR-Code oder Code – von überall.',
      ),
      coopWay(game, redraw),
      way(
        [button('📻 Abenteurer-Radio', listen, { dataset: { key: 'radio' } })],
        station
          ? ` Läuft: ${station.title} (${station.name})`
          : ` ${counted(STATIONS.length, 'echter Sender', 'echte Sender')} live statt Spielmusik.`,
      ),
      way(
        [button('📷 Fotomodus', () => game.openPhoto()), button('🕊 Fliegen', () => game.flyMenu())],
        ' Fotos mit Filtern und Posen · Auf einem Flug-Pukari zu besuchten Orten fliegen.',
      ),
    ]),
    h(
      'p.muted.outro',
      null,
      `Im Lager: ${counted(save.box.length, 'Pukari', 'Pukaris')} · Lager im Heilzentrum verwalten.`,
    ),
  ]
}

const way = (buttons: Children, text: string): HTMLElement =>
  h('div.way', null, [buttons, h('span.muted', null, text)])

function coopWay(game: Game, redraw: () => void): HTMLElement | null {
  const { coop, ui } = game
  if (!coop?.open) return null
  const wave = () => {
    ui.clear()
    coop.wave()
  }
  const end = () => {
    coop.end()
    redraw()
  }
  return way(
    [
      h('span.pill', null, `🤝 Koop mit ${coop.peer.name}`),
      button('👋 Winken', wave),
      button('🔁 Tauschen/Kämpfen', () => game.coopLobby()),
      button('✕ Koop beenden', end),
    ],
    '',
  )
}

const eggCard =
  ({ ui }: Game) =>
  (egg: Egg): HTMLElement => {
    const hint = eggHint(egg)
    return h(
      'button.card.mon.focusable',
      {
        type: 'button',
        onclick: () => ui.say(`${hint} Noch etwa ${counted(egg.left, 'Schritt', 'Schritte')}.`),
      },
      [
        h('div.portrait.egg', null, '🥚'),
        h('div.about', null, [
          h('div.name', null, 'Ei'),
          h('div.muted', null, hint),
          hpBar(egg.total - egg.left, egg.total),
        ]),
      ],
    )
  }
