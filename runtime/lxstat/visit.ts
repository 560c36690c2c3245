/** How long a page was really seen, and which game it was. */

/** Milliseconds below which nothing is reported. */
const SHORTEST = 3000

export interface Visit {
  /** Seen before the present stretch. */
  seen: number
  /** When the present stretch began; null while the page is hidden. */
  since: number | null
  pad: boolean
  sent: boolean
}

export const newVisit = (): Visit => ({ seen: 0, since: null, pad: false, sent: false })

/** The page is seen again: after a report another visit begins. */
export function show(visit: Visit, now: number): void {
  if (visit.since !== null) return
  if (visit.sent) Object.assign(visit, newVisit())
  visit.since = now
}

/** The page is gone. Gives the seconds to report, or null when there is nothing to say. */
export function hide(visit: Visit, now: number): number | null {
  if (visit.since !== null) visit.seen += now - visit.since
  visit.since = null
  const seconds = Math.round(visit.seen / 1000)
  if (visit.sent || seconds < SHORTEST / 1000) return null
  visit.sent = true
  return seconds
}

/** The folder of the game below the collection's root; null when the address names none. */
export function gameOf(page: string, root: string): string | null {
  const address = page.split(/[?#]/, 1)[0]!
  const path = root && address.startsWith(root) ? address.slice(root.length) : new URL(address).pathname
  const name = path.replace(/^\/+/, '').split('/', 1)[0]!.toLowerCase()
  return /^[a-z0-9][a-z0-9-]{1,47}$/.test(name) ? name : null
}

const TV = /SMART-TV|SmartTV|Tizen|Web0S|AFT|BRAVIA|GoogleTV|Android TV/i

export function platformOf(
  { host, search }: { host: string; search: string },
  agent: string,
  apps: Readonly<Record<'android' | 'windows', string>>,
): 'android' | 'windows' | 'tv' | 'web' {
  if (host === apps.android) return 'android'
  if (host === apps.windows) return 'windows'
  return /[?&](lx_)?tv=/.test(search) || TV.test(agent) ? 'tv' : 'web'
}
