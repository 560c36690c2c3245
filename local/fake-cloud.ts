/** Two devices and the cloud database behind its real access rules, for the headless tests. */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { vi } from 'vitest'
import { accessRules } from '../build/rules.ts'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { createDatabase } from './database.ts'
import { HttpError } from './http.ts'
import { Table } from './table.ts'

/**
 * Sets up a database in a new temporary folder and replaces the global storage, fetch and account
 * that scripts use, so that they run without a network. Requests go straight to the database's
 * handler, under the real access rules. The returned object is the very state that the
 * replacements read at each use, so a test switches player, device or connection by assigning to
 * its fields.
 */
export interface FakeCloud {
  /** Who plays on the device now; empty while signed out. */
  uid: string
  /** Whose storage the scripts see. */
  device: 'phone' | 'tablet'
  /** Requests that the network loses. */
  offline: (url: string, method: string) => boolean
  catalog: readonly Pick<CatalogEntry, 'cloud'>[]
  /** Paths of all documents. */
  documents(): string[]
}

export function fakeCloud(): FakeCloud {
  const devices = { phone: new Map<string, string>(), tablet: new Map<string, string>() }
  const folder = mkdtempSync(join(tmpdir(), 'boards-'))
  const database = createDatabase({
    folder,
    rules: accessRules({ operatorEmail: 'betrieb@ludovista.local' }),
    // The token is simply the player's uid, as account hands it out below; an empty one counts as
    // signed out.
    verify: token => (token ? { uid: token, firebase: { sign_in_provider: 'google.com' } } : null),
    clock: () => Date.now(),
  })
  const state: FakeCloud = {
    uid: 'ida',
    device: 'phone',
    offline: () => false,
    catalog: [],
    documents() {
      database.close()
      const names = new Table(join(folder, 'documents.json')).keys()
      return Array.from(names, name => name.split('/documents/')[1]!)
    },
  }
  // Looked up at every access, so changing the device swaps the storage beneath the same
  // localStorage object.
  const stored = () => devices[state.device]
  const localStorage = new Proxy(
    {
      getItem: (key: string) => stored().get(key) ?? null,
      setItem: (key: string, value: string) => void stored().set(key, value),
      removeItem: (key: string) => void stored().delete(key),
    },
    {
      // Object.keys lists the stored keys instead of the three methods. It asks for a descriptor
      // of each and skips those that aren't enumerable; configurable must be true, as a proxy may
      // not report a missing property as fixed.
      ownKeys: () => [...stored().keys()],
      getOwnPropertyDescriptor: () => ({ enumerable: true, configurable: true }),
    },
  )

  async function answer(url: string, { method = 'GET', headers = {}, body = '' }: RequestInit = {}) {
    // A lost connection rejects with a TypeError, as the real fetch does.
    if (state.offline(url, method)) throw new TypeError('offline')
    // Must come before new URL, which throws on a relative address.
    if (url === 'sync/catalog.json') return Response.json({ games: state.catalog })
    const token = String((headers as Record<string, string>)['Authorization'] ?? '').replace('Bearer ', '')
    const { pathname, searchParams } = new URL(url)
    try {
      // decodeURI leaves %2F as it is, so an encoded slash within an id doesn't split the path.
      const request = { method, path: decodeURI(pathname), query: searchParams, token, body: String(body) }
      return Response.json(database.handle(request))
    } catch (error) {
      // Refusals become responses with their status; any other error rejects the fetch and so
      // stays visible to the test.
      if (!(error instanceof HttpError)) throw error
      return Response.json({}, { status: error.status })
    }
  }

  vi.stubGlobal('localStorage', localStorage)
  vi.stubGlobal('fetch', answer)
  vi.stubGlobal('VelmoraCloud', {
    FS: 'https://db.example/v1/projects/test/databases/(default)/documents/',
    game: 'wald',
    async account() {
      const { uid } = state
      return uid ? { uid, token: uid, name: '', project: 'test' } : null
    },
  })
  return state
}
