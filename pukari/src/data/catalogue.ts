/**
 * A content table by id. Ids written in the code are checked by the compiler; any other text may be
 * looked up too and finds an entry or nothing.
 */
export type Catalogue<Id extends string, Entry> = Readonly<Record<Id, Entry>> &
  Readonly<Record<string, Entry>>

/** The table inherits nothing, so a save or a peer that asks for "constructor" gets no entry. */
export function catalogue<Id extends string, Entry>(entries: Record<Id, Entry>): Catalogue<Id, Entry> {
  return Object.assign(Object.create(null), entries)
}

export function catalogueOf<Id extends string, Entry>(
  entries: Iterable<readonly [Id, Entry]>,
): Catalogue<Id, Entry> {
  return catalogue(Object.fromEntries(entries) as Record<Id, Entry>)
}
