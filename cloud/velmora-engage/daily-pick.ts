/** The day's game, the same one for everybody. */
import type { CatalogEntry } from '../shared/catalog.ts'

type Playable = CatalogEntry & { cloud: NonNullable<CatalogEntry['cloud']> }

export function dailyPick(
  entries: readonly CatalogEntry[],
  day: number,
  test: (entry: CatalogEntry) => boolean = () => true,
): CatalogEntry | null {
  const games = entries
    .filter((entry): entry is Playable => Boolean(entry.cloud?.game) && test(entry))
    .sort((a, b) => (a.cloud.game < b.cloud.game ? -1 : 1))
  return games[hash(`ludovista-daily-${day}`) % games.length] ?? null
}

/** 32-bit FNV-1a. */
function hash(seed: string): number {
  let value = 2_166_136_261
  for (const char of seed) value = Math.imul(value ^ char.charCodeAt(0), 16_777_619)
  return value >>> 0
}
