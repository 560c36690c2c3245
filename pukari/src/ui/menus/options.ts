/** The menu's page with the settings. */
import { ACTION_LABELS, ACTIONS, type Action } from '../../core/input.ts'
import type { SettingsRecord } from '../../core/settings.ts'
import type { Game } from '../game.ts'
import { openRadio } from '../radio.ts'
import { type Children, h } from '../ui.ts'
import { row } from './parts.ts'
import type { TabView } from './tab.ts'

type Key = keyof SettingsRecord

/** A chip that goes through the values of a setting. */
type Cycle<K extends Key = Key> = K extends Key
  ? { label: string; key: K; values: readonly (readonly [value: SettingsRecord[K], label: string])[] }
  : never

type NumberKey = { [K in Key]: SettingsRecord[K] extends number ? K : never }[Key]

interface Stepper {
  label: string
  key: Exclude<NumberKey, 'textSpeed'>
  min: number
  max: number
  step: number
  show: (value: number) => string
}

type Option = Cycle | Stepper | { label: string; chip: (game: Game, redraw: Redraw) => HTMLElement }
type Redraw = (key?: string) => void

const percent = (value: number) => `${Math.round(value * 100)}%`
const factor = (value: number) => `${value.toFixed(1)}×`
const volume = { min: 0, max: 1, step: 0.1, show: percent }

const onOff = [
  [true, 'An'],
  [false, 'Aus'],
] as const

const SECTIONS: readonly (readonly [heading: string, options: readonly Option[]])[] = [
  [
    'Grafik & Leistung',
    [
      {
        label: 'Profil',
        key: 'graphics',
        values: [
          ['low', 'Leistung'],
          ['medium', 'Ausgewogen'],
          ['high', 'Qualität'],
        ],
      },
      {
        label: 'Auflösung',
        key: 'adaptive',
        values: [
          [true, 'Automatisch anpassen'],
          [false, 'Fest'],
        ],
      },
      {
        label: 'Tageszeit',
        key: 'dayCycle',
        values: [
          ['cycle', 'Tageszyklus'],
          ['day', 'Immer Tag'],
          ['realtime', 'Echtzeit'],
        ],
      },
      { label: 'Leistungsanzeige', key: 'showStats', values: onOff.toReversed() },
    ],
  ],
  [
    'Audio',
    [
      { label: 'Musik', key: 'musicVolume', ...volume },
      { label: 'Effekte', key: 'sfxVolume', ...volume },
      { label: 'Umgebung', key: 'ambienceVolume', ...volume },
      {
        label: 'Ton',
        key: 'muted',
        values: [
          [false, 'An'],
          [true, 'Stumm'],
        ],
      },
      { label: 'Radio', chip: radioChip },
      {
        label: 'Stimmen',
        key: 'voice',
        values: [
          [true, '🗣 Sprache'],
          ['babble', '💬 Plappern'],
          [false, 'Aus'],
        ],
      },
      { label: 'Stimmprobe', chip: sampleChip },
      { label: 'Stimme', key: 'voiceVolume', ...volume },
      {
        label: 'Sprechtempo',
        key: 'voiceRate',
        values: [
          [0.9, 'Ruhig'],
          [1, 'Normal'],
          [1.15, 'Flott'],
        ],
      },
    ],
  ],
  [
    'Steuerung',
    [
      {
        label: 'Textgeschw.',
        key: 'textSpeed',
        values: [
          [1, 'Langsam'],
          [2, 'Normal'],
          [3, 'Schnell'],
        ],
      },
      { label: 'Kamera', key: 'camSensitivity', min: 0.4, max: 2, step: 0.2, show: factor },
      { label: 'Kamera-Abst.', key: 'camDistance', min: 0.7, max: 1.6, step: 0.1, show: factor },
      {
        label: 'Y-Achse',
        key: 'invertY',
        values: [
          [false, 'Normal'],
          [true, 'Invertiert'],
        ],
      },
      { label: 'Auto-Kamera', key: 'camAuto', values: onOff },
      {
        label: 'Laufen',
        key: 'autoRun',
        values: [
          [false, 'Gehen (Sprint halten)'],
          [true, 'Rennen (Gehen halten)'],
        ],
      },
      { label: 'Tempo', key: 'walkSpeed', min: 0.7, max: 1.5, step: 0.1, show: factor },
    ],
  ],
  [
    'Touch',
    [
      {
        label: 'Hand',
        key: 'hand',
        values: [
          ['left', 'Joystick links'],
          ['right', 'Joystick rechts'],
        ],
      },
      {
        label: 'Joystick',
        key: 'joyMode',
        values: [
          ['floating', 'Frei positionierbar'],
          ['fixed', 'Fest'],
        ],
      },
      { label: 'Größe', key: 'joySize', min: 90, max: 200, step: 10, show: value => `${value} px` },
      { label: 'Deckkraft', key: 'joyOpacity', min: 30, max: 100, step: 10, show: value => `${value}%` },
      { label: 'Totzone', key: 'deadzone', min: 0.04, max: 0.4, step: 0.02, show: percent },
    ],
  ],
]

const LAYOUTS: Readonly<Record<SettingsRecord['padLayout'], string>> = {
  switch: 'Nintendo Switch (A bestätigt, B zurück)',
  xbox: 'Xbox / PlayStation (unten bestätigt)',
  custom: 'Eigene Belegung',
}

export const optionsTab: TabView = (game, redraw) => [
  h(
    'div.sections',
    null,
    SECTIONS.map(([heading, options]) =>
      h('section', null, [
        h('h3', null, heading),
        options.map(option =>
          h('div.setting', null, [h('span', null, option.label), control(game, redraw, option)]),
        ),
      ]),
    ),
  ),
  h('h3', null, 'Tastatur (frei belegbar)'),
  h(
    'div.list.columns',
    null,
    ACTIONS.map(action =>
      row({
        title: ACTION_LABELS[action],
        end: game.input.keyLabel(action),
        onclick: () => remapKey(game, redraw, action),
        key: `key-${action}`,
      }),
    ),
  ),
  h('h3', null, 'Steuerung auf einen Blick'),
  controlsTable(game),
  h('h3', null, 'Controller'),
  h('div.setting', null, [h('span', null, 'Tastenlayout'), layoutChip(game, redraw)]),
  h('p.muted.intro', null, controllerText(game)),
  h(
    'div.list.columns',
    null,
    ACTIONS.map(action =>
      row({
        title: ACTION_LABELS[action],
        end: game.input.padLabel(action),
        onclick: () => remapPad(game, redraw, action),
        key: `pad-${action}`,
      }),
    ),
  ),
  h('div.buttons.outro', null, [
    chip('Standardbelegung', 'defaults', () => {
      game.settings.reset(['keys', 'pad', 'padLayout'])
      redraw('defaults')
      game.ui.toast('Standardbelegung wiederhergestellt')
    }),
    chip('Vollbild an/aus', 'fullscreen', () => game.toggleFullscreen()),
  ]),
]

/** `key` brings the focus back after the page was drawn anew, so that a second press goes to the same chip. */
function chip(label: Children, key: string, onclick: () => unknown): HTMLElement {
  return h('button.chip.focusable', { type: 'button', dataset: { key }, onclick }, label)
}

function control(game: Game, redraw: Redraw, option: Option): Children {
  if ('chip' in option) return option.chip(game, redraw)
  return 'values' in option ? cycle(game, redraw, option) : stepper(game, redraw, option)
}

function cycle({ settings }: Game, redraw: Redraw, { key, values }: Cycle): HTMLElement {
  const value = settings.get(key)
  const at = values.findIndex(([one]) => one === value)
  return chip(values[at]?.[1] ?? String(value), key, () => {
    settings.set(key, values[(at + 1) % values.length]![0])
    redraw(key)
  })
}

function stepper({ settings }: Game, redraw: Redraw, { key, min, max, step, show }: Stepper): HTMLElement {
  const value = settings.get(key)
  const set = (next: number, pressed: string) => {
    settings.set(key, Number(Math.min(max, Math.max(min, next)).toFixed(2)))
    redraw(pressed)
  }
  return h('span.stepper', null, [
    chip('−', `${key}-less`, () => set(value - step, `${key}-less`)),
    h('b.value', null, show(value)),
    chip('+', `${key}-more`, () => set(value + step, `${key}-more`)),
  ])
}

function radioChip(game: Game, redraw: Redraw): HTMLElement {
  return chip(`📻 ${game.radio.station?.title ?? 'Abenteurer-Radio …'}`, 'radio', async () => {
    await openRadio(game)
    redraw('radio')
  })
}

/** Goes on through the cast with each press, as long as the page lives. */
let sample = -1

function sampleChip({ ui, audio }: Game): HTMLElement {
  return chip('▶ Anhören', 'sample', () => {
    audio.unlock()
    sample++
    ui.toast(ui.voice.sample(sample), '🗣')
  })
}

function layoutChip({ settings, input, ui }: Game, redraw: Redraw): HTMLElement {
  const layout = settings.get('padLayout')
  return chip(LAYOUTS[layout], 'layout', () => {
    const next = layout === 'switch' ? 'xbox' : 'switch'
    input.setPadLayout(next)
    redraw('layout')
    ui.toast(`Controller: ${LAYOUTS[next]}`)
  })
}

function controllerText({ input: { pad, padType } }: Game): string {
  return pad
    ? `🎮 Verbunden: ${pad.id.slice(0, 60)} (${padType})`
    : 'Kein Controller erkannt. Verbinde einen Controller per Bluetooth/USB und drücke eine Taste.'
}

function remapKey({ ui, input }: Game, redraw: Redraw, action: Action): void {
  ui.toast(`Drücke eine Taste für „${ACTION_LABELS[action]}“ (Esc bricht ab)`)
  input.startRemapKey(action, bound => {
    if (bound) ui.toast('Belegt!')
    redraw(`key-${action}`)
  })
}

function remapPad({ ui, input }: Game, redraw: Redraw, action: Action): void {
  if (!input.pad) {
    ui.toast('Kein Controller verbunden.')
    return
  }
  ui.toast(`Drücke eine Controller-Taste für „${ACTION_LABELS[action]}“`)
  input.startRemapPad(action, bound => {
    if (!bound) return
    ui.toast('Belegt!')
    redraw(`pad-${action}`)
  })
}

/** All controls as they are bound now. */
export function controlsTable({ input, settings }: Pick<Game, 'input' | 'settings'>): HTMLElement {
  const keys = (action: Action) => input.keyLabel(action)
  const key = (action: Action) => keys(action).split(' / ', 1)[0]
  const pad = (action: Action) => input.padLabel(action)
  const rows = [
    ['Bewegen / Auswahl', 'WASD / Pfeile', 'L-Stick / Steuerkreuz', 'Joystick'],
    ['Bestätigen / Sprechen', `${keys('confirm')}, Linksklick`, pad('confirm'), 'Antippen / Aktion'],
    ['Zurück / Abbrechen', `${keys('back')}, Rechtsklick`, pad('back'), '✕ oben rechts'],
    ['Menü', keys('menu'), pad('menu'), '☰'],
    [settings.get('autoRun') ? 'Gehen (halten)' : 'Rennen (halten)', keys('run'), pad('run'), '🏃'],
    ['Reiten / Absteigen', keys('ride'), pad('ride'), '🐾'],
    ['Team', keys('team'), pad('team'), '◉'],
    ['Karte', keys('map'), pad('map'), '🗺'],
    [
      'Reiter wechseln',
      `${key('tabPrev')} / ${key('tabNext')}`,
      `${pad('tabPrev')} / ${pad('tabNext')}`,
      'Reiter antippen',
    ],
    [
      'Kamera drehen',
      `Maus ziehen, ${keys('camLeft')}/${keys('camRight')}`,
      `R-Stick, ${pad('camLeft')}/${pad('camRight')}`,
      'Wischen',
    ],
  ]
  const headings = ['Aktion', 'Tastatur & Maus', 'Controller', 'Touch']
  return h('table.controls', null, [
    h(
      'tr',
      null,
      headings.map(heading => h('th', null, heading)),
    ),
    rows.map(cells =>
      h(
        'tr',
        null,
        cells.map(cell => h('td', null, cell)),
      ),
    ),
  ])
}
