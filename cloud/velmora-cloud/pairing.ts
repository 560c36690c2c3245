/**
 * Signs the app in through any browser: the app shows a link, the browser leaves its sign-in in a document
 * named by the link's code, and the app takes it from there.
 */
import { installation } from '#installation'
import { accountKeys, type CloudUser } from '../shared/account.ts'
import { documentsBase } from '../shared/addresses.ts'
import { type Answer, ask } from '../shared/ask.ts'
import type { DeviceStore } from './device-store.ts'
import type { Identities } from './identities.ts'
import { bearer, failureText } from './request.ts'
import { type CloudState, changeSignIn } from './state.ts'
import type { Sync } from './sync.ts'
import { signInByWindow, webClient } from './web-client.ts'

/** All in milliseconds. */
const lifetime = 900_000
const whileUnwritten = 3_000
const afterFailure = 5_000

export interface Pairing {
  /** Resolves once it is over, whatever came of it. */
  startPair(): Promise<void>
  pairInfo(): { link: string } | null
  cancelPair(): void
}

const documentOf = (code: string) => `${documentsBase}pair/${code}`

export function createPairing(
  state: CloudState,
  store: DeviceStore,
  identities: Identities,
  sync: Sync,
): Pairing {
  function end(error = ''): void {
    state.pairing = null
    state.lastError = error
    state.render()
  }

  /** Looks for the document until it is there, the time is over or the player gives up. */
  async function wait(pairing: NonNullable<CloudState['pairing']>): Promise<void> {
    const runs = () => state.pairing === pairing
    while (runs()) {
      if (Date.now() > pairing.until) return end('Kopplung abgelaufen, bitte neu starten.')
      const answer = await ask(documentOf(pairing.code), { cache: 'no-store' }).catch(() => null)
      if (!runs()) return
      if (answer?.status === 403) return end('Kopplung ist noch nicht freigeschaltet.')
      if (answer?.ok) {
        const refreshToken = await tokenIn(answer)
        if (!runs()) return
        ask(documentOf(pairing.code), { method: 'DELETE' }).catch(() => {})
        if (refreshToken) return signIn(refreshToken)
      }
      await new Promise(done => setTimeout(done, answer?.status === 404 ? whileUnwritten : afterFailure))
    }
  }

  async function signIn(refreshToken: string): Promise<void> {
    store.tryToSet(accountKeys.refreshToken, refreshToken)
    store.tryToSet(accountKeys.wanted, '1')
    changeSignIn(state, identities.restUser(refreshToken))
    end()
    await sync.sync()
  }

  return {
    startPair() {
      const bytes = crypto.getRandomValues(new Uint8Array(16))
      const code = Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('')
      const pairing = { code, until: Date.now() + lifetime }
      state.pairing = pairing
      state.lastError = ''
      state.render()
      return wait(pairing)
    },

    pairInfo: () => state.pairing && { link: `${installation.portalBase}#koppeln=${state.pairing.code}` },

    cancelPair: () => end(),
  }
}

async function tokenIn(answer: Answer): Promise<string | null> {
  const document = await answer.json().catch(() => null)
  return document?.fields?.rt?.stringValue || null
}

/** The code of a page that was opened with a pairing link. */
export const pairingCode = (fragment: string): string | null =>
  /[#&]koppeln=([0-9a-f]{32})\b/.exec(fragment)?.[1] ?? null

/** Whose sign-in is there to be taken, and how they know their account. */
export interface Known {
  user: CloudUser
  name: string
}

/** Null when somebody has to sign in; then it loads what the window needs. */
export async function preparePairing(identities: Identities): Promise<Known | null> {
  const settled = await identities.loadSdk()
  const user = settled?.own ? await identities.upgrade().catch(() => null) : settled
  if (!settled || !user) {
    await webClient()
    return null
  }
  // made from a stored sign-in, it learns its name later
  if (!user.email) await user.load?.().catch(() => {})
  const name = [user.displayName || settled.displayName, user.email].filter(Boolean).join(', ')
  return { user, name }
}

/** The browser's side. Nobody but `known` is handed over without a window; it fails with the text to show. */
export async function pairPage(
  code: string,
  known: Known | null,
  keepSignIn: (user: CloudUser) => void,
): Promise<void> {
  try {
    const user = known?.user ?? (await signInByWindow())
    if (!known) keepSignIn(user)
    await leaveSignIn(code, user)
    history.replaceState(history.state, '', location.pathname + location.search)
  } catch (error) {
    throw new Error(failureText(error, 'Anmeldung fehlgeschlagen'))
  }
}

/** A code lasts by the database's clock, and the device's own may be days off. Every answer to a query tells it. */
async function databaseTime(): Promise<number> {
  const response = await ask(`${documentsBase}boards/none:runQuery`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ structuredQuery: { from: [{ collectionId: 'e' }], limit: 1 } }),
  })
  const [row] = response.ok ? await response.json() : []
  return Date.parse(row?.readTime) || Date.now()
}

async function leaveSignIn(code: string, user: CloudUser): Promise<void> {
  const time = await databaseTime()
  const response = await ask(`${documentOf(code)}?currentDocument.exists=false`, {
    method: 'PATCH',
    headers: { ...bearer(await user.getIdToken()), 'Content-Type': 'application/json' },
    body: JSON.stringify({
      fields: { rt: { stringValue: user.refreshToken }, t: { integerValue: String(time) } },
    }),
  })
  if (!response.ok) throw new Error(`Kopplung fehlgeschlagen (${response.status})`)
}
