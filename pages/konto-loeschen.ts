/** Deletes the account with everything that belongs to it. */
import { installation } from '#installation'
import { element } from '../cloud/shared/elements.ts'
import { available, part } from './kit/page.ts'
import { failure } from './kit/texts.ts'
import { deleteAccount, deleteSignIn } from './konto-loeschen/account.ts'
import { cleanUp } from './konto-loeschen/leftovers.ts'
import { tellOthers } from './konto-loeschen/others.ts'

const EVERY = 800
const WORD = 'LÖSCHEN'

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const word = part<HTMLInputElement>('word')
  const go = part<HTMLButtonElement>('go')
  let running = false
  /** Whose account the page shows; nobody else's is ever deleted. */
  let shown: string | undefined

  /** Somebody with the portal's sign-in alone is known by their token. */
  async function signedInAs(): Promise<string> {
    const user = cloud.user()
    const token = user && (await cloud.serverToken())
    if (!token) return ''
    return user.own ? token : user.uid || (await cloud.account())?.uid || ''
  }

  async function show(): Promise<void> {
    if (running) return
    const now = await signedInAs()
    if (running || now === shown) return
    shown = now
    const { displayName = '', email = '' } = cloud.user() ?? {}
    part('cloudMount').hidden = shown !== ''
    part('form').hidden = shown === ''
    part('whose').textContent = shown && `Angemeldet als ${[displayName, email].filter(Boolean).join(' · ')}`
    word.value = ''
    go.disabled = true
  }

  const confirmed = () => word.value.trim().toUpperCase() === WORD

  async function remove(): Promise<void> {
    if (running || !confirmed()) return
    running = true
    go.disabled = true
    part('err').textContent = 'Lösche …'
    const alsoHere = part<HTMLInputElement>('loc').checked
    try {
      const token = await cloud.serverToken()
      if (!token || (await signedInAs()) !== shown) throw new Error('Bitte melde dich neu an.')
      const account = await cloud.account()
      const cleaned = account ? await cleanUp(account) : 0
      const deleted = await deleteAccount(token, word.value)
      const signInGone = account !== null && (await deleteSignIn(account.token))
      part('steps').replaceChildren(...stepsOf(deleted, cleaned, signInGone).map(step))
    } catch (error) {
      part('err').textContent = failure(error, 'Das Löschen hat nicht geklappt.')
      running = false
      go.disabled = false
      // somebody else may have signed in meanwhile
      show()
      return
    }
    cloud.signOut().catch(() => {})
    if (alsoHere) clearDevice()
    tellOthers()
    part('form').hidden = true
    part('out').hidden = false
    part('after').textContent = alsoHere
      ? 'Die Spielstände auf diesem Gerät wurden ebenfalls gelöscht. Auf anderen Geräten kannst du sie in den Einstellungen löschen.'
      : 'Spielstände auf diesem Gerät bleiben bestehen.'
  }

  word.addEventListener('input', () => {
    go.disabled = !confirmed()
  })
  go.addEventListener('click', remove)
  show()
  setInterval(show, EVERY)
}

type Step = readonly [done: boolean, text: string]

function stepsOf(
  deleted: Awaited<ReturnType<typeof deleteAccount>>,
  cleaned: number,
  signInGone: boolean,
): Step[] {
  const { account, profile, saves, ratings, comments, drafts } = deleted
  return [
    [account, 'Konto und Anmeldung bei uns gelöscht'],
    [profile, 'Öffentliches Profil gelöscht'],
    [saves > 0, `${saves} Spielstände und Cloud-Daten gelöscht`],
    [true, `Bewertungen gelöscht (${ratings})`],
    [true, `Kommentare anonymisiert (${comments}), Beitragsentwürfe gelöscht (${drafts})`],
    [cleaned > 0, `Reste in den Spielen (Ranglisten, Freunde, Online-Angaben): ${cleaned} Einträge gelöscht`],
    signInGone
      ? [true, 'Firebase-Anmeldung gelöscht']
      : [false, `Firebase-Anmeldung: Löschung auf Anfrage per E-Mail (${installation.operatorEmail})`],
  ]
}

const step = ([done, text]: Step): HTMLElement => element('li', {}, `${done ? '✓' : '–'} ${text}`)

function clearDevice(): void {
  try {
    localStorage.clear()
  } catch {
    // then there is nothing to clear
  }
}

if (available('VelmoraCloud')) startPage()
else part('cloudMount').textContent = 'Nicht verfügbar.'
