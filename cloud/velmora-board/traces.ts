/** Which games were played when on this device. Achievements and the daily challenge read it. */
import { inApp } from '../shared/app-mode.ts'
import { isObject, parsed, store, stored } from '../shared/local-store.ts'
import { dayNum } from '../velmora-engage/days.ts'

const KEY = 'velmora-seen'
const MOST_DAYS = 400
const MOST_COUNTED = 999

/** By the games' cloud names where it is a record; times in milliseconds, days as 20270131. */
export interface PlayTraces {
  /** First play. */
  g: Record<string, number>
  /** Days on which anything was played. */
  d: number[]
  /** Days on which a game was played. */
  n: Record<string, number>
  /** A game's last day. */
  l: Record<string, number>
  /** Today's games, in their order. */
  t: { d: number; g: string[] }
  /** Most games on one day. */
  m: number
  /** When each thing happened first. */
  f: Record<string, number>
}

const TV =
  /SmartTV|Smart-TV|Tizen|Web0S|WebOS|NetCast|HbbTV|Android TV|GoogleTV|AppleTV|BRAVIA|CrKey|VIDAA|Fire TV|AFT[MBTNS]/i

const recordOf = (value: unknown) => (isObject(value) ? value : {}) as Record<string, number>

function read(): PlayTraces {
  const value = parsed(stored(KEY))
  const { g, d, n, l, t, m, f } = isObject(value) ? value : {}
  const today = isObject(t) && Array.isArray(t['g']) ? (t as PlayTraces['t']) : { d: 0, g: [] }
  return {
    g: recordOf(g),
    d: Array.isArray(d) ? d : [],
    n: recordOf(n),
    l: recordOf(l),
    t: today,
    m: Number(m) || 0,
    f: recordOf(f),
  }
}

function change(edit: (traces: PlayTraces) => void): void {
  const traces = read()
  const before = JSON.stringify(traces)
  edit(traces)
  const after = JSON.stringify(traces)
  if (after !== before) store(KEY, after)
}

export function flag(name: string): void {
  change(({ f }) => {
    f[name] ??= Date.now()
  })
}

export function touch(game: string, now = new Date()): void {
  if (!game) return
  const today = dayNum(now)
  const time = now.getTime()
  change(traces => {
    const { g, n, l, f } = traces
    // the clock may have been ahead then
    g[game] = Math.min(g[game] ?? time, time)
    if (l[game] !== today) {
      l[game] = today
      n[game] = Math.min(MOST_COUNTED, (n[game] ?? 0) + 1)
    }
    if (!traces.d.includes(today)) {
      traces.d = [...traces.d, today].sort((a, b) => a - b).slice(-MOST_DAYS)
    }
    if (traces.t.d !== today) traces.t = { d: today, g: [] }
    if (!traces.t.g.includes(game)) traces.t.g.push(game)
    traces.m = Math.max(traces.m, traces.t.g.length)
    for (const name of occasions(now)) f[name] ??= time
  })
}

function occasions(now: Date): string[] {
  const hour = now.getHours()
  const query = new URLSearchParams(location.search)
  const onTv = query.get('tv') === '1' || query.get('device') === 'tv' || TV.test(navigator.userAgent)
  return [
    hour < 5 && 'owl',
    hour >= 5 && hour < 8 && 'early',
    [0, 6].includes(now.getDay()) && 'weekend',
    inApp() && 'app',
    onTv && 'tv',
  ].filter(name => name !== false)
}
