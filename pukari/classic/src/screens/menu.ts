/** The pause menu, the team with its storage, and the book of species. */
import { SPECIES_IDS } from '../data/species.ts'
import { moveToFront } from '../rules/creature.ts'
import { BOX_SIZE, TEAM_SIZE } from '../save/record.ts'
import { type Button, choice, close, dialog, element, paragraph, toast } from '../shell.ts'
import { game } from '../state.ts'
import { showTitle } from '../title.ts'
import { inputSettings } from './controls.ts'
import { nameOf, summary, titleOf } from './creatures.ts'
import { chapterDialog, journalView, journeyMenu, leagueMenu, mapView } from './journey.ts'
import { ancientMenu, championSelect, regionSelect } from './regions.ts'
import { chooseSaveSlot, exportSave, importSave, restartGame } from './saves.ts'

export function mainMenu(): void {
  if (!game.booted || game.combat) return
  dialog(
    'Pukari · Pause',
    'Dein Abenteuer wird automatisch gespeichert. Du kannst zusätzlich eine Backup-Datei sichern.',
    [
      ['Weiterspielen', close],
      ['Zum Titelbildschirm', toTitle],
      ['Steuerung & Controller', inputSettings],
      ['Vollbild an/aus', fullscreen],
      ['Geschichte', chapterDialog],
      ['Reiseführer', journeyMenu],
      ['Regionen & Schnellreise', regionSelect],
      ['Regionale Champions', championSelect],
      ['Regionale Legenden', ancientMenu],
      ['Sternenliga', leagueMenu],
      ['Abenteuerbuch', journalView],
      ['Reisekarte', mapView],
      ['Spielstand exportieren', exportSave],
      ['Spielstand importieren', importSave],
      ['Speicherplätze', chooseSaveSlot],
      ['Neues Spiel', restartGame],
    ],
  )
}

function toTitle(): void {
  close()
  showTitle()
}

function fullscreen(): void {
  close()
  toggleFullscreen().catch(() => toast('Vollbild ist hier nicht verfügbar.'))
}

async function toggleFullscreen(): Promise<void> {
  const page = document.documentElement
  if (document.fullscreenElement) await document.exitFullscreen()
  else if ('requestFullscreen' in page) await page.requestFullscreen()
  else toast('Vollbild wird von diesem Browser nicht unterstützt.')
}

export function team(): void {
  const { team: members, box, potions, balls } = game.save
  dialog(
    'Dein Pukari-Team',
    [
      'Tippe auf ein Pukari, um es nach vorne zu stellen. Maximale Teamgröße: sechs.',
      ...members.map((m, place) => summary(m, place === 0 ? '⭐ ' : '')),
      `Lager: ${box.length} · Heiltropfen: ${potions} · Bälle: ${balls}`,
    ],
    [
      ...members.map((m, place): Button => {
        const lead = () => {
          moveToFront(members, place)
          close()
        }
        return [`${nameOf(m)} führen`, lead]
      }),
      ['Lager verwalten', storage],
      ['Abenteuerbuch', journalView],
      ['Reisekarte', mapView],
      ['Schließen', close],
    ],
  )
}

function storage(): void {
  const { team: members, box } = game.save
  const take = (place: number) => {
    if (members.length >= TEAM_SIZE) {
      toast('Team ist voll')
      return
    }
    members.push(...box.splice(place, 1))
    storage()
  }
  const store = (place: number) => {
    if (members.length < 2) toast('Behalte mindestens ein Pukari')
    else if (box.length >= BOX_SIZE) toast('Dein Lager ist voll. Es fasst 100 Pukaris.')
    else {
      box.push(...members.splice(place, 1))
      storage()
    }
  }
  // the next creature under the thumb may have the same name
  const key = `${box.length} stored`
  dialog('Pukari-Lager', 'Hier kannst du Team-Pukaris und gelagerte Pukaris tauschen.', [
    ...box.map((m, place): Button => [`Aufnehmen: ${nameOf(m)}`, () => take(place), false, key]),
    ...members.map((m, place): Button => [`Einlagern: ${nameOf(m)}`, () => store(place), false, key]),
    ['Zurück', team],
  ])
}

export function dex(): void {
  const lines = SPECIES_IDS.map(id => {
    const known = game.save.dex[id]
    return paragraph(known ? `${titleOf({ id })}${known === 2 ? ' ✓' : ' · gesehen'}` : '???')
  })
  const list = element('div', 'species', ...lines)
  list.tabIndex = 0
  dialog(
    'Pukaribuch',
    [`${SPECIES_IDS.length} Arten: Entdecke regionale Pukaris in Wiesen, Dörfern, Bergen und Höhlen.`, list],
    choice(),
  )
}
