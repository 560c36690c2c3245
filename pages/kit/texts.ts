/** Numbers, dates and failures as players read them. */

export const number = (value: number): string => value.toLocaleString('de-DE')

/** 31.1.2026 */
export const date = (time: number): string => new Date(time).toLocaleDateString('de-DE')

const FAILURES: Readonly<Record<string, string>> = {
  login: 'Bitte neu anmelden.',
  load: 'Keine Verbindung.',
  save: 'Keine Verbindung.',
}

/** What the scripts throw is German already, or a word for us; what the browser throws is the network. */
export function failure(error: unknown, other = 'Fehlgeschlagen'): string {
  if (error instanceof TypeError) return 'Keine Verbindung.'
  const message = error instanceof Error ? error.message : ''
  return Object.hasOwn(FAILURES, message) ? FAILURES[message]! : message || other
}
