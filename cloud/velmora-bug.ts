/** Bug reports, as they are sent to the operator and read by them. */
import { installation } from '#installation'
import {
  type Commit,
  commitUrl,
  docName,
  guarded,
  parseDocs,
  rid,
  rootQueryUrl,
  text,
} from './shared/firestore.ts'
import { visible } from './shared/visible.ts'

export interface BugReport {
  /** Cloud name; empty for the pages. */
  game: string
  kind: string
  text: string
  info: string
  /** Origin of a page around ours. */
  page: string
}

const KINDS = [
  ['absturz', '💥 Absturz / hängt'],
  ['anzeige', '🖼️ Anzeige / Grafik'],
  ['steuerung', '🎮 Steuerung'],
  ['ton', '🔊 Ton'],
  ['online', '🌐 Online / Mehrspieler'],
  ['speichern', '☁️ Speichern / Anmeldung'],
  ['sonstiges', '❓ Sonstiges'],
] as const

function cut(value: unknown, length: number): string {
  const kept = visible(String(value ?? '')).slice(0, length)
  // half an emoji can't be put into an address
  return kept.replace(/[\ud800-\udbff]$/, '')
}

function sendBody(fs: string, uid: string, { game, kind, text: words, info, page }: BugReport): Commit {
  const fields = {
    u: text(uid),
    g: text(cut(game, 40)),
    c: text(kind),
    x: text(cut(words, 1000).trim()),
    ...(info && { i: text(cut(info, 600)) }),
    ...(page && { p: text(cut(page, 200)) }),
  }
  return guarded(fs, `bugs/${rid()}`, fields, `bug_last/${uid}`)
}

const FIELDS = ['u', 'g', 'c', 'x', 'i', 'p', 'room', 'm', 'r'] as const

type ReportTexts = Record<(typeof FIELDS)[number], string>

/** A bug report, or a message of the chat that somebody has reported. */
export interface ReportRow extends ReportTexts {
  id: string
  /** Author and text of the reported message are what the database found there. */
  proven: boolean
  /** Milliseconds; 0 when unknown. */
  t: number
}

const parse = (rows: unknown): ReportRow[] =>
  parseDocs(rows).map(({ id, f }) => ({
    ...(Object.fromEntries(FIELDS.map(name => [name, visible(String(f[name] ?? ''))])) as ReportTexts),
    id,
    proven: f['v'] === true,
    t: Date.parse(String(f['t'] ?? '')) || 0,
  }))

/** What helps to find a fault; nothing of the player's. */
function deviceInfo(page: Window = window): string {
  const { navigator, screen, devicePixelRatio, location } = page
  const agent = navigator?.userAgent ?? ''
  const host = location?.hostname ?? ''
  const inApp =
    'LudovistaApp' in page ||
    /SandorixApp\/|LudovistaApp\//.test(agent) ||
    Object.values(installation.appHosts).includes(host)
  return JSON.stringify({
    ua: agent.slice(0, 220),
    scr: `${screen?.width ?? 0}x${screen?.height ?? 0}@${devicePixelRatio ?? 1}`,
    lang: (navigator?.language ?? '').slice(0, 12),
    host: host.slice(0, 60),
    app: inApp,
    tz: timeZone(),
  })
}

function timeZone(): string | undefined {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone
  } catch {
    return undefined
  }
}

/** For players with an account there and none here. */
function githubUrl({ game, kind, text: words, info }: Omit<BugReport, 'page'>): string {
  const title = `[${game || 'ludovista'}] ${cut(words, 60).replace(/\s+/g, ' ').trim()}`
  const details = info
    ? `\n\n<details><summary>Technische Angaben</summary>\n\n\`\`\`json\n${cut(info, 600)}\n\`\`\`\n</details>`
    : ''
  const body = `**Art:** ${kind}\n**Spiel:** ${game || '-'}\n\n${cut(words, 1000)}${details}`
  const query = `title=${encodeURIComponent(title)}&body=${encodeURIComponent(body)}&labels=bug`
  return `${installation.issueTracker}?${query}`
}

const ADMIN_EMAIL = installation.operatorEmail.toLowerCase()

const bug = {
  KINDS,
  ADMIN_EMAIL,
  isAdminEmail: (email: unknown): boolean => String(email ?? '').toLowerCase() === ADMIN_EMAIL,
  docName,
  commitUrl,
  rootQueryUrl,
  sendBody,
  listQuery: (collectionId = 'bugs'): object => ({
    structuredQuery: {
      from: [{ collectionId }],
      orderBy: [{ field: { fieldPath: 't' }, direction: 'DESCENDING' }],
      limit: 50,
    },
  }),
  parse,
  deviceInfo,
  githubUrl,
}

declare global {
  var VelmoraBug: typeof bug | undefined
}

globalThis.VelmoraBug = bug
