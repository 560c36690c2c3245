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
/** A withdrawal that the cloud has not taken yet. */
const owed = (uid: string): string => `velmora-board-owed:${uid}`
/** Which consent the device has sent its values under. */
const given = (uid: string): string => `velmora-board-given:${uid}`
export const consentOf = (uid: string): string => stored(given(uid)) ?? ''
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
  const former = stored(OWNER)
  own(uid)
  if (former === uid && !force && isRecent(stored(checked(uid)), FRESH)) return shared()
  try {
    const choice = stored(owed(uid))
    const known = () => [owed(uid), checked(uid), OWNER, SHARE, NICK].map(stored).join('\n')
    const before = known()
    const profile = choice ? parsed(choice) : await readDoc(account, 'board')
    if (choice && !(await writeDoc(account, 'board', profile))) return shared()
    // in another tab, somebody may have chosen anew or signed in meanwhile
    if (known() !== before) return shared()
    store(owed(uid), null)
    const shares = adopt(uid, profile)
    store(checked(uid), String(Date.now()))
    // after a withdrawal on another device, or one that was cut short here
    if (!shares) await deleteLeft(account)
  } catch {
    // the device's own knowledge holds
  }
  return shared()
}

/** Without a profile there is no consent: it goes with the account. */
function adopt(uid: string, profile: unknown): boolean {
  const { s, n, c } = isObject(profile) ? profile : {}
  own(uid)
  store(SHARE, s ? '1' : '0')
  const name = cleanName(n)
  if (name) store(NICK, name)
  if (s && String(c ?? '') !== consentOf(uid)) {
    // withdrawn and given again: what was sent before has been deleted since
    forgetSent(uid)
    noteLeft(uid, [])
    store(given(uid), String(c ?? ''))
  }
  return Boolean(s)
}

/** Has the profile read again at the next occasion. */
export const doubtConsent = (uid: string): void => store(checked(uid), null)

/** Whatever another player has chosen is forgotten; without a noted owner the device's choice was this player's. */
function own(uid: string): void {
  const former = stored(OWNER)
  if (former && former !== uid) for (const key of [SHARE, NICK]) store(key, null)
  store(OWNER, uid)
}

/** A withdrawal holds at once, and is told as soon as it can be. A consent holds once the cloud has it. */
export async function saveProfile(share: boolean, name: string): Promise<void> {
  const account = await signedIn()
  const { uid } = account
  const chosen = cleanName(name)
  if (share && !chosen) throw new Error('Bitte einen Spitznamen mit 2–20 Zeichen wählen.')
  const consent = shared() ? consentOf(uid) || undefined : String(Date.now())
  const profile = share ? { s: 1, n: chosen, c: consent } : { s: 0, n: chosen || nick() }
  if (!share) {
    store(owed(uid), JSON.stringify(profile))
    adopt(uid, profile)
  }
  if (!(await writeDoc(account, 'board', profile).catch(() => false))) throw new Error('Keine Verbindung')
  store(owed(uid), null)
  adopt(uid, profile)
  store(checked(uid), String(Date.now()))
}
