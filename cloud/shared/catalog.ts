/** The collection's games, as the catalog file lists them. */
export interface CatalogEntry {
  /** The game's folder. */
  id: string
  /** A name, or a name, " – " and a subtitle. */
  title: string
  desc: string
  /** One emoji. */
  icon: string
  /** Addresses are relative to the games' root. */
  img: string
  path: string
  modes?: Partial<Record<'online' | 'multi' | 'pad' | 'tvParam', true>>
  multiplayer?: boolean
  /** Under which name and keys the game keeps its cloud saves. */
  cloud?: { game: string; prefix: string }
}

export const prefixesOf = ({ cloud }: Pick<CatalogEntry, 'cloud'>): string[] =>
  (cloud?.prefix ?? '')
    .split(',')
    .map(prefix => prefix.trim())
    .filter(Boolean)
