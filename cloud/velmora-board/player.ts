/** Who is signed in, and requests in their name. */
import type { CloudAccount } from '../shared/account.ts'
import { type Answer, ask } from '../shared/ask.ts'

/** Of the last look; the consent to share hangs on it. */
export const session = { uid: '' }

export const cloud = () => globalThis.VelmoraCloud

/** Null while signed out, and on any failure. */
export async function player(): Promise<CloudAccount | null> {
  const account = (await cloud()?.account()) ?? null
  session.uid = account?.uid ?? ''
  return account
}

/** Fails with "login" when nobody is signed in. */
export async function signedIn(): Promise<CloudAccount> {
  const account = await player()
  if (!account) throw new Error('login')
  return account
}

export const authorised = (account: CloudAccount, path: string, options?: RequestInit): Promise<Answer> =>
  send(account, `${cloud()!.FS}${path}`, options)

export function send({ token }: CloudAccount, address: string, options?: RequestInit): Promise<Answer> {
  const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }
  return ask(address, { ...options, headers })
}
