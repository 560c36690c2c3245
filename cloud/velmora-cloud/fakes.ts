/** A browser's store and the portal's saves, as small as the headless tests need them. */
import { vi } from 'vitest'
import type { AccountDocument } from '../shared/account.ts'
import { unpack } from './document.ts'

/** Its methods stand on a prototype, as the browser's do; `room` is the longest value that fits. */
export function fakeStorage(entries: Record<string, string> = {}, room = Number.POSITIVE_INFINITY): Storage {
  class FakeStorage {
    held = new Map<string, string>()
    get length() {
      return this.held.size
    }
    key(at: number) {
      return [...this.held.keys()][at] ?? null
    }
    getItem(key: string) {
      return this.held.get(key) ?? null
    }
    setItem(key: string, value: string) {
      if (value.length > room) throw new Error('full')
      this.held.set(key, value)
    }
    removeItem(key: string) {
      this.held.delete(key)
    }
    clear() {
      this.held.clear()
    }
  }
  const storage = new FakeStorage()
  for (const [key, value] of Object.entries(entries)) storage.held.set(key, value)
  return storage as unknown as Storage
}

export const contents = (storage: Storage): Record<string, string> =>
  Object.fromEntries(
    Array.from({ length: storage.length }, (_, at) => storage.key(at)!).map(key => [
      key,
      storage.getItem(key)!,
    ]),
  )

interface Put {
  game: string
  d: string
  pre?: string
}

/** Takes the place of `fetch`. Who asks is told by the token alone. */
export function fakePortal() {
  const saves = new Map<string, { d: string; ver: string }>()
  let writes = 0
  const portal = {
    /** Runs before an answer; a status that it returns is the answer. */
    before: async (_action: string, _game: string): Promise<number | undefined> => undefined,
    /** Writes arrive, but nobody is there any more to hear so. */
    unheard: false,
    /** The actions so far, each with its document's name. */
    asked: [] as string[],
    /** As another device does, which leaves the account's mark in place. */
    put(token: string, game: string, document: AccountDocument) {
      const former = JSON.parse(saves.get(`${token}/${game}`)?.d ?? '{}')
      const d = JSON.stringify({ 'velmora-cloud-owner': former['velmora-cloud-owner'], ...document })
      saves.set(`${token}/${game}`, { d, ver: `v${++writes}` })
    },
    forget: (token: string, game: string) => void saves.delete(`${token}/${game}`),
    get: (token: string, game: string): Promise<AccountDocument> =>
      unpack(saves.get(`${token}/${game}`)?.d ?? '{}'),
  }

  vi.stubGlobal('fetch', async (address: string, options: RequestInit = {}): Promise<Response> => {
    const query = new URL(address).searchParams
    const action = query.get('action')!
    const body: Put | null = options.body ? JSON.parse(String(options.body)) : null
    const game = body?.game ?? query.get('game')!
    const key = `${(options.headers as Record<string, string>).Authorization?.slice(7)}/${game}`
    portal.asked.push(`${action} ${game}`)
    const status = await portal.before(action, game)
    if (status) return new Response('{}', { status })
    const ver = saves.get(key)?.ver ?? ''
    if (!body) return saves.has(key) ? Response.json(saves.get(key)) : new Response('{}', { status: 404 })
    if (body.pre !== undefined && body.pre !== ver) return new Response('{}', { status: 409 })
    saves.set(key, { d: body.d, ver: `v${++writes}` })
    if (portal.unheard) return new Promise(() => {})
    return Response.json({ ver: `v${writes}` })
  })
  return portal
}
