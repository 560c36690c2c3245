/** Signing in and out of the cloud. */
import { accountKeys, type CloudUser } from '../shared/account.ts'
import type { DeviceStore } from './device-store.ts'
import type { Identities } from './identities.ts'
import { playsByController } from './pairing/code.ts'
import { WindowBlocked, WindowClosed } from './provider-errors.ts'
import { failureText } from './request.ts'
import { type CloudState, changeSignIn } from './state.ts'
import type { Sync } from './sync.ts'
import { signInByWindow, startedWebClient } from './web-client.ts'

export interface SignIn {
  firebaseSignIn(): Promise<void>
  /** Remembers a player who just signed in with Google. */
  keepSignIn(user: CloudUser): void
  /** The account changed; with `switchAccount` the saves follow the portal's account from now on. */
  refresh(switchAccount?: boolean): Promise<void>
  signOut(): Promise<void>
}

export function createSignIn(
  state: CloudState,
  store: DeviceStore,
  identities: Identities,
  sync: Sync,
  app: boolean,
  startPair: () => Promise<void>,
  /** Asks for a telephone that signs this page in. */
  signInByPhone: () => Promise<void>,
): SignIn {
  function keepSignIn(user: CloudUser): void {
    changeSignIn(state, user)
    store.tryToSet(accountKeys.wanted, '1')
    if (user.refreshToken) store.tryToSet(accountKeys.refreshToken, user.refreshToken)
    navigator.storage?.persist?.().catch(() => {})
    state.render()
  }

  /** Whoever signs in next must not meet the former player there. */
  async function leaveWebClient(): Promise<void> {
    try {
      await (await startedWebClient())?.signOut()
    } catch {
      // the stored sign-in decides, and it is gone
    }
  }

  return {
    keepSignIn,

    async firebaseSignIn() {
      if (app) {
        startPair()
        return
      }
      try {
        keepSignIn(await signInByWindow())
      } catch (error) {
        if (error instanceof WindowBlocked && playsByController()) return signInByPhone()
        state.lastError = error instanceof WindowClosed ? '' : failureText(error, 'Anmeldung fehlgeschlagen')
        state.render()
        return
      }
      await sync.sync()
    },

    async refresh(switchAccount = false) {
      const adopted = switchAccount && !app && identities.refreshToken() !== null
      if (adopted) store.remove(accountKeys.refreshToken)
      if (!state.identity?.own && identities.holds()) {
        // What is known of the cloud stays, too: without it, this pass would put aside what the last one wrote,
        // in place of the older state that the player may still want back.
        state.first = true
        state.lastError = ''
      } else {
        changeSignIn(state, null)
      }
      if (adopted) await leaveWebClient()
      await identities.loadSdk().catch(() => {})
      state.render()
      await sync.sync(false, true)
    },

    async signOut() {
      for (const key of Object.values(accountKeys)) store.remove(key)
      changeSignIn(state, null)
      state.pairing = null
      dispatchEvent(new Event('velmora-account'))
      state.render()
      if (!app) await leaveWebClient()
    },
  }
}
