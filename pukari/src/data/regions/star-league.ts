/** The masters of the star league. */
import type { SpeciesId } from '../species.ts'
import type { TypeId } from '../types.ts'

/** One of the five masters who wait at the summit, in the order in which they are met. */
export interface LeagueTrial {
  name: string
  /**
   * A species id, not the name players read: the bio of `blitzor`, for one, speaks of Zuckorans.
   */
  ace: SpeciesId
  level: number
  /**
   * The length varies: the first four masters list two types and the last lists three, so code
   * reading this must not assume a pair.
   */
  types: readonly TypeId[]
  intro: string
}

/**
 * Array position is the order of the fights, and levels rise with it: 50, 51, 52, 55, 58. A master
 * added in between needs a level between its neighbours to keep that climb. The sixteen lights in
 * Lyra's intro are plain text, not computed, so that number has to be kept up by hand.
 */
export const STAR_LEAGUE: readonly LeagueTrial[] = [
  {
    name: 'Hüterin des Waldes',
    ace: 'bluetling',
    level: 50,
    types: ['pflanze', 'erde'],
    intro: 'Still – hörst du, wie hundert Jahre Wald auf deinen ersten Zug warten?',
  },
  {
    name: 'Hüter des Meeres',
    ace: 'panzerlon',
    level: 51,
    types: ['wasser', 'eis'],
    intro: 'Ich kämpfe wie die Flut: ohne Eile und ohne umzukehren.',
  },
  {
    name: 'Hüterin der Berge',
    ace: 'felsling',
    level: 52,
    types: ['gestein', 'erde'],
    intro: 'Der letzte Herausforderer lehnt noch da drüben und behauptet, er ruhe sich nur aus.',
  },
  {
    name: 'Hüter des Sturms',
    ace: 'blitzor',
    level: 55,
    types: ['elektro', 'flug'],
    intro: 'Zähl nach dem Blitz bis drei, und dann sag mir, ob du noch stehst!',
  },
  {
    name: 'Sternenmeisterin Lyra',
    ace: 'glutdrach',
    level: 58,
    types: ['feuer', 'geist', 'normal'],
    intro:
      'Von hier oben habe ich jedes deiner sechzehn Lichter angehen sehen, eines nach dem anderen. Jetzt zeig mir, wer sie angezündet hat.',
  },
]
