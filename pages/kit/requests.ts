/** Requests to the cloud database in the player's name. */
import { type Answer, ask } from '../../cloud/shared/ask.ts'

/** Fails with "login" when nobody is signed in. Each request takes a token anew, since they don't last. */
export async function api(address: string, options: RequestInit = {}): Promise<Answer> {
  const cloud = globalThis.VelmoraCloud!
  const account = await cloud.account()
  if (!account) throw new Error(cloud.problem || 'login')
  const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${account.token}` }
  return ask(address, { ...options, headers })
}

export const post = (address: string, body: unknown): Promise<Answer> =>
  api(address, { method: 'POST', body: JSON.stringify(body) })
