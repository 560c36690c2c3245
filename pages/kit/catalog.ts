/** The collection's games, and how a page names them. */
import type { CatalogEntry } from '../../cloud/shared/catalog.ts'

/** Null when it can't be had. */
export async function loadCatalog(): Promise<readonly CatalogEntry[] | null> {
  try {
    const answer = await fetch('sync/catalog.json', { cache: 'no-cache' })
    return answer.ok ? ((await answer.json()).games ?? []) : null
  } catch {
    return null
  }
}

/** Without the subtitle. */
export const shortTitle = ({ title }: Pick<CatalogEntry, 'title'>): string => title.split(' – ', 1)[0]!

export const withIcon = ({ icon }: Pick<CatalogEntry, 'icon'>, title: string): string =>
  icon ? `${icon} ${title}` : title
