/** Whoever is signed in reads why their account isn't here yet, and isn't asked to sign in meanwhile. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { element } from '../../cloud/shared/elements.ts'
import { isSignedIn } from './signed-in.ts'

/** Milliseconds for which nobody needs an explanation. */
const SOON = 1000

const notice = element('p', { className: 'card', role: 'status' })

/** Somebody is signed in, but there is no line to their account. */
export const isKeptAway = (): boolean => isSignedIn() && Boolean(globalThis.VelmoraCloud!.problem)

function say(reason: string): void {
  notice.textContent = reason
  document.querySelector('main')!.prepend(notice)
}

/** The player's account; null while signed out, and on any failure. */
export async function accountHere(): Promise<CloudAccount | null> {
  const cloud = globalThis.VelmoraCloud!
  document.body.classList.toggle('waiting', isSignedIn())
  const soon = setTimeout(() => isSignedIn() && !notice.isConnected && say('Einen Moment …'), SOON)
  const account = await cloud.account()
  clearTimeout(soon)
  const lost = !account && isKeptAway()
  document.body.classList.toggle('waiting', lost)
  if (lost) say(`⚠ ${cloud.problem}. Wir versuchen es gleich noch einmal.`)
  else notice.remove()
  return account
}
