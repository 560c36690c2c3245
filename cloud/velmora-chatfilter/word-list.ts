/** The words that count as bad, and where a text holds them. */
import { isObject } from '../shared/local-store.ts'
import { norm, single } from './letters.ts'
import { NAMES, STEMS } from './stems.ts'

interface Prepared {
  stems: string[]
  exact: Set<string>
  phrases: string[]
  /** Phrases of whole words, as they are found in a row of words. */
  rows: RegExp[]
  /** Phrases with which a sentence ends. */
  endings: string[]
  /** With each double letter written once. */
  stemsS: string[]
  exactS: Set<string>
}

/** At the end of an entry it says what the entry covers. */
const MARK = /[=.]$/

/** A shorter rest ("kkk" leaves "k") says nothing about a word. */
const SHORTEST_REST = 3
const MOST = 40

function prep(entries: readonly string[]): Prepared {
  const stems: string[] = []
  const phrases: string[] = []
  const rows: RegExp[] = []
  const endings: string[] = []
  const exact = new Set<string>()
  for (const entry of entries) {
    const mark = MARK.exec(entry)?.[0]
    const text = entry.replace(MARK, '').trim()
    const word = norm(text)
    if (!word) continue
    if (text.includes(' ')) {
      if (mark === '=') {
        rows.push(rowOf(text))
        stems.push(word)
      } else (mark ? endings : phrases).push(word)
    } else if (mark === '=') exact.add(word)
    else stems.push(word)
  }
  const rests = (words: Iterable<string>) =>
    Array.from(words, single).filter(word => word.length >= SHORTEST_REST)
  return { stems, phrases, rows, endings, exact, stemsS: rests(stems), exactS: new Set(rests(exact)) }
}

const reducedOf = (word: string): string => single(norm(word))

/** Before "ich" the last word is a verb: "Nach dem Sieg heil ich mein Team" is friendly. */
const rowOf = (phrase: string): RegExp =>
  new RegExp(` ${phrase.split(/\s+/).map(reducedOf).join(' ')} (?!ich )`)

const names = NAMES.flatMap(name => [name, `${name}s`])

let active = prep(STEMS)
let allowed = new Set(names)

/** The operator's own words come on top of the list; `ok` names words that are never bad. */
export function setExtra(extra: unknown): void {
  const { bad, ok } = isObject(extra) ? extra : {}
  const texts = (list: unknown) =>
    (Array.isArray(list) ? list : []).map(entry => String(entry).slice(0, MOST))
  const more = texts(bad).filter(entry => entry.replace(MARK, '').trim().length >= 2)
  active = prep([...STEMS, ...more])
  allowed = new Set([...names, ...texts(ok).map(norm)])
}

function bad(word: string): boolean {
  if (word.length < 2) return false
  const { exact, exactS, stems, stemsS } = active
  const reduced = single(word)
  return (
    exact.has(word) ||
    exactS.has(reduced) ||
    stems.some(stem => word.startsWith(stem)) ||
    stemsS.some(stem => reduced.startsWith(stem))
  )
}

interface Span {
  text: string
  start: number
  end: number
}

const APOSTROPHE = /['’‘`´]/
/** The words of a name such as "DerIdiot". */
const CAPITALISED = /\p{Lu}\p{Ll}+/gu
const WORD = /(?:[\p{L}\p{N}@$€]\p{M}*(?:['’‘`´](?=\p{L}))?)+/gu

/** Letters with blanks or signs between them are one word. */
export function words(text: string): Span[] {
  const tokens = Array.from(text.matchAll(WORD), match => ({
    text: match[0],
    start: match.index,
    end: match.index + match[0].length,
  }))
  const found: Span[] = []
  for (let i = 0; i < tokens.length; i++) {
    const first = tokens[i]!
    let last = i
    if (isLetter(first) && /^[\p{L}\p{N}]/u.test(first.text)) {
      while (tokens[last + 1] && isLetter(tokens[last + 1]!) && close(text, tokens[last]!, tokens[last + 1]!))
        last++
    }
    if (last - i < 2) {
      found.push(first)
      continue
    }
    const run = tokens.slice(i, last + 1)
    found.push({ text: run.map(token => token.text).join(''), start: first.start, end: tokens[last]!.end })
    i = last
  }
  return found
}

const isLetter = ({ text }: Span): boolean => text.normalize('NFC').length === 1

const close = (text: string, a: Span, b: Span): boolean =>
  /^[\s.\-_*,]{1,3}$/.test(text.slice(a.end, b.start))

const withoutNumber = (text: string): string => text.replace(/\d+$/, '')

/** Names end with a year or another number. */
function isBadWord(text: string): boolean {
  const forms = [text, withoutNumber(text)].map(norm)
  return forms.some(bad) && !forms.some(form => allowed.has(form))
}

interface Found {
  words: readonly Span[]
  /** It may run through several words, so it takes the whole text with it. */
  phrase: boolean
}

function find(text: string): Found {
  const all = words(text)
  // an apostrophe may stand between two words or within one
  const found = all.filter(({ text }) =>
    [text, ...text.split(APOSTROPHE), ...(text.match(CAPITALISED) ?? [])].some(isBadWord),
  )
  return { words: found, phrase: found.length === 0 && hasPhrase(text, all) }
}

/** Without them "Gib mir doch mal deine Adresse" is what the list has. */
const FILLER = /^(?:mal|bitte|doch|denn|eigentlich|gerade?|genau|jetzt|so|echt|voll)$/i

function hasPhrase(text: string, all: readonly Span[]): boolean {
  const joined = [all, all.filter(word => !FILLER.test(word.text))].map(some =>
    norm(some.map(word => word.text).join('')),
  )
  if (active.phrases.some(phrase => joined.some(row => row.includes(phrase)))) return true
  const row = ` ${all.map(word => reducedOf(withoutNumber(word.text))).join(' ')} `
  if (active.rows.some(phrase => phrase.test(row))) return true
  const sentences = [...joined, ...text.split(/[.,;:!?…]+/).map(norm)]
  return active.endings.some(phrase => sentences.some(sentence => sentence.endsWith(phrase)))
}

export function isBad(text: string): boolean {
  const { words, phrase } = find(text)
  return phrase || words.length > 0
}

export function starred(text: string): string {
  const { words, phrase } = find(text)
  if (phrase) return '***'
  return words.reduceRight(
    (masked, { start, end }) => masked.slice(0, start) + '*'.repeat(end - start) + masked.slice(end),
    text,
  )
}
