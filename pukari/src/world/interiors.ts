/** The insides of buildings and caves, each built afresh when somebody walks in. */
import { LAST_REGION, REGIONS } from '../data/regions.ts'
import type { InteriorKind } from '../logic/layout.ts'
import type { Save } from '../logic/save.ts'
import { arena } from './interiors/arena.ts'
import { cave } from './interiors/cave.ts'
import { type Draft, finish, type Visit } from './interiors/draft.ts'
import { healCentre } from './interiors/heal.ts'
import { house } from './interiors/house.ts'
import { lab } from './interiors/lab.ts'
import { league } from './interiors/league.ts'
import { shop } from './interiors/shop.ts'
import { station } from './interiors/station.ts'
import type { Interior } from './types.ts'

const KINDS: Record<InteriorKind, (visit: Visit) => Draft> = {
  heal: healCentre,
  shop,
  lab,
  house,
  arena,
  cave,
  station,
  league,
}

export { lightInterior } from './interiors/game-light.ts'

/** `region` is 0 to 16. */
export function buildInterior(kind: InteriorKind, region: number, save?: Save): Interior {
  const visit = { id: region, region: REGIONS[Math.min(LAST_REGION, region)] ?? REGIONS[0]!, save }
  return finish(KINDS[kind](visit))
}
