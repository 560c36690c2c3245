/** Turns a listener's numbers into stages, points and a rank. */
import { DEFS, HOUR, PTS, RANKS, type RadioAchievement } from './definitions.ts'

export interface RadioAchievementItem {
  id: string
  cat: string
  icon: string
  title: string
  desc: string
  level: number
  levels: number
  name: string
  nextName: string
  value: number
  next: number | null
  pct: number
  fmtValue: string
  fmtNext: string
  /** How far the next stage is. */
  reached: string
  points: number
}

export interface RadioEvaluation {
  items: RadioAchievementItem[]
  points: number
  rank: string
  /** From 1 on. */
  rankIndex: number
  nextRank: string
  toNext: number
  rankPct: number
  done: number
  total: number
}

const progress = (value: number, from: number, to: number): number =>
  Math.round(100 * Math.min(1, (value - from) / (to - from)))

function item(def: RadioAchievement, value: number): RadioAchievementItem {
  const { id, cat, icon, title, desc, first, thr, names, fmt, of } = def
  const level = thr.findLastIndex(threshold => value >= threshold) + 1
  const next = thr[level] ?? null
  const unit = id === 'zeit' ? HOUR : 1
  const wanted = next ?? thr.at(-1)!
  return {
    id,
    cat,
    icon,
    title,
    desc: next === 1 && first ? first : desc.replace('{n}', id === 'zeit' ? fmt(wanted) : String(wanted)),
    level,
    levels: thr.length,
    name: names[level - 1] ?? '',
    nextName: names[level] ?? '',
    value,
    next,
    pct: next === null ? 100 : progress(value, thr[level - 1] ?? 0, next),
    fmtValue: fmt(value),
    fmtNext: next === null ? '' : fmt(next),
    reached:
      next === null
        ? ''
        : next === 1 || !of
          ? 'noch nicht geschafft'
          : `${Math.floor(value / unit)} von ${next / unit} ${of}`,
    points: PTS.slice(0, level).reduce((sum, points) => sum + points, 0),
  }
}

export function evaluate(stats?: object | null): RadioEvaluation {
  const numbers = (stats ?? {}) as Record<string, unknown>
  const items = DEFS.map(def => item(def, Number(numbers[def.stat]) || 0))
  const sum = (part: 'points' | 'level' | 'levels') => items.reduce((all, one) => all + one[part], 0)
  const points = sum('points')
  const rankIndex = RANKS.findLastIndex(([from]) => points >= from) + 1
  const [from, rank] = RANKS[rankIndex - 1]!
  const next = RANKS[rankIndex]
  return {
    items,
    points,
    rank,
    rankIndex,
    nextRank: next?.[1] ?? '',
    toNext: next ? next[0] - points : 0,
    rankPct: next ? progress(points, from, next[0]) : 100,
    done: sum('level'),
    total: sum('levels'),
  }
}
