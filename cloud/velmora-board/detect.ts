/** Finds scores, times, wins, stars and experience in saves that nobody has described. */
import type { SavedPair } from '../shared/board.ts'
import { parsed } from '../shared/local-store.ts'
import { MOST } from './read-value.ts'

type Slot = 'hi' | 'sum' | 'time' | 'wins' | 'stars' | 'xp'
export type Detected = Partial<Record<Slot, number>>

const LONGEST_TEXT = 1_000_000
const DEEPEST = 5
const MOST_VISITS = 6000
/** Of a record's members, that must be numbers for their sum to count. */
const NUMERIC_SHARE = 0.7

const names = (text: string): ReadonlySet<string> => new Set(text.split(' '))
const SCORES = names(
  'hiscore highscore bestscore topscore best record highest bestpoints recordscore rekord rekordpunkte',
)
const TIMES = names('besttime bestlap bestzeit rekordzeit lap time zeit t')
const WINS = names('wins totalwins siege victories won gewonnen')
const XP = names('xp totalxp exp experience erfahrung')
const STARS = names('stars totalstars sterne')
const CONTAINERS = names(
  'best record records scores points highscores hiscores rekorde bestscores bestpoints',
)
const LIST = /rank|hof|top|score|best|leader|ruhm|liste|highscore/
const RECORD = /best|record|top|rekord/

const normal = (name: string): string => name.toLowerCase().replace(/[^a-z]/g, '')
const isPositive = (value: unknown): value is number =>
  typeof value === 'number' && value > 0 && value <= MOST

interface Visit {
  value: unknown
  /** Normalised keys from the top. */
  path: readonly string[]
}

/** Shallow values come first in all texts: a long list inside one save must not hide what follows it. */
export function detect(pairs: readonly SavedPair[]): Detected {
  const found: Detected = {}
  const propose = (slot: Slot, value: number) => {
    const best = found[slot]
    if (best === undefined || (slot === 'time' ? value < best : value > best)) found[slot] = value
  }
  let level: Visit[] = []
  for (const [key, raw] of pairs) {
    const text = raw?.trim()
    if (!text || text.length > LONGEST_TEXT) continue
    if (text.startsWith('{') || text.startsWith('[')) {
      const value = parsed(text)
      if (value !== undefined) level.push({ value, path: [] })
    } else {
      const slot = slotOfKey(normal(key))
      if (slot && isPositive(Number(text))) propose(slot, Number(text))
    }
  }
  let visits = 0
  for (let depth = 0; depth <= DEEPEST + 1 && level.length > 0; depth++) {
    const next: Visit[] = []
    for (const visit of level) {
      if (++visits > MOST_VISITS) return found
      const { value, path } = visit
      if (typeof value === 'number') {
        const slot = isPositive(value) && slotOfLeaf(path)
        if (slot) propose(slot, value)
      } else if (typeof value === 'object' && value !== null && depth <= DEEPEST) {
        readContainer(visit, propose)
        for (const [key, child] of Object.entries(value)) {
          // texts say nothing
          if (typeof child === 'number' || (typeof child === 'object' && child !== null)) {
            next.push({ value: child, path: [...path, normal(key)] })
          }
        }
      }
    }
    level = next
  }
  return found
}

function slotOfKey(key: string): Slot | null {
  if (/(hiscore|highscore|bestscore|best|record)$/.test(key)) return 'hi'
  if (key.endsWith('wins')) return 'wins'
  if (key.endsWith('xp')) return 'xp'
  return /(besttime|bestlap)$/.test(key) ? 'time' : null
}

function slotOfLeaf(path: readonly string[]): Slot | null {
  const last = path.at(-1) ?? ''
  const parent = path.slice(0, -1).join('/')
  if (SCORES.has(last)) return 'hi'
  if (TIMES.has(last) && (last.startsWith('best') || RECORD.test(parent))) return 'time'
  if (WINS.has(last)) return 'wins'
  if (XP.has(last)) return 'xp'
  return STARS.has(last) ? 'stars' : null
}

function readContainer({ value, path }: Visit, propose: (slot: Slot, value: number) => void): void {
  const children: unknown[] = Object.values(value as object)
  const name = path.at(-1) ?? ''
  if (CONTAINERS.has(name) || STARS.has(name)) {
    const numbers = children.filter(
      (child): child is number => typeof child === 'number' && child >= 0 && child <= MOST,
    )
    const sum = numbers.reduce((total, number) => total + number, 0)
    if (numbers.length > 1 && numbers.length >= NUMERIC_SHARE * children.length && sum > 0) {
      propose(STARS.has(name) ? 'stars' : 'sum', sum)
    }
  }
  if (!Array.isArray(value) || !path.some(key => LIST.test(key))) return
  for (const entry of value) {
    const score = entryScore(entry)
    if (score !== null) propose('hi', score)
  }
}

const PLAYER = ['n', 'name', 'player', 'spieler']
const POINTS = ['s', 'v', 'score', 'points', 'punkte', 'pts']

/** Of an entry in a list of the best: a name and a number. */
export function entryScore(entry: unknown): number | null {
  if (Array.isArray(entry)) {
    return typeof entry[0] === 'string' && isPositive(entry[1]) ? entry[1] : null
  }
  if (typeof entry !== 'object' || entry === null) return null
  const record = entry as Record<string, unknown>
  if (!PLAYER.some(key => Object.hasOwn(record, key) && typeof record[key] === 'string')) return null
  const key = POINTS.find(name => Object.hasOwn(record, name) && isPositive(record[name]))
  return key ? (record[key] as number) : null
}
