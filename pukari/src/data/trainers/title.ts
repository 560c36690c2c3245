/** Titles, articles and verbs that agree with the name beside them. */
import { a, type Case, capital, type Gender, the } from '../../core/german.ts'
import { own } from '../../core/lookup.ts'
import { sexOf } from '../../core/voice/names.ts'

/** What somebody is called before the name, for a man and for a woman. */
export type Title = readonly [his: string, hers: string]

/** Title, voice and figure all go by the name, so that they agree. */
export function titleOf([his, hers]: Title, name: string): string {
  return sexOf([name]) === 'f' ? hers : his
}

/** Some bear their title in the name already. */
export function withTitle(title: string, name: string): string {
  return !title || name.startsWith(title) ? name : `${title} ${name}`
}

export const GUILD_TITLE = 'Schattengilde'
export const CHAMPION_TITLE = 'Regionaler Champion'
export const REMATCH_TITLE = 'Champion-Revanche'
const TRIAL_TITLE = /^Meisterprüfung \d+$/

/** Opponents who are known by what they are, not by a name of their own. */
const CALLINGS: Readonly<Record<string, Gender>> = {
  Gildenhelfer: 'm',
  'Hüterin des Waldes': 'f',
  'Hüter des Meeres': 'm',
  'Hüterin der Berge': 'f',
  'Hüter des Sturms': 'm',
}

/** What two of a kind who fight side by side are called. */
export const twoOf = (name: string): string => (name.includes(' & ') ? name : `Zwei ${name}`)
const HELPERS = twoOf('Gildenhelfer')

const isPair = (name: string): boolean => name.includes(' & ') || name === HELPERS

/** What one does, or two who fight side by side: "Lina & Leo schicken". */
export function verbOf(name: string, one: string, two: string): string {
  return isPair(name) ? two : one
}

/** An opponent within a sentence: "Jule", "die Hüterin des Waldes". */
export function opponent(name: string, as: Exclude<Case, 'dative'>): string {
  if (name === HELPERS) return 'die Gildenhelfer'
  const gender = own(CALLINGS, name)
  return gender ? the({ name, gender }, as) : name
}

/** What an opponent does, as a sentence's beginning: "Die Hüterin des Waldes schickt". */
export function opponentDoes(name: string, one: string, two: string): string {
  return `${capital(opponent(name, 'nominative'))} ${verbOf(name, one, two)}`
}

/** How a battle against somebody is announced. */
export function challengeOf(title: string, name: string): string {
  const challenges = verbOf(name, 'fordert dich', 'fordern dich')
  const gender = own(CALLINGS, name)
  if (title === GUILD_TITLE) {
    const who = gender ? a({ name, gender }, 'nominative') : name
    return `${capital(who)}${gender || name === HELPERS ? '' : ' von der Schattengilde'} ${challenges} heraus!`
  }
  if (title === CHAMPION_TITLE) return `${name}, Champion der Region, ${challenges} heraus!`
  if (title === REMATCH_TITLE) return `${name} ${challenges} zur Revanche heraus!`
  if (TRIAL_TITLE.test(title))
    return `${title}: ${capital(opponent(name, 'nominative'))} ${challenges} heraus!`
  return `${withTitle(title, name)} ${challenges} heraus!`
}
