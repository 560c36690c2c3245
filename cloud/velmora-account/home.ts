/** The account document "home": small values that belong to the account and to no game. */
import type { AccountDocument } from '../shared/account.ts'
import { getSave, post } from './portal.ts'
import { token } from './session.ts'

interface Home {
  document: AccountDocument
  version: string
}

/** Null when it can't be read; a packed document is left alone. */
export async function readHome(portalToken: string): Promise<Home | null> {
  const response = await getSave('home', portalToken)
  if (response.status === 404) return { document: {}, version: '' }
  if (!response.ok) return null
  const { d, ver } = await response.json()
  if (typeof d !== 'string' || !d || d.startsWith('z:')) return null
  return { document: JSON.parse(d) ?? {}, version: String(ver ?? '') }
}

export const homeValue = ({ document }: Home, key: string): string | null =>
  Object.hasOwn(document, key) ? document[key]!.v : null

/** Writes one value. It never fails: what another device wrote first is written again the next time. */
export async function pushSummary(key: string, value: string): Promise<void> {
  const portalToken = token()
  if (!portalToken) return
  try {
    const home = await readHome(portalToken)
    if (!home || homeValue(home, key) === value) return
    const t = Date.now()
    const d = JSON.stringify({ ...home.document, [key]: { v: value, t } })
    await post('saves_put', portalToken, { game: 'home', d, t, pre: home.version })
  } catch {
    // no connection, or a document that nobody can read
  }
}
