/** Titles and verbs that agree with the name beside them. */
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

/** What one does, or two who fight side by side: "Lina & Leo schicken". */
export function verbOf(name: string, one: string, two: string): string {
  return name.includes(' & ') ? two : one
}
