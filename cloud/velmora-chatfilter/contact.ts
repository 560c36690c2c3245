/** Tells where a child can be reached or found outside the games. */
import { fold, plain, undressed } from './letters.ts'

const MAIL_RE = /[\w.+-]\s?(?:@|\(at\)|\[at\]|\sat\s)\s?[\w-]+\s?(?:\.|\(dot\)|\sdot\s)\s?[a-z]{2,}/i
const HANDLE_RE = /(?:^|[\s(:])@[a-z\d_.]{3,}/i

/** Also misspelt, and with a name behind them: "discordleo". */
const APPS = String.raw`wh?at+s\s?ap|telegram|dis\s?[ck]ord|snap\s?chat|instagram|ti[ck]\s?to[ck]`
/** Other words begin with these. */
const SHORT_APPS = 'insta|signal|skype|kik|threema|viber|gmx|gmail|hotmail'
const APP_RE = new RegExp(String.raw`\b(?:${APPS}|(?:${SHORT_APPS})\b)`)
/** "Im Zug ist kein Signal" */
const NO_APP_RE = /\b(?:das|ein|kein) signal\b/g

const STREET_RE = /\p{L}{3}(?:stra(?:ß|ss)e|str\.?|gasse|allee)\s?\d/iu
/** "Startplatz 4" alone is no address. */
const HOME_RE = /\b(?:wohn|adresse).{0,40}\p{L}(?:weg|platz|ring|damm)\s?\d/iu
/** All of them together; places in the games have other names. */
const MEETING = [
  /\btreffen\b/i,
  /\buns\b/i,
  /bahnhof|spielplatz|haltestelle|schulhof|schwimmbad|freibad|supermarkt|kino/i,
]

/** With dots or slashes it may as well be a count: "1.234.567", "120/340". */
const ROW_RE = /(?:\d[\s\-()]*){7}/
/** Telephone numbers begin with a zero. */
const PHONE_RE = /(?:^|\D)0(?:[\s.\-_*/()]{0,3}\d){6}/
/** "24.12.2026", "1234567 Punkte" */
const COUNTED_RE = /\b(?:[0-3]?\d\.[01]?\d\.(?:(?:20)?\d\d)?(?!\d)|[1-9]\d+(?=\s(?:punkte|münzen|ep)\b))/gi
const DIGITS = ['null', 'eins', 'zwei', 'drei', 'vier', 'fuenf', 'sechs', 'sieben', 'acht', 'neun']
const DIGIT_RE = new RegExp(DIGITS.join('|'), 'g')

function tellsNumber(text: string): boolean {
  // a large round number such as 1000000 is no telephone number
  const digits = text.replace(COUNTED_RE, '').replace(/(\d)\1{3,}/g, '$1$1$1')
  const said = fold(digits).replace(DIGIT_RE, word => String(DIGITS.indexOf(word)))
  return ROW_RE.test(digits) || PHONE_RE.test(said)
}

/** "What's App", "Whats-App", "insta_wolf", "InstaWolf" */
const apart = (text: string): string =>
  text
    .replace(/['’‘`´]/g, '')
    .replace(/[-_]/g, ' ')
    .replace(/(\p{Ll})(?=\p{Lu})/gu, '$1 ')

const namesApp = (text: string): boolean => APP_RE.test(plain(text).replace(NO_APP_RE, ''))

export function tellsContact(text: string): boolean {
  const bare = undressed(text)
  return (
    [MAIL_RE, HANDLE_RE, STREET_RE, HOME_RE].some(rule => rule.test(bare)) ||
    [text, apart(text)].some(namesApp) ||
    MEETING.every(part => part.test(bare)) ||
    tellsNumber(bare)
  )
}
