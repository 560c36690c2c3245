/** An identity made from a refresh token alone, for where the provider's web client can't run. */
import { installation } from '#installation'
import type { CloudUser } from '../shared/account.ts'
import { post } from './request.ts'

const { apiKey, secureToken, identityToolkit } = installation.cloud

/** A token with less than this left (ms) is not used any more. */
const margin = 60_000
/** Renewed early, so that a page that is being left holds one to save with. */
const renewBefore = 5 * 60_000

interface TokenAnswer {
  id_token: string
  user_id: string
  refresh_token?: string
  expires_in?: string
}

interface LookupAnswer {
  users?: { displayName?: string; email?: string; photoUrl?: string }[]
}

/** `replaced` hears when the service exchanges the refresh token for a new one. */
export function appUser(
  refreshToken: string,
  replaced: (former: string, next: string) => void = () => {},
): CloudUser & Required<Pick<CloudUser, 'load' | 'refreshToken'>> {
  let token = ''
  let expires = 0
  let life = 0
  let renewal: Promise<string> | undefined

  async function renew(): Promise<string> {
    const form = `grant_type=refresh_token&refresh_token=${encodeURIComponent(user.refreshToken)}`
    const answer = await post<TokenAnswer>(`${secureToken}/v1/token?key=${apiKey}`, form, true)
    token = answer.id_token
    life = (Number(answer.expires_in) || 3600) * 1000
    expires = Date.now() + life
    user.uid = answer.user_id
    const former = user.refreshToken
    if (answer.refresh_token && answer.refresh_token !== former) {
      user.refreshToken = answer.refresh_token
      replaced(former, answer.refresh_token)
    }
    return token
  }

  const renewed = () => {
    renewal ??= renew().finally(() => {
      renewal = undefined
    })
    return renewal
  }

  const user = {
    uid: '',
    displayName: '',
    email: '',
    photoURL: '',
    refreshToken,

    async getIdToken() {
      const left = expires - Date.now()
      // more than its whole life is left when the clock was set back
      if (left <= margin || left > life) return renewed()
      // the next call tells whether it worked
      if (left <= renewBefore) renewed().catch(() => {})
      return token
    },

    async load() {
      const body = JSON.stringify({ idToken: await user.getIdToken() })
      const url = `${identityToolkit}/v1/accounts:lookup?key=${apiKey}`
      const {
        displayName = '',
        email = '',
        photoUrl = '',
      } = (await post<LookupAnswer>(url, body)).users?.[0] ?? {}
      return Object.assign(user, { displayName, email, photoURL: photoUrl })
    },
  }
  return user
}
