/** What an account's devices have listened to and remembered, in numbers. */

import type { SaveEntry } from '../shared/account.ts'
import { isObject, parsed } from '../shared/local-store.ts'
import { LEVELS } from './definitions.ts'
import type { ArticleCounts, RadioStats } from './record.ts'

export type RadioDocument = Readonly<Record<string, Partial<SaveEntry> | null | undefined>>

const DEVICE = 'sdx_mein_radio_dev_'
const MOST_SONGS = 100

/** The value that a document keeps under a key; undefined when it is missing or unreadable. */
export const storedValue = (document: RadioDocument, key: string): unknown =>
  Object.hasOwn(document, key) ? parsed(document[key]?.v) : undefined

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

const numberOf = (value: unknown): number => Number(value) || 0

export function statsFromDoc(document: RadioDocument | null | undefined, counts?: ArticleCounts): RadioStats {
  const known = document ?? {}
  const devices = Object.keys(known)
    .filter(key => key.startsWith(DEVICE))
    .map(key => storedValue(known, key))
    .filter(isObject)
  const stations = new Map<string, number>()
  for (const { st } of devices) {
    for (const [station, seconds] of Object.entries(isObject(st) ? st : {})) {
      stations.set(station, (stations.get(station) ?? 0) + numberOf(seconds))
    }
  }
  const days = new Set(devices.flatMap(({ d }) => listOf(d).map(String)))
  const sec = devices.reduce((sum, { s }) => sum + numberOf(s), 0)
  const shows = storedValue(known, 'sdx_favorite_shows_v1')
  return {
    sec,
    stations: stations.size,
    days: days.size,
    streak: streak(days),
    night: devices.some(({ n }) => n) ? 1 : 0,
    early: devices.some(({ e }) => e) ? 1 : 0,
    stMap: Object.fromEntries(stations),
    favs: listOf(storedValue(known, 'sdx_favorites_v1')).length,
    shows: Object.values(isObject(shows) ? shows : {}).flatMap(listOf).length,
    songs: Math.min(MOST_SONGS, listOf(storedValue(known, 'sdx_mein_radio_song_favs_v1')).length),
    card: known['sdx_mein_radio_sendercard_v1']?.v ? 1 : 0,
    level: LEVELS.findLastIndex(from => sec >= from) + 1,
    ...counts,
  }
}

/** Days in a row up to today; while today has none yet, up to yesterday. */
function streak(days: ReadonlySet<string>): number {
  const date = new Date()
  if (!days.has(dayOf(date))) date.setDate(date.getDate() - 1)
  let run = 0
  while (days.has(dayOf(date))) {
    run++
    date.setDate(date.getDate() - 1)
  }
  return run
}

/** 2027-01-31, on the player's own calendar. */
const dayOf = (date: Date): string =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    String(date.getMonth() + 1).padStart(2, '0'),
    String(date.getDate()).padStart(2, '0'),
  ].join('-')
