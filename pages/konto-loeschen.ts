/** Deletes the account with everything that belongs to it. */

import { installation } from '#installation'
import { accountKeys, type CloudUser } from '../cloud/shared/account.ts'
import { counted } from '../cloud/shared/counted.ts'
import { element } from '../cloud/shared/elements.ts'
import { EMPTIED, store, stored } from '../cloud/shared/local-store.ts'
import { isBanned } from './kit/ban.ts'
import { confirmed } from './kit/dialog.ts'
import { available, part } from './kit/page.ts'
import { failure } from './kit/texts.ts'
import { accountHere, isKeptAway } from './kit/waiting.ts'
import { deleteAccount, deleteSignIn } from './konto-loeschen/account.ts'
import { leaveToGuests } from './konto-loeschen/left-here.ts'
import { cleanUp } from './konto-loeschen/leftovers.ts'
import { tellOthers } from './konto-loeschen/others.ts'

const EVERY = 800
/** Milliseconds until it looks again after a lost line. */
const PAUSE = 10_000
const WORD = 'LÖSCHEN'

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const word = part<HTMLInputElement>('word')
  const go = part<HTMLButtonElement>('go')
  let running = false
  /** Whose account the page shows; nobody else's is ever deleted. */
  let shown: string | undefined
  /** The sign-in that was looked at last: one that has ended answers no better a second later. */
  let looked: CloudUser | null | undefined

  /** Somebody with the portal's sign-in alone is known by their token. */
  async function signedInAs(): Promise<string> {
    const user = cloud.user()
    const token = user && (await cloud.serverToken())
    if (!token) return ''
    return user.own ? token : user.uid || (await cloud.account())?.uid || ''
  }

  async function show(): Promise<void> {
    if (running) return
    const user = cloud.user()
    const { displayName = '', email = '' } = user ?? {}
    // an app's player learns them later
    part('whose').textContent = `Angemeldet als ${[displayName, email].filter(Boolean).join(' · ')}`
    if (user === looked) return
    looked = user
    await accountHere()
    const now = await signedInAs()
    if (running || looked !== user) return
    if (isKeptAway()) setTimeout(lookAgain, PAUSE)
    part('cloudMount').hidden = user !== null
    part('form').hidden = now === ''
    const ended = user !== null && now === ''
    part('ended').hidden = !ended
    if (ended) cloud.prepareSignIn().then(() => part('again').removeAttribute('disabled'))
    if (now === shown) return
    shown = now
    word.value = ''
    go.disabled = true
    part('banned').hidden = true
    const account = now ? await cloud.account() : null
    const banned = account !== null && (await isBanned(account.uid).catch(() => false))
    if (shown === now) part('banned').hidden = !banned
  }

  function lookAgain(): void {
    looked = undefined
    show()
  }

  /** An ended sign-in would stay beside the new one. The window has to open within the player's click. */
  function signInAgain(): void {
    cloud.signOut().catch(() => {})
    cloud.signIn().catch(() => {})
  }

  const wordFits = () => word.value.trim().toUpperCase() === WORD

  async function remove(): Promise<void> {
    if (running || !wordFits()) return
    running = true
    go.disabled = true
    part('err').textContent = 'Lösche …'
    const alsoHere = part<HTMLInputElement>('loc').checked
    try {
      const token = await cloud.serverToken()
      if (!token || (await signedInAs()) !== shown) throw new Error('Bitte melde dich neu an.')
      const account = await cloud.account()
      if (!account && !(await confirmed(UNREACHABLE, 'Trotzdem löschen'))) throw new Error('Nichts gelöscht.')
      const banned = account !== null && (await isBanned(account.uid))
      const cleaned = account ? await cleanUp(account) : 0
      const deleted = await deleteAccount(token, word.value)
      leaveToGuests([account?.uid ?? token, stored(accountKeys.portalToken) ?? token])
      // whoever signs in without it is somebody new, whom no ban stops
      const signInGone = account !== null && !banned && (await deleteSignIn(account.token))
      const last = banned ? SIGN_IN_BANNED : signInGone ? SIGN_IN_GONE : SIGN_IN_LEFT
      part('steps').replaceChildren(...[...stepsOf(deleted, cleaned), last].map(step))
    } catch (error) {
      part('err').textContent = failure(error, 'Das Löschen hat nicht geklappt.')
      running = false
      go.disabled = false
      // the sign-in may have ended, or somebody else signed in
      lookAgain()
      return
    }
    cloud.signOut().catch(() => {})
    part('form').hidden = true
    part('out').hidden = false
    part('after').textContent = alsoHere
      ? await clearDevice()
      : 'Spielstände auf diesem Gerät bleiben bestehen.'
    // whoever hears of it may close the page
    tellOthers()
  }

  word.addEventListener('input', () => {
    go.disabled = !wordFits()
  })
  go.addEventListener('click', remove)
  part('again').addEventListener('click', signInAgain)
  addEventListener('online', lookAgain)
  show()
  setInterval(show, EVERY)
}

const UNREACHABLE =
  'Deine Einträge in Ranglisten, Profil und Chat sind gerade nicht zu erreichen. Löschst du dein Konto jetzt, kannst du sie nicht mehr selbst entfernen.'

type Step = readonly [done: boolean, text: string]

const SIGN_IN_GONE: Step = [true, 'Firebase-Anmeldung gelöscht']
const SIGN_IN_LEFT: Step = [
  false,
  `Firebase-Anmeldung: Löschung auf Anfrage per E-Mail (${installation.operator.email})`,
]
const SIGN_IN_BANNED: Step = [
  false,
  `Firebase-Anmeldung: bleibt, solange du vom Chat ausgeschlossen bist. Fragen dazu per E-Mail (${installation.operator.email})`,
]

function stepsOf(deleted: Awaited<ReturnType<typeof deleteAccount>>, cleaned: number): Step[] {
  const { account, profile, saves, ratings, comments, drafts } = deleted
  return [
    [account, 'Konto und Anmeldung bei uns gelöscht'],
    [profile, 'Öffentliches Radio-Profil gelöscht'],
    [saves > 0, `${counted(saves, 'Spielstand', 'Spielstände')} und Cloud-Daten gelöscht`],
    [true, `Bewertungen gelöscht (${ratings})`],
    [true, `Kommentare anonymisiert (${comments}), Beitragsentwürfe gelöscht (${drafts})`],
    [
      cleaned > 0,
      `Reste in den Spielen (Profil, Ranglisten, Freunde, Online-Angaben): ${counted(cleaned, 'Eintrag', 'Einträge')} gelöscht`,
    ],
  ]
}

const step = ([done, text]: Step): HTMLElement => element('li', {}, `${done ? '✓' : '–'} ${text}`)

const CLEARED =
  'Die Spielstände auf diesem Gerät wurden ebenfalls gelöscht. Auf anderen Geräten kannst du sie in den Einstellungen löschen.'
const HELD =
  'Ein Spiel ist noch offen. Schließe es, dann werden auch die Spielstände auf diesem Gerät gelöscht.'

/** Says how far it came. */
async function clearDevice(): Promise<string> {
  // before the games hear of it: when they begin anew, their engines find no files
  const names = await fileStores()
  const gone = names.map(deleteDatabase)
  try {
    localStorage.clear()
  } catch {
    // a locked device holds nothing
  }
  store(EMPTIED, String(Date.now()))
  return (await Promise.all(gone)).every(Boolean) ? CLEARED : HELD
}

/** Game engines keep their saves as files, in databases that are named like folders. */
async function fileStores(): Promise<string[]> {
  try {
    const databases = await indexedDB.databases()
    return databases.flatMap(({ name }) => (name?.startsWith('/') ? name : []))
  } catch {
    // a locked device has none, and an old browser doesn't name them
    return []
  }
}

/** Milliseconds in which a game that hears of it lets go of its files. */
const LETTING_GO = 3000

/** False while a game holds it open in another tab: it goes with that tab. */
const deleteDatabase = (name: string): Promise<boolean> =>
  new Promise(resolve => {
    const request = indexedDB.deleteDatabase(name)
    request.onsuccess = () => resolve(true)
    request.onblocked = () => setTimeout(() => resolve(false), LETTING_GO)
    request.onerror = () => resolve(false)
  })

if (available('VelmoraCloud', 'VelmoraBoard')) startPage()
else part('cloudMount').textContent = 'Nicht verfügbar.'
