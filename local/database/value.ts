/** The typed values that documents are made of, as the wire and the stored file hold them. */
import { own } from '../../pukari/src/core/lookup.ts'
import { invalid, recordOf } from './input.ts'
import { readTime } from './time.ts'

export type Value =
  | { nullValue: null }
  | { booleanValue: boolean }
  | { integerValue: string }
  | { doubleValue: number }
  | { timestampValue: string }
  | { stringValue: string }

export type Fields = Readonly<Record<string, Value>>

const longest = 2n ** 63n

const readers: Record<string, (input: unknown) => Value | undefined> = {
  nullValue: input => (input === null ? { nullValue: null } : undefined),
  booleanValue: input => (typeof input === 'boolean' ? { booleanValue: input } : undefined),
  integerValue: input => {
    if (!/^-?\d{1,19}$/.test(String(input))) return undefined
    const value = BigInt(String(input))
    return value >= -longest && value < longest ? { integerValue: String(value) } : undefined
  },
  doubleValue: input => (Number.isFinite(input) ? { doubleValue: input as number } : undefined),
  timestampValue: input => {
    const time = readTime(input)
    return time === undefined ? undefined : { timestampValue: time }
  },
  stringValue: input => (typeof input === 'string' ? { stringValue: input } : undefined),
}

export function readValue(input: unknown): Value {
  const [[kind, content] = [], ...more] = Object.entries(recordOf(input, 'value'))
  const value = more.length === 0 ? own(readers, kind)?.(content) : undefined
  if (!value) throw invalid(`Invalid or unsupported value: ${JSON.stringify(input).slice(0, 100)}`)
  return value
}

export function readFields(input: unknown): Fields {
  const fields = Object.entries(recordOf(input ?? {}, 'fields'))
  return Object.fromEntries(fields.map(([name, value]) => [fieldName(name), readValue(value)]))
}

/** Names between double underscores are the database's own; this also keeps "__proto__" out. */
export function fieldName(name: string): string {
  if (name === '' || /^__.*__$/s.test(name)) throw invalid(`Property name "${name}" is reserved.`)
  return name
}

/** A path as masks, filters and orders name it. Nothing here nests, so it is one plain name. */
export function fieldPath(input: unknown): string {
  if (typeof input !== 'string' || !/^[A-Za-z_]\w*$/.test(input)) {
    throw invalid(`Invalid or unsupported field path: ${JSON.stringify(input)}`)
  }
  return fieldName(input)
}

/** Values of different kinds stand in this order; whole numbers and fractions mix. */
const ranks = {
  nullValue: 0,
  booleanValue: 1,
  integerValue: 2,
  doubleValue: 2,
  timestampValue: 3,
  stringValue: 4,
}

export const rankOf = (value: Value): number => ranks[Object.keys(value)[0] as keyof typeof ranks]

export function compareValues(a: Value, b: Value): number {
  const byKind = rankOf(a) - rankOf(b)
  if (byKind !== 0) return byKind
  if ('stringValue' in a && 'stringValue' in b) return compareTexts(a.stringValue, b.stringValue)
  const [left, right] = [sortable(a), sortable(b)]
  return left < right ? -1 : left > right ? 1 : 0
}

function sortable(value: Value): number | bigint | string {
  if ('integerValue' in value) return BigInt(value.integerValue)
  if ('doubleValue' in value) return value.doubleValue
  if ('timestampValue' in value) return value.timestampValue
  return 'booleanValue' in value ? Number(value.booleanValue) : 0
}

/** The database sorts texts by their UTF-8 bytes, which differs from JavaScript's order for emojis. */
export const compareTexts = (a: string, b: string): number => Buffer.compare(Buffer.from(a), Buffer.from(b))
