/** The public entries: reading the best, and sending one's own when they have improved. */

import type { CloudAccount } from '../shared/account.ts'
import { ask, NoConnection } from '../shared/ask.ts'
import type { BoardDef, BoardRow, SavedPair } from '../shared/board.ts'
import { type CatalogEntry, prefixesOf } from '../shared/catalog.ts'
import { decimal, parseDocs, simple, text, whole } from '../shared/firestore.ts'
import { isObject, parsed, store, stored, storedKeys } from '../shared/local-store.ts'
import { consentOf, doubtConsent, nick, shared } from './consent.ts'
import { cleanName, isCurrent } from './format.ts'
import { entryPath, sentKey } from './left.ts'
import { authorised, cloud, player } from './player.ts'
import { isScore } from './read-value.ts'
import { better, boardId, boardsFor, isAuto, isOptOut, SLOTS } from './registry.ts'
import { values } from './values.ts'

const LOCKED = 'Ranglisten sind noch nicht freigeschaltet.'
const LIMIT = 25
const GAMES_AT_ONCE = 4

let lastMessage = ''

/** By board: the consent under which the cloud has refused an entry. It would refuse the next one, too. */
const refused = new Map<string, string>()

export const message = (): string => lastMessage

export const entryFields = (name: string, value: number, order: BoardDef['order']) => ({
  n: text(name),
  s: decimal(value),
  o: text(order),
  t: whole(Date.now()),
})

/** Anybody may look, signed in or not. */
export async function query(game: string, board: BoardDef, limit = LIMIT): Promise<BoardRow[]> {
  const direction = board.order === 'asc' ? 'ASCENDING' : 'DESCENDING'
  const structuredQuery = {
    from: [{ collectionId: 'e' }],
    orderBy: [{ field: { fieldPath: 's' }, direction }],
    limit,
  }
  const answer = await ask(`${cloud()!.FS}boards/${boardId(game, board)}:runQuery`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ structuredQuery }),
  })
  if (answer.status === 403) throw new Error(LOCKED)
  if (!answer.ok) throw new Error('Rangliste gerade nicht erreichbar.')
  return parseDocs(await answer.json())
    .map(({ id, f }) => ({ uid: id, n: cleanName(f['n']) || '–', s: Number(f['s']) }))
    .filter(({ s }) => isScore(s) && isCurrent(board.fmt, s))
}

/** For games without boards of their own: those where somebody has an entry, or the player a value. Fails without a line. */
export async function probe(game: string, pairs: readonly SavedPair[]): Promise<readonly BoardDef[]> {
  if (!isAuto(game)) return boardsFor(game)
  const own = new Set(values(game, pairs).map(({ id }) => id))
  const worthShowing = await Promise.all(
    SLOTS.map(async board => {
      const rows = await query(game, board, 1).catch(error => {
        if (error instanceof NoConnection) throw error
        return []
      })
      return own.has(board.id) || rows.length > 0
    }),
  )
  return SLOTS.filter((_, i) => worthShowing[i])
}

/** Whether a board has taken something new. Never fails: what could not be sent waits for the next call. */
export async function submitGame(game: string, pairs: readonly SavedPair[]): Promise<boolean> {
  if (isOptOut(game)) return false
  try {
    const account = await player()
    if (!account || !shared()) return false
    // a time of 0 is none, and a sum may be beyond what boards take
    const found = values(game, pairs).filter(({ order, v }) => isScore(v) && (order === 'desc' || v > 0))
    // all at once: a page that is being left has no second turn
    const taken = await Promise.all(
      found.map(({ id, order, v }) => submit(account, boardId(game, { id }), order, v)),
    )
    return taken.includes(true)
  } catch {
    // the network is gone, or the sign-in
    return false
  }
}

async function submit(
  account: CloudAccount,
  board: string,
  order: BoardDef['order'],
  value: number,
): Promise<boolean> {
  const name = nick()
  const key = sentKey(account.uid, board)
  if (refused.get(key) === consentOf(account.uid)) return false
  const record = parsed(stored(key))
  const sent = isObject(record) ? record : {}
  const previous = typeof sent['v'] === 'number' ? sent['v'] : null
  const improved = better(order, value, previous)
  if (!improved && sent['n'] === name) return false
  // for a new name alone, the better old value stays
  const best = improved || previous === null ? value : previous
  const path = entryPath(board, account.uid)
  const body = JSON.stringify({ fields: entryFields(name, best, order) })
  const answer = await authorised(account, path, { method: 'PATCH', body, keepalive: true })
  if (answer.ok) store(key, JSON.stringify({ v: best, n: name }))
  if (answer.status !== 403) return answer.ok

  // the cloud may know a better one from another device
  const known = await authorised(account, path)
  const kept = known.ok ? Number(simple((await known.json()).fields)['s'] ?? Number.NaN) : Number.NaN
  if (Number.isFinite(kept) && !better(order, best, kept)) {
    store(key, JSON.stringify({ v: kept, n: name }))
    return false
  }
  lastMessage = LOCKED
  refused.set(key, consentOf(account.uid))
  // the player may have withdrawn on another device
  doubtConsent(account.uid)
  return false
}

/** Keys of the community's own scripts are no saves. */
export function localPairs(prefixes?: readonly string[]): SavedPair[] {
  const wanted = prefixes
    ? (key: string) => prefixes.some(prefix => key.startsWith(prefix))
    : (key: string) => cloud()?.mine(key) === true
  return storedKeys()
    .filter(key => key && !key.startsWith('velmora-') && wanted(key))
    .map(key => [key, stored(key)] as const)
}

export async function submitLocal(games: readonly CatalogEntry[]): Promise<boolean> {
  const waiting = games.filter(game => game.cloud && prefixesOf(game).length > 0)
  let taken = false
  async function submitNext(): Promise<void> {
    for (let game = waiting.shift(); game; game = waiting.shift()) {
      if (await submitGame(game.cloud!.game, localPairs(prefixesOf(game)))) taken = true
    }
  }
  await Promise.all(Array.from({ length: GAMES_AT_ONCE }, submitNext))
  return taken
}
