/**
 * Stands in for the provider's module of this name, with the exports that the site uses. It speaks to
 * the local services it was loaded from, and its sign-in window is their account chooser.
 */

const services = new URL(import.meta.url).origin
const storageKey = 'firebase:authUser:local:[DEFAULT]'
/** Milliseconds before its end from which on a token is renewed. */
const margin = 30_000

class AuthError extends Error {
  /** @param {string} reason */
  constructor(reason) {
    super(`Firebase: Error (auth/${reason}).`)
    this.code = `auth/${reason}`
  }
}

/**
 * @param {string} path
 * @param {string | URLSearchParams} body
 */
async function post(path, body) {
  const response = await fetch(services + path, { method: 'POST', body }).catch(() => {
    throw new AuthError('network-request-failed')
  })
  if (!response.ok) throw new AuthError(response.status === 400 ? 'user-token-expired' : 'internal-error')
  return response.json()
}

class User {
  #token = ''
  #expires = 0

  /** @param {{ uid: string, refreshToken: string, displayName?: string, email?: string, photoURL?: string }} profile */
  constructor({ uid, refreshToken, displayName, email, photoURL }) {
    this.uid = uid
    this.refreshToken = refreshToken
    this.displayName = displayName ?? null
    this.email = email ?? null
    this.photoURL = photoURL ?? null
  }

  async getIdToken(renew = false) {
    if (renew || Date.now() > this.#expires - margin) {
      const form = new URLSearchParams({ grant_type: 'refresh_token', refresh_token: this.refreshToken })
      const answer = await post('/securetoken.googleapis.com/v1/token', form)
      this.#token = answer.id_token
      this.#expires = Date.now() + Number(answer.expires_in) * 1000
    }
    return this.#token
  }
}

class Auth {
  /** @type {User | null} */
  currentUser = null
  /** @type {Set<(user: User | null) => void>} */
  listeners = new Set()
  ready = this.restore()

  async restore() {
    const stored = localStorage.getItem(storageKey)
    if (!stored) return
    const user = new User(JSON.parse(stored))
    try {
      await user.getIdToken()
    } catch (error) {
      // without a network the player stays signed in; a refused sign-in is over
      if (error instanceof AuthError && error.code === 'auth/user-token-expired') {
        localStorage.removeItem(storageKey)
        return
      }
    }
    this.currentUser = user
  }

  /** @param {User | null} user */
  change(user) {
    this.currentUser = user
    if (user) localStorage.setItem(storageKey, JSON.stringify(user))
    else localStorage.removeItem(storageKey)
    for (const listener of this.listeners) listener(user)
  }

  /** @param {string} refreshToken */
  async signIn(refreshToken) {
    const { id_token, user_id } = await post(
      '/securetoken.googleapis.com/v1/token',
      new URLSearchParams({ grant_type: 'refresh_token', refresh_token: refreshToken }),
    )
    const lookup = JSON.stringify({ idToken: id_token })
    const { users } = await post('/identitytoolkit.googleapis.com/v1/accounts:lookup', lookup)
    const { displayName, email, photoUrl } = users[0]
    const user = new User({ uid: user_id, refreshToken, displayName, email, photoURL: photoUrl })
    await this.ready
    this.change(user)
    return { user }
  }
}

/** @type {WeakMap<object, Auth>} */
const auths = new WeakMap()

/** @param {object} app */
export function getAuth(app) {
  const auth = auths.get(app) ?? new Auth()
  auths.set(app, auth)
  return auth
}

/**
 * Reports the state once it is known, and every change; returns how to stop that.
 * @param {Auth} auth
 * @param {(user: User | null) => void} listener
 */
export function onAuthStateChanged(auth, listener) {
  let stopped = false
  auth.ready.then(() => {
    if (stopped) return
    auth.listeners.add(listener)
    listener(auth.currentUser)
  })
  return () => {
    stopped = true
    auth.listeners.delete(listener)
  }
}

export class GoogleAuthProvider {
  providerId = 'google.com'

  /** The chooser here always asks. */
  setCustomParameters() {
    return this
  }
}

/**
 * @param {Auth} auth
 * @param {GoogleAuthProvider} _provider
 */
export async function signInWithPopup(auth, _provider) {
  const address = `${services}/konto-waehlen.html?o=${encodeURIComponent(location.origin)}`
  const chooser = window.open(address, 'firebaseAuth', 'width=440,height=640')
  if (!chooser) throw new AuthError('popup-blocked')
  return auth.signIn(await chosenAccount(chooser))
}

/**
 * The refresh token that the chooser answers with.
 * @param {Window} chooser
 * @returns {Promise<string>}
 */
function chosenAccount(chooser) {
  return new Promise((resolve, reject) => {
    const watch = setInterval(() => {
      if (!chooser.closed) return
      stop()
      reject(new AuthError('popup-closed-by-user'))
    }, 500)
    /** @param {MessageEvent} event */
    const take = event => {
      if (event.source !== chooser || event.origin !== services) return
      if (event.data?.type !== 'account-chosen') return
      stop()
      resolve(event.data.refreshToken)
    }
    const stop = () => {
      clearInterval(watch)
      window.removeEventListener('message', take)
    }
    window.addEventListener('message', take)
  })
}

/**
 * @param {Auth} auth
 * @param {string} token
 */
export async function signInWithCustomToken(auth, token) {
  const body = JSON.stringify({ token, returnSecureToken: true })
  const { refreshToken } = await post(
    '/identitytoolkit.googleapis.com/v1/accounts:signInWithCustomToken',
    body,
  )
  return auth.signIn(refreshToken)
}

/** @param {Auth} auth */
export async function signOut(auth) {
  await auth.ready
  auth.change(null)
}
