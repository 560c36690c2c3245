/** One sign-in for the portal, the games and every page: how it begins and how it ends. */
import { type AccountUser, accountKeys } from '../shared/account.ts'
import { inApp } from '../shared/app-mode.ts'
import { lastSave } from '../shared/last-save.ts'
import { byProviderWindow } from '../shared/sign-in-way.ts'
import { tellParent } from './frame.ts'
import { firstInTab, forgetInTab, read, remove } from './kept.ts'
import { cloud, refreshRating } from './neighbours.ts'
import { portalOrigins, post, signInPage } from './portal.ts'
import {
  accountUser,
  emit,
  forgetSession,
  portalUser,
  redraw,
  session,
  startSession,
  token,
} from './session.ts'

export function login(): Promise<void> {
  if (session.login) return session.login
  session.error = ''
  session.login = signIn()
    .catch(error => {
      session.error = error.message
    })
    .finally(() => {
      session.login = null
      emit()
    })
  redraw()
  return session.login
}

let preparing = false
let prepared = false

/** Whether a press can open the sign-in window. What that needs is fetched when this is first asked. */
export function loginReady(): boolean {
  const script = cloud()
  if (prepared || !script || !byProviderWindow()) return true
  if (!preparing) {
    preparing = true
    script.prepareSignIn().then(() => {
      prepared = true
      redraw()
    })
  }
  return false
}

async function signIn(): Promise<void> {
  if (inApp()) return cloud()?.firebaseSignIn()
  if (byProviderWindow() && cloud()) {
    // where somebody else has played, the page begins anew before the exchange is through
    forgetInTab(exchanged)
    await cloud()!.firebaseSignIn()
    await exchange()
    return
  }
  const { newToken, user } = await askInWindow()
  tellParent(newToken, user)
  startSession(newToken, user, false)
}

/** Milliseconds between two looks whether the player closed the sign-in window. */
const lookEvery = 500

/** The portal's sign-in window has to open within the player's click, before anything is awaited. */
function askInWindow(): Promise<{ newToken: string; user: AccountUser }> {
  const opened = open(signInPage, 'velmora-login', 'width=440,height=640')
  return new Promise((resolve, reject) => {
    if (!opened) throw new Error('Das Anmelde-Fenster wurde blockiert. Bitte Pop-ups erlauben.')
    const watch = setInterval(() => {
      if (!opened.closed) return
      stop()
      reject(new Error(''))
    }, lookEvery)
    const take = ({ source, origin, data }: MessageEvent) => {
      if (source !== opened || !portalOrigins.includes(origin) || data?.type !== 'velmora-login') return
      if (!data.token || typeof data.token !== 'string') return
      stop()
      resolve({ newToken: data.token, user: accountUser(data.user) })
    }
    const stop = () => {
      clearInterval(watch)
      removeEventListener('message', take)
    }
    addEventListener('message', take)
  })
}

const exchanged = 'velmora-acc-x'

/** Turns the cloud's own sign-in into the portal's account, without a question. */
async function exchange(): Promise<void> {
  const { changes } = session
  try {
    const account = await cloud()?.account()
    if (!account?.token) return
    const response = await post('account_firebase', '', { idToken: account.token })
    const answer = await response.json()
    if (answer?.status !== 'ok' || !answer.token || changes !== session.changes) return
    startSession(answer.token, accountUser(answer.user ?? account), false)
    shareSignIn(answer.token)
  } catch {
    // the cloud's sign-in stays, and the next page tries again
  }
}

/** Other devices of the account then need no second sign-in with the cloud. */
function shareSignIn(portalToken: string): void {
  const rt = read(accountKeys.refreshToken)
  if (rt) post('account_fbrt', portalToken, { rt }).catch(() => {})
}

export async function exchangeOnce(): Promise<void> {
  if (portalUser() || !cloud() || read(accountKeys.wanted) !== '1' || !firstInTab(exchanged)) return
  await exchange()
  emit()
}

export function logout(): Promise<void> {
  session.logout ??= signOut().finally(() => {
    session.logout = null
    emit()
    refreshRating()
  })
  redraw()
  return session.logout
}

async function signOut(): Promise<void> {
  const script = cloud()
  if (script) await lastSave(script)
  const ended = token()
  if (ended) post('ratings_logout', ended).catch(() => {})
  forgetSession()
  // pages without the cloud-save script would leave a sign-in behind that comes back on the next one
  if (!cloud()) remove(accountKeys.refreshToken)
  tellParent('', null)
  await cloud()
    ?.signOut()
    .catch(() => {})
}
