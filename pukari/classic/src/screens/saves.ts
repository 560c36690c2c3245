/** What players do with their saves: keep a file, bring it back, change the slot, start anew. */
import { counted } from '../../../src/core/german.ts'
import { SLOTS } from '../../../src/logic/save/keys.ts'
import { FILE_NAME, MAX_BYTES, readFile, writeFile } from '../save/file.ts'
import type { LegacySave } from '../save/record.ts'
import { hasBegun } from '../save/slots.ts'
import { type Button, choice, close, dialog, persist, stats, toast } from '../shell.ts'
import { game, play } from '../state.ts'
import { mainMenu } from './menu.ts'
import { start } from './opening.ts'

const FULL = 'Der Speicher dieses Geräts ist voll. Dein Spiel bleibt geöffnet, damit nichts verloren geht.'

/**
 * The file is written from the record in memory, so the export works even when persist() fails.
 */
export function exportSave(): void {
  persist()
  const address = URL.createObjectURL(new Blob([writeFile(game.save)], { type: 'application/json' }))
  const link = document.createElement('a')
  link.href = address
  link.download = FILE_NAME
  link.click()
  // The address keeps the blob in memory until it is revoked. Doing so right after the click could
  // cut off the download, hence the five seconds.
  setTimeout(() => URL.revokeObjectURL(address), 5000)
  toast('Spielstand exportiert.')
}

/**
 * Returns as soon as the picker is open; the loading begins in onchange, once a file has been
 * picked.
 */
export function importSave(): void {
  const picker = document.createElement('input')
  picker.type = 'file'
  picker.accept = '.json,application/json'
  picker.onchange = () => {
    // load() is async, so its own error for the size and whatever readFile() throws both arrive
    // here as a rejection.
    load(picker.files?.[0]).catch((error: Error) =>
      dialog('Import fehlgeschlagen', error.message.replace(/[<>]/g, ''), choice()),
    )
  }
  picker.click()
}

async function load(file: File | undefined): Promise<void> {
  // The size is checked before text() would read the whole file into memory.
  if (!file || file.size > MAX_BYTES) throw new Error('Datei zu groß oder fehlt.')
  const save = readFile(await file.text())
  // Reached only when the file could be read, so a failed import leaves the running game alone.
  // The stats() that follows writes the import over the current slot.
  play(save)
  stats()
  close()
  toast('Spielstand erfolgreich wiederhergestellt.')
}

export function chooseSaveSlot(): void {
  const { current } = game.slots
  dialog(
    'Spielstände',
    'Wechsle zwischen drei voneinander unabhängigen Speicherplätzen. Der aktuelle Stand wird automatisch gesichert.',
    [
      ...SLOTS.map((slot): Button => {
        const sign = slot === current ? ' ✓ aktiv' : ''
        return [`Speicherplatz ${slot}${sign}`, () => switchTo(slot)]
      }),
      ['Zurück', mainMenu],
    ],
  )
}

/**
 * Saves the current game first, because play() replaces it in memory. If that fails, the slot
 * isn't changed: either settleOther() takes over or the player is told that the storage is full.
 */
function switchTo(slot: number): void {
  if (!persist()) {
    if (settleOther()) return
    toast(FULL, 5)
    return
  }
  play(game.slots.open(slot))
  stats()
  // An empty team means that this slot has no adventure yet, so the opening runs instead of the
  // world.
  if (game.save.team.length === 0) {
    start()
    return
  }
  close()
  toast(`Speicherplatz ${slot} geladen!`)
}

/** Lets the player choose between this game and the one with which others have played on. False when there is none. */
export function settleOther(): boolean {
  const { save, slots } = game
  const { other } = slots
  if (!other) return false
  const take = () => {
    play(slots.open(slots.current))
    close()
    toast('Willkommen zurück in der Pukari-Region!')
  }
  // With nothing begun here there is nothing to lose, so the other game is taken without a
  // question.
  if (!hasBegun(save)) {
    take()
    return true
  }
  const stay = () => {
    if (!slots.insist(save)) toast(FULL, 5)
    close()
  }
  const sum = ({ badges, team, box }: LegacySave) =>
    `${badges}/16 Orden, ${counted(team.length + box.length, 'Pukari', 'Pukaris')}`
  dialog(
    'Anderswo weitergespielt',
    [
      'Dieses Abenteuer wurde inzwischen anderswo weitergespielt. Womit möchtest du weiterspielen?',
      `Dort: ${sum(other)}`,
      `Hier: ${sum(save)}`,
    ],
    [
      ['Anderen Spielstand laden', take],
      ['Hier weiterspielen', stay],
    ],
    // whoever presses too soon goes on with the one that has come further
    other.badges < save.badges ? 1 : 0,
  )
  return true
}

export function restartGame(): void {
  // Stops only when another game awaits a decision. If saving fails for a different reason, the
  // restart is still offered.
  if (!persist() && settleOther()) return
  const again = () => {
    play(game.slots.restart())
    stats()
    start()
  }
  // The 1 at the end puts the focus on "Abbrechen".
  dialog(
    'Neues Abenteuer?',
    `Nur der aktuelle Speicherplatz ${game.slots.current} wird neu gestartet. Der bisherige Stand kann nicht wiederhergestellt werden, außer du hast ihn exportiert.`,
    [
      ['Ja, dieses Spiel neu beginnen', again],
      ['Abbrechen', mainMenu],
    ],
    1,
  )
}
