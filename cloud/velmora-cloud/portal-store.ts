/** Reads and writes save documents at the portal; an older store is read once for each. */
import type { AccountDocument } from '../shared/account.ts'
import { documentsBase, portalApi } from '../shared/addresses.ts'
import { ask } from '../shared/ask.ts'
import { pack, unpack } from './document.ts'
import { bearer } from './request.ts'
import type { CloudCopy } from './state.ts'

/** The right to one player's documents. */
export interface Access {
  token: string
  /** Empty for the portal's own token, which the cloud database doesn't know. */
  uid: string
}

/** Another device wrote first. */
export class StaleWrite extends Error {
  override message = 'Speichern 409'
}

export interface Pulled extends CloudCopy {
  /** It comes from the older store and still has to move to the portal. */
  legacy: boolean
}

/** The browser lets only this much outlive a page. */
export const keepAliveBytes = 60_000

const sizeOf = (text: string): number => new TextEncoder().encode(text).length

const address = (action: string, name?: string) =>
  `${portalApi}?action=${action}${name === undefined ? '' : `&game=${encodeURIComponent(name)}`}`

export async function pull({ token, uid }: Access, name: string): Promise<Pulled> {
  const response = await ask(address('saves_get', name), { headers: bearer(token), cache: 'no-store' })
  if (response.status === 404) {
    const document = uid ? await pullLegacy(token, uid, name) : {}
    return { document, version: '', legacy: Object.keys(document).length > 0, size: 0 }
  }
  if (!response.ok) throw new Error(`Laden ${response.status}`)
  const { d, ver } = await response.json()
  return { document: await readable(d), version: versionText(ver), legacy: false, size: sizeOf(d) }
}

async function pullLegacy(token: string, uid: string, name: string): Promise<AccountDocument> {
  const path = `users/${uid}/saves/${encodeURIComponent(name)}`
  const response = await ask(documentsBase + path, { headers: bearer(token) })
  if (response.status === 404) return {}
  if (!response.ok) throw new Error(`Laden ${response.status}`)
  return readable((await response.json()).fields?.d?.stringValue)
}

async function readable(text: unknown): Promise<AccountDocument> {
  try {
    if (typeof text === 'string') return await unpack(text)
  } catch {
    // packed, and this browser can't unpack it, or it was cut short
  }
  throw new Error('Der Spielstand in der Cloud ist nicht lesbar')
}

export interface PushOptions {
  /** The write has to survive the page. */
  keep?: boolean
  /** The version that the cloud must still have; empty: no document at all. */
  pre?: string
}

export async function push(
  { token }: Access,
  name: string,
  document: AccountDocument,
  { keep = false, pre }: PushOptions = {},
): Promise<Omit<CloudCopy, 'document'>> {
  const body = JSON.stringify({ game: name, d: await pack(document), t: Date.now(), pre })
  const size = sizeOf(body)
  const response = await ask(address('saves_put'), {
    method: 'POST',
    headers: { ...bearer(token), 'Content-Type': 'application/json' },
    body,
    keepalive: keep && size < keepAliveBytes,
  })
  if (response.status === 409 && pre !== undefined) throw new StaleWrite()
  if (!response.ok) throw new Error(`Speichern ${response.status}`)
  const answer = await response.json().catch(() => null)
  return { version: versionText(answer?.ver), size }
}

export async function currentVersion(token: string, name: string): Promise<string> {
  const response = await ask(address('saves_ver', name), { headers: bearer(token), cache: 'no-store' })
  return response.ok ? versionText((await response.json()).ver) : ''
}

const versionText = (version: unknown): string =>
  version === undefined || version === null ? '' : String(version)
