/** Gathers what a profile can show of its owner's account. */
import { installation } from '#installation'
import { listOf, type RadioDocument, storedValue } from '../radio-erfolge/stats.ts'
import { ask } from '../shared/ask.ts'
import type { CatalogEntry } from '../shared/catalog.ts'
import { isObject } from '../shared/local-store.ts'
import { call } from './portal.ts'
import type { RadioProfileSnapshot, Station } from './records.ts'

export type Catalog = ReadonlyMap<string, CatalogEntry>

let catalogLoad: Promise<Catalog | null> | undefined

/** Null when it can't be had; asked for once. */
export function loadCatalog(
  address = `${installation.publicBase}sync/catalog.json`,
): Promise<Catalog | null> {
  catalogLoad ??= (async () => {
    try {
      const answer = await ask(address)
      if (!answer.ok) return null
      const { games = [] }: { games?: CatalogEntry[] } = await answer.json()
      return new Map(games.map(entry => [entry.id, entry]))
    } catch {
      return null
    }
  })()
  return catalogLoad
}

async function stationName(id: string): Promise<string> {
  try {
    const answer = await ask(`${installation.radio.apiBase}/station/${encodeURIComponent(id)}`)
    const { display_name, name } = answer.ok ? await answer.json() : {}
    return String(display_name || name || id)
  } catch {
    return id
  }
}

async function homeDocument(token: string): Promise<RadioDocument> {
  try {
    const { d, http } = await call('saves_get', { token, qs: 'game=home' })
    if (http !== 200 || typeof d !== 'string') return {}
    const document: unknown = JSON.parse(await globalThis.SDXErfolge!.ungz(d))
    return isObject(document) ? (document as RadioDocument) : {}
  } catch {
    return {}
  }
}

export interface Collected {
  snapshot: RadioProfileSnapshot
  /** Without the catalog nobody knows which games are the favourites. */
  gamesKnown: boolean
}

export async function gather(token: string, catalogUrl?: string): Promise<Collected> {
  const radio = globalThis.SDXErfolge
  if (!radio?.fetchDoc) throw new Error('Die Erfolge-Bausteine fehlen.')
  const [document, home, counts, catalog] = await Promise.all([
    radio.fetchDoc(token),
    homeDocument(token),
    radio.fetchArticles(token),
    loadCatalog(catalogUrl),
  ])
  const stats = radio.statsFromDoc(document, counts)
  const { rank, points, done, total } = radio.evaluate(stats)
  const favourites = listOf(storedValue(document, 'sdx_favorites_v1')).map(String).slice(0, 3)
  const songs = listOf(storedValue(document, 'sdx_mein_radio_song_favs_v1')).filter(isObject)
  const summary = storedValue(home, 'lx-ach')
  const { d, t } = isObject(summary) ? summary : {}

  const most = mostHeard(stats.stMap)
  const ids = [...new Set([...favourites, ...(most ? [most] : [])])]
  const names = new Map(await Promise.all(ids.map(async id => [id, await stationName(id)] as const)))
  const named = (id: string): Station => ({ id, n: names.get(id) ?? id })

  return {
    gamesKnown: catalog !== null,
    snapshot: {
      games: favouriteGames(home, catalog),
      gach: { d: Number(d) || 0, t: Number(t) || 0 },
      stations: favourites.map(named),
      songs: songs
        .slice(0, 10)
        .map(({ artist, title }) => ({ a: String(artist ?? ''), t: String(title ?? '') })),
      top: most ? named(most) : null,
      sec: stats.sec,
      rach: { rank, points, done, total, level: stats.level },
    },
  }
}

function favouriteGames(home: RadioDocument, catalog: Catalog | null): RadioProfileSnapshot['games'] {
  const ids = listOf(storedValue(home, 'lx-fav') ?? storedValue(home, 'lx-recent')).map(String)
  return ids
    .flatMap(id => catalog?.get(id) ?? [])
    .slice(0, 3)
    .map(({ id, title }) => ({ id, t: title ? title.split(' – ', 1)[0]! : id }))
}

/** Of equals the first. */
function mostHeard(seconds: Readonly<Record<string, number>>): string | null {
  let best: string | null = null
  for (const [id, time] of Object.entries(seconds)) if (time > (best === null ? 0 : seconds[best]!)) best = id
  return best
}
