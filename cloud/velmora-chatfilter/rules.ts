/** What a text has to be like before others may read it. */
import { visible } from '../shared/visible.ts'
import { tellsContact } from './contact.ts'
import { plain } from './letters.ts'
import { isBad, starred } from './word-list.ts'

const TLD =
  'de|com|net|org|io|gg|ly|tk|xyz|info|eu|me|tv|cc|co|ru|app|dev|shop|online|site|link|club|top|biz|at|ch|us|uk|fr|it|es|nl|pl|to|in|ws|gl|tt|be|ink|click'
const DOT = String.raw`(?:\.|[([](?:\.|dot)[)\]]|\sdot\s)`
/** Many a sentence begins as an address ends: "Ich bin da.es regnet", "Danke. Top!", "War knapp. gg" */
const NEXT_SENTENCE = String.raw`\.(?:\s?(?:es|in)\s+\S|\s(?:to|app|club|info|link|online|shop)\s+\S|\s(?:top|gg|gl)(?![\p{L}\d_/]))`
/** "Im 2. Shop", "Ich bin Level 12. Top!" */
const COUNT = String.raw`\d\d?\.\s`
/** Some addresses have a single letter, and only their path tells them from an abbreviation. */
const SHORT_LINK = String.raw`\b[a-z\d]\.(?:${TLD})/`
/** With so few endings, "Ich hab einen Punkt in Arena 3" is none. */
const SAID_LINK = String.raw`\bpunkt\W{1,2}(?:de|com|net|org)(?![\p{L}\d_])`
// "Früher" begins with no "fr", as \b would have it
const URL_RE = new RegExp(
  String.raw`https?:|www\.|ftp:|://|\b(?!${COUNT})[a-z\d-]{2,63}(?!${NEXT_SENTENCE})\s?${DOT}\s?(?:${TLD})(?![\p{L}\d_])|${SHORT_LINK}|${SAID_LINK}`,
  'iu',
)

export const REASON = {
  empty: 'Bitte schreibe etwas.',
  long: 'Die Nachricht ist zu lang (höchstens 200 Zeichen).',
  bad: 'Bitte bleib freundlich – diese Wörter sind im Chat nicht erlaubt.',
  link: 'Links und Internetadressen sind im Chat nicht erlaubt.',
  contact:
    'Aus Sicherheitsgründen keine Telefonnummern, E-Mail-Adressen oder Nutzernamen anderer Dienste teilen.',
} as const

export type Reason = keyof typeof REASON

export interface CheckResult {
  ok: boolean
  reason: Reason | ''
  /** What to send. */
  text: string
}

const SHOUT_FROM = 8
const SHOUT_SHARE = 0.7

/** Takes out what only disturbs: invisible signs, endless repetitions, shouting. */
export function tidy(value: unknown): string {
  const text = visible(String(value ?? ''))
    .replace(/[\s<>]+/g, ' ')
    .trim()
    // repeated digits stay: 10000 is another number than 100
    .replace(/([^\d])\1{3,}/g, '$1$1$1')
    .replace(/([!?.])\1{2,}/g, '$1$1')
  const letters = text.match(/\p{L}/gu) ?? []
  const capitals = text.match(/\p{Lu}/gu) ?? []
  if (letters.length < SHOUT_FROM || capitals.length <= SHOUT_SHARE * letters.length) return text
  return text.toLowerCase().replace(/(?:^|[.!?]\s+)\p{L}/gu, start => start.toUpperCase())
}

export function check(value: unknown, max?: number): CheckResult {
  const text = tidy(value)
  const refused = (reason: Reason): CheckResult => ({ ok: false, reason, text })
  if (!text) return refused('empty')
  if (text.length > (max || 200)) return refused('long')
  if (isBad(text)) return refused('bad')
  if (leadsAway(text)) return refused('link')
  if (tellsContact(text)) return refused('contact')
  return { ok: true, reason: '', text }
}

/** Digits stand for letters only beside letters: "12.10." is a day, not "i2.io". No letter looks like a 2. */
const leadsAway = (text: string): boolean =>
  URL_RE.test(text) || URL_RE.test(plain(text.replace(/\b\d+\b/g, '22')))

/**
 * What somebody else has written, for the player to read. Our pages let no link and no telephone number out, but
 * others may have written past them: there is nothing friendly around it that would be worth keeping.
 */
export function mask(value: unknown): string {
  const text = visible(String(value ?? ''))
  const tidied = tidy(text)
  return leadsAway(tidied) || tellsContact(tidied) ? '***' : starred(text)
}
