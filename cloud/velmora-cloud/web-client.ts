/** The cloud provider's own sign-in library, loaded when a page first needs it. */
import { installation } from '#installation'
import type { CloudUser } from '../shared/account.ts'
import { ask, NoConnection } from '../shared/ask.ts'
import { readable, WindowBlocked } from './provider-errors.ts'

/** As much of the library as is used here. */
interface ProviderUser {
  uid: string
  displayName: string | null
  email: string | null
  photoURL: string | null
  refreshToken: string
  getIdToken(renew?: boolean): Promise<string>
}

interface Auth {
  currentUser: ProviderUser | null
}

interface AppModule {
  initializeApp(options: { apiKey: string; authDomain: string; projectId: string }): object
}

interface AuthModule {
  getAuth(app: object): Auth
  onAuthStateChanged(auth: Auth, report: () => void, failed: (error: Error) => void): () => void
  GoogleAuthProvider: new () => { setCustomParameters(parameters: Record<string, string>): object }
  signInWithPopup(auth: Auth, provider: object): Promise<{ user: ProviderUser }>
  signInWithCustomToken(auth: Auth, token: string): Promise<{ user: ProviderUser }>
  signOut(auth: Auth): Promise<void>
}

/** Its failures have German texts. */
export interface WebClient {
  currentUser(): CloudUser | null
  /** Opens the provider's window, which browsers allow only within a click. */
  signInWithPopup(): Promise<CloudUser>
  signInWithCustomToken(token: string): Promise<CloudUser>
  signOut(): Promise<void>
}

/** Milliseconds of the hour that a token lives. */
const renewAfter = 50 * 60_000

let started: Promise<WebClient> | undefined
/** The client can open its window at once. */
let ready = false

/** The client once it knows whether somebody is signed in. A failed load is tried again by the next caller. */
export function webClient(): Promise<WebClient> {
  started ??= start().then(
    client => {
      ready = true
      return client
    },
    error => {
      started = undefined
      throw error
    },
  )
  return started
}

/** Signs in through the provider's window. A client that still had to be loaded has missed the click. */
export async function signInByWindow(): Promise<CloudUser> {
  const late = !ready
  const client = await webClient()
  try {
    return await client.signInWithPopup()
  } catch (error) {
    if (!late || !(error instanceof WindowBlocked)) throw error
    throw new Error('Die Anmeldung ist jetzt bereit. Tippe bitte noch einmal.')
  }
}

/** The client if any part of the page has asked for it. */
export const startedWebClient = (): Promise<WebClient> | undefined => started

async function start(): Promise<WebClient> {
  const { apiKey, authDomain, projectId, webClientBase } = installation.cloud
  const [{ initializeApp }, module] = await Promise.all([
    load<AppModule>(`${webClientBase}firebase-app.js`),
    load<AuthModule>(`${webClientBase}firebase-auth.js`),
  ])
  const app = initializeApp({ apiKey, authDomain: authDomain || `${projectId}.firebaseapp.com`, projectId })
  const auth = module.getAuth(app)
  let stop = () => {}
  await new Promise<void>((resolve, reject) => {
    stop = module.onAuthStateChanged(auth, resolve, error => reject(readable(error)))
  })
  stop()

  return {
    currentUser: () => auth.currentUser && cloudUser(auth.currentUser),
    async signInWithPopup() {
      // unasked, Google takes the account it knows, which may be that of a brother or sister
      const provider = new module.GoogleAuthProvider().setCustomParameters({ prompt: 'select_account' })
      const answer = module.signInWithPopup(auth, provider)
      return cloudUser((await answer.catch(fail)).user)
    },
    async signInWithCustomToken(token) {
      return cloudUser((await module.signInWithCustomToken(auth, token).catch(fail)).user)
    },
    signOut: () => module.signOut(auth),
  }
}

function fail(error: unknown): never {
  throw readable(error)
}

async function load<Module>(address: string): Promise<Module> {
  try {
    // a module that never came can't be given up: until the page goes, each later import would wait with the first
    await ask(address)
    return await import(/* @vite-ignore */ address)
  } catch {
    throw new NoConnection('Keine Verbindung zur Anmeldung')
  }
}

function cloudUser(user: ProviderUser): CloudUser {
  let last = ''
  let since = 0
  return {
    uid: user.uid,
    displayName: user.displayName ?? '',
    email: user.email ?? '',
    photoURL: user.photoURL ?? '',
    refreshToken: user.refreshToken,

    /** The client itself renews a token only at its very end, which may be while the page goes. */
    async getIdToken() {
      const token = await user.getIdToken().catch(fail)
      if (token !== last) {
        last = token
        since = Date.now()
      } else if (Date.now() - since > renewAfter) {
        since = Date.now()
        user.getIdToken(true).catch(() => {})
      }
      return token
    },
  }
}
