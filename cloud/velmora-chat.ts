/** The chat's rooms, and its requests to the cloud database. */

import { installation } from '#installation'
import type { CatalogEntry } from './shared/catalog.ts'
import {
  baseOf,
  type Commit,
  commitUrl,
  docName,
  guarded,
  parseDocs,
  projectOf,
  rid,
  rootQueryUrl,
  text,
  write,
} from './shared/firestore.ts'
import type { ChatMessage } from './velmora-chat/message.ts'
import { banBody, reportBody } from './velmora-chat/moderation.ts'
import { gameRoom, ROOMS } from './velmora-chat/rooms.ts'

export type Presence = Pick<ChatMessage, 'u' | 'n' | 't'>

const ROOM_RE = /^[a-z\d-]{1,40}$/

const time = (value: unknown): number => Date.parse(String(value ?? '')) || 0

function sendBody(
  fs: string,
  room: string,
  uid: string,
  nick: string,
  message: string,
  id = rid(),
): { id: string; body: Commit } {
  if (!ROOM_RE.test(room)) throw new Error('Raum')
  const fields = { u: text(uid), n: text(nick), x: text(message) }
  return { id, body: guarded(fs, `chat/${room}/m/${id}`, fields, `chat_last/${uid}`) }
}

const since = (timestampValue: string) => ({
  fieldFilter: { field: { fieldPath: 't' }, op: 'GREATER_THAN', value: { timestampValue } },
})
const byTime = (direction: 'ASCENDING' | 'DESCENDING') => [{ field: { fieldPath: 't' }, direction }]

/** The newest messages; or the oldest of those that came after a time, so that the next question goes on from there. */
const listQuery = (after: string): object => ({
  structuredQuery: {
    from: [{ collectionId: 'm' }],
    ...(after && { where: since(after) }),
    orderBy: byTime(after ? 'ASCENDING' : 'DESCENDING'),
    limit: after ? 60 : 50,
  },
})

const onlineQuery = (from: number): object => ({
  structuredQuery: {
    from: [{ collectionId: 'chat_online' }],
    where: since(new Date(from).toISOString()),
    orderBy: byTime('DESCENDING'),
    limit: 60,
  },
})

/** The oldest first. */
const parse = (rows: unknown): ChatMessage[] =>
  parseDocs(rows)
    .map(({ id, f }) => {
      const [u, n, x, ts] = ['u', 'n', 'x', 't'].map(name => String(f[name] ?? '')) as [
        string,
        string,
        string,
        string,
      ]
      return { id, u, n, x, ts, t: time(ts) }
    })
    .sort((a, b) => a.t - b.t || (a.id < b.id ? -1 : 1))

const parseOnline = (rows: unknown): Presence[] =>
  parseDocs(rows).map(({ id, f }) => ({ u: id, n: String(f['n'] ?? ''), t: time(f['t']) }))

function roomTitle(room: string, games: readonly CatalogEntry[] = []): string {
  const known = ROOMS.find(({ id }) => id === room)
  if (known) return known.label
  const game = games.findLast(({ cloud }) => cloud && gameRoom(cloud.game) === room)
  if (!game) return `💬 ${room}`
  return `${game.icon || '🎮'} ${(game.title || game.cloud!.game).split(' – ', 1)[0]}`
}

const ADMIN_EMAIL = installation.operatorEmail.toLowerCase()

const chat = {
  ROOMS,
  ROOM_RE,
  ADMIN_EMAIL,
  isAdminEmail: (email: unknown): boolean => String(email ?? '').toLowerCase() === ADMIN_EMAIL,
  rid,
  project: projectOf,
  docName,
  commitUrl,
  rootQueryUrl,
  roomQueryUrl: (fs: string, room: string): string => `${baseOf(fs)}/chat/${room}:runQuery`,
  sendBody,
  presenceBody: (fs: string, uid: string, nick: string): Commit => ({
    writes: [write(fs, `chat_online/${uid}`, { n: text(nick) }, { stamp: 't' })],
  }),
  reportBody,
  banBody,
  listQuery,
  onlineQuery,
  parse,
  parseOnline,
  roomTitle,
}

declare global {
  var VelmoraChat: typeof chat | undefined
}

globalThis.VelmoraChat = chat
