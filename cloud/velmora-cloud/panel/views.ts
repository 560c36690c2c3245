/** What the panel shows: the connected player, a pairing that runs, or the way in. */
import type { CloudUser } from '../../shared/account.ts'
import { element } from '../../shared/elements.ts'
import { googleLogo } from '../../shared/google-logo.ts'
import { portrait } from '../../shared/portrait.ts'
import type { CloudActions } from '../actions.ts'
import type { CloudState } from '../state.ts'

/**
 * The order of the checks decides: a sign-out under way hides a user who is still there, and a
 * user hides a pairing. The nodes are built anew on each call and hold no state of their own.
 */
export function view(state: CloudState, actions: CloudActions): Node[] {
  // at once as it will be, or who sees nothing happen taps on
  if (state.signingOut) return signedOut({ ...state, signInReady: false, lastError: '' }, actions)
  const user = actions.user()
  if (user) return connected(user, state, actions)
  const pairing = actions.pairInfo()
  return pairing ? pairingView(pairing.link, actions) : signedOut(state, actions)
}

function connected(user: CloudUser, state: CloudState, actions: CloudActions): Node[] {
  return [
    head(user),
    statusLine(state),
    button(logo(), 'Jetzt in Google speichern', actions.saveNow),
    button(logo(), 'Spielstand mit Google wiederherstellen', actions.restore),
    button(logo(), 'Älteren Stand wiederherstellen', actions.restoreOlder),
    ...links(state, 'Konto & Übersicht'),
    button(' ', 'Abmelden', actions.signOut),
  ]
}

function head({ displayName, email, photoURL }: CloudUser): Node {
  const name = element('b', {}, displayName || 'Spieler')
  const who = element('div', {}, name, element('small', {}, email))
  return element(
    'div',
    { className: 'velmora-head' },
    portrait(photoURL, 'velmora-face', () => ''),
    who,
  )
}

/**
 * An error takes the place of the whole line, so a failed save never stands beside "verbunden".
 * Without a `lastOk` the time is left out; with one from five past nine it reads "09:05".
 */
function statusLine({ lastError, lastOk }: CloudState): Node {
  if (lastError) return failure(lastError)
  const line = element('p', { className: 'velmora-good' }, '● Mit Google verbunden')
  if (lastOk) {
    const time = new Date(lastOk).toLocaleTimeString('de-DE', { hour: '2-digit', minute: '2-digit' })
    line.append(' · ', element('span', {}, `zuletzt gesichert ${time}`))
  }
  return line
}

function pairingView(link: string, actions: CloudActions): Node[] {
  const open = element('a', { className: 'velmora-link', href: link, target: '_blank', rel: 'noopener' })
  open.append('Link im Browser öffnen')
  return [
    element('b', {}, 'App mit Google koppeln'),
    element(
      'p',
      {},
      'Öffne diesen Link im Browser (auch auf einem anderen Gerät), melde dich mit Google an und komm hierher zurück. Das Fenster erkennt die Kopplung automatisch.',
    ),
    open,
    button('', 'Link kopieren', () => navigator.clipboard.writeText(link).catch(() => {})),
    button('', 'Abbrechen', actions.cancelPair),
  ]
}

/**
 * An error replaces the hint. Both buttons start the same sign-in and differ only in their text.
 */
function signedOut(state: CloudState, actions: CloudActions): Node[] {
  return [
    element('b', {}, 'Spielstand sichern'),
    state.lastError ? failure(state.lastError) : element('p', {}, state.options.hint),
    signInButton(state.signInReady ? 'Mit Google speichern' : 'Einen Moment …', state, actions),
    // only a signed-in player has anything to restore
    signInButton('Spielstand mit Google wiederherstellen', state, actions),
    ...links(state, 'Konto – einmal für alle Spiele'),
  ]
}

const failure = (text: string): Node => element('p', { className: 'velmora-bad', role: 'alert' }, `⚠ ${text}`)

/**
 * The empty list lets callers spread the result without a check of their own.
 */
function links({ options }: CloudState, account: string): Node[] {
  if (!options.links) return []
  const { account: accountPage, bug } = options.links
  return [
    button('👤 ', account, () => location.assign(accountPage)),
    button('🐞 ', 'Fehler melden', () => location.assign(bug)),
  ]
}

/** It keeps the focus while it can't be pressed, for those who play without a pointer. */
function signInButton(
  text: string,
  { signInReady }: CloudState,
  { signIn }: CloudActions,
): HTMLButtonElement {
  // What a press does is fixed here, when the button is made. Once `signInReady` changes, the view
  // must be drawn again before the button works.
  const made = button(logo(), text, signInReady ? signIn : () => {})
  if (!signInReady) made.ariaDisabled = 'true'
  return made
}

/**
 * A function and not one shared node, as a node can stand in only one place and several buttons
 * need it.
 */
const logo = () => googleLogo('velmora-logo')

/**
 * An empty `icon` leaves the text as the only child, which the styles then centre. A single space
 * still counts as an icon: it keeps the column free, so that "Abmelden" lines up with the buttons
 * above it.
 */
function button(icon: Node | string, text: string, act: () => unknown): HTMLButtonElement {
  const made = element('button', { type: 'button' }, element('span', {}, text))
  if (icon) made.prepend(element('span', { className: 'velmora-icon' }, icon))
  // The wrapper keeps the click event from reaching `act` as an argument.
  made.addEventListener('click', () => act())
  return made
}
