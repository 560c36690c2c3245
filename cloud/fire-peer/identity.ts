/** The device's own anonymous sign-in, with which it may use the cloud database. */
import { refreshUrl, signUpUrl } from './endpoints.ts'
import { request, statusOf } from './request.ts'

export interface Identity {
  uid(): Promise<string>
  token(): Promise<string>
  /** The cloud project lets nobody sign in anonymously. */
  refused(): boolean
  /** The cloud's time in ms since the epoch, as the last sign-in told it; the device's clock may be wrong. */
  now(): number
}

/** What the device keeps of it. */
interface Kept {
  /** The refresh token. */
  rt: string
  uid: string
}

interface Session extends Kept {
  token: string
  /** In seconds. */
  life: number
}

/** No save's prefix covers this key, so every device keeps an identity of its own. */
const storageKey = 'ludovistaFire'

/** Answers that no later attempt will change. */
const refusals =
  /ADMIN_ONLY_OPERATION|OPERATION_NOT_ALLOWED|CONFIGURATION_NOT_FOUND|API_KEY|PROJECT_NOT_FOUND/

export function createIdentity(): Identity {
  let kept: Kept | null = null
  let token = ''
  let validUntil = 0
  let clockError = 0
  let signingIn: Promise<string> | undefined
  let refused = false

  async function signIn(): Promise<string> {
    kept ??= read()
    try {
      const session = kept ? await refresh(kept.rt).catch(signUpInstead) : await signUp()
      kept = { rt: session.rt, uid: session.uid }
      write(kept)
      token = session.token
      clockError = issueTime(session) - Date.now() || 0
      validUntil = Date.now() + Math.max(session.life - 120, 60) * 1000
      return token
    } catch (error) {
      refused ||= refusals.test(String(error))
      throw error
    }
  }

  function signUpInstead(error: unknown): Promise<Session> {
    if (statusOf(error) !== 400) throw error
    kept = null
    write(kept)
    return signUp()
  }

  async function currentToken(): Promise<string> {
    if (refused) throw new Error('off')
    if (Date.now() < validUntil) return token
    signingIn ??= signIn().finally(() => {
      signingIn = undefined
    })
    return signingIn
  }

  return {
    token: currentToken,
    async uid() {
      await currentToken()
      return kept!.uid
    },
    refused: () => refused,
    now: () => Date.now() + clockError,
  }
}

async function refresh(refreshToken: string): Promise<Session> {
  const answer = await request<Record<string, string>>(refreshUrl(), {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: `grant_type=refresh_token&refresh_token=${encodeURIComponent(refreshToken)}`,
  })
  return session(answer.id_token, answer.refresh_token || refreshToken, answer.user_id, answer.expires_in)
}

async function signUp(): Promise<Session> {
  const answer = await request<Record<string, string>>(signUpUrl(), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: '{"returnSecureToken":true}',
  })
  return session(answer.idToken, answer.refreshToken, answer.localId, answer.expiresIn)
}

function session(token?: string, rt?: string, uid?: string, life?: string): Session {
  if (!token || !rt || !uid) throw new Error('The sign-in brought no token.')
  return { token, rt, uid, life: Number(life) || 3600 }
}

/** When the token was made, in ms; NaN when it doesn't tell. */
function issueTime({ token, life }: Session): number {
  try {
    const claims = token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    return (JSON.parse(atob(claims)).exp - life) * 1000
  } catch {
    return Number.NaN
  }
}

function read(): Kept | null {
  try {
    const { rt, uid } = JSON.parse(localStorage.getItem(storageKey) ?? '{}')
    return typeof rt === 'string' && rt ? { rt, uid } : null
  } catch {
    return null
  }
}

function write(kept: Kept | null): void {
  try {
    if (kept) localStorage.setItem(storageKey, JSON.stringify(kept))
    else localStorage.removeItem(storageKey)
  } catch {
    // without storage, each page signs up anew
  }
}
