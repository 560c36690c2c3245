/** Titles that agree with their bearer's name. */
import { sexOf } from '../../core/voice/names.ts'

/** What somebody is called before the name, for a man and for a woman. */
export type Title = readonly [his: string, hers: string]

/** Title, voice and figure all go by the name, so that they agree. */
export function titleOf([his, hers]: Title, name: string): string {
  return sexOf([name]) === 'f' ? hers : his
}
