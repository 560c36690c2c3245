/** The title screen and its menu. */
import { HASTE } from '../../../../cloud/shared/haste.ts'
import type { Action, Device } from '../../core/input.ts'
import { REGIONS } from '../../data/regions.ts'
import type { SlotSummary } from '../../logic/save.ts'
import { logo, sparks } from '../brand.ts'
import type { Game } from '../game.ts'
import { fmtTime } from '../panel.ts'
import type { Screen } from '../screen.ts'
import { type Children, h } from '../ui.ts'
import { placeName, seals } from './places.ts'

export interface TitleActions {
  onContinue(): unknown
  onNew(): unknown
  onSlots(): unknown
  onSettings(): unknown
  onOnline(joinCode: string | null): unknown
  /** Of the link that the player followed. */
  joinCode: string | null
}

type Filled = Extract<SlotSummary, { source: string }>

const VERSION = 'Version 2.1 · eigene Welt, eigene Wesen'
const HINTED = ['confirm', 'back'] as const
/** The controller's own button stands there. */
const PROMPTS: Readonly<Record<Device, readonly [key: string, text: string]>> = {
  touch: ['👆', 'Tippe zum Starten'],
  keyboard: ['⏎', 'Drücke eine Taste'],
  gamepad: ['', 'Drücke eine Taste'],
}
const REVEALING: readonly Action[] = ['confirm', 'back', 'menu', 'run', 'team', 'map']

/** First the logo alone; any press brings the menu. */
export function titleScreen(game: Game, actions: TitleActions): Screen {
  const { ui, input, store } = game
  const cloudSlot = h('div#cloudSlot', { 'data-guests': '', 'data-title': '' })
  const returnCloudPanel = borrowCloudPanel(cloudSlot)
  const side = h('aside.side', null, cloudSlot)
  const main = h('main', null, side)
  const toggleCloud = () => side.classList.toggle('cloud')
  const prompt = h('p.press')
  const hints = ui.hintsBar([
    [HINTED[0], 'Wählen'],
    [HINTED[1], 'Zurück'],
  ])
  let named = ''
  let drawn = ''
  let selected = store.selected()
  let changedAt = Number.NEGATIVE_INFINITY
  const el = h('div#title.layer.stage-press', { onnavfocus: showFocus }, [
    sparks(16, 5),
    logo('xl'),
    prompt,
    main,
    h('footer', null, [
      h('span.pad', null, input.pad ? '🎮 Controller verbunden' : ''),
      hints,
      h('span.version', null, VERSION),
    ]),
  ])
  const screen: Screen = {
    el,
    onInput(devices) {
      nameButtons()
      if (!waits()) return false
      if (REVEALING.some(action => devices.pressed(action))) showMenu()
      return true
    },
    onBack: () => setStage('press'),
    onClose() {
      removeEventListener('velmora-cloud-state', drawSlot)
      returnCloudPanel()
    },
  }
  // caught on the way down, so that the first tap starts nothing
  const reveal = (event: Event) => {
    if (!waits()) return
    event.stopPropagation()
    showMenu()
  }
  el.addEventListener('click', reveal, { capture: true })
  // a press that was on its way when the buttons changed meant what was there before
  const heed = (event: Event) => {
    if (event.timeStamp - changedAt < HASTE) event.stopPropagation()
  }
  main.addEventListener('click', heed, { capture: true })
  drawSlot()
  // the cloud may have brought an adventure
  addEventListener('velmora-cloud-state', drawSlot)
  nameButtons()
  if (actions.joinCode) showMenu()
  return screen

  function drawSlot(): void {
    // the cloud also brings which slot was played last, which may be another one; a question is about the one shown
    const last = store.selected()
    if (store.summary(game.slot).empty || (last !== selected && ui.top === screen)) {
      game.slot = last
      selected = last
    }
    const { slot } = game
    const summary = store.summary(slot)
    const now = JSON.stringify([slot, summary])
    if (now === drawn) return
    if (drawn) changedAt = performance.now()
    drawn = now
    const { nav } = screen
    const chosen = nav?.current?.closest('.item:not([data-autofocus], .cloud)')?.textContent
    for (const old of main.querySelectorAll('.items, .profile')) old.remove()
    const list = h('nav.items.scroll', null, items(summary, slot, actions, toggleCloud))
    main.prepend(list)
    side.prepend(profile(summary, slot, actions))
    if (waits()) return
    // whoever has gone on to another item stays there, but who has just signed in finds the adventure that came
    nav?.focus([...list.querySelectorAll<HTMLElement>('.item')].find(item => item.textContent === chosen))
    nav?.ensure()
  }

  /** Browsers tell of a controller only once it is used, which may be here. */
  function nameButtons(): void {
    const device = deviceAtHand(input)
    const names = HINTED.map(action => (device === 'gamepad' ? input.padLabel(action) : ui.hint(action)))
    if (named === `${device} ${names}`) return
    named = `${device} ${names}`
    const [key, text] = PROMPTS[device]
    prompt.replaceChildren(h('kbd.key', null, key || names[0]), text)
    for (const [at, hint] of hints.querySelectorAll('.key').entries()) hint.textContent = names[at]!
  }

  /** The sign-in's buttons keep their own looks, which only mark the browser's focus. */
  function showFocus({ target }: Event): void {
    if (cloudSlot.contains(target as Node)) (target as HTMLElement).focus()
    else if (cloudSlot.contains(document.activeElement)) (document.activeElement as HTMLElement).blur()
  }

  function waits(): boolean {
    return el.classList.contains('stage-press')
  }

  function setStage(stage: 'press' | 'menu'): void {
    el.classList.toggle('stage-press', stage === 'press')
    el.classList.toggle('stage-menu', stage === 'menu')
  }

  function showMenu(): void {
    setStage('menu')
    ui.audio.sfx('confirm')
    requestAnimationFrame(() => {
      const { nav } = screen
      if (!nav) return
      nav.current?.classList.remove('focus')
      nav.current = null
      nav.ensure()
    })
  }
}

/**
 * The sign-in panel is built once for the page: it moves to where it is needed. Returns how it goes back, so that
 * the next title screen finds it.
 */
function borrowCloudPanel(place: HTMLElement): () => void {
  const panel = document.getElementById('cloudMount')
  if (panel) place.append(panel)
  return () => {
    if (panel && place.contains(panel)) document.getElementById('cloudHolder')?.append(panel)
  }
}

/** Whoever has a controller connected plays with it, even before its first press. */
const deviceAtHand = ({ lastDevice, pad }: Game['input']): Device =>
  lastDevice === 'keyboard' && pad ? 'gamepad' : lastDevice

/** Does what the menu's first item does: it looks as if one could press it. */
function profile(summary: SlotSummary, slot: number, { onContinue, onNew }: TitleActions): HTMLElement {
  const onclick = summary.empty ? onNew : onContinue
  const pass = (parts: Children) => h('button.profile', { type: 'button', tabindex: -1, onclick }, parts)
  if (summary.empty) {
    return pass([
      h('div.head', null, `Platz ${slot}`),
      h('div.name', null, 'Neues Abenteuer'),
      h('p', null, 'Wähle deine Figur und finde dein erstes Pukari.'),
    ])
  }
  const { name, region, badges, dex, playTime } = summary
  const figure = (value: string | number, label: string) => h('div', null, [h('b', null, value), ` ${label}`])
  return pass([
    h('div.head', null, `Platz ${slot} · Zuletzt gespielt`),
    h('div.name', null, name),
    h('p', null, `📍 ${placeName(region)}`),
    h('div.figures', null, [
      figure(`${badges}/${REGIONS.length}`, 'Siegel'),
      figure(dex, 'Pukaris'),
      figure(fmtTime(playTime), 'Spielzeit'),
    ]),
    h(
      'div.seals',
      { 'aria-hidden': 'true' },
      REGIONS.map((_, i) => h('i', { class: i < badges && 'lit' })),
    ),
  ])
}

function items(
  summary: SlotSummary,
  slot: number,
  { onContinue, onNew, onSlots, onSettings, onOnline, joinCode }: TitleActions,
  toggleCloud: () => void,
): Children {
  const item = (
    [icon, cls]: readonly [icon: string, cls: string],
    label: string,
    text: string,
    onclick: () => unknown,
    first = false,
  ) =>
    h('button.item.focusable', { type: 'button', class: cls, 'data-autofocus': first, onclick }, [
      h('span.icon', { 'aria-hidden': 'true' }, icon),
      h('span.label', null, [h('b', null, label), h('small', null, text)]),
    ])
  const { empty } = summary
  return [
    empty
      ? joinCode && invitation(joinCode)
      : [
          item(['▶', 'go'], 'Fortsetzen', where(summary), onContinue, true),
          joinCode &&
            item(['🌐', 'online'], 'Online beitreten', `Raum ${joinCode} · mit ${summary.name}`, () =>
              onOnline(joinCode),
            ),
          item(
            ['🌐', 'online'],
            'Online & Freunde',
            'Tauschen und kämpfen – Freunde treten per Link oder Code von überall bei',
            () => onOnline(null),
          ),
        ],
    item(['✦', 'new'], 'Neues Abenteuer', 'Eine neue Reise durch die 16 Regionen', onNew, empty),
    item(['▤', 'slots'], 'Spielstand wählen', `Platz ${slot} von 3`, onSlots),
    item(['⚙', 'settings'], 'Einstellungen', 'Steuerung, Grafik, Ton und Stimmen', onSettings),
    item(['☁', 'cloud'], 'Spielstand sichern', 'Mit Google auf allen Geräten weiterspielen', toggleCloud),
  ]
}

const where = ({ name, badges, region }: Filled): string =>
  `${name} · ${seals(badges)} · ${placeName(region)}`

const invitation = (joinCode: string): HTMLElement =>
  h(
    'p.invitation',
    null,
    `🌐 Einladung zu Raum ${joinCode}: Starte zuerst ein Abenteuer, dann kannst du beitreten.`,
  )
