/** Names in German sentences: with the article that their gender and case ask for, and one or many of a thing. */
export { counted } from '../../../cloud/shared/counted.ts'

export type Gender = 'm' | 'f' | 'n'
export type Case = 'nominative' | 'accusative' | 'dative'

export interface Noun {
  readonly name: string
  readonly gender: Gender
}

const THE = {
  m: { nominative: 'der', accusative: 'den', dative: 'dem' },
  f: { nominative: 'die', accusative: 'die', dative: 'der' },
  n: { nominative: 'das', accusative: 'das', dative: 'dem' },
} as const satisfies Record<Gender, Record<Case, string>>

const A = {
  m: { nominative: 'ein', accusative: 'einen', dative: 'einem' },
  f: { nominative: 'eine', accusative: 'eine', dative: 'einer' },
  n: { nominative: 'ein', accusative: 'ein', dative: 'einem' },
} as const satisfies Record<Gender, Record<Case, string>>

/** "den Stufenhonig" */
export const the = ({ name, gender }: Noun, as: Case): string => `${THE[gender][as]} ${name}`

/** "eine Weckwurz" */
export const a = ({ name, gender }: Noun, as: Case): string => `${A[gender][as]} ${name}`

/** At the beginning of a sentence. */
export const capital = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)

/** "Feuer, Wasser und Eis" */
export function listed(names: readonly string[]): string {
  return [names.slice(0, -1).join(', '), ...names.slice(-1)].filter(Boolean).join(' und ')
}
