/** Real radio stations in place of the game's music: the screen to choose one, and the line that shows it. */
import { installation } from '#installation'
import { type Radio, STATIONS, type Station } from '../core/radio.ts'
import type { Game } from './game.ts'
import { openLive } from './live-screen.ts'
import { button } from './menus/parts.ts'
import { panel } from './panel.ts'
import { h } from './ui.ts'

const { platform, sites } = installation.radio
const VOLUME_STEP = 0.1

const equaliser = (): HTMLElement => h('span.equaliser', { 'aria-hidden': 'true' }, [h('i'), h('i'), h('i')])

/** Settles when the screen is closed. */
export async function openRadio(game: Game): Promise<void> {
  const { ui, radio, settings, audio } = game
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        '📻 Abenteurer-Radio',
        [
          hero(),
          radio.turnable && volumeRow(),
          h('div.stations', null, STATIONS.map(stationButton)),
          sources(),
        ],
        {
          hints: [
            ['confirm', 'Sender wählen'],
            ['back', 'Zurück'],
          ],
        },
      ),
    { onBack: () => screen.close() },
  )
  // a new song must not move the focus
  const stopListening = radio.onChange(() => {
    if (!radio.station) return
    for (const [part, text] of [
      ['.kicker', kicker(radio)],
      ['.sub', subline(radio)],
    ] as const) {
      const line = screen.el.querySelector(part)
      if (line) line.textContent = text
    }
  })
  await screen.closed
  stopListening()

  function hero(): HTMLElement {
    const { station } = radio
    const stop = () => {
      radio.stop()
      audio.sfx('confirm')
      screen.redraw()
    }
    return h('div.radio-hero', { class: station && 'on' }, [
      h('span.radio-icon', { 'aria-hidden': 'true' }, '📻'),
      h('div.about', null, [
        h('div.kicker', null, kicker(radio)),
        h('div.title', null, station?.title ?? 'Abenteurer-Radio'),
        h('div.sub', { role: 'status' }, subline(radio)),
      ]),
      station && button('⏹ Aus', stop, { dataset: { radio: 'off', key: 'off' } }),
    ])
  }

  function volumeRow(): HTMLElement {
    const volume = settings.get('radioVolume')
    const quieter = settings.get('radioDuck') !== false
    const turn = (step: number, key: string) => () => {
      settings.set('radioVolume', Math.round(100 * Math.min(1, Math.max(0, volume + step))) / 100)
      screen.redraw(key)
    }
    const duck = () => {
      settings.set('radioDuck', !quieter)
      screen.redraw('duck')
    }
    const percent = `${Math.round(100 * volume)} %`
    return h('div.radio-volume', null, [
      h('span', null, 'Lautstärke'),
      button('−', turn(-VOLUME_STEP, 'vol-'), {
        'aria-label': 'Leiser',
        dataset: { radio: 'vol-', key: 'vol-' },
      }),
      h('div.bar', null, h('i', { style: { width: `${Math.round(100 * volume)}%` } })),
      h('span.percent', null, percent),
      button('+', turn(VOLUME_STEP, 'vol+'), {
        'aria-label': 'Lauter',
        dataset: { radio: 'vol+', key: 'vol+' },
      }),
      button('💬 Bei Dialogen leiser', duck, {
        class: quieter && 'on',
        'aria-pressed': String(quieter),
        dataset: { radio: 'duck', key: 'duck' },
      }),
    ])
  }

  function stationButton({ slug, title, name }: Station, i: number): HTMLElement {
    const playing = radio.station?.slug === slug
    const choose = () => {
      if (playing) radio.stop()
      else radio.play(slug)
      audio.sfx('confirm')
      screen.redraw(slug)
    }
    return h(
      'button.row.station.focusable',
      {
        type: 'button',
        class: playing && 'active',
        'aria-pressed': String(playing),
        dataset: { radio: slug, key: slug },
        onclick: choose,
      },
      [
        h('span.number', null, String(i + 1).padStart(2, '0')),
        h('div.about', null, [h('div.title', null, title), h('div.muted', null, name)]),
        playing && equaliser(),
      ],
    )
  }
}

function sources(): HTMLElement {
  return h('p.muted.sources', null, [
    'Quelle: ',
    sites.map(({ label, url }, i) => [
      i > 0 && ' · ',
      h('a.focusable', { href: url, target: '_blank', rel: 'noopener' }, label),
    ]),
  ])
}

function kicker({ station, live }: Radio): string {
  if (!station) return `${STATIONS.length} Sender · live`
  return live ? '● LIVE' : 'Verbinde …'
}

function subline({ station, status, song }: Radio): string {
  if (!station) return 'Echte Radiosender statt Spielmusik – such dir einen aus.'
  return status || song || `${station.name} · ${platform}`
}

/** The line over the world that names station and song; `update` is called in every frame. */
export function radioTicker({ ui, radio }: Pick<Game, 'ui' | 'radio'>): { update(visible: boolean): void } {
  const name = h('b')
  const song = h('span')
  const line = h('div#radioTicker', { 'aria-live': 'polite' }, [equaliser(), h('div', null, [name, song])])
  ui.root.append(line)
  const paint = () => {
    const { station, live, status } = radio
    line.classList.toggle('live', station !== null && live)
    if (!station) return
    name.textContent = `📻 ${station.title}`
    song.textContent = status || radio.song || `${station.name} · live`
  }
  radio.onChange(paint)
  paint()
  let shown = false
  return {
    update(visible) {
      const show = visible && radio.on
      if (show === shown) return
      shown = show
      line.classList.toggle('show', show)
    },
  }
}
