/** The progress bars in the menu's head: the page's own, then the one of all games' achievements. */
import { element } from '../shared/elements.ts'
import { homeValue, readHome } from './home.ts'
import { read } from './kept.ts'
import { token } from './session.ts'

export interface Bar {
  label: string
  /** From 0 to 1. */
  value: number
  text: string
}

const summaryKey = 'lx-ach'

/** Achievements reached, and how many there are. */
interface Summary {
  d: number
  t: number
}

function parseSummary(text: string | null): Summary | null {
  try {
    const { d, t } = JSON.parse(text ?? '') ?? {}
    return Number.isFinite(d) && t > 0 ? { d, t } : null
  } catch {
    return null
  }
}

/** Milliseconds for which an answer of the portal is good enough. */
const freshFor = 60_000

let latest = { token: '', askedAt: 0, summary: null as Summary | null }

/** What another device or another site of this account has reached; nothing of an account before it. */
function elsewhere() {
  if (latest.token !== token()) latest = { token: token(), askedAt: 0, summary: null }
  return latest
}

/** Asks the portal, and answers whether there is something new to show. */
export async function loadSummary(): Promise<boolean> {
  const now = Date.now()
  const known = elsewhere()
  if (!known.token || now - known.askedAt < freshFor) return false
  known.askedAt = now
  try {
    const home = await readHome(known.token)
    const found = home && parseSummary(homeValue(home, summaryKey))
    if (!found || (found.d === known.summary?.d && found.t === known.summary.t)) return false
    known.summary = found
    return true
  } catch {
    return false
  }
}

function gamesBar(): Bar {
  const summary = parseSummary(read(summaryKey)) ?? elsewhere().summary
  if (!summary) return { label: 'Spiele', value: 0, text: 'Erfolge ansehen' }
  const { d, t } = summary
  return { label: 'Spiele', value: d / t, text: `${d} von ${t} Erfolgen` }
}

export function drawBars(ofPage: (() => Bar[]) | undefined): HTMLElement {
  let bars: Bar[] = []
  try {
    bars = ofPage?.() ?? []
  } catch {
    // the page's own bars are missing then
  }
  return element('div', { className: 'lx-acc-bars' }, ...[...bars, gamesBar()].map(drawBar))
}

function drawBar({ label, value, text }: Bar): HTMLElement {
  const percent = Math.round(100 * Math.min(1, Math.max(0, value || 0)))
  const fill = element('div', { className: 'lx-acc-fill' })
  fill.style.setProperty('--share', `${percent}%`)
  const track = element('div', {
    className: 'lx-acc-track',
    role: 'progressbar',
    ariaLabel: label,
    ariaValueMin: '0',
    ariaValueMax: '100',
    ariaValueNow: String(percent),
  })
  track.append(fill)
  const heading = element(
    'div',
    { className: 'lx-acc-bt' },
    element('span', {}, label),
    element('span', {}, text),
  )
  return element('div', { className: 'lx-acc-bar' }, heading, track)
}
