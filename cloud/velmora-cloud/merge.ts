/** How the state of a device and the cloud's become one, key by key: the later write wins. */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'

export interface Merged {
  document: AccountDocument
  /** The cloud lacks something of it. */
  dirty: boolean
}

/** Keys come from the cloud and are looked up as own ones only. */
export const entryAt = (document: AccountDocument, key: string): SaveEntry | undefined =>
  Object.hasOwn(document, key) ? document[key] : undefined

/** Equal times keep the cloud's entry. Cloud entries of keys that this page doesn't know stay in. */
export function merge(cloud: AccountDocument, local: AccountDocument): Merged {
  const document = new Map(Object.entries(cloud))
  let dirty = false
  for (const [key, entry] of Object.entries(local)) {
    const there = document.get(key)
    if (there && there.t >= entry.t) continue
    document.set(key, entry)
    if (there?.v !== entry.v) dirty = true
  }
  return { document: Object.fromEntries(document), dirty }
}

/** The entries that a device takes over: those it lacks, and those that are newer and different. */
export function newerThan(local: AccountDocument, merged: AccountDocument): AccountDocument {
  return pick(merged, (key, entry) => {
    const here = entryAt(local, key)
    return !here || (here.t < entry.t && here.v !== entry.v)
  })
}

/** Entries with the device's own value, but written again later elsewhere. */
export function confirmed(local: AccountDocument, merged: AccountDocument): AccountDocument {
  return pick(merged, (key, entry) => {
    const here = entryAt(local, key)
    return here?.v === entry.v && here.t < entry.t
  })
}

/**
 * The entries that a merge replaces although the winner doesn't build on them: they belong into the backup.
 * `base` is the cloud document that the page knew before. What the device writes over the cloud's entry builds on it
 * only if the running game has seen that entry. Of what was before the page, `had` tells which values lay both here and
 * in the cloud. A removal is never worth a backup.
 */
export function displaced(
  cloud: AccountDocument,
  local: AccountDocument,
  base: AccountDocument | null,
  seen: (key: string, time: number) => boolean,
  had: (key: string, value: string | null) => boolean,
): AccountDocument {
  const lost: [string, SaveEntry][] = []
  for (const [key, there] of Object.entries(cloud)) {
    const here = entryAt(local, key)
    if (!here || here.v === there.v) continue
    const cloudWins = there.t > here.t
    const loser = cloudWins ? here : there
    const known = cloudWins
      ? entryAt(base ?? {}, key)?.v === here.v || had(key, here.v)
      : base
        ? seen(key, here.t) && seen(key, there.t)
        : had(key, there.v)
    if (loser.v !== null && !known) lost.push([key, loser])
  }
  return Object.fromEntries(lost)
}

export function pick(
  document: AccountDocument,
  wanted: (key: string, entry: SaveEntry) => boolean,
): AccountDocument {
  return Object.fromEntries(Object.entries(document).filter(([key, entry]) => wanted(key, entry)))
}
