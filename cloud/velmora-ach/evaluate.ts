/** What a player has reached, from what the games and the calendar tell. */
import type {
  AchievementEvaluation,
  AchievementItem,
  AchievementRank,
  AchievementState,
  AchievementStats,
  GameFacts,
  GameMedals,
  OwnCount,
} from '../shared/ach.ts'
import { dayIndex } from '../velmora-engage/days.ts'
import { type AchievementDef, DEFS, GENRE_OF, GENRES, MEDALS, PTS, RANKS } from './definitions.ts'
import { merge, streak } from './state.ts'

export interface Input {
  games?: readonly GameFacts[]
  state?: unknown
  own?: Readonly<Record<string, OwnCount>>
  cloud?: boolean
  board?: boolean
  /** 20270131 */
  today?: number
}

const OCCASIONS = ['owl', 'early', 'weekend', 'app', 'tv', 'pad']
const STREAM_COUNTERS = ['gifts', 'diam', 'likes', 'follows', 'cmds', 'trolls', 'bomb']

interface Counted {
  stats: AchievementStats
  perGame: Record<string, GameMedals>
}

export function statsOf({ games = [], state, own = {}, cloud, board, today }: Input): Counted {
  const known = merge(state, null)
  const perGame: Record<string, GameMedals> = {}
  const stats: Record<string, number> = {}
  const count = (stat: string, by: number | boolean) => {
    stats[stat] = (stats[stat] ?? 0) + Number(by)
  }
  const counters = 'played bests stars wins times multi medals regular devoted wingames stargames genres'
  for (const stat of [...counters.split(' '), ...Object.keys(GENRES).map(genre => `gn-${genre}`)])
    stats[stat] = 0

  for (const { id, multi, played, vals } of games) {
    const stored = Object.hasOwn(known.v, id) ? known.v[id]! : {}
    const values: Record<string, number> = {
      ...stored,
      ...Object.fromEntries(vals.map(value => [value.id, value.v])),
    }
    const valued = Object.keys(values).length > 0
    if (!played && !known.g[id] && !valued) continue
    const days = known.n[id] ?? 0
    const got = MEDALS.map(medal => days >= medal.days)
    perGame[id] = { days, got }
    const { stars = 0, wins = 0, time } = values
    count('played', 1)
    count('multi', multi)
    count('medals', got.filter(Boolean).length)
    count('regular', days >= 3)
    count('devoted', days >= 10)
    count('wingames', wins >= 1)
    count('stargames', stars >= 1)
    count('bests', valued)
    count('times', time !== undefined)
    count('stars', Math.max(0, stars))
    count('wins', Math.max(0, wins))
    if (Object.hasOwn(GENRE_OF, id)) count(`gn-${GENRE_OF[id]}`, 1)
  }
  const genres = Object.keys(GENRES).filter(genre => stats[`gn-${genre}`]! > 0).length
  const first = known.d[0]
  return {
    perGame,
    stats: {
      ...stats,
      stars: Math.floor(stats['stars']!),
      wins: Math.floor(stats['wins']!),
      genres,
      total: games.length,
      days: known.d.length,
      streak: streak(known.d),
      challenge: known.h.length,
      age: first && today ? Math.max(0, dayIndex(today) - dayIndex(first)) : 0,
      marathon: known.m,
      pct: games.length > 0 ? Math.floor((100 * stats['played']!) / games.length) : 0,
      ...Object.fromEntries(OCCASIONS.map(name => [name, known.f[name] ? 1 : 0])),
      cloud: cloud ? 1 : 0,
      board: board ? 1 : 0,
      ttdays: known.td.length,
      ttgames: Object.keys(known.tg).length,
      ...Object.fromEntries(STREAM_COUNTERS.map(name => [`tt${name}`, known.t[name] ?? 0])),
      ...countOwn(known, own),
    },
  }
}

/** The cloud may know unlocks that this device doesn't. */
function countOwn({ gu }: AchievementState, own: Readonly<Record<string, OwnCount>>) {
  const unlocks = new Map<string, number>()
  for (const key of Object.keys(gu)) {
    const game = key.split(':', 1)[0]!
    unlocks.set(game, (unlocks.get(game) ?? 0) + 1)
  }
  let ownach = 0
  let allgame = 0
  for (const [game, { total, done }] of Object.entries(own)) {
    const reached = Math.max(done, unlocks.get(game) ?? 0)
    unlocks.delete(game)
    ownach += reached
    if (total > 0 && reached >= total) allgame++
  }
  for (const rest of unlocks.values()) ownach += rest
  return { ownach, allgame }
}

export function evaluate(input: Input, now = Date.now()): AchievementEvaluation {
  const state = merge(input.state, null)
  const { stats, perGame } = statsOf(input)
  const fresh: AchievementEvaluation['fresh'] = []
  let pts = 0
  let done = 0
  let total = 0

  const items = DEFS.map(def => {
    const { id, icon, stat, thr, names } = def
    const value = stats[stat] ?? 0
    const level = thr.filter(threshold => value >= threshold).length
    total += thr.length
    for (let stage = 1; stage <= level; stage++) {
      const key = `${id}:${stage}`
      if (!state.u[key]) {
        state.u[key] = now
        fresh.push({ id, level: stage, icon, name: names[stage - 1]!, key })
      }
      pts += PTS[stage - 1]!
      done++
    }
    return itemOf(def, value, level, state.u[`${id}:${level}`] ?? 0)
  })
  return { items, stats, perGame, fresh, state, rank: rankOf(pts), done, total }
}

function itemOf(def: AchievementDef, value: number, level: number, at: number): AchievementItem {
  const { id, icon, thr, names, desc, first, unit = '', tiktok = false } = def
  const next = thr[level] ?? null
  const from = thr[level - 1] ?? 0
  const share = next === null ? 100 : Math.round((100 * (value - from)) / (next - from))
  return {
    id,
    icon,
    tiktok,
    name: names[Math.max(0, level - 1)]!,
    levels: thr.length,
    level,
    value,
    next,
    unit,
    pct: Math.min(100, Math.max(0, share)),
    desc: next === 1 && first ? first : desc.replace('{n}', String(next ?? thr.at(-1))),
    at,
  }
}

function rankOf(pts: number): AchievementRank {
  const index = RANKS.findLastIndex(([from]) => pts >= from)
  const [from, name] = RANKS[index]!
  const [to, nextName] = RANKS[index + 1] ?? [null, null]
  return { name, index, pts, from, to, nextName }
}
