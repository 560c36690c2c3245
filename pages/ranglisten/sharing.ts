/** The card with which players give, rename and withdraw their consent. */
import type { CatalogEntry } from '../../cloud/shared/catalog.ts'
import { element, show } from '../../cloud/shared/elements.ts'
import { forgetGone, leftOf } from '../../cloud/velmora-board/left.ts'
import { BANNED, isBanned } from '../kit/ban.ts'
import { loadCatalog } from '../kit/catalog.ts'
import { askText, confirmed } from '../kit/dialog.ts'
import { checkFriendly } from '../kit/nickname.ts'
import { button, statusLine } from '../kit/page.ts'
import { watchPlayer } from '../kit/player.ts'
import { signInHere } from '../kit/sign-in.ts'
import { failure } from '../kit/texts.ts'

interface Surroundings {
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

export function createSharing(card: HTMLElement, { shared, identified }: Surroundings): Sharing {
  const cloud = globalThis.VelmoraCloud!
  const board = globalThis.VelmoraBoard!
  let uid = ''
  let busy = false
  let status = ''
  const nickname = element('input', { maxLength: 20, autocomplete: 'off', enterKeyHint: 'done' })

  /** After a withdrawal that could not delete everything. */
  const unfinished = () => !board.shared() && leftOf(uid).length > 0

  const watch = watchPlayer({
    async signedIn(player) {
      // it still asks for a sign-in
      card.hidden = true
      const before = leftOf(player.uid).length
      await board.loadProfile(true)
      const banned = board.shared() && (await isBanned(player.uid).catch(() => false))
      if (watch.player !== player) return
      uid = player.uid
      status = banned ? `⚠ ${BANNED}` : unfinished() ? `⚠ ${UNFINISHED}` : ''
      nickname.value = board.nick()
      draw()
      identified()
      const takesPart = board.shared() && !banned
      if (takesPart) await forgetGone(player).catch(() => {})
      // a record may have been made without a network, and a withdrawal may have ended only now
      const sent = takesPart && (await board.submitLocal((await loadCatalog()) ?? []))
      if (sent || leftOf(uid).length < before) shared()
    },
    signedOut() {
      uid = ''
      status = ''
      draw()
      identified()
    },
    refused() {
      status = '⚠ Bitte neu anmelden.'
      draw()
    },
  })

  async function act(done: string, action: (games: readonly CatalogEntry[]) => Promise<void>): Promise<void> {
    busy = true
    status = ''
    draw()
    try {
      const games = await loadCatalog()
      // entries can be found only by the games
      if (!games) throw new Error('Keine Verbindung.')
      await action(games)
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
    act(done, async games => {
      checkFriendly(name)
      if (await isBanned(uid)) throw new Error(BANNED)
      await board.saveProfile(true, name)
      await board.submitLocal(games)
    })

  async function rename(): Promise<void> {
    const name = await askText('Neuer Spitzname (2–20 Zeichen):', board.nick())
    if (name !== null) await share(name, 'Spitzname geändert.')
  }

  async function withdraw(): Promise<void> {
    const question = 'Alle deine Ranglisten-Einträge in allen Spielen löschen und die Freigabe beenden?'
    if (!(await confirmed(question, 'Löschen'))) return
    await act('Freigabe beendet, Einträge gelöscht.', games => {
      const tell = (share: number) => {
        status = `Lösche … ${Math.floor(100 * share)} %`
        draw()
      }
      tell(0)
      return board.removeAll(games, tell)
    })
  }

  async function signOut(): Promise<void> {
    await cloud.signOut()
    await watch.look()
  }

  function draw(): void {
    const content = uid ? signedIn() : signedOut()
    show(card, element('h2', {}, 'Mitmachen'), ...content, ...statusLine(status))
    card.hidden = false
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
    const label = element('label', {}, 'Spitzname (2–20 Zeichen)', nickname)
    const show = element('button', { className: 'main', disabled: busy }, 'Bestwerte öffentlich zeigen')
    const buttons = element('div', { className: 'buttons' }, show, ...(unfinished() ? [endButton()] : []))
    const form = element('form', {}, label, buttons)
    form.addEventListener('submit', event => {
      event.preventDefault()
      share(nickname.value, SHARED)
    })
    return [
      element(
        'p',
        {},
        'Andere sehen nur deinen Spitznamen und deinen Bestwert – keine Google-Daten. Jederzeit widerrufbar. Bist du unter 16? Dann frag bitte zuerst deine Eltern, ob du mitmachen darfst.',
      ),
      form,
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
const UNFINISHED = 'Noch nicht alle deine Einträge sind gelöscht.'
