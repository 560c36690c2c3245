/** The language's own functions, as far as our rules call them, by the type of what they are called on. */
import { own } from '../../../pukari/src/core/lookup.ts'
import { Moment, type RuleMap, type RuleValue, Span, typeOf, Undecidable } from './value.ts'

/**
 * Runs the functions built into the rules language on values that are worked out beforehand. A
 * table pairs each name with the types it takes and its implementation, and callNative compares
 * those types with the given values before it calls. This check at run time takes the place of
 * TypeScript's, since never[] lets implementations with different parameters share one type.
 * Whatever doesn't fit throws Undecidable.
 */
type Native = (...values: never[]) => RuleValue

/** Each takes the value it is called on first; the texts name the types that it takes. */
const natives: Record<string, [types: string, call: Native]> = {
  int: ['string', wholeNumber],
  'string.size': ['string', (text: string) => BigInt(text.length)],
  'string.lower': ['string', (text: string) => text.toLowerCase()],
  'string.matches': ['string string', (text: string, form: string) => new RegExp(`^(?:${form})$`).test(text)],
  'string.replace': [
    'string string string',
    (text: string, form: string, other: string) => text.replace(new RegExp(form, 'g'), () => other),
  ],
  'map.keys': ['map', (map: RuleMap) => [...map.keys()]],
  'map.get': ['map string any', (map: RuleMap, key: string, other: RuleValue) => map.get(key) ?? other],
  'list.hasOnly': [
    'list list',
    (list: RuleValue[], allowed: RuleValue[]) => list.every(item => allowed.includes(item)),
  ],
  'duration.value': ['int string', (count: bigint, unit: string) => new Span(count * microsecondsIn(unit))],
  'timestamp.year': ['timestamp', (moment: Moment) => BigInt(dateOf(moment).getUTCFullYear())],
  'timestamp.month': ['timestamp', (moment: Moment) => BigInt(dateOf(moment).getUTCMonth() + 1)],
  'timestamp.day': ['timestamp', (moment: Moment) => BigInt(dateOf(moment).getUTCDate())],
  'timestamp.value': ['int', (milliseconds: bigint) => new Moment(milliseconds * 1000n)],
}

function wholeNumber(text: string): bigint {
  // BigInt alone would read an empty text as 0 and 0x10 as 16, and would throw a SyntaxError for
  // 1.5 instead of an Undecidable.
  if (!/^\s*[+-]?\d+\s*$/.test(text)) throw new Undecidable(`${text} is no whole number`)
  return BigInt(text)
}

/**
 * Dividing bigints drops the remainder: 1,234,567 microseconds become 1234 milliseconds.
 */
const dateOf = ({ microseconds }: Moment): Date => new Date(Number(microseconds / 1000n))

/** Words that stand before a dot without being a value. */
export const namespaces = ['duration', 'timestamp']

export function callNative(name: string, values: RuleValue[]): RuleValue {
  const [types, call] = own(natives, name) ?? []
  const given = values.map(typeOf)
  const expected = types?.split(' ')
  // A map, a string and null fit "map string any". An unknown name leaves expected undefined, so
  // it ends in the same error as a wrong type or count.
  const fits =
    expected?.length === given.length && expected.every((type, i) => type === 'any' || type === given[i])
  if (!call || !fits) throw new Undecidable(`No function ${name}(${given.join(', ')})`)
  return call(...(values as never[]))
}

/**
 * A count of 2 with the unit m comes to 2 * 60 * 1,000,000 = 120,000,000 microseconds.
 */
function microsecondsIn(unit: string): bigint {
  const seconds = own({ s: 1n, m: 60n, h: 3600n }, unit)
  if (!seconds) throw new Undecidable(`Unknown unit of time: ${unit}`)
  return seconds * 1_000_000n
}
