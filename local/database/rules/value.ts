/** The values that rules reckon with. Whole numbers are bigints, so that they stay apart from fractions. */
import { microsecondsOf } from '../time.ts'
import type { Fields, Value } from '../value.ts'

export class Moment {
  constructor(readonly microseconds: bigint) {}
}

export class Span {
  constructor(readonly microseconds: bigint) {}
}

export class Path {
  constructor(readonly segments: readonly string[]) {}
}

/** What a query is known to find in a field: this value at least, or only what lies above it. */
export class AtLeast {
  constructor(
    readonly value: RuleValue,
    readonly above: boolean,
  ) {}
}

export type RuleMap = ReadonlyMap<string, RuleValue>

export type RuleValue =
  null | boolean | bigint | number | string | Moment | Span | Path | AtLeast | readonly RuleValue[] | RuleMap

/** A condition that can't be worked out, which refuses what it was to allow. */
export class Undecidable extends Error {}

export const momentOf = (time: string): Moment => new Moment(microsecondsOf(time))

/** A document as `resource` and `get()` show it. */
export function resourceOf(fields: Fields | null): RuleMap | null {
  if (!fields) return null
  const data = new Map(Object.entries(fields).map(([name, value]) => [name, fromField(value)]))
  return new Map([['data', data]])
}

export function fromField(value: Value): RuleValue {
  if ('stringValue' in value) return value.stringValue
  if ('integerValue' in value) return BigInt(value.integerValue)
  if ('doubleValue' in value) return value.doubleValue
  if ('timestampValue' in value) return momentOf(value.timestampValue)
  return 'booleanValue' in value ? value.booleanValue : null
}

/** A JSON value, such as a token's claims. */
export function fromJson(value: unknown): RuleValue {
  if (Array.isArray(value)) return value.map(fromJson)
  if (typeof value === 'object' && value !== null) {
    return new Map(Object.entries(value).map(([name, member]) => [name, fromJson(member)]))
  }
  if (typeof value === 'number') return Number.isInteger(value) ? BigInt(value) : value
  return typeof value === 'string' || typeof value === 'boolean' ? value : null
}

export function typeOf(value: RuleValue): string {
  if (value === null) return 'null'
  if (typeof value === 'boolean') return 'bool'
  if (typeof value === 'bigint') return 'int'
  if (typeof value === 'number') return 'float'
  if (typeof value === 'string') return 'string'
  if (value instanceof Moment) return 'timestamp'
  if (value instanceof Span) return 'duration'
  if (value instanceof Path) return 'path'
  if (value instanceof AtLeast) return 'range'
  return value instanceof Map ? 'map' : 'list'
}
