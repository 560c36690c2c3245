/** What the cloud provider's library says when something fails, in words for the player. */
import { NoConnection } from '../shared/ask.ts'

/** The player closed the sign-in window, or opened it anew: nothing to report. */
export class WindowClosed extends Error {
  override message = 'Anmeldung abgebrochen.'
}

export class WindowBlocked extends Error {
  override message = 'Das Anmelde-Fenster wurde blockiert. Bitte Pop-ups erlauben.'
}

const known: Readonly<Record<string, () => Error>> = {
  'auth/popup-closed-by-user': () => new WindowClosed(),
  'auth/cancelled-popup-request': () => new WindowClosed(),
  'auth/popup-blocked': () => new WindowBlocked(),
  'auth/network-request-failed': () => new NoConnection(),
  'auth/user-token-expired': () => new Error('Bitte neu anmelden'),
  'auth/invalid-user-token': () => new Error('Bitte neu anmelden'),
  'auth/user-disabled': () => new Error('Dieses Konto ist gesperrt'),
}

/** To be thrown in place of the library's own error. */
export function readable(error: unknown): Error {
  const code = String((error as { code?: string } | null)?.code ?? '')
  return known[code]?.() ?? new Error(`Anmeldung fehlgeschlagen${code && ` (${code})`}`)
}
