/** The saves of web exports, which a game engine keeps as files in an in-browser database. */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { fromBase64, toBase64 } from './base64.ts'
import { entryAt } from './merge.ts'
import type { TagOptions } from './options.ts'

/** The engine's own layout: a record for each path, folders included; only files have contents. */
interface FileRecord {
  timestamp: Date
  mode: number
  contents?: ArrayBuffer | ArrayBufferView
}

const version = 21
const storeName = 'FILE_DATA'
const fileMode = 0o100666
const folderMode = 0o40777
const mark = 'idb:'

export const isFileKey = (key: string): boolean => key.startsWith(mark)

export interface EngineFiles {
  /** Null when they could not be read: then nothing is known about them, which is not "there are none". */
  idbRead(): Promise<AccountDocument | null>
  /** Tells by its change that the engine wrote. */
  signature(): Promise<string | null>
  /**
   * Writes entries, skipping files that are no longer as in `since`. With `hold` the engine
   * can't write any more until the page is gone.
   */
  idbWrite(entries: AccountDocument, since: AccountDocument | null, hold: boolean): Promise<void>
}

export function openEngineFiles(options: TagOptions['files']): EngineFiles {
  if (!options || typeof indexedDB === 'undefined') {
    return { idbRead: async () => null, signature: async () => null, idbWrite: async () => {} }
  }
  const { database, starts } = options

  async function records(): Promise<[string, FileRecord][] | null> {
    try {
      return await withDatabase(database, async db => {
        const store = db.transaction(storeName).objectStore(storeName)
        const found = new Map<string, FileRecord>()
        const reads = starts.map(async start => {
          const path = `${database}/${start}`
          const range = IDBKeyRange.bound(path, `${path}\uffff`)
          const [paths, files] = await Promise.all([done(store.getAllKeys(range)), done(store.getAll(range))])
          for (const [at, file] of files.entries()) if (file?.contents) found.set(String(paths[at]), file)
        })
        await Promise.all(reads)
        return [...found]
      })
    } catch {
      return null
    }
  }

  return {
    async idbRead() {
      const files = await records()
      return files && Object.fromEntries(files.map(([path, file]) => [mark + path, entryOf(file)]))
    },

    async signature() {
      const files = await records()
      const times = files?.map(([path, file]) => path + timeOf(file))
      return times?.sort().join('|') ?? null
    },

    idbWrite: (entries, since, hold) =>
      withDatabase(
        database,
        async db => {
          const writing = db.transaction(storeName, 'readwrite')
          // Queued at once behind the write, so that nothing of the engine gets between the two.
          if (hold) keepBusy(db.transaction(storeName, 'readwrite').objectStore(storeName))
          await Promise.all([writeFiles(writing, database, entries, since), committed(writing)])
        },
        hold,
      ),
  }
}

async function writeFiles(
  writing: IDBTransaction,
  root: string,
  entries: AccountDocument,
  since: AccountDocument | null,
): Promise<void> {
  const store = writing.objectStore(storeName)
  for (const [key, entry] of Object.entries(entries)) {
    const path = key.slice(mark.length)
    const stored: FileRecord | undefined = await done(store.get(path))
    if (since && !sameFile(stored, entryAt(since, key))) continue
    if (entry.v === null) store.delete(path)
    else {
      await addFolders(store, root, path, entry.t)
      store.put({ timestamp: new Date(entry.t), mode: fileMode, contents: fromBase64(entry.v) }, path)
    }
  }
}

const timeOf = ({ timestamp }: FileRecord): number => timestamp?.getTime?.() || 1

function entryOf(file: FileRecord): SaveEntry {
  const contents = file.contents!
  const bytes = ArrayBuffer.isView(contents)
    ? new Uint8Array(contents.buffer, contents.byteOffset, contents.byteLength)
    : new Uint8Array(contents)
  return { v: toBase64(bytes), t: timeOf(file) }
}

function sameFile(stored: FileRecord | undefined, entry: SaveEntry | undefined): boolean {
  if (!stored?.contents) return !entry
  return entryOf(stored).v === entry?.v
}

/** The engine refuses to load a file whose folder it doesn't know, and then every other one, too. */
async function addFolders(store: IDBObjectStore, root: string, path: string, time: number): Promise<void> {
  for (let end = path.indexOf('/', root.length + 1); end > 0; end = path.indexOf('/', end + 1)) {
    const folder = path.slice(0, end)
    if (await done(store.getKey(folder))) continue
    store.put({ timestamp: new Date(time), mode: folderMode }, folder)
  }
}

/** Keeps a writing transaction alive, for which all later ones wait; it ends with the page. */
function keepBusy(store: IDBObjectStore): void {
  store.getKey('').onsuccess = () => keepBusy(store)
}

async function withDatabase<T>(
  name: string,
  work: (database: IDBDatabase) => Promise<T>,
  stayOpen = false,
): Promise<T> {
  const opening = indexedDB.open(name, version)
  opening.onupgradeneeded = () => {
    const names = opening.result.objectStoreNames
    if (names.contains(storeName)) return
    opening.result.createObjectStore(storeName).createIndex('timestamp', 'timestamp', { unique: false })
  }
  const database = await done(opening)
  try {
    return await work(database)
  } finally {
    if (!stayOpen) database.close()
  }
}

const done = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

const committed = (transaction: IDBTransaction): Promise<void> =>
  new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve()
    transaction.onabort = () => reject(transaction.error)
  })
