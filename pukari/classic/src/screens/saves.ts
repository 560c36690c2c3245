/** What players do with their saves: keep a file, bring it back, change the slot, start anew. */
import { SLOTS } from '../../../src/logic/save/keys.ts'
import { FILE_NAME, MAX_BYTES, readFile, writeFile } from '../save/file.ts'
import { type Button, choice, close, dialog, persist, stats, toast } from '../shell.ts'
import { game, play } from '../state.ts'
import { mainMenu } from './menu.ts'
import { start } from './opening.ts'

export function exportSave(): void {
  persist()
  const address = URL.createObjectURL(new Blob([writeFile(game.save)], { type: 'application/json' }))
  const link = document.createElement('a')
  link.href = address
  link.download = FILE_NAME
  link.click()
  setTimeout(() => URL.revokeObjectURL(address), 5000)
  toast('Spielstand exportiert.')
}

export function importSave(): void {
  const picker = document.createElement('input')
  picker.type = 'file'
  picker.accept = '.json,application/json'
  picker.onchange = () => {
    load(picker.files?.[0]).catch((error: Error) =>
      dialog('Import fehlgeschlagen', error.message.replace(/[<>]/g, ''), choice()),
    )
  }
  picker.click()
}

async function load(file: File | undefined): Promise<void> {
  if (!file || file.size > MAX_BYTES) throw new Error('Datei zu groß oder fehlt.')
  const save = readFile(await file.text())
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

function switchTo(slot: number): void {
  if (!persist()) {
    toast('Der Speicher dieses Geräts ist voll. Dein Spiel bleibt geöffnet, damit nichts verloren geht.', 5)
    return
  }
  play(game.slots.open(slot))
  stats()
  if (game.save.team.length === 0) {
    start()
    return
  }
  close()
  toast(`Speicherplatz ${slot} geladen!`)
}

export function restartGame(): void {
  const again = () => {
    play(game.slots.restart())
    stats()
    start()
  }
  dialog(
    'Neues Abenteuer?',
    `Nur der aktuelle Speicherplatz ${game.slots.current} wird neu gestartet. Der bisherige Stand kann nicht wiederhergestellt werden, außer du hast ihn exportiert.`,
    [
      ['Ja, dieses Spiel neu beginnen', again],
      ['Abbrechen', mainMenu],
    ],
  )
}
