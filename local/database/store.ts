/** The stored documents by name, and how they look to a client. */

import { nameOf, type Place } from './name.ts'
import { compareTexts, type Fields } from './value.ts'

export interface Stored {
  fields: Fields
  createTime: string
  updateTime: string
}

export type Store = Map<string, Stored>

export interface Found extends Stored {
  name: string
}

/** How the rules look up other documents of the same database. */
export const finder =
  (store: Store, root: string) =>
  (segments: readonly string[]): Fields | null =>
    store.get(nameOf({ root, segments }))?.fields ?? null

/** The documents directly in a collection, by id. */
export function documentsIn(store: Store, collection: Place): Found[] {
  const start = `${nameOf(collection)}/`
  return [...store]
    .filter(([name]) => name.startsWith(start) && !name.includes('/', start.length))
    .map(([name, stored]) => ({ name, ...stored }))
    .sort((a, b) => compareTexts(a.name, b.name))
}

/** A document without fields is sent without the member `fields`. */
export function documentOf({ name, fields, createTime, updateTime }: Found): object {
  return { name, ...(Object.keys(fields).length > 0 && { fields }), createTime, updateTime }
}
