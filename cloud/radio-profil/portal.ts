/** Requests to the portal, which keeps the profiles. */
import { installation } from '#installation'
import { portalApi } from '../shared/addresses.ts'
import { ask } from '../shared/ask.ts'

export interface PortalReply {
  http: number
  /** "ok" marks success. */
  status?: string
  message?: string
  [field: string]: unknown
}

interface Request {
  token?: string | null
  qs?: string
  body?: object
}

const isPortal = installation.portalHosts.some(
  host => location.hostname === host || location.hostname.endsWith(`.${host}`),
)
const api = isPortal ? '/cms/api.php' : portalApi

/** Fails only when the request can't be made. */
export async function call(action: string, { token, qs, body }: Request = {}): Promise<PortalReply> {
  const headers = {
    ...(token && { Authorization: `Bearer ${token}` }),
    ...(body && { 'Content-Type': 'application/json' }),
  }
  const address = `${api}?action=${action}${qs ? `&${qs}` : ''}`
  const options = body ? { method: 'POST', headers, body: JSON.stringify(body) } : { headers }
  const answer = await ask(address, options)
  const fields = await answer.json().catch(() => ({}))
  return { ...fields, http: answer.status }
}
