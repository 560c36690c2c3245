/** The card with which players give, rename and withdraw their consent. */
import type { CatalogEntry } from '../../cloud/shared/catalog.ts'
import { element, show } from '../../cloud/shared/elements.ts'
import { sentBoards } from '../../cloud/velmora-board/consent.ts'
import { askText, confirmed } from '../kit/dialog.ts'
import { button, statusLine } from '../kit/page.ts'
import { watchPlayer } from '../kit/player.ts'
import { signInHere } from '../kit/sign-in.ts'
import { failure } from '../kit/texts.ts'

interface Surroundings {
  games(): readonly CatalogEntry[]
  /** The player's entries have changed. */
  shared(): unknown
  /** It is known who the player is. */
  identified(): unknown
}

export interface Sharing {
  start(): unknown
  /** Empty while signed out. */
  uid(): string
}

export function createSharing(card: HTMLElement, { games, shared, identified }: Surroundings): Sharing {
  const cloud = globalThis.VelmoraCloud!
  const board = globalThis.VelmoraBoard!
  let uid = ''
  let busy = false
  /** Entries may be left, so the player can try again. */
  let withdrawing = false
  let status = ''
  const nickname = element('input', { maxLength: 20, autocomplete: 'off' })

  const watch = watchPlayer({
    async signedIn(player) {
      await board.loadProfile(true)
      if (watch.player !== player) return
      uid = player.uid
      status = ''
      nickname.value = board.nick()
      withdrawing = !board.shared() && sentBoards(uid).length > 0
      draw()
      identified()
    },
    signedOut() {
      uid = ''
      status = ''
      withdrawing = false
      draw()
      identified()
    },
    refused() {
      status = '⚠ Bitte neu anmelden.'
      draw()
    },
  })

  async function act(done: string, action: () => Promise<void>): Promise<void> {
    busy = true
    status = ''
    draw()
    try {
      await action()
      status = `✓ ${done}`
      nickname.value = board.nick()
    } catch (error) {
      status = `⚠ ${failure(error)}`
    }
    busy = false
    draw()
    shared()
  }

  const share = (name: string, done: string) =>
    act(done, async () => {
      await board.saveProfile(true, name)
      await board.submitLocal(games())
    })

  async function rename(): Promise<void> {
    const name = await askText('Neuer Spitzname (2–20 Zeichen):', board.nick())
    if (name !== null) await share(name, 'Spitzname geändert.')
  }

  async function withdraw(): Promise<void> {
    const question = 'Alle deine Ranglisten-Einträge in allen Spielen löschen und die Freigabe beenden?'
    if (!(await confirmed(question, 'Löschen'))) return
    withdrawing = true
    await act('Freigabe beendet, Einträge gelöscht.', async () => {
      await board.saveProfile(false, '')
      await board.removeAll(games())
      withdrawing = false
    })
  }

  async function signOut(): Promise<void> {
    await cloud.signOut()
    await watch.look()
  }

  function draw(): void {
    const content = uid ? signedIn() : signedOut()
    show(card, element('h2', {}, 'Mitmachen'), ...content, ...statusLine(status))
  }

  const signedOut = () => [
    element(
      'p',
      {},
      'Mit Google anmelden, einen Spitznamen wählen und deine Bestwerte freigeben. Öffentlich sind ',
      element('b', {}, 'nur Spitzname und Bestwert'),
      ' – keine Google-Daten. Du kannst die Freigabe jederzeit beenden, dann werden alle deine Einträge gelöscht.',
    ),
    signInHere('erscheint es hier.', watch.look),
  ]

  const signedIn = () => [
    ...(board.shared() ? sharing() : invitation()),
    element('div', { className: 'buttons' }, button('Abmelden', signOut, 'quiet')),
  ]

  function invitation(): HTMLElement[] {
    const show = button('Bestwerte öffentlich zeigen', () => share(nickname.value, SHARED), 'main')
    show.disabled = busy
    return [
      element(
        'p',
        {},
        'Andere sehen nur deinen Spitznamen und deinen Bestwert – keine Google-Daten. Jederzeit widerrufbar.',
      ),
      element('label', {}, 'Spitzname (2–20 Zeichen)', nickname),
      element('div', { className: 'buttons' }, show, ...(withdrawing ? [endButton()] : [])),
    ]
  }

  function endButton(): HTMLElement {
    const end = button('Freigabe beenden & Einträge löschen', withdraw, 'danger')
    end.disabled = busy
    return end
  }

  function sharing(): HTMLElement[] {
    return [
      element('p', { className: 'good' }, `● Freigegeben als „${board.nick()}“`),
      element(
        'p',
        {},
        'Deine Bestwerte werden beim Spielen automatisch eingetragen und erscheinen in den Ranglisten.',
      ),
      element('div', { className: 'buttons' }, button('Spitzname ändern', rename), endButton()),
    ]
  }

  draw()
  return { start: watch.look, uid: () => uid }
}

const SHARED = 'Freigegeben. Deine Bestwerte werden eingetragen.'
