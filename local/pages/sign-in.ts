/** The window in which a player chooses who to be. It hands the sign-in to the page that opened it. */
import type { Accounts, Session } from '../accounts.ts'
import type { Request } from '../http.ts'
import { signInAnswer } from '../portal.ts'
import { playerNamed, samplePlayers } from '../samples.ts'
import { document, html, scriptValue } from './html.ts'

/**
 * What the caller has to send: the HTTP status and the whole page as text.
 */
export interface Page {
  status: number
  markup: string
}

/** What the opener gets to hear, by the window's address. */
const answers: Readonly<Record<string, (accounts: Accounts, session: Session) => object>> = {
  '/anmelden.html': (accounts, { account }) => ({
    type: 'velmora-login',
    ...signInAnswer(accounts, account),
  }),
  '/konto-waehlen.html': (_, { refreshToken }) => ({ type: 'account-chosen', refreshToken }),
}

export function signInPage(request: Request, trusted: readonly string[], accounts: Accounts): Page {
  const opener = request.query.get('o') ?? ''
  // The address must name a page from the list, because the sign-in is posted to it. Opened
  // without one, the window just explains itself with 200; an unknown one gets the same text with
  // 403.
  if (!trusted.includes(opener)) {
    const text = html`<p>Diese Seite öffnet sich von selbst, wenn du dich in einem Spiel anmeldest.</p>`
    return { status: opener ? 403 : 200, markup: document('Anmelden', text) }
  }
  const player =
    request.method === 'POST' && playerNamed(new URLSearchParams(request.body).get('player') ?? '')
  // Reached on the first visit and also when the posted name leads to no player, so the choice
  // simply appears again.
  if (!player) return { status: 200, markup: chooser() }
  const { name, email, picture } = player
  // Expects the path to be one of the keys of answers; for any other there is no function to call.
  const answer = answers[request.path]!(accounts, accounts.signIn({ name, email, picture }))
  return { status: 200, markup: farewell(answer, opener) }
}

function chooser(): string {
  const players = samplePlayers.map(
    ({ name, email, picture }) => html`
<button name="player" value="${email}">
  ${picture ? html`<img src="${picture}" alt="">` : html`<span class="face">${name[0]!}</span>`}
  <span>${name}<small>${email}</small></span>
</button>`,
  )
  // Neither form names an action, so both post to the window's own address and keep the opener in
  // its query. Both send the field player, either a sample's email or the typed text.
  return document(
    'Anmelden',
    html`
<p>Hier läuft eine Anmeldung zum Ausprobieren: Wähle, wer du bist.</p>
<form method="post" class="list">${players}</form>
<form method="post" class="typed">
  <input name="player" required maxlength="80" autocomplete="off" placeholder="Name oder E-Mail-Adresse" aria-label="Name oder E-Mail-Adresse">
  <button>Anmelden</button>
</form>`,
  )
}

/**
 * The opener's address is also the target of the message, so the browser delivers it only to a
 * page of that origin. Inside the script, opener is the window's own property and is null when
 * nobody opened it.
 */
function farewell(answer: object, opener: string): string {
  return document(
    'Du bist angemeldet',
    html`
<p>Du kannst dieses Fenster schließen.</p>
<script>
  opener?.postMessage(${scriptValue(answer)}, ${scriptValue(opener)})
  // the answer must arrive before the opener sees the window gone
  setTimeout(close, 200)
</script>`,
  )
}
