/** What is kept of a player's achievements, and how two devices' knowledge becomes one. It only ever grows. */
import type { AchievementState } from '../shared/ach.ts'
import { isObject } from '../shared/local-store.ts'
import { dayIndex } from '../velmora-engage/days.ts'

const MOST_DAYS = 400
const MOST_COUNT = 999
const MOST_TOTAL = 1e9
const MOST_VALUE = 1e12
const FIRST_DAY = 19000101
const LAST_DAY = 99991231

type Numbers = Record<string, number>
type Unchecked = Partial<Record<keyof AchievementState, unknown>>

const numberOf = (value: unknown): number => {
  const number = Number(value)
  return Number.isFinite(number) ? number : 0
}

const fieldsOf = (value: unknown): Unchecked => (isObject(value) ? value : {})
const entriesOf = (value: unknown): [string, unknown][] => (isObject(value) ? Object.entries(value) : [])

/** Joins two records; `pick` chooses where both know a number, and `clean` drops what is none. */
function join(
  a: unknown,
  b: unknown,
  pick: (a: number, b: number) => number,
  clean: (value: number) => number = value => value,
): Numbers {
  const joined = new Map<string, number>()
  for (const [key, value] of [...entriesOf(a), ...entriesOf(b)]) {
    const number = clean(numberOf(value))
    if (number > 0) joined.set(key, pick(number, joined.get(key) ?? number))
  }
  return Object.fromEntries(joined)
}

const earliest = (a: unknown, b: unknown): Numbers => join(a, b, Math.min)
const largest = (a: unknown, b: unknown, most: number): Numbers =>
  join(a, b, Math.max, value => Math.min(most, Math.floor(value)))

function days(...lists: unknown[]): number[] {
  const all = lists
    .flatMap(list => (Array.isArray(list) ? list : []))
    .map(numberOf)
    .filter(day => day > FIRST_DAY && day < LAST_DAY)
  return [...new Set(all)].sort((a, b) => a - b).slice(-MOST_DAYS)
}

function bestValues(a: unknown, b: unknown): AchievementState['v'] {
  const games = new Set([...entriesOf(a), ...entriesOf(b)].map(([game]) => game))
  const valuesOf = (side: unknown, game: string) =>
    isObject(side) && Object.hasOwn(side, game) ? side[game] : undefined
  const usable = (value: number) => (value <= MOST_VALUE ? value : 0)
  const joined = Array.from(games, game => {
    const [mine, theirs] = [valuesOf(a, game), valuesOf(b, game)]
    const best = join(mine, theirs, Math.max, usable)
    const { time } = join(mine, theirs, Math.min, usable)
    return [game, time === undefined ? best : { ...best, time }] as const
  })
  return Object.fromEntries(joined.filter(([, best]) => Object.keys(best).length > 0))
}

export function merge(first: unknown, second: unknown): AchievementState {
  const [a, b] = [fieldsOf(first), fieldsOf(second)]
  return {
    u: earliest(a.u, b.u),
    gu: earliest(a.gu, b.gu),
    g: earliest(a.g, b.g),
    d: days(a.d, b.d),
    h: days(a.h, b.h),
    f: earliest(a.f, b.f),
    m: Math.min(99, Math.max(numberOf(a.m), numberOf(b.m))),
    v: bestValues(a.v, b.v),
    n: largest(a.n, b.n, MOST_COUNT),
    t: largest(a.t, b.t, MOST_TOTAL),
    tg: earliest(a.tg, b.tg),
    td: days(a.td, b.td),
  }
}

export const sameState = (a: unknown, b: unknown): boolean =>
  JSON.stringify(sorted(merge(a, null))) === JSON.stringify(sorted(merge(b, null)))

/** Two devices may have learned the same in another order. */
function sorted(value: unknown): unknown {
  if (!isObject(value)) return value
  return Object.fromEntries(
    Object.keys(value)
      .sort()
      .map(key => [key, sorted(value[key])]),
  )
}

/** The longest run of days, whenever it was. */
export function streak(list: readonly number[]): number {
  const indices = [...new Set(list.map(day => dayIndex(numberOf(day))).filter(Number.isFinite))].sort(
    (a, b) => a - b,
  )
  let best = 0
  let run = 0
  for (const [i, day] of indices.entries()) {
    run = day === (indices[i - 1] ?? Number.NaN) + 1 ? run + 1 : 1
    best = Math.max(best, run)
  }
  return best
}
