/** Sees through disguises: capitals, accents, letters of another make, digits for letters, stretched words. */
import { visible } from '../shared/visible.ts'

const SUBS: Readonly<Record<string, string>> = {
  '0': 'o',
  '1': 'i',
  '3': 'e',
  '4': 'a',
  '5': 's',
  '7': 't',
  '8': 'b',
  '@': 'a',
  $: 's',
  '€': 'e',
}

const UMLAUTS: Readonly<Record<string, string>> = { ä: 'ae', ö: 'oe', ü: 'ue', ß: 'ss' }

/** Framed, wide and curly letters and digits as the plain ones, without the signs that only dress them. */
export const undressed = (text: string): string =>
  visible(text.normalize('NFKC')).replace(/\u20e3|\ufe0e|\ufe0f/g, '')

export const fold = (text: string): string =>
  undressed(text)
    .toLowerCase()
    .replace(/[äöüß]/g, letter => UMLAUTS[letter]!)
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')

/** With letters for the signs that stand for them; the rest stays. */
export const plain = (text: string): string => fold(text).replace(/[0134578@$€]/g, sign => SUBS[sign] ?? sign)

/** Letters alone; of a stretched one two are left. */
export const norm = (text: string): string =>
  plain(text)
    .replace(/[^a-z]/g, '')
    .replace(/(.)\1{2,}/g, '$1$1')

/** For words written with one letter where the list has two, and the other way round. */
export const single = (word: string): string => word.replace(/(.)\1+/g, '$1')
