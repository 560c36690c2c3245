/** Requests whose failures can be shown to the player. */
export interface Answer {
  ok: boolean
  status: number
  /** Fails when the answer is no JSON. */
  // biome-ignore lint/suspicious/noExplicitAny: whoever asks knows the form
  json(): Promise<any>
}

export class NoConnection extends Error {
  override message = 'Keine Verbindung'
}

/** Milliseconds in which an answer has to be here whole. Without an end, one lost answer would stop all saving. */
const timeLimit = 60_000

export async function request(url: string, options: RequestInit = {}): Promise<Answer> {
  const giveUp = new AbortController()
  const timer = setTimeout(() => giveUp.abort(), timeLimit)
  try {
    const response = await fetch(url, { ...options, signal: giveUp.signal })
    const text = await response.text()
    // a school's or a hotel's network answers for everybody with a page of its own
    if (response.ok && /^\s*</.test(text)) throw new NoConnection()
    return { ok: response.ok, status: response.status, json: async () => JSON.parse(text) }
  } catch {
    throw new NoConnection()
  } finally {
    clearTimeout(timer)
  }
}

/** Asks the cloud provider's sign-in service, which takes JSON or a form. */
export async function post<T>(url: string, body: string, form = false): Promise<T> {
  const type = form ? 'application/x-www-form-urlencoded' : 'application/json'
  const response = await request(url, { method: 'POST', headers: { 'Content-Type': type }, body })
  if (response.status === 400) throw new Error('Bitte neu koppeln (Anmeldung abgelaufen)')
  if (!response.ok) throw new Error(`Fehler ${response.status}`)
  return response.json()
}

export const bearer = (token: string): { Authorization: string } => ({ Authorization: `Bearer ${token}` })

/** What to show for a failure; errors without a text have a name of their own. */
export const failureText = (error: unknown, unnamed: string): string =>
  (error instanceof Error && error.message) || unnamed
