/** Writes, applied all or not at all. */

import { own } from '../../pukari/src/core/lookup.ts'
import type { Claims } from '../claims.ts'
import { HttpError } from '../http.ts'
import { invalid, listOf, onlyMembers, recordOf } from './input.ts'
import { nameOf, type Place, readDocumentPlace } from './name.ts'
import type { Rules } from './rules.ts'
import { finder, type Store, type Stored } from './store.ts'
import { type Fields, fieldPath, readFields, type Value } from './value.ts'

export interface Write {
  place: Place
  /** Null deletes the document. */
  fields: Fields | null
  /** Only these fields change; those that `fields` lacks go. Without a mask the document is replaced. */
  mask?: string[] | undefined
  /** Fields that take the time of the commit. */
  stamped?: string[]
  /** Whether the document must exist already. */
  exists?: boolean | undefined
}

export function readWrite(input: unknown, root: string): Write {
  const write = recordOf(input, 'write')
  onlyMembers(write, ['update', 'updateMask', 'updateTransforms', 'delete', 'currentDocument'], 'write')
  const exists = readExists(recordOf(write.currentDocument ?? {}, 'currentDocument'))
  const { name, fields } =
    write.delete === undefined ? recordOf(write.update, 'update') : { name: write.delete, fields: null }
  const place = readDocumentPlace(name)
  if (place.root !== root) throw invalid(`${name} lies in another database than the request.`)
  if (write.delete !== undefined) return { place, fields: null, exists }
  // An `updateMask` without `fieldPaths` ends up as an empty list, not as undefined: `written`
  // then starts from the stored fields, and only the stamped ones change.
  const paths = write.updateMask && recordOf(write.updateMask, 'updateMask').fieldPaths
  return {
    place,
    fields: readFields(fields),
    mask: write.updateMask === undefined ? undefined : listOf(paths, 'fieldPaths').map(fieldPath),
    stamped: listOf(write.updateTransforms, 'updateTransforms').map(readTransform),
    exists,
  }
}

function readExists(condition: Record<string, unknown>): boolean | undefined {
  onlyMembers(condition, ['exists'], 'currentDocument')
  const { exists } = condition
  // Only a real boolean will do here; the text "true" is refused, unlike in the query parameter of
  // a PATCH or DELETE.
  if (exists !== undefined && typeof exists !== 'boolean') throw invalid(`Invalid exists: ${exists}`)
  return exists
}

function readTransform(input: unknown): string {
  const transform = recordOf(input, 'updateTransforms')
  if (transform.setToServerValue !== 'REQUEST_TIME') throw invalid('Unsupported transform.')
  return fieldPath(transform.fieldPath)
}

/** The documents that the writes leave behind, in their order; null for those they delete. */
export function commit(
  store: Store,
  writes: Write[],
  rules: Rules,
  claims: Claims | null,
  time: string,
): (Stored | null)[] {
  // Outcomes gather here first. The store stays untouched until every write has passed its
  // existence check and the rules.
  const results = new Map<string, Stored | null>()
  for (const write of writes) {
    const name = nameOf(write.place)
    // Each outcome is built on the stored document, so a second write to the same name would
    // discard the first. Refusing it also keeps one result for each write.
    if (results.has(name)) throw invalid(`${name} is written twice in one commit.`)
    const before = store.get(name)
    checkExistence(name, before, write.exists)
    results.set(name, written(write, before, time))
  }

  // This needs a loop of its own: `findAfter` for the first write may ask for a document that the
  // last one changes, so all outcomes must be known.
  for (const { place } of writes) {
    const name = nameOf(place)
    const before = store.get(name)
    const after = results.get(name)
    const find = finder(store, place.root)
    // The stored state decides the method, not the request: a PATCH of a missing document is
    // judged as `create`.
    const allowed = rules({
      method: !after ? 'delete' : before ? 'update' : 'create',
      segments: place.segments,
      claims,
      time,
      before: before?.fields ?? null,
      after: after?.fields ?? null,
      find,
      findAfter: segments => {
        // Undefined means that this commit doesn't touch the document, so the stored one counts.
        // Null means that it deletes it, and falling back to the store would bring it back.
        const result = results.get(nameOf({ root: place.root, segments }))
        return result === undefined ? find(segments) : (result?.fields ?? null)
      },
    })
    if (!allowed) throw refusal()
  }

  // Nothing above has written, so a refusal thrown there leaves the store as it was.
  for (const [name, result] of results) {
    if (result) store.set(name, result)
    else store.delete(name)
  }
  return [...results.values()]
}

export const refusal = (): HttpError =>
  new HttpError(403, 'Missing or insufficient permissions.', 'PERMISSION_DENIED')

function checkExistence(name: string, before: Stored | undefined, exists: boolean | undefined): void {
  if (exists === false && before)
    throw new HttpError(409, `Document already exists: ${name}`, 'ALREADY_EXISTS')
  if (exists === true && !before) throw new HttpError(404, `No document to update: ${name}`, 'NOT_FOUND')
}

function written(
  { fields, mask, stamped = [] }: Write,
  before: Stored | undefined,
  time: string,
): Stored | null {
  if (!fields) return null
  // With a mask the stored fields are the start, or none if the document is missing. Stored a=1,
  // b=2, c=3 with the new b=9 and the mask b, c gives a=1, b=9; without a mask just b=9 is left.
  const result = new Map<string, Value>(Object.entries((mask ? before?.fields : fields) ?? {}))
  for (const name of mask ?? []) {
    const value = own(fields, name)
    if (value) result.set(name, value)
    else result.delete(name)
  }
  // Stamps come last and so win over a value sent for the same field.
  for (const name of stamped) result.set(name, { timestampValue: time })
  // `createTime` survives updates; a document deleted in an earlier commit and written again
  // starts with a new one.
  return { fields: Object.fromEntries(result), createTime: before?.createTime ?? time, updateTime: time }
}
