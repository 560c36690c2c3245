/** Tells where a child can be reached or found outside the games. */
import { fold, plain, undressed } from './letters.ts'
import { words } from './word-list.ts'

const MAIL_RE = /[\w.+-]\s?(?:@|\(at\)|\[at\]|\sat\s)\s?[\w-]+\s?(?:\.|\(dot\)|\sdot\s)\s?[a-z]{2,}/i
const HANDLE_RE = /(?:^|[\s(:])@[a-z\d_.]{3,}/i

/** Also misspelt, in pieces, and with a name behind them: "discordleo", "tele gram". */
const APP_RE = /wh?at+sap|telegram|dis[ck]ord|snapchat|instagram|ti[ck]to[ck]/
/** Other words begin with these, and "Im Zug ist das Signal schlecht" names none. */
const SHORT_APP_RE =
  /\b(?:insta|dc|skype|kik|threema|viber|facebook|gmx|gmail|hotmail|(?:auf|bei|mit|per|ueber|du) (?:signal|whats|wa(?:pp)?))\b/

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
/** Telephone numbers begin with a zero or with the country. */
const PHONE_RE = /(?:^|\D)(?:0|\+4)(?:[\s.\-_*/()]{0,3}\d){6}/
/** Nothing else begins as mobile numbers do, so anything may stand between the digits: "0x1x7x1…", "0171 und 234 …" */
const MOBILE_RE = /(?:^|\D)0(\D{0,2})1\1[5-7]\1\d(?:\D{0,20}\d){5}/
/** "24.12.2026", "1234567 Punkte" */
const COUNTED_RE =
  /\b(?:[0-3]?\d\.[01]?\d\.(?:(?:20)?\d\d)?(?!\d)|[1-9]\d{1,8}(?=\s(?:punkte|münzen|coins|ep|xp)\b))/gi
const SERIES_RE = /\b\d\d?(?:[\s,]+\d\d?\b){4,}/g
const DIGITS =
  'null|zero eins|one zwei|zwo|two drei|three vier|four fuenf|five sechs|six sieben|seven acht|eight neun|nine'
    .split(' ')
    .map(word => new RegExp(word, 'g'))

/** A countdown, or the levels of a team: "45 44 47 50 46" */
function isSeries(row: string): boolean {
  const numbers = row.split(/\D+/).map(Number)
  return numbers.every((number, i) => {
    const last = numbers[i - 1] ?? number
    return Math.abs(number - last) <= (Math.min(number, last) < 10 ? 1 : 15)
  })
}

function tellsNumber(text: string): boolean {
  // a large round number such as 1000000 is no telephone number
  const digits = text.replace(COUNTED_RE, '').replace(/(\d)\1{3,}/g, '$1$1$1')
  const said = DIGITS.reduce((said, word, digit) => said.replace(word, String(digit)), fold(digits))
  const left = said.replace(SERIES_RE, row => (isSeries(row) ? '' : row))
  return [ROW_RE, PHONE_RE, MOBILE_RE].some(rule => rule.test(left))
}

function namesApp(text: string): boolean {
  // "What's App", "insta_wolf", "InstaWolf", "i n s t a"
  const apart = words(text).map(word =>
    word.text.replace(/['’‘`´]/g, '').replace(/(\p{Ll})(?=\p{Lu})/gu, '$1 '),
  )
  const joined = plain(apart.join('')).replace(/ /g, '')
  return APP_RE.test(joined) || [text, apart.join(' ')].some(part => SHORT_APP_RE.test(plain(part)))
}

export function tellsContact(text: string): boolean {
  const bare = undressed(text)
  return (
    [MAIL_RE, HANDLE_RE, STREET_RE, HOME_RE].some(rule => rule.test(bare)) ||
    namesApp(text) ||
    MEETING.every(part => part.test(bare)) ||
    tellsNumber(bare)
  )
}
