/** Requests to the sign-in service, and what a player reads when something fails. */
import { ask } from '../shared/ask.ts'

/** Asks the cloud provider's sign-in service, which takes JSON or a form. */
export async function post<T>(url: string, body: string, form = false): Promise<T> {
  const type = form ? 'application/x-www-form-urlencoded' : 'application/json'
  const response = await ask(url, { method: 'POST', headers: { 'Content-Type': type }, body })
  if (response.status === 400) throw new Error('Bitte neu koppeln (Anmeldung abgelaufen)')
  if (!response.ok) throw new Error(`Fehler ${response.status}`)
  return response.json()
}

export const bearer = (token: string): { Authorization: string } => ({ Authorization: `Bearer ${token}` })

/** What to show for a failure; errors without a text have a name of their own. */
export const failureText = (error: unknown, unnamed: string): string =>
  (error instanceof Error && error.message) || unnamed
