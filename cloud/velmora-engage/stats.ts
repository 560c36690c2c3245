/** How often and how long the games are played, counted for each player and day. */
import { baseOf, type Commit, type Found, text, whole, write } from '../shared/firestore.ts'
import { cleanGame } from './records.ts'

export interface Counter {
  /** Visits. */
  s: number
  /** Seconds. */
  t: number
  /** Short visits. */
  a: number
}

const SHORTEST = 5
const LONGEST = 3600
const SHORT_VISIT = 20

export const statId = (game: string, day: number, uid: string): string =>
  `${cleanGame(game)}_${String(day).padStart(8, '0')}_${uid}`

export const statUrl = (fs: string, game: string, day: number, uid: string): string =>
  `${baseOf(fs)}/stats/${statId(game, day, uid)}`

/** One visit more than `current`. */
export function nextCounter(seconds: number | undefined, current?: Partial<Counter> | null): Counter {
  const time = Math.min(LONGEST, Math.max(SHORTEST, Math.round(seconds || 0)))
  const { s = 0, t = 0, a = 0 } = current ?? {}
  return { s: s + 1, t: t + time, a: a + (time < SHORT_VISIT ? 1 : 0) }
}

export function counterBody(fs: string, uid: string, game: string, day: number, counter: Counter): Commit {
  const fields = {
    g: text(cleanGame(game)),
    d: whole(day),
    s: whole(counter.s),
    t: whole(counter.t),
    a: whole(counter.a),
  }
  return { writes: [write(fs, `stats/${statId(game, day, uid)}`, fields, { stamp: 'l' })] }
}

export function statCommit(
  fs: string,
  uid: string,
  game: string,
  day: number,
  seconds?: number,
  current?: Partial<Counter> | null,
): Commit {
  return counterBody(fs, uid, game, day, nextCounter(seconds, current))
}

export function statQuery(firstDay: number, game?: string): object {
  const since = filter('d', 'GREATER_THAN_OR_EQUAL', whole(firstDay))
  const where = game
    ? { compositeFilter: { op: 'AND', filters: [since, filter('g', 'EQUAL', text(cleanGame(game)))] } }
    : since
  return { structuredQuery: { from: [{ collectionId: 'stats' }], where, limit: 1500 } }
}

const filter = (fieldPath: string, op: string, value: object) => ({
  fieldFilter: { field: { fieldPath }, op, value },
})

export interface GameUsage extends Counter {
  g: string
  /** Days on which somebody played, each player counted. */
  days: number
  players: number
  /** Seconds of a visit. */
  avg: number
  /** Share of short visits in percent. */
  abort: number
}

/** The most visited game first. */
export function aggregate(rows: readonly Found[]): GameUsage[] {
  const games = new Map<string, { sum: Counter; days: number; players: Set<string> }>()
  for (const { id, f } of rows) {
    const name = String(f['g'] ?? '')
    const game = games.get(name) ?? { sum: { s: 0, t: 0, a: 0 }, days: 0, players: new Set() }
    games.set(name, game)
    for (const part of ['s', 't', 'a'] as const) game.sum[part] += Number(f[part]) || 0
    game.days++
    game.players.add(id.slice(id.lastIndexOf('_') + 1))
  }
  return Array.from(games, ([g, { sum, days, players }]) => ({
    g,
    ...sum,
    days,
    players: players.size,
    avg: sum.s > 0 ? Math.round(sum.t / sum.s) : 0,
    abort: sum.s > 0 ? Math.round((100 * sum.a) / sum.s) : 0,
  })).sort((a, b) => b.s - a.s)
}
