/** Who is signed in on this page, and everybody who follows it. */
import { type AccountUser, accountKeys } from '../shared/account.ts'
import { read, remove, write } from './kept.ts'
import { cloud, refreshRating } from './neighbours.ts'

export const session = {
  /** The sign-in that is under way, shared by all who ask for one meanwhile. */
  login: null as Promise<void> | null,
  /** The same for signing out. */
  logout: null as Promise<void> | null,
  /** German text of the last failed sign-in. */
  error: '',
  /** Rises whenever somebody signs in or out: what began under an older count keeps no results. */
  changes: 0,
}

export const token = (): string => read(accountKeys.portalToken)

/** The portal account's user, as far as anybody is signed in with a name. */
export function portalUser(): AccountUser | null {
  if (!token()) return null
  try {
    const user = JSON.parse(read(accountKeys.portalUser))
    return user?.name ? accountUser(user) : null
  } catch {
    return null
  }
}

export function currentUser(): AccountUser | null {
  const identity = portalUser() ? null : cloud()?.user()
  return identity ? accountUser({ name: identity.displayName, picture: identity.photoURL }) : portalUser()
}

/** Users arrive from other windows and from the portal. */
export function accountUser(value: unknown): AccountUser {
  const { name, picture } = (value ?? {}) as Record<string, unknown>
  return {
    name: typeof name === 'string' && name ? name : 'Spieler',
    picture: typeof picture === 'string' ? picture : '',
  }
}

type Listener = (user: AccountUser | null) => void
const listeners: Listener[] = []
const looks: (() => void)[] = []

export const onChange = (listener: Listener): void => void listeners.push(listener)

/** What shows the account is drawn again after every change, also of the sign-in's progress. */
export const onRedraw = (draw: () => void): void => void looks.push(draw)

export const redraw = (): void => {
  for (const draw of looks) draw()
}

export function emit(): void {
  for (const listener of listeners) {
    try {
      listener(currentUser())
    } catch {
      // a page's mistake must not keep the others from hearing
    }
  }
  redraw()
  dispatchEvent(new CustomEvent('velmora-account-changed', { detail: { error: session.error } }))
}

/** With `switchAccount` the saves leave a sign-in of the cloud's own and follow this account. */
export function startSession(newToken: string, user: AccountUser, switchAccount: boolean): void {
  // first, since other pages look who it is as soon as they hear of the token
  write(accountKeys.portalUser, JSON.stringify(user))
  write(accountKeys.portalToken, newToken)
  write(accountKeys.wanted, '1')
  session.changes++
  session.error = ''
  emit()
  cloud()?.refresh(switchAccount)
  refreshRating()
}

export function forgetSession(): void {
  remove(accountKeys.portalToken, accountKeys.portalUser, accountKeys.wanted)
  session.changes++
}
