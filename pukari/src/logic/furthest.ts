/** The last region that the player can be in. */
import { REGIONS } from '../data/regions.ts'
import type { Save } from './save/record.ts'

/** Whoever comes from the first edition may have left champions unbeaten on the way there. */
export function furthestRegion({ badges, champions }: Pick<Save, 'badges' | 'champions'>): number {
  return REGIONS.findLastIndex(({ id }) => id <= badges && (id === 0 || champions[id - 1]))
}
