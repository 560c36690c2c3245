/** What players leave for each other: the day's entries, profiles, friends and invitations. */
import { baseOf, type Commit, decimal, guarded, rid, text, whole, write } from '../shared/firestore.ts'

export const EMOJIS: readonly string[] =
  '🎮 🕹️ 🦊 🐼 🐸 🦄 🐙 🦁 🐯 🐧 🚀 ⭐ 🔥 🌈 🍀 👑 🎯 🎲 🧩 🏆 🤖 👾 🐲 🦉'.split(' ')

export function cleanGame(game: unknown): string {
  return String(game ?? '')
    .toLowerCase()
    .replace(/[^a-z0-9_-]/g, '')
    .slice(0, 50)
}

export function dailyBody(
  fs: string,
  uid: string,
  day: number,
  nick: string,
  value: number,
  order: 'asc' | 'desc',
  game: string,
): Commit {
  const fields = { n: text(nick), s: decimal(Number(value)), o: text(order), g: text(cleanGame(game)) }
  return { writes: [write(fs, `daily/${day}/e/${uid}`, fields, { stamp: 't' })] }
}

export const dailyQuery = (order: 'asc' | 'desc'): object => ({
  structuredQuery: {
    from: [{ collectionId: 'e' }],
    orderBy: [{ field: { fieldPath: 's' }, direction: order === 'asc' ? 'ASCENDING' : 'DESCENDING' }],
    limit: 25,
  },
})

export const dailyListUrl = (fs: string, day: number): string => `${baseOf(fs)}/daily/${day}:runQuery`

export interface ProfileRecord {
  n: string
  e?: string
  r?: string
  p?: number
  a?: number
  g?: string
}

export function profileBody(fs: string, uid: string, { n, e, r, p, a, g }: ProfileRecord): Commit {
  const fields = {
    n: text(n),
    e: text(e || EMOJIS[0]),
    ...(r && { r: text(r.slice(0, 24)) }),
    ...(p !== undefined && { p: whole(Math.max(0, p)) }),
    ...(a !== undefined && { a: whole(Math.max(0, a)) }),
    ...(g && { g: text(g.slice(0, 200)) }),
  }
  return { writes: [write(fs, `profiles/${uid}`, fields, { stamp: 't' })] }
}

export function friendBody(fs: string, uid: string, friend: string, name: unknown): Commit {
  const fields = { n: text(String(name ?? '').slice(0, 20)), t: whole(Date.now()) }
  return { writes: [write(fs, `friends/${uid}/f/${friend}`, fields)] }
}

export const friendsUrl = (fs: string, uid: string): string => `${baseOf(fs)}/friends/${uid}:runQuery`
export const friendsQuery = (): object => ({
  structuredQuery: { from: [{ collectionId: 'f' }], limit: 100 },
})

export function inviteBody(fs: string, from: string, name: string, to: string, game: string): Commit {
  const fields = { f: text(from), n: text(name), g: text(cleanGame(game)) }
  return guarded(fs, `invites/${to}/i/${rid()}`, fields, `invite_last/${from}`)
}

export const invitesUrl = (fs: string, uid: string): string => `${baseOf(fs)}/invites/${uid}:runQuery`
export const invitesQuery = (): object => ({
  structuredQuery: {
    from: [{ collectionId: 'i' }],
    orderBy: [{ field: { fieldPath: 't' }, direction: 'DESCENDING' }],
    limit: 20,
  },
})
