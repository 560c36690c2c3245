/** Published profiles, and the games that players meet in. */

import type { CatalogEntry } from '../../cloud/shared/catalog.ts'
import { counted } from '../../cloud/shared/counted.ts'
import { element } from '../../cloud/shared/elements.ts'
import { baseOf } from '../../cloud/shared/firestore.ts'
import { shortTitle, withIcon } from '../kit/catalog.ts'
import { api } from '../kit/requests.ts'

export interface Profile {
  /** Name, avatar, rank, points, achievements, and the cloud names of the favourite games. */
  n: string
  e: string
  r: string
  p: number
  a: number
  g: string
}

export const addressOf = (path: string): string => `${baseOf(globalThis.VelmoraCloud!.FS)}/${path}`

/** Null for a player without one; fails when it can't be read. */
export async function getProfile(uid: string): Promise<Profile | null> {
  const answer = await api(addressOf(`profiles/${uid}`))
  if (answer.status === 404) return null
  if (!answer.ok) throw new Error('load')
  const { fields } = await answer.json()
  if (!fields) return null
  const { n = '', e = '', r = '', p = 0, a = 0, g = '' } = globalThis.VelmoraEngage!.simple(fields)
  return { n: String(n), e: String(e), r: String(r), p: Number(p) || 0, a: Number(a) || 0, g: String(g) }
}

/** Somebody else's, who may have written it past our pages. */
export async function getOther(uid: string): Promise<Profile | null> {
  const profile = await getProfile(uid)
  if (!profile) return null
  const { n, e, r, p, a, g } = profile
  const known = globalThis.VelmoraAch!.RANKS.some(([, name]) => name === r)
  const few = (count: number) => (count >= 0 && count < 100_000 ? count : 0)
  return {
    n: globalThis.VelmoraChatFilter!.mask(n),
    e: globalThis.VelmoraEngage!.EMOJIS.includes(e) ? e : '',
    r: known ? r : '',
    p: few(p),
    a: few(a),
    g,
  }
}

export const summaryOf = ({ r, p, a }: Profile): string =>
  [r, counted(p, 'Punkt', 'Punkte'), counted(a, 'Erfolg', 'Erfolge')].filter(Boolean).join(' · ')

export interface Games {
  entries: readonly CatalogEntry[]
  /** Null for what the catalog doesn't know, however somebody has called it. */
  find(cloudName: string): CatalogEntry | null
  label(entry: CatalogEntry): string
  /** Labels of a profile's favourites. */
  favourites(profile: Pick<Profile, 'g'>): string
}

export function createGames(entries: readonly CatalogEntry[]): Games {
  const played = entries.filter(({ cloud }) => cloud?.game)
  const { cleanGame } = globalThis.VelmoraEngage!
  const find = (cloudName: string) =>
    played.find(({ cloud }) => cleanGame(cloud!.game) === cleanGame(cloudName)) ?? null
  const label = (entry: CatalogEntry) => withIcon(entry, shortTitle(entry))
  return {
    entries: played,
    find,
    label,
    favourites: ({ g }) =>
      g
        .split(',')
        .flatMap(cloudName => find(cloudName) ?? [])
        .map(label)
        .join(', '),
  }
}

/** Of the games that can be played together. */
export function gameChoice({ entries, label }: Games): HTMLSelectElement {
  const together = entries.filter(({ multiplayer, modes }) => multiplayer || modes?.online)
  return element(
    'select',
    { ariaLabel: 'Spiel wählen' },
    element('option', { value: '' }, 'Spiel wählen …'),
    ...together.map(entry => element('option', { value: entry.cloud!.game }, label(entry))),
  )
}
