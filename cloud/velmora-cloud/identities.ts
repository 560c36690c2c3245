/** Who the player is for the cloud: found from what the browser has stored, and kept for the page. */
import { installation } from '#installation'
import { type AccountUser, accountKeys, type CloudAccount, type CloudUser } from '../shared/account.ts'
import { portalApi } from '../shared/addresses.ts'
import { ask, NoConnection } from '../shared/ask.ts'
import type { DeviceStore } from './device-store.ts'
import { bearer } from './request.ts'
import { appUser } from './rest-user.ts'
import { type CloudState, changeSignIn } from './state.ts'
import { webClient } from './web-client.ts'

export interface Identities {
  /** The player wants the cloud. */
  wanted(): boolean
  refreshToken(): string | null
  /** The settled identity is still the one whose sign-in the browser keeps; another tab may have changed it. */
  holds(): boolean
  /** Settles the identity. */
  loadSdk(): Promise<CloudUser | null>
  /** A REST user of the token, whose profile arrives later. */
  restUser(refreshToken: string): CloudUser
  /** An identity that the cloud database knows, for a player with the portal's token alone. */
  upgrade(): Promise<CloudUser | null>
  /** These two never fail. */
  account(): Promise<CloudAccount | null>
  serverToken(): Promise<string | null>
}

/** Milliseconds that the provider's library gets where a stored sign-in can do without it. */
const libraryWait = 3000

export function createIdentities(state: CloudState, store: DeviceStore, app: boolean): Identities {
  const wanted = () => store.get(accountKeys.wanted) === '1' || Boolean(store.get(accountKeys.portalToken))
  const refreshToken = () => store.get(accountKeys.refreshToken) || null

  let ownToken: string | null = null
  const holds = () =>
    state.identity?.own
      ? store.get(accountKeys.portalToken) === ownToken
      : state.identity?.refreshToken === refreshToken()

  function ownUser(): CloudUser | null {
    ownToken = store.get(accountKeys.portalToken)
    return ownToken ? portalUser(ownToken, store) : null
  }

  // after signing out, or in as somebody else, the stored token is no longer this user's to renew
  const renewStored = (former: string, next: string) => {
    if (refreshToken() === former) store.tryToSet(accountKeys.refreshToken, next)
  }

  function restUser(token: string): CloudUser {
    const user = appUser(token, renewStored)
    user
      .load()
      .catch(() => {})
      .then(() => state.render())
    return user
  }

  async function loadSdk(): Promise<CloudUser | null> {
    if (state.identity && !holds()) changeSignIn(state, null)
    const stored = refreshToken()
    if (!stored && !app) state.identity ??= ownUser()
    if (app && stored) state.identity ??= restUser(stored)
    const settled = state.identity !== null && !(state.identity.own && stored)
    if (settled || app) return state.identity

    const { signIns } = state
    // who is signed out needs no word of the provider's, for which all saving on the page would wait
    const known = wanted() ? await knownToClient(stored) : null
    // settled or changed by somebody else meanwhile
    if (state.signIns !== signIns || (state.identity && !state.identity.own)) return loadSdk()
    state.identity = wanted() ? browserUser(known) : null
    state.render()
    return state.identity
  }

  /** A filter may keep away the provider's library, and nothing else. */
  async function knownToClient(stored: string | null): Promise<CloudUser | null> {
    const client = webClient()
    if (!stored) return (await client).currentUser()
    const late = new Promise<null>(done => setTimeout(done, libraryWait, null))
    return (await Promise.race([client, late]).catch(() => null))?.currentUser() ?? null
  }

  /** The web client may still know a player who has signed out since; the stored token tells who it is now. */
  function browserUser(known: CloudUser | null): CloudUser | null {
    const stored = refreshToken()
    if (stored && known?.refreshToken !== stored) return restUser(stored)
    if (known?.refreshToken) store.tryToSet(accountKeys.refreshToken, known.refreshToken)
    return known
  }

  let upgrading: { signIns: number; token: string; user: Promise<CloudUser | null> } | undefined

  async function upgrade(): Promise<CloudUser | null> {
    const token = store.get(accountKeys.portalToken)
    if (!token || app) return null
    if (upgrading?.token !== token || upgrading.signIns !== state.signIns) {
      upgrading = { signIns: state.signIns, token, user: upgraded(token) }
    }
    const attempt = upgrading
    let user: CloudUser | null = null
    try {
      user = await attempt.user
      return user
    } finally {
      if (!user && upgrading === attempt) upgrading = undefined
    }
  }

  async function upgraded(portalToken: string): Promise<CloudUser | null> {
    const { signIns } = state
    const user = (await bySharedSignIn(portalToken)) ?? (await byCustomToken(portalToken))
    if (!user || state.signIns !== signIns || store.get(accountKeys.portalToken) !== portalToken) return null
    store.tryToSet(accountKeys.refreshToken, user.refreshToken!)
    state.identity = user
    state.render()
    return user
  }

  /** Another device of this account may have left its sign-in at the portal. */
  async function bySharedSignIn(portalToken: string): Promise<CloudUser | null> {
    const { rt } = await askPortal('account_fbrt', portalToken)
    if (!rt) return null
    const user = appUser(rt, renewStored)
    // it may have ended
    return user.load().catch(() => null)
  }

  async function byCustomToken(portalToken: string): Promise<CloudUser | null> {
    const { token } = await askPortal('account_fbtoken', portalToken)
    return token ? (await webClient()).signInWithCustomToken(token) : null
  }

  /** A page without saves has no pass that would tell of it. */
  function tell(problem: string): void {
    if (state.options.sync || problem === state.lastError) return
    state.lastError = problem
    state.render()
  }

  /** Null while signed out, and on any failure. */
  async function ofPlayer<T>(look: () => Promise<T | null>): Promise<T | null> {
    try {
      return wanted() ? await look() : null
    } catch (error) {
      tell(error instanceof NoConnection ? error.message : '')
      return null
    }
  }

  return {
    wanted,
    refreshToken,
    holds,
    loadSdk,
    restUser,
    upgrade,

    account: () =>
      ofPlayer(async () => {
        const settled = await loadSdk()
        const user = settled?.own ? await upgrade() : settled
        // an identity made from a refresh token learns its uid with the first token
        const token = await user?.getIdToken()
        tell('')
        if (!settled || !user || !token) return null
        const name = user.displayName || settled.displayName
        return { uid: user.uid, name, token, project: installation.cloud.projectId }
      }),

    serverToken: () => ofPlayer(async () => (await (await loadSdk())?.getIdToken()) || null),
  }
}

async function askPortal(action: string, portalToken: string): Promise<{ rt?: string; token?: string }> {
  const response = await ask(`${portalApi}?action=${action}`, { headers: bearer(portalToken) })
  return response.ok ? response.json() : {}
}

function portalUser(token: string, store: DeviceStore): CloudUser {
  const { name = '', picture = '' } = storedUser(store)
  return {
    uid: 'own',
    displayName: name,
    email: '',
    photoURL: picture,
    getIdToken: async () => token,
    own: true,
  }
}

function storedUser(store: DeviceStore): Partial<AccountUser> {
  try {
    return JSON.parse(store.get(accountKeys.portalUser) ?? '') ?? {}
  } catch {
    return {}
  }
}
