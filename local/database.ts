/**
 * Stands in for the cloud database: its REST interface over documents in a folder, behind the access rules
 * that go live.
 */
import { join } from 'node:path'
import type { Claims, Verify } from './claims.ts'
import { commit, readWrite, refusal, type Write } from './database/commit.ts'
import { invalid, listOf } from './database/input.ts'
import { collectionIn, isDocument, nameOf, type Place, readPlace } from './database/name.ts'
import { readLimit, readQuery, select } from './database/query.ts'
import type { Method } from './database/rules/parse.ts'
import { createRules, type Wanted } from './database/rules.ts'
import { documentOf, documentsIn, finder, type Stored } from './database/store.ts'
import { risingTimes } from './database/time.ts'
import { fieldPath, readFields } from './database/value.ts'
import { HttpError, jsonBody, type Request } from './http.ts'
import { Table } from './table.ts'

export interface DatabaseOptions {
  /** Where the documents are kept. */
  folder: string
  /** The text of the rules file. */
  rules: string
  verify: Verify
  /** Milliseconds since 1970. */
  clock?: () => number
}

export interface Database {
  /** The JSON of a successful answer; a refusal is thrown as an `HttpError`. */
  handle(request: Request): object
  /** Writes what is still waiting. */
  close(): void
}

/**
 * The lazy groups keep a trailing slash and a closing `:commit` or `:runQuery` out of the name.
 * `/v1/projects/p/databases/(default)/documents:commit` gives the name
 * `projects/p/databases/(default)/documents` and the action `commit`; another colon, as in
 * `things/a:b`, stays in the name.
 */
const address = /^\/v1\/(.+?\/documents(?:\/.*?)?)\/?(?::(commit|runQuery))?$/s

/** With microseconds, so that a client that rounds the times it was given is found out here. */
const preciseTime = () => Date.now() + (performance.now() % 1)

export function createDatabase({ folder, rules, verify, clock = preciseTime }: DatabaseOptions): Database {
  const store = new Table<Stored>(join(folder, 'documents.json'))
  const allows = createRules(rules)
  // Times are sorted as text, which finds the latest only while all of them share one format. An
  // empty store gives undefined.
  const lastTime = [...store.values()]
    .map(({ updateTime }) => updateTime)
    .sort()
    .at(-1)
  // Reads and writes share this source, and each handler draws from it once, so a commit's
  // documents, transform results and `commitTime` carry the same time.
  const now = risingTimes(clock, lastTime)

  // Asks the rules about a read and throws the 403 if they refuse. A read changes nothing, so
  // `findAfter` is the same lookup as `find`.
  function checkRead(
    method: Method,
    { root, segments }: Place,
    claims: Claims | null,
    time: string,
    wanted: readonly Wanted[] = [],
  ): void {
    const find = finder(store, root)
    const before = method === 'get' ? find(segments) : null
    const access = { method, segments, claims, time, before, after: null, wanted, find, findAfter: find }
    if (!allows(access)) throw refusal()
  }

  function get(place: Place, claims: Claims | null): object {
    // The rules come before the lookup, so a client they refuse gets a 403 even for a document
    // that isn't there.
    checkRead('get', place, claims, now())
    const name = nameOf(place)
    const stored = store.get(name)
    if (!stored) throw new HttpError(404, `Document "${name}" not found.`, 'NOT_FOUND')
    return documentOf({ name, ...stored })
  }

  function list(collection: Place, claims: Claims | null, query: URLSearchParams): object {
    // No filters are passed on, so a rule that needs a field of the documents refuses a plain
    // listing.
    checkRead('list', collection, claims, now())
    // 0 leaves the size to the database
    const pageSize = readLimit(query.get('pageSize') || undefined) || undefined
    const documents = documentsIn(store, collection).slice(0, pageSize)
    return documents.length > 0 ? { documents: documents.map(documentOf) } : {}
  }

  function runQuery(parent: Place, claims: Claims | null, body: Record<string, unknown>): object[] {
    const query = readQuery(body.structuredQuery)
    const collection = collectionIn(parent, query.collection)
    const readTime = now()
    // The rules judge the same filters that `select` applies below, so what they conclude from a
    // filter holds for the documents returned.
    checkRead('list', collection, claims, readTime, query.filters)
    const found = select(query, documentsIn(store, collection))
    // With nothing found the answer still has one entry, carrying just the read time.
    return found.length > 0
      ? found.map(document => ({ document: documentOf(document), readTime }))
      : [{ readTime }]
  }

  function commitBody(root: string, claims: Claims | null, body: Record<string, unknown>): object {
    const writes = listOf(body.writes, 'writes').map(input => readWrite(input, root))
    const time = now()
    // Result i belongs to write i because `commit` keeps the order and refuses a name written
    // twice. A delete gives null and is answered with `{}`.
    const writeResults = commit(store, writes, allows, claims, time).map((result, i) => {
      const transformResults = writes[i]!.stamped?.map(() => ({ timestampValue: time }))
      return result ? { updateTime: time, ...(transformResults?.length && { transformResults }) } : {}
    })
    return { writeResults, commitTime: time }
  }

  function patch(place: Place, claims: Claims | null, request: Request): object {
    const mask = request.query.getAll('updateMask.fieldPaths').map(fieldPath)
    // An empty list would count as a mask that changes nothing, so without `updateMask.fieldPaths`
    // it becomes undefined and the document is replaced. With the mask `a` and a body lacking `a`,
    // that field is removed.
    const write: Write = {
      place,
      fields: readFields(jsonBody(request).fields),
      mask: mask.length > 0 ? mask : undefined,
      exists: readExists(request.query),
    }
    const [stored] = commit(store, [write], allows, claims, now())
    return documentOf({ name: nameOf(place), ...stored! })
  }

  function remove(place: Place, claims: Claims | null, query: URLSearchParams): object {
    // Without `currentDocument.exists=true`, deleting a missing document succeeds if the rules
    // allow it.
    commit(store, [{ place, fields: null, exists: readExists(query) }], allows, claims, now())
    return {}
  }

  return {
    handle(request) {
      const [, name, action] = address.exec(request.path) ?? []
      if (!name) throw new HttpError(404, 'Not found.', 'NOT_FOUND')
      // No token means null claims and leaves the decision to the rules; a token that `verify`
      // turns down ends in a 401 instead of passing as anonymous.
      const claims = request.token ? verify(request.token) : null
      if (request.token && !claims) {
        throw new HttpError(401, 'Missing or invalid authentication.', 'UNAUTHENTICATED')
      }
      const place = readPlace(name)
      const document = isDocument(place)
      // An action takes precedence over the shape of the name. Without one, GET on `things/one`
      // becomes `GET document` and on `things` `GET collection`; a pair not listed here is a 400.
      switch (`${request.method} ${action ?? (document ? 'document' : 'collection')}`) {
        case 'POST commit':
          return commitBody(place.root, claims, jsonBody(request))
        case 'POST runQuery':
          return runQuery(place, claims, jsonBody(request))
        case 'GET document':
          return get(place, claims)
        case 'GET collection':
          return list(place, claims, request.query)
        case 'PATCH document':
          return patch(place, claims, request)
        case 'DELETE document':
          return remove(place, claims, request.query)
        default:
          throw invalid(`${request.method} doesn't fit ${request.path}`)
      }
    },
    close: () => store.flush(),
  }
}

function readExists(query: URLSearchParams): boolean | undefined {
  const exists = query.get('currentDocument.exists')
  if (exists === null) return undefined
  if (exists !== 'true' && exists !== 'false') throw invalid(`Invalid currentDocument.exists: ${exists}`)
  return exists === 'true'
}
