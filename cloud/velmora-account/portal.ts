/** Where the portal answers, and which pages may sign in how. */
import { installation } from '#installation'
import { portalApi } from '../shared/addresses.ts'

const { portalBase, portalHosts, signInHosts } = installation

const hostIsUnder = (hosts: readonly string[]) =>
  hosts.some(host => location.hostname === host || location.hostname.endsWith(`.${host}`))

export const api = hostIsUnder(portalHosts) ? '/cms/api.php' : portalApi

/** The cloud provider opens its sign-in window on these hosts only. */
export const onSignInHost = hostIsUnder(signInHosts)

export const signInPage = `${portalBase}anmelden.html?o=${encodeURIComponent(location.origin)}`

/** The portal answers with and without its web subdomain. */
export const portalOrigins = ['', 'www.'].map(web => {
  const { protocol, host } = new URL(portalBase)
  return `${protocol}//${web}${host.replace(/^www\./, '')}`
})

const bearer = (token: string): HeadersInit => (token ? { Authorization: `Bearer ${token}` } : {})

export const getSave = (game: string, token: string): Promise<Response> =>
  fetch(`${api}?action=saves_get&game=${game}`, { headers: bearer(token), cache: 'no-store' })

/** Without a token it goes unauthorised. */
export const post = (action: string, token = '', body?: object): Promise<Response> =>
  fetch(`${api}?action=${action}`, {
    method: 'POST',
    headers: { ...bearer(token), ...(body && { 'Content-Type': 'application/json' }) },
    ...(body && { body: JSON.stringify(body) }),
  })
