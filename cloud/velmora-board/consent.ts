/**
 * Whether the player shows their values to everybody, and under which name. The consent belongs to an account, not to
 * a device: whoever signs in next decides anew.
 */
import { isObject, isRecent, parsed, store, stored } from '../shared/local-store.ts'
import { cleanName } from './format.ts'
import { deleteLeft, forgetSent, noteLeft } from './left.ts'
import { cloud, player, session, signedIn } from './player.ts'
import { readDoc, writeDoc } from './user-docs.ts'

const SHARE = 'velmora-board-share'
const NICK = 'velmora-board-nick'
const OWNER = 'velmora-board-owner'
/** A choice that the cloud has not taken yet. */
const owed = (uid: string): string => `velmora-board-owed:${uid}`
const checked = (uid: string): string => `velmora-board-prof:${uid}`

/** Milliseconds in which the profile isn't read again. */
const FRESH = 600_000

const isOwn = (): boolean => session.uid !== '' && stored(OWNER) === session.uid

export const nick = (): string => (isOwn() ? cleanName(stored(NICK)) : '')
export const shared = (): boolean => stored(SHARE) === '1' && nick() !== ''

export async function loadProfile(force = false): Promise<boolean> {
  const account = await player()
  if (!account || !cloud()?.FS) return shared()
  const { uid } = account
  const owner = stored(OWNER)
  if (owner !== uid) {
    // before owners were noted, the device's consent was that of whoever played on it
    if (owner) forget()
    store(OWNER, uid)
  } else if (!force && isRecent(stored(checked(uid)), FRESH)) return shared()
  try {
    const choice = stored(owed(uid))
    const known = () => [owed(uid), checked(uid), OWNER, SHARE, NICK].map(stored).join('\n')
    const before = known()
    const profile = choice ? parsed(choice) : await readDoc(account, 'board')
    if (choice && !(await writeDoc(account, 'board', profile))) return shared()
    // in another tab, somebody may have chosen anew or signed in meanwhile
    if (known() !== before) return shared()
    store(owed(uid), null)
    const shares = adopt(profile)
    store(checked(uid), String(Date.now()))
    // after a withdrawal on another device, or one that was cut short here
    if (!shares) await deleteLeft(account)
  } catch {
    // the device's own knowledge holds
  }
  return shared()
}

/** Without a profile there is no consent: it goes with the account. */
function adopt(profile: unknown): boolean {
  const { s, n } = isObject(profile) ? profile : {}
  store(SHARE, s ? '1' : '0')
  const name = cleanName(n)
  if (name) store(NICK, name)
  return Boolean(s)
}

/** Has the profile read again at the next occasion. */
export const doubtConsent = (uid: string): void => store(checked(uid), null)

function forget(): void {
  store(SHARE, null)
  store(NICK, null)
}

export async function saveProfile(share: boolean, name: string): Promise<void> {
  const account = await signedIn()
  const chosen = cleanName(name)
  if (share && !chosen) throw new Error('Bitte einen Spitznamen mit 2–20 Zeichen wählen.')
  const before = shared()
  store(OWNER, account.uid)
  store(SHARE, share ? '1' : '0')
  if (chosen) store(NICK, chosen)
  if (share && !before) {
    // what was sent before a withdrawal has been deleted since
    forgetSent()
    noteLeft(account.uid, [])
  }

  const profile = { s: share ? 1 : 0, n: chosen || nick() }
  store(owed(account.uid), JSON.stringify(profile))
  if (!(await writeDoc(account, 'board', profile).catch(() => false))) throw new Error('Keine Verbindung')
  store(owed(account.uid), null)
  store(checked(account.uid), String(Date.now()))
}
