/** The menu's page for saving, loading and leaving. */
import { CHEATS, isOn } from '../../logic/cheats.ts'
import { openCheats } from '../cheats.ts'
import type { Game } from '../game.ts'
import { fmtTime } from '../panel.ts'
import { h } from '../ui.ts'
import { row } from './parts.ts'
import type { TabView } from './tab.ts'

export const systemTab: TabView = (game, redraw) => {
  const { save, slot, store } = game
  const { updated } = { updated: null, ...store.summary(slot) }
  const cheats = CHEATS.filter(({ id }) => isOn(save, id)).length
  const cheat = async () => {
    await openCheats(game)
    redraw('cheats')
  }
  return [
    h('p.saved', null, [
      h('b', null, `Speicherplatz ${slot} · ${save.player.name} · ${fmtTime(save.playTime)}`),
      updated && ` · zuletzt gespeichert ${dateAndTime(updated)}`,
    ]),
    h(
      'p.muted.intro',
      null,
      'Dein Abenteuer wird auf diesem Gerät gespeichert. Meldest du dich im Titelmenü mit Google an, findest du es auch auf deinen anderen Geräten.',
    ),
    h('div.list', null, [
      row({ title: '💾 Jetzt speichern', onclick: () => saveByHand(game, redraw), key: 'save' }),
      row({ title: '⇩ Spielstand exportieren (JSON)', onclick: () => game.exportSave() }),
      row({ title: '⇧ Spielstand importieren', onclick: () => game.importSave() }),
      row({
        title: ['🎮 Cheats', cheats > 0 && h('span.pill.cheaton', null, `${cheats} aktiv`)],
        text: 'Freischalten, Unbesiegbar, Effekte – alles einzeln wieder abschaltbar.',
        onclick: cheat,
        key: 'cheats',
      }),
      row({ title: '⌂ Zum Titelbildschirm', onclick: () => game.toTitle() }),
    ]),
  ]
}

function saveByHand(game: Game, redraw: (key: string) => void): void {
  const { ui } = game
  if (game.saveNow(true)) ui.toast('Gespeichert', '💾')
  else {
    ui.audio.sfx('error')
    ui.toast('Nicht gespeichert', '⚠')
  }
  redraw('save')
}

const dateAndTime = (iso: string): string =>
  new Date(iso).toLocaleString('de-DE', { dateStyle: 'medium', timeStyle: 'short' })
