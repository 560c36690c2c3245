/** Where the portal answers. */
import { installation } from '#installation'
import { portalApi } from '../shared/addresses.ts'
import { type Answer, ask } from '../shared/ask.ts'
import { hostIsUnder } from '../shared/sign-in-way.ts'

const { portalBase, portalHosts } = installation

export const api = hostIsUnder(portalHosts) ? '/cms/api.php' : portalApi

export const signInPage = `${portalBase}anmelden.html?o=${encodeURIComponent(location.origin)}`

/** The portal answers with and without its web subdomain. */
export const portalOrigins = ['', 'www.'].map(web => {
  const { protocol, host } = new URL(portalBase)
  return `${protocol}//${web}${host.replace(/^www\./, '')}`
})

const bearer = (token: string): HeadersInit => (token ? { Authorization: `Bearer ${token}` } : {})

export const getSave = (game: string, token: string): Promise<Answer> =>
  ask(`${api}?action=saves_get&game=${game}`, { headers: bearer(token), cache: 'no-store' })

/** Without a token it goes unauthorised. */
export const post = (action: string, token = '', body?: object): Promise<Answer> =>
  ask(`${api}?action=${action}`, {
    method: 'POST',
    headers: { ...bearer(token), ...(body && { 'Content-Type': 'application/json' }) },
    ...(body && { body: JSON.stringify(body) }),
  })
