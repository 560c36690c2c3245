/**
 * The world plan: the sixteen regions in the order in which they are crossed. A region's place in the list
 * is its id, the number of the seal its arena awards less one, and the region its champion guards the way
 * out of. The summit behind the last region is place 16 and has no entry.
 */
import { bluetenhain } from './regions/bluetenhain.ts'
import { donnersteppe } from './regions/donnersteppe.ts'
import { frosttal } from './regions/frosttal.ts'
import { funkenfeld } from './regions/funkenfeld.ts'
import { glutland } from './regions/glutland.ts'
import { himmelskrone } from './regions/himmelskrone.ts'
import { kaeferwald } from './regions/kaeferwald.ts'
import { korallkueste } from './regions/korallkueste.ts'
import { kristallberg } from './regions/kristallberg.ts'
import { mondbucht } from './regions/mondbucht.ts'
import { moostal } from './regions/moostal.ts'
import { nebelmoor } from './regions/nebelmoor.ts'
import type { Region } from './regions/region.ts'
import { sonnenhoehe } from './regions/sonnenhoehe.ts'
import { sternenau } from './regions/sternenau.ts'
import { sturmklippe } from './regions/sturmklippe.ts'
import { wipfelreich } from './regions/wipfelreich.ts'

export { LEGACY_TRAINERS, type LegacyTrainer } from './regions/legacy-trainers.ts'
export type * from './regions/region.ts'
export { type LeagueTrial, STAR_LEAGUE } from './regions/star-league.ts'

export const REGIONS: readonly Region[] = [
  moostal,
  korallkueste,
  funkenfeld,
  bluetenhain,
  kaeferwald,
  sturmklippe,
  glutland,
  sternenau,
  nebelmoor,
  frosttal,
  wipfelreich,
  donnersteppe,
  kristallberg,
  mondbucht,
  sonnenhoehe,
  himmelskrone,
]

export const LAST_REGION = REGIONS.length - 1
/** The place behind the last region. */
export const SUMMIT = REGIONS.length
export const ALL_BADGES = REGIONS.length

/** The shadow guild's site with its research station. */
export const STATION_SITE = 2
/** Where Brix leaves the guild and hands over his card. */
export const CARD_SITE = 6
/** The guild's last stand, on the summit. */
export const SUMMIT_SITE = 7

export const GYM_ORDER: readonly string[] = REGIONS.map(region => region.gym.leader)

/** The caves of the classic edition in its order, by which their crystals are coloured. */
export const LEGACY_CAVES = ['Flüsterhöhle', 'Bernsteingrotte', 'Kristallgrotte', 'Mondhöhle'] as const
