/** The account at the portal, and the sign-in behind it. */
import { installation } from '#installation'
import { ask } from '../../cloud/shared/ask.ts'

export interface Deleted {
  account: boolean
  profile: boolean
  saves: number
  ratings: number
  comments: number
  drafts: number
}

/** `confirmation` is what the player typed; the portal looks at it as well. */
export async function deleteAccount(token: string, confirmation: string): Promise<Deleted> {
  const answer = await ask(`${globalThis.VelmoraCloud!.API}?action=account_delete`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
    body: JSON.stringify({ confirm: confirmation }),
  })
  const { status, message, deleted = {} } = await answer.json().catch(() => ({}))
  if (!answer.ok || status !== 'ok') throw new Error(typeof message === 'string' ? message : '')
  const count = (name: string) => Number(deleted[name]) || 0
  return {
    account: Boolean(deleted.account),
    profile: Boolean(deleted.profile),
    saves: count('saves'),
    ratings: count('ratings'),
    comments: count('comments'),
    drafts: count('drafts'),
  }
}

/** Whether the authentication service has forgotten the player. */
export async function deleteSignIn(idToken: string): Promise<boolean> {
  const { identityToolkit, apiKey } = installation.cloud
  try {
    const answer = await ask(`${identityToolkit}/v1/accounts:delete?key=${encodeURIComponent(apiKey)}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ idToken }),
    })
    return answer.ok
  } catch {
    return false
  }
}
