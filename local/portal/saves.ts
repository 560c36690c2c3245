/** The portal's save store: one document a game and account, guarded by a version. */
import { randomBytes } from 'node:crypto'
import { join } from 'node:path'
import { HttpError } from '../http.ts'
import { Table } from '../table.ts'

interface SaveDocument {
  /** The document's text, which only the pages understand. */
  d: string
  /** Milliseconds since the epoch, by the clock of the device that wrote it. */
  t: number
  ver: string
}

export function createSaves(folder: string) {
  const documents = new Table<SaveDocument>(join(folder, 'saves.json'))
  const key = (uid: string, game: string) => `${uid}/${game}`
  const version = (uid: string, game: string) => documents.get(key(uid, game))?.ver ?? ''

  return {
    get(uid: string, game: string): Pick<SaveDocument, 'd' | 'ver'> {
      const document = documents.get(key(uid, game))
      if (!document) throw new HttpError(404, 'Diesen Spielstand gibt es nicht.')
      return { d: document.d, ver: document.ver }
    },

    /** Empty when there is no document. */
    version,

    put(uid: string, { game, d, t, pre }: Record<string, unknown>): { ver: string } {
      if (typeof game !== 'string' || !game || game.length > 200 || typeof d !== 'string') {
        throw new HttpError(400, 'Der Spielstand ist unvollständig.')
      }
      if (pre !== undefined && pre !== version(uid, game)) {
        throw new HttpError(409, 'Der Spielstand wurde inzwischen geändert.')
      }
      // a device that changes accounts must not take one account's version for another's
      const ver = randomBytes(12).toString('hex')
      documents.set(key(uid, game), { d, t: Number.isFinite(t) ? Number(t) : Date.now(), ver })
      return { ver }
    },

    list: (uid: string) =>
      [...documents]
        .filter(([name]) => name.startsWith(key(uid, '')))
        .map(([name, { t }]) => ({ game: name.slice(key(uid, '').length), t })),

    /** How many documents went. */
    deleteAll(uid: string): number {
      const names = [...documents.keys()].filter(name => name.startsWith(key(uid, '')))
      for (const name of names) documents.delete(name)
      return names.length
    },

    close: () => documents.flush(),
  }
}
